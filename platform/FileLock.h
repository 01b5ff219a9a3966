// Shared or exclusive use of a file among processes. Each of them must ask; nothing stops one that doesn't.
#pragma once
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
    // Whether its path leads to another file by now. It may lead to none.
    bool isReplaced() const;

private:
    Path path;
    int descriptor;
};

}  // namespace platform
