// Saving a client's truss into a user's job file, where it must change no other truss.
#pragma once
#include "truss/jobfiles/JobFile.h"
#include "truss/jobfiles/UserInformation.h"
#include "truss/projects/ChosenTruss.h"
#include "truss/records/JobRecords.h"
#include "truss/records/TrussLoadList.h"
#include "truss/services/Services.h"

namespace trelvapi {

struct SentTruss {
    JobRecords records;
    Table<TrussLoadGroup> groups;
};

// Refuses a truss of another building code or design methodology than the stored project's.
void requireCodeOfProject(Services& services, const JobFile& job, const JobIdentity& identity,
                          const ProjectDesignInput& sent);

// Refuses a truss with loads that lie beside their chord, if only in part: it could never be designed.
void requireLoadsOnChord(Services& services, const SentTruss& truss);

// Saves the truss as not designed; all of it, or nothing. Of a listed truss the load groups and shop notes
// that are the user's stay, and the client's groups go behind them. A new truss is signed by this user.
//
// The project's row stays as it is where other trusses depend on it, and the truss gets a parameter set of
// its own where it needs one.
void saveIntoJob(Services& services, JobFile& job, SentTruss& truss, const ChosenTruss& chosen,
                 const UserInformationLines& user);

}  // namespace trelvapi
