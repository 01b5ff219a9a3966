/*
 * Gives each test its own installed files and job files, shaped by SQL scripts. The constructor
 * runs the fixture's property scripts once on the host's copy of the property file; newJobFile()
 * copies the job template and runs the job scripts on each copy.
 */
#include "TrussHost.h"

namespace trelvapi {

using namespace platform;

namespace {

struct Scripts {
    std::vector<Path> properties, job;
};

// Scripts run in the order listed. Trusses A and R first get the sample's job and then their own
// script on top, so a change to sample_job.sql reaches them too.
Scripts scriptsOf(Fixture fixture) {
    switch (fixture) {
        case Fixture::sample:
            return {{"sample.sql"}, {"sample_job.sql"}};
        case Fixture::trussA:
            return {{"truss_a.sql"}, {"sample_job.sql", "truss_a_job.sql"}};
        case Fixture::trussR:
            return {{"truss_r.sql"}, {"sample_job.sql", "truss_r_job.sql"}};
        case Fixture::installed:
            return {{}, {"sample_job.sql"}};
        // No scripts: Fixture::none leaves the property file and the job template as they are.
        default:
            return {};
    }
}

void runScript(const Path& file, Text script) {
    Database database = Database::open(file);
    database.read({"PRAGMA synchronous = off"});  // no test waits for the disk
    database.runScript(script);
}

void runFixtures(const std::vector<Path>& scripts, const Path& file) {
    for (const Path& script : scripts) runScript(file, readFile(Path(FIXTURES) / script));
}

}  // namespace

TrussHost::TrussHost(Fixture fixture) : fixture(fixture) {
    runFixtures(scriptsOf(fixture).properties, installedFile("PROPERTY_QW.MDB"));
}

Path TrussHost::installedFile(const Path& name) const {
    return folder(Folder::commonData) / "Vostrel" / "Trelvapi" / name;
}

void TrussHost::change(const Path& name, Text script) const {
    runScript(installedFile(name), script);
}

Path TrussHost::newJobFile(const Path& name) const {
    const Path file = folder(Folder::documents) / name;
    // Throws when the file already exists, so a second job file of the same host needs another
    // name.
    std::filesystem::copy_file(installedFile("DEFAULT_FILE_JOB.MDB"), file);
    runFixtures(scriptsOf(fixture).job, file);
    return file;
}

}  // namespace trelvapi
