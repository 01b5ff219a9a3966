// Installed files that a program writes to, for a user who may not change them where they are.
#pragma once
#include "Files.h"

namespace platform {

// The file itself where this user may write to it. Else the user's own copy, which is made in the user's data
// folder when it is first needed, and anew when an update has changed the installed file.
Path writableVersion(const Path& installed);

// The same, to read from. Who can have no copy, as on a full disk, has changed nothing in it either: then it
// is the installed file.
Path readableVersion(const Path& installed);

}  // namespace platform
