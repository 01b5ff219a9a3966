#include "JobFile.h"

#include "Error.h"
#include "JobQueries.h"

namespace trelvapi {

using namespace platform;

JobFile openJobFile(const Path& path, Use use) {
    const std::string name = path.filename();
    Database file = Database::open(path, use);
    if (!file.isSound() || !file.hasTable("MasterIndex"))
        throw Error(errNotADatabase, "The file \"" + name + "\" is not a job file, or is damaged.");
    JobFile job{QueryDatabase(std::move(file), jobQueries()), name};
    job.NetDrive.DefaultFilePath(std::filesystem::absolute(path).parent_path());
    return job;
}

void CloseJobDatabase(JobFile& job) {
    job.JobDB.close();
}

}  // namespace trelvapi
