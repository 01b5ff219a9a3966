// A drive that lets programs only read, for tests that also run as root, whom no rights stop.
#pragma once
#include <fcntl.h>
#include <sqlite3.h>

#include <cerrno>

namespace platform {

// Databases that are opened while this lives have their files on such a drive.
class ReadOnlyDrive {
public:
    ReadOnlyDrive() { opensWith(reinterpret_cast<sqlite3_syscall_ptr>(open)); }
    ~ReadOnlyDrive() { opensWith(nullptr); }  // SQLite's own way
    ReadOnlyDrive(const ReadOnlyDrive&) = delete;
    ReadOnlyDrive& operator=(const ReadOnlyDrive&) = delete;

private:
    static void opensWith(sqlite3_syscall_ptr call) {
        sqlite3_vfs* const files = sqlite3_vfs_find(nullptr);
        files->xSetSystemCall(files, "open", call);
    }
    static int open(const char* file, int flags, int rights) {
        if ((flags & O_ACCMODE) == O_RDONLY) return ::open(file, flags, rights);
        errno = EOPNOTSUPP;
        return -1;
    }
};

}  // namespace platform
