// Where the job in work lies, and where its outputs go. Making one touches no folder.
#pragma once
#include "Files.h"

namespace trelvapi {

class cNetDrive {
public:
    platform::Path JobFolder;       // where the job file was found
    platform::Path DatabaseFolder;  // where it is used, when that is elsewhere
    bool IsNetworkJob = false;      // it is checked out

    // The same two without a closing separator; each stands in for the other.
    platform::Path DrivePath() const;
    platform::Path DefaultFilePath() const;
    void DefaultFilePath(const platform::Path& folder);  // only while there is no job folder

    // With a closing separator. Both make the folder, or throw. A job that is checked out writes beside its
    // local copy.
    platform::Path OutputFilePath() const;
    void OutputFilePath(const platform::Path& folder);
    bool UseLocalPathOnly() const { return true; }

    // One file by its very name, or the link of that name; never a folder. What cannot be deleted stays.
    void Delete(const platform::Path& file) const;

private:
    platform::Path OutputFolder;
};

}  // namespace trelvapi
