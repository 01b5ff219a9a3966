/*
 * Finds a version of an installed file that this user may write to, by copying it into the user's
 * data folder where necessary.
 */
#include "UserCopy.h"

#include <unistd.h>

#include <cstdlib>

#include "Error.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

// A database also needs its folder, for the journal.
bool mayChange(const Path& file) {
    // The permission bits are asked as well because access() lets the superuser write to a
    // read-only file.
    return (fs::status(file).permissions() & fs::perms::owner_write) != fs::perms::none &&
           ::access(file.c_str(), W_OK) == 0 && ::access(file.parent_path().c_str(), W_OK) == 0;
}

Path userData() {
    // A variable that is set but empty counts as not set.
    if (const char* own = std::getenv("XDG_DATA_HOME"); own && *own) return own;
    const char* home = std::getenv("HOME");
    return home ? Path(home) / ".local/share" : Path();
}

}  // namespace

Path writableVersion(const Path& installed) {
    std::error_code problem;
    if (!fs::exists(installed, problem) || mayChange(installed) || userData().empty()) return installed;

    const std::string content = readFile(installed);
    // The hash of the content is part of the path: an update leads to another folder and a fresh
    // copy, while the same content leads back to the copy that holds the user's changes.
    const Path copy =
        userData() / "Vostrel" / std::to_string(std::hash<std::string>()(content)) / installed.filename();
    if (fs::exists(copy, problem)) return copy;
    fs::create_directories(copy.parent_path(), problem);
    if (problem) throw Error(errPermissionDenied, copy.parent_path().string() + ": " + problem.message());
    writeFile(copy, content);
    return copy;
}

Path readableVersion(const Path& installed) {
    try {
        return writableVersion(installed);
    } catch (const Error&) {
        return installed;
    }
}

}  // namespace platform
