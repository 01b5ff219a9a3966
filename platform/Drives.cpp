// What kind of drive a folder lies on, as the operating system tells it.
#include <sys/stat.h>
#include <sys/sysmacros.h>

#include <algorithm>
#include <fstream>

#include "Files.h"
#include "Host.h"
#include "Texts.h"

namespace platform {
namespace {

constexpr Text networkFileSystems[] = {
    "9p", "afs", "ceph", "cifs", "fuse.glusterfs", "fuse.gvfsd-fuse", "fuse.sshfs", "nfs", "nfs4", "smb3"};

// A line of the list is "36 35 98:0 / /mnt rw - ext4 /dev/sda1 rw", with the device in third place.
bool isNetwork(const std::string& device) {
    std::ifstream mounts("/proc/self/mountinfo");
    for (std::string line; std::getline(mounts, line);) {
        const std::vector<std::string> fields = split(line, " ");
        const auto dash = std::ranges::find(fields, "-");
        if (fields.size() > 2 && fields[2] == device && fields.end() - dash > 1)
            return std::ranges::count(networkFileSystems, dash[1]) > 0;
    }
    return false;
}

// A partition does not know this itself, but the disk above it does.
bool isRemovable(const std::string& device) {
    const Path entry = Path("/sys/dev/block") / device;
    return std::ifstream(entry / "removable").get() == '1' ||
           std::ifstream(entry / "../removable").get() == '1';
}

}  // namespace

Drive Host::drive(const Path& folder) const {
    struct stat status {};
    if (::stat(folder.c_str(), &status) != 0) return {};
    const std::string device =
        std::to_string(major(status.st_dev)) + ":" + std::to_string(minor(status.st_dev));
    const Drive::Kind local = isRemovable(device) ? Drive::removable : Drive::fixed;
    std::error_code unknown;  // reads as the largest number
    return {isNetwork(device) ? Drive::network : local, std::filesystem::space(folder, unknown).available};
}

}  // namespace platform
