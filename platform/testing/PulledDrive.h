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
    const int folder = ::open("/", O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // which is no file to read or write
    for (const int descriptor : open) ::dup3(folder, descriptor, O_CLOEXEC);
    ::close(folder);
}

}  // namespace platform
