// Packing a job file anew, which also mends its indexes.
#pragma once
#include <optional>
#include <string>

#include "platform/Database.h"
#include "truss/services/Services.h"

namespace trelvapi {

// The project number of the file's first truss; nothing when the file lists none, or cannot be read.
std::optional<std::string> bReadJobProjectNumber(const platform::Database& file);

// Repairs a file that is not open; ".JOB" may be left out of its name. The packed copy is made beside it, and
// takes its place only when it is sound: whatever happens, there is the old file or the new one. A failure is
// reported, and answers False.
bool RepairJobDatabase(Services& services, platform::Path file);

// Makes a read-only file writable. Answers False when that cannot be done.
bool makeWritable(const platform::Path& file);

}  // namespace trelvapi
