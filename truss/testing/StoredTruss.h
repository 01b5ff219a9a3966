// A fixture's truss as the engine has it after reading it from its job file.
#pragma once
#include "TrussHost.h"
#include "truss/jobfiles/JobFile.h"
#include "truss/records/JobRecords.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Reads the project, truss "A" with its clips, and its parameter set. Throws when one cannot be read.
void readFixtureTruss(Services& services, JobFile& job, const QueryDatabase& PropertyDB, JobRecords& records);

struct StoredTruss {
    explicit StoredTruss(Fixture fixture = Fixture::sample);

    // The texts of the messages that were reported since the last call, each with a line feed.
    std::string takeMessages();

    TrussHost host;
    Services services{host};
    QueryDatabase PropertyDB;
    JobFile job;
    JobRecords records;
};

}  // namespace trelvapi
