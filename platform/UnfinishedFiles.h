// A file is replaced by writing its successor beside it. A program that is killed meanwhile leaves that
// behind.
#pragma once
#include "Files.h"

namespace platform {

// The name with its ending, cut in front of that, so that a disk takes it and that of its successor.
std::string fittingName(Text name, Text ending);

Path unfinishedName(const Path& file);  // this process's own: "A.txt.4711.new"
bool isUnfinished(const Path& entry);   // of any process, or the journal of such a database

// Removes the unfinished files of this one, and of its name with further endings. Only who has the file to
// himself may call it: another program may still be writing them. What cannot be deleted stays.
void removeUnfinished(const Path& file);

}  // namespace platform
