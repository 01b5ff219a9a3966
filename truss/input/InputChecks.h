// Whether the inputs of a truss fit together, and stay within the limits of its series and its use.
#pragma once
#include "truss/jobfiles/JobFile.h"
#include "truss/records/JobRecords.h"
#include "truss/records/RunOptions.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/Units.h"

namespace trelvapi {

// Adds one line for each fault; the caller reports them. The additional loads are checked only when the truss
// itself is sound, and the pairing of its clips only when they are too.
ErrorLines CheckInputErrors(const Units& units, const JobFile& job, const QueryDatabase& PropertyDB,
                            const RunOptions& options, const JobRecords& records);

}  // namespace trelvapi
