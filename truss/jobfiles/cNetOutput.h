// The outputs that were deleted from one folder while their job is checked out.
#pragma once
#include <string>
#include <vector>

#include "platform/Database.h"
#include "platform/Files.h"

namespace trelvapi {

// The name of one file, or the ending of all that are meant. No character is a wildcard.
struct OutputName {
    std::string text;
    bool isEnding = false;

    bool fits(platform::Text name) const { return isEnding ? name.ends_with(text) : name == text; }
    bool operator==(const OutputName&) const = default;
};

struct cNetOutput {
    platform::Path PathName;
    bool LocalPath = false;  // the folder lies under the local folder, not on the server
    std::vector<OutputName> FileNames = {};

    void AddFileName(const OutputName& name);  // none twice

    // What fails in these two steps is left, and the rest is done.
    void DeleteFiles() const;
    void SaveList(platform::Database& job) const;  // into Recovery, for whoever must finish by hand
};

// Deletes a file, or the link of that name; never a folder. What cannot be deleted stays.
void DeleteFileRetry(const platform::Path& file);

}  // namespace trelvapi
