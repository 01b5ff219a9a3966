/*
 * Copies the job template into a folder, makes the copy the engine's open job, and sends records
 * through it. The constructor closes what was open before; open() makes the file when needed and
 * selects its one truss, and must come before sharedRecords(), which writes to that job. The
 * destructor takes the job from the engine before it deletes the file.
 */
#include "ScratchJob.h"

#include "Refusal.h"
#include "TextNumbers.h"
#include "platform/Error.h"
#include "platform/Files.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

namespace fs = std::filesystem;

ScratchJob::ScratchJob(Engine& engine, const platform::Path& folder)
    : engine(engine), file(folder / (std::string(scratchProjectNumber) + "_PN.JOB")) {
    // A job left open here would make open() skip create(), as that looks only at whether some
    // database is open.
    CloseJobDatabase(engine.job);
    engine.services.bridgingRows.emplace();
}

ScratchJob::~ScratchJob() {
    engine.services.bridgingRows.reset();
    engine.job = {};
    // With an error code the removals don't throw, which in a destructor would end the program.
    // What can't be deleted stays behind.
    std::error_code goesWithItsFolder;
    fs::remove(file, goesWithItsFolder);
    fs::remove_all(file.parent_path() / scratchProjectNumber, goesWithItsFolder);  // that of its outputs
}

void ScratchJob::open() {
    if (!engine.job.JobDB.isOpen()) create();
    JobIdentity& identity = engine.records.identity;
    identity.ProjectNumber = scratchProjectNumber;
    identity.ReleaseNumber = "1";
    identity.MemberTypeID = "A";
    identity.MemberTypeIDIndex = MemberTypeIDIndex(engine.job, keysOf(identity));
    if (identity.MemberTypeIDIndex == 0)
        stop(engine.services, engine.services.texts.sGetmessage(textProjectUnread));
}

const SharedRecords& ScratchJob::sharedRecords() {
    // A copy, so that reading back below doesn't touch the engine's own records.
    JobRecords records = engine.records;
    const auto shared = [&] {
        return SharedRecords{records.identity, records.project, records.durations, records.parameters};
    };
    // An empty given equals nothing, so the first call gets past this line; readBack is set
    // whenever given is.
    if (given == shared()) return *readBack;

    // If storing or reading throws, given stays empty and the next call starts afresh instead of
    // answering with an old readBack.
    given.reset();
    const SharedRecords inWork = shared();
    const ParameterSetKeys set = parameterSetOf(records);
    engine.job.JobDB.file().together([&] {
        SaveProjectInfo(engine.job, records, Copy::input);
        SaveDesignParameters(engine.services, engine.job, set, records.parameters, Copy::input);
    });
    if (!ReadProjectInfo(engine.services, engine.job, scratchProjectNumber, records))
        stop(engine.services, engine.services.texts.sGetmessage(textProjectUnread));
    ReadDesignParameters(engine.job, set, records.parameters);
    readBack = shared();
    given = inWork;
    return *readBack;
}

// Makes the file. Nothing in it has to outlast a crash, so nothing waits for the disk; and nobody else reads
// it, so it stays locked.
void ScratchJob::create() {
    try {
        // copy_file refuses a target that exists.
        fs::remove(file);
        fs::copy_file(platform::findFile(engine.services.DataFolder() / jobTemplateFile), file);
        fs::permissions(file, fs::perms::owner_write, fs::perm_options::add);
    } catch (const fs::filesystem_error& problem) {
        const auto is = [&](std::errc reason) { return problem.code() == reason; };
        const bool full =
            is(std::errc::io_error) || is(std::errc::no_space_on_device) || is(std::errc::file_too_large);
        throw platform::Error(
            platform::errDisk,
            "The truss needs room in the temporary folder \"" + file.parent_path().parent_path().string() +
                "\": " + (full ? "the disk is full or fails" : problem.code().message()) + ".");
    }
    engine.job = openJobFile(file);
    engine.job.JobDB.file().run({"PRAGMA synchronous = off"});
    engine.job.JobDB.file().read({"PRAGMA journal_mode = memory"});
    engine.job.JobDB.file().read({"PRAGMA locking_mode = exclusive"});
}

}  // namespace trelvapi
