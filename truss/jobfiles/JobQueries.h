// How the engine reads and changes a job file. The statements belong to the program, not into the file: job
// files travel between users, and a statement that is read from one could do anything.
#pragma once
#include <vector>

#include "truss/services/QueryDatabase.h"

namespace trelvapi {

std::vector<StoredQuery> jobQueries();

}  // namespace trelvapi
