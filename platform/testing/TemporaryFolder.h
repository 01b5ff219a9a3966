// A folder of a test's own, removed with everything in it at the end.
#pragma once
#include "Files.h"

namespace platform {

class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const Path& path() const { return folder; }
    Path operator/(const Path& name) const { return folder / name; }

private:
    Path folder;
};

}  // namespace platform
