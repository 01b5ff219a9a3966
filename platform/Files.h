// Files and folders, beyond what std::filesystem offers.
#pragma once
#include <filesystem>

#include "Value.h"

namespace platform {

using Path = std::filesystem::path;

// The folder with the installed data files: the environment variable SELVARA_DATA, else "data" beside the
// folder that the program lies in.
Path installedData();

// The path as it is when it exists; else the same path in the letter case that its names have on disk; else
// the path as it was. Both "/" and "\" separate names.
Path findFile(const Path& path);

// Copies over an existing file and keeps the time of the last change and the read-only state.
void copyFile(const Path& from, const Path& to);

// All of a file; Error 53 when it is missing, 70 when it may not be read.
std::string readFile(const Path& path);

// Replaces the file as a whole: a reader finds the old content or the new, whatever happens in between.
void writeFile(const Path& path, Text content);

}  // namespace platform
