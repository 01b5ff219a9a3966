// Copying the rows that a truss has in a table of its job file.
#pragma once
#include "truss/jobfiles/JobFile.h"

namespace trelvapi {

// Gives the target truss a copy of every row that the query has for the source truss: all of them, or none.
// The query must be one that can be edited, like "qryLoadGroups" and "qryLoadGroupLoads_ALL".
void CopyMemberRows(JobFile& job, int source, int target, platform::Text query);

// Adds the current row of `source` to `target`, with these values in the place of its own.
void addCopyOfRow(const platform::Rows& source, platform::Rows& target, const QueryParameters& changes);

}  // namespace trelvapi
