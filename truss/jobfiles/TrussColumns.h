// The row that holds the whole input of a truss.
#pragma once
#include "Columns.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

// The query for the row. It joins the row with the truss's status and the stamp of its last design.
const char* trussQuery(Copy copy);

// The columns of the records `input`, `chords` and `design`. Writing too leaves the records as the file has
// them, so give it a copy.
void trussColumns(Columns column, JobRecords& records, Copy copy);

}  // namespace trelvapi
