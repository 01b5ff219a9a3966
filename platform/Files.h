// Files and folders, beyond what std::filesystem offers.
#pragma once
#include <filesystem>
#include <functional>

#include "Value.h"

namespace platform {

// The path of a file or a folder. It is a class of its own so that headers can declare it, without what
// <filesystem> costs the compiler.
class Path : public std::filesystem::path {
public:
    using std::filesystem::path::path;
    Path(std::filesystem::path path) : std::filesystem::path(std::move(path)) {}

    friend Path operator/(const Path& folder, const std::filesystem::path& name) {
        return static_cast<const std::filesystem::path&>(folder) / name;
    }
};

// The folder with the installed data files: the environment variable SELVARA_DATA, else "data" beside the
// folder that the program lies in.
Path installedData();

// The path as it is when it exists; else with its names in the letter case that they have on disk, as far as
// they are there. Both "/" and "\" separate names.
Path findFile(const Path& path);

// Replaces `to` as writeFile() does, and keeps the time of the last change of `from`.
// Not for a database that is open: reading it here would drop its locks.
void copyFile(const Path& from, const Path& to);

// Renames a file or a folder, and never over another: Error 58 when the new name is taken. When two want the
// same name at once, only one gets it.
void renameFile(const Path& from, const Path& to);

// Asks file managers not to list it. That is a courtesy, and never fails.
void hideFile(const Path& path);

// Whether the path is the folder or lies below it, by whole names, and after following links and "..".
bool liesIn(const Path& path, const Path& folder);

// Reads a whole file; Error 53 when it is missing, 70 when it may not be read.
std::string readFile(const Path& path);

// Replaces the file as a whole: a reader finds the old content or the new, whatever happens in between. It
// keeps its rights, and a new one has those that any new file gets in its folder. Error 70 when the file is
// read-only.
void writeFile(const Path& path, Text content);

// Replaces the file in the same way, with what `fill` writes to the empty file that it is given.
void replaceFile(const Path& path, const std::function<void(const Path&)>& fill);

}  // namespace platform
