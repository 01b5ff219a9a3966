// Drives that fail, for tests.
#pragma once
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <vector>

#include "platform/Files.h"

namespace platform {

// What this process has open of the file.
inline std::vector<int> descriptorsOf(const Path& file) {
    std::vector<int> open;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
        std::error_code closed;  // that of this walk
        if (std::filesystem::read_symlink(entry, closed) == file)
            open.push_back(std::stoi(entry.path().filename()));
    }
    return open;
}

// From here on this process can neither read nor write through what it has open of the file. The path leads
// to the file as before: the drive is back.
inline void pullDriveOf(const Path& file) {
    // At the places of a file's bytes this one has none, and fails as a drive does, with EIO.
    const int unreadable = ::open("/proc/self/mem", O_RDONLY | O_CLOEXEC);
    for (const int descriptor : descriptorsOf(file)) ::dup3(unreadable, descriptor, O_CLOEXEC);
    ::close(unreadable);
}

// While it lives, the file cannot be opened, as on a drive that doesn't answer. One at a time.
class SilentDrive {
public:
    explicit SilentDrive(const Path& file, int answer = EHOSTDOWN);
    ~SilentDrive();
    SilentDrive(const SilentDrive&) = delete;
    SilentDrive& operator=(const SilentDrive&) = delete;

    const Path file;
    const int answer;
};

}  // namespace platform
