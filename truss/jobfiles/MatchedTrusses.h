// The trusses of a job file that were designed to match another one.
#pragma once
#include "JobFile.h"

namespace trelvapi {

// Those whose other truss is not designed any more count as not designed either, and so on from truss to
// truss; and so do those that match the truss of index `changed`.
void TakeBackMatched(JobFile& job, int changed = 0);

}  // namespace trelvapi
