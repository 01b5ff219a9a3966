/*
 * Finds the one bearing picture on disk and returns its path, or shows the failure in a box and
 * returns nothing. The text of that box comes from a free function, which CResLoad uses for its
 * own reports too.
 */
#include "ZanthResources.h"

#include <filesystem>

#include "platform/Texts.h"
#include "truss/services/Services.h"

namespace trelvapi {

using platform::Path;
using platform::Text;

constexpr char pictureFile[] = "BearingDetail.png";  // in DataFolder

std::optional<Path> ZanthResources::LoadPictureResource(int, Text) const {
    const Path Image1 = services.DataFolder() / pictureFile;
    std::error_code unreadable;
    // With an error code passed in, this check answers false where it would otherwise throw, so a
    // path that cannot be examined ends in the same message as a missing file.
    if (std::filesystem::is_regular_file(Image1, unreadable)) return Image1;

    const platform::Error error(platform::errFileNotFound, "File not found: " + Image1.string());
    services.host.ask(trappedErrorText(error, "VostrelResource", "LoadPictureResource"),
                      platform::boxCritical, productName);
    return std::nullopt;
}

// Joins five lines; a missing file gives "53, File not found: ..." as the second.
std::string trappedErrorText(const platform::Error& error, Text module, Text routine) {
    return platform::join(
        {"An unexpected error occured:", std::to_string(error.number) + ", " + error.what(),
         "It was trapped in:", "Module: " + std::string(module), "Routine: " + std::string(routine)},
        lineBreak);
}

}  // namespace trelvapi
