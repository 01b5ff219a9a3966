// Where the reports of a project file are saved without asking.
#pragma once
#include <string>
#include <vector>

#include "Outline.h"
#include "platform/Value.h"

namespace selvara {

// "<folder>/<job>_<folder>_<type>.pdf". Types that would share that name have their id in it, "<type> (id
// 5).pdf", and a type that has such a sheet keeps to it. The file never lies outside the batch folder: the
// names are cleaned, and a folder named "." or ".." is refused with an error, as is a type that shares its
// name and has no id before it is saved. The disk takes the name: one that is too long loses some of its
// front.
platform::Path reportFile(const platform::Path& batchFolder, const Outline& outline, NodeKey type);

// Whoever gets the folder must not find an older sheet where there is no new one. This renames it: "B1.pdf"
// becomes "B1 (older).pdf", or "B1 (older 2).pdf" when that is taken. The answer is a sentence about it, with
// a blank in front, and empty when there is no such sheet.
std::string setAside(const platform::Path& sheet);

// The sheets in the batch folder that no type of this outline has by its present name, as
// "<folder>/<file>.pdf": their type, folder or job was renamed or deleted, or has a newer one with its id.
// Those that were set aside are left out, and so is what is not named like a report.
std::vector<std::string> sheetsOfNoType(const platform::Path& batchFolder, const Outline& outline);

// Makes one level of folders, and answers whether it had to; Error 70 when it cannot be made.
bool makeFolder(const platform::Path& folder);

}  // namespace selvara
