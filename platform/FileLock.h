// Shared or exclusive use of a file among processes. Each of them must ask; nothing stops one that doesn't.
#pragma once
#include <sys/stat.h>

#include "Files.h"

namespace platform {

class FileLock {
public:
    explicit FileLock(const Path& path);  // opens the file, which must exist; takes nothing yet
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    // Changes from one use to the other without waiting. When that is refused, the use stays as it was.
    // Errors 3045 (others have the file open) and 3356 (another has it for itself).
    void take(bool exclusive);

    std::string firstBytes(int count) const;

    // A computer goes on showing what it has read of a file on a server, also through descriptors that were
    // open before, until the file is opened and locked anew. This does so for a moment, and tells whether
    // there is such a file. Not for a file in whose transaction this process is: closing drops the locks of
    // SQLite.
    enum class Found { no, yes, driveIsSilent };
    static Found openAnew(const Path& path, struct stat& status);

private:
    Path path;
    int descriptor;
};

}  // namespace platform
