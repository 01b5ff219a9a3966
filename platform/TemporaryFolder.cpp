#include "TemporaryFolder.h"

#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstring>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

const char* const prefix = "selvara-";

bool isTemporaryFolder(const Path& path) {
    struct stat status;
    return matches(path.filename().native(), std::string(prefix) + "??????") &&
           ::lstat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode) && status.st_uid == ::geteuid() &&
           (status.st_mode & (S_IRWXG | S_IRWXO)) == 0;
}

}  // namespace

TemporaryFolder::TemporaryFolder(const Path& parent) {
    std::string name = parent / prefix += "XXXXXX";
    if (!::mkdtemp(name.data()))
        throw Error(errPermissionDenied, parent.string() + ": " + std::strerror(errno));
    folder = name;
}

TemporaryFolder TemporaryFolder::share(const Path& folder) {
    if (!isTemporaryFolder(folder))
        throw Error(errPermissionDenied, folder.string() + " is no temporary folder.");
    return TemporaryFolder(Existing{}, folder);
}

void TemporaryFolder::remove() const {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

}  // namespace platform
