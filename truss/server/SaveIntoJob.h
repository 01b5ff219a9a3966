// Saving a client's truss into a user's job file, where it must change no other truss.
#pragma once
#include "JobFile.h"
#include "JobRecords.h"
#include "Services.h"
#include "TrussLoadList.h"

namespace trelvapi {

struct SentTruss {
    JobRecords records;
    Table<TrussLoadGroup> groups;
};

// Refuses a truss of another building code or design methodology than the stored project's.
void requireCodeOfProject(Services& services, const JobFile& job, const JobIdentity& identity,
                          const ProjectDesignInput& sent);

// In place of the listed truss that its identity names, as not designed; all of it, or nothing. The groups of
// a truss that existed before stay, and the client's go behind them.
//
// It leaves the project's row as it is where other trusses depend on it, and gets a set of its own where it
// needs one.
void saveIntoJob(Services& services, JobFile& job, SentTruss& truss, bool existed);

}  // namespace trelvapi
