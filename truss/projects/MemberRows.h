// The rows that a truss has in the job file besides its row in the list of trusses. Each function changes all
// of them, or throws and changes none.
#pragma once
#include "truss/jobfiles/JobFile.h"

namespace trelvapi {

void copyAllMemberRows(JobFile& job, int source, int target);
void deleteAllMemberRows(JobFile& job, int member);

// Deletes what the last design of a truss has left: the designed copy, and the panels, webs, chords and
// bridging.
void deleteDesignRows(JobFile& job, int member);

}  // namespace trelvapi
