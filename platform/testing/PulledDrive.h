// A drive that was pulled, for tests.
#pragma once
#include <fcntl.h>
#include <unistd.h>

#include <vector>

#include "platform/Files.h"

namespace platform {

// From here on this process can neither read nor write through what it has open of the file. The path leads
// to the file as before: the drive is back.
inline void pullDriveOf(const Path& file) {
    std::vector<int> open;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
        std::error_code closed;  // that of this walk
        if (std::filesystem::read_symlink(entry, closed) == file)
            open.push_back(std::stoi(entry.path().filename()));
    }
    // At the places of a file's bytes this one has none, and fails as a drive does, with EIO.
    const int unreadable = ::open("/proc/self/mem", O_RDONLY | O_CLOEXEC);
    for (const int descriptor : open) ::dup3(unreadable, descriptor, O_CLOEXEC);
    ::close(unreadable);
}

}  // namespace platform
