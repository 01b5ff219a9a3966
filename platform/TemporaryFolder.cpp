#include "TemporaryFolder.h"

#include <fcntl.h>
#include <stdlib.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

// Nobody gives a folder of his own this name: it would be removed as an abandoned one.
const char* const prefix = "selvara-temporary-files-";

bool isTemporaryFolder(const Path& path) {
    struct stat status;
    return matches(path.filename().native(), std::string(prefix) + "??????") &&
           ::lstat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode) && status.st_uid == ::geteuid() &&
           (status.st_mode & (S_IRWXG | S_IRWXO)) == 0;
}

Error cannotKeepFiles(const Path& folder, const std::string& cause) {
    return {errPermissionDenied, "No temporary files can be kept in " + folder.string() + ": " + cause + "."};
}

// The folder with a lock of this kind; -1 when it cannot be had.
int locked(const Path& folder, int kind) {
    const int descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (descriptor < 0 || ::flock(descriptor, kind) == 0) return descriptor;
    ::close(descriptor);
    return -1;
}

}  // namespace

Path folderOfTemporaryFiles() {
    std::error_code problem;
    Path folder = std::filesystem::temp_directory_path(problem);
    const char* const named = std::getenv("TMPDIR");
    if (problem) throw cannotKeepFiles(named ? named : "/tmp", problem.message());
    return folder;
}

TemporaryFolder::TemporaryFolder(const Path& parent) {
    // Until we have locked it, another program may take the new folder for an abandoned one.
    do {
        if (descriptor >= 0) ::close(descriptor);
        std::string name = parent / prefix += "XXXXXX";
        if (!::mkdtemp(name.data())) throw cannotKeepFiles(parent, std::strerror(errno));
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
