/*
 * Opens a job file, checking it before a JobFile is filled, and gives it back. Closing has a fixed
 * order: the file list is saved while the database is open, and the check-in follows once it is
 * closed.
 */
#include "JobFile.h"

#include "FileCopies.h"
#include "JobQueries.h"
#include "platform/Error.h"

namespace trelvapi {

using namespace platform;

JobFile& JobFile::operator=(JobFile&& other) noexcept {
    if (this == &other) return *this;
    // The old job is closed here, before the new one moves into its place.
    std::destroy_at(this);
    return *std::construct_at(this, std::move(other));
}

JobFile::~JobFile() {
    // A failed close goes unreported here; whoever must know of it calls CloseJobDatabase first.
    attempt([this] { CloseJobDatabase(*this); });
}

JobFile openJobFile(const Path& path, Use use) {
    const std::string name = path.filename();
    Database file = Database::open(path, use);
    if (!file.isSound() || !file.hasTable("MasterIndex"))
        throw Error(errNotADatabase, "The file \"" + name + "\" is not a job file, or is damaged.");
    JobFile job;
    job.JobDB = QueryDatabase(std::move(file), jobQueries());
    job.JobFileName = name;
    job.NetDrive.DefaultFilePath(std::filesystem::absolute(path).parent_path());
    return job;
}

void CloseJobDatabase(JobFile& job) {
    job.NetDrive.SaveFileList(job.JobDB.file());
    job.JobDB.close();
    job.NetDrive.CheckIn();
}

}  // namespace trelvapi
