// Where the reports of a project file are saved without asking.
#pragma once
#include "platform/Value.h"

namespace selvara {

// "<folder>/<job>_<folder>_<type>.pdf", and from the second copy on "<type> (2).pdf". It never leads out of
// the batch folder: the names are cleaned, and a folder named "." or ".." is refused with an error. The disk
// takes it: a name that is too long loses some of its front, so that types stay apart.
platform::Path reportFile(const platform::Path& batchFolder, platform::Text jobNumber, platform::Text folder,
                          platform::Text type, int copy = 1);

// Makes one level of folders, and answers whether it had to; Error 70 when it cannot be made.
bool makeFolder(const platform::Path& folder);

}  // namespace selvara
