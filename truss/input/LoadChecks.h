// Whether the additional loads of a truss, as its job file holds them, can be designed for.
#pragma once
#include "truss/jobfiles/JobFile.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussLoadList.h"
#include "truss/services/ErrorLines.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Adds one line for each fault. Report them as critical: some lines are plain words, which have no kind. A
// load that is not measured from the left grid line ends the check.
ErrorLines ValidateLoadGroups(Services& services, const JobFile& job, int member, const TrussInput& input,
                              Application application);

// Whether the whole load stands on its chord.
bool liesOnChord(const TrussInput& input, LoadType type, LoadedChord chord, double start, double end);

}  // namespace trelvapi
