// A folder for a while, removed with everything in it at the end.
#pragma once
#include "Files.h"

namespace platform {

// Where this user's programs put them. Error 70 when that is no folder.
Path folderOfTemporaryFiles();

class TemporaryFolder {
public:
    // Its name is new and cannot be guessed, and only this user may enter it. Error 70 when it cannot be
    // made.
    explicit TemporaryFolder(const Path& parent = folderOfTemporaryFiles());

    // Shares one that another process of this user has made. Error 70 for a folder of any other kind.
    static TemporaryFolder share(const Path& folder);

    // Removes those that this user's programs have left in `parent` by dying all at once, as at a logout.
    static void removeAbandoned(const Path& parent);

    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const Path& path() const { return folder; }
    Path operator/(const Path& name) const { return folder / name; }

    void remove() const;  // for a process that ends without its destructors

private:
    struct Existing {};
    TemporaryFolder(Existing, Path path);

    Path folder;
    int descriptor = -1;  // of the folder; its lock tells others that somebody works in it
};

}  // namespace platform
