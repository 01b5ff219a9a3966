/*
 * Opens a fixture's job file and databases and reads truss "A" into the records. The order is
 * fixed: the host makes the job file, the text and property databases are opened, and the reading
 * of the member then uses the property database.
 */
#include "StoredTruss.h"

#include <stdexcept>

#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/properties/PropertyDatabase.h"

namespace trelvapi {

void readFixtureTruss(Services& services, JobFile& job, const QueryDatabase& PropertyDB,
                      JobRecords& records) {
    JobIdentity& identity = records.identity;
    identity.ProjectNumber = "00000";
    identity.ReleaseNumber = "1";
    identity.MemberTypeID = "A";
    // Looked up by the keys set above, so it has to follow them.
    identity.MemberTypeIDIndex = MemberTypeIDIndex(job, keysOf(identity));
    // The project is read first; when that fails, the member is not tried.
    if (!ReadProjectInfo(services, job, identity.ProjectNumber, records) ||
        !ReadMember(services, job, PropertyDB, keysOf(identity), Copy::input, records)) {
        throw std::runtime_error("The fixture has no truss that can be read.");
    }
    // The name of the parameter set comes out of the records just read.
    ReadDesignParameters(job, parameterSetOf(records), records.parameters);
}

// The job file is made by the host, which is declared before it and so is built first.
StoredTruss::StoredTruss(Fixture fixture) : host(fixture), job(openJobFile(host.newJobFile())) {
    job.JobDB.file().read({"PRAGMA synchronous = off"});
    OpenTextDatabase(services);
    PropertyDB = OpenPropertyDatabase(services);
    readFixtureTruss(services, job, PropertyDB, records);
}

std::string StoredTruss::takeMessages() {
    std::string texts;
    // The texts are copied before an output is attached and taken off again, so that the next call
    // gives only later messages.
    for (const mirevo::Message& message : services.messages.waiting()) texts += message.MessageString + "\n";
    services.messages.attach(std::make_shared<mirevo::Output>());
    services.messages.attach(nullptr);
    return texts;
}

}  // namespace trelvapi
