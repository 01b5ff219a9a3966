#include "TemporaryFolder.h"

#include <fcntl.h>
#include <stdlib.h>
#include <sys/file.h>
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

// The folder with a lock of this kind; -1 when it cannot be had.
int locked(const Path& folder, int kind) {
    const int descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (descriptor < 0 || ::flock(descriptor, kind) == 0) return descriptor;
    ::close(descriptor);
    return -1;
}

}  // namespace

TemporaryFolder::TemporaryFolder(const Path& parent) {
    // Until we have locked it, another program may take the new folder for an abandoned one.
    do {
        if (descriptor >= 0) ::close(descriptor);
        std::string name = parent / prefix += "XXXXXX";
        if (!::mkdtemp(name.data()))
            throw Error(errPermissionDenied, parent.string() + ": " + std::strerror(errno));
        folder = name;
        descriptor = locked(folder, LOCK_SH);
    } while (!std::filesystem::exists(folder));
}

TemporaryFolder::TemporaryFolder(Existing, Path path)
    : folder(std::move(path)), descriptor(locked(folder, LOCK_SH)) {}

TemporaryFolder TemporaryFolder::share(const Path& folder) {
    if (!isTemporaryFolder(folder))
        throw Error(errPermissionDenied, folder.string() + " is no temporary folder.");
    return TemporaryFolder(Existing{}, folder);
}

void TemporaryFolder::removeAbandoned(const Path& parent) {
    std::error_code problem, stays;
    for (std::filesystem::directory_iterator entry(parent, problem), end; entry != end;
         entry.increment(problem)) {
        if (!isTemporaryFolder(entry->path())) continue;
        const int descriptor = locked(entry->path(), LOCK_EX | LOCK_NB);
        if (descriptor < 0) continue;
        std::filesystem::remove_all(entry->path(), stays);
        ::close(descriptor);
    }
}

TemporaryFolder::~TemporaryFolder() {
    remove();
    if (descriptor >= 0) ::close(descriptor);
}

void TemporaryFolder::remove() const {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

}  // namespace platform
