#include "FileLock.h"

#include <fcntl.h>
#include <sys/sysmacros.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <system_error>

#include "Error.h"

namespace platform {
namespace {

// SQLite locks the bytes from 0x40000000 to 0x40000200 for its own work.
constexpr off_t lockedByte = 0x40000000 + 1024;

// Why a file isn't opened when nobody has answered for its drive. Anything else is an answer.
constexpr int silences[] = {EAGAIN, ECONNABORTED, EHOSTDOWN, EIO, ENOTCONN, ETIMEDOUT};

// This kind of lock belongs to the descriptor, so closing another one of the same file doesn't drop it.
struct flock lockFor(bool exclusive) {
    struct flock lock {};
    lock.l_type = exclusive ? F_WRLCK : F_RDLCK;
    lock.l_whence = SEEK_SET;
    lock.l_start = lockedByte;
    lock.l_len = 1;
    return lock;
}

}  // namespace

FileLock::FileLock(const Path& path) : path(path), descriptor(::open(path.c_str(), O_RDWR | O_CLOEXEC)) {
    if (descriptor < 0) descriptor = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0)
        throw Error(errPermissionDenied, "The file \"" + path.string() + "\" may not be read.", "Database");
}

FileLock::~FileLock() {
    ::close(descriptor);
}

void FileLock::take(bool exclusive) {
    struct flock lock = lockFor(exclusive);
    if (::fcntl(descriptor, F_OFD_SETLK, &lock) == 0) return;

    const std::string file = "The file \"" + path.string() + "\"";
    if (errno != EAGAIN && errno != EACCES) {
        const std::string reason =
            errno == EBADF ? "it may only be read" : std::generic_category().message(errno);
        throw Error(errPermissionDenied, file + " cannot be locked: " + reason + ".", "Database");
    }
    const bool byExclusive = ::fcntl(descriptor, F_OFD_GETLK, &lock) == 0 && lock.l_type == F_WRLCK;
    if (byExclusive || !exclusive)
        throw Error(errOpenedExclusively, file + " is opened exclusively by another program.", "Database");
    throw Error(errDatabaseInUse, file + " is in use by another program.", "Database");
}

std::string FileLock::firstBytes(int count) const {
    std::string bytes(count, '\0');
    bytes.resize(std::max<ssize_t>(0, ::pread(descriptor, bytes.data(), bytes.size(), 0)));
    return bytes;
}

FileLock::Found FileLock::openAnew(const Path& path, struct stat& status) {
    const int descriptor = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return std::ranges::count(silences, errno) > 0 ? Found::driveIsSilent : Found::no;
    const bool isKnown = ::fstat(descriptor, &status) == 0;
    struct flock lock = lockFor(false);  // refused to who has the file for himself, and needs no news of it
    ::fcntl(descriptor, F_OFD_SETLK, &lock);
    // The lock isn't enough after the network was gone for a while. A drive of this computer has a device.
    if (major(status.st_dev) == 0) ::posix_fadvise(descriptor, 0, 0, POSIX_FADV_DONTNEED);
    ::close(descriptor);
    return isKnown ? Found::yes : Found::no;
}

}  // namespace platform
