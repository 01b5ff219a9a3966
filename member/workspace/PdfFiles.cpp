#include "PdfFiles.h"

#include "Outline.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"

namespace selvara {

using platform::Error;
using platform::Path;
using platform::Text;

namespace {

// Longer names come only with files that another program has written.
std::string nameOnDisk(Text name) {
    constexpr int longestName = 50;
    return platform::cut(cleanedName(name), longestName);
}

}  // namespace

Path reportFile(const Path& batchFolder, Text jobNumber, Text folder, Text type, int copy) {
    const std::string name = nameOnDisk(folder);
    if (name == "." || name == "..")
        throw Error(platform::errPermissionDenied,
                    "A folder for PDF files cannot be named \"" + name + "\".");
    const std::string ending = copy == 1 ? ".pdf" : " (" + std::to_string(copy) + ").pdf";
    return batchFolder / name /
           platform::fittingName(nameOnDisk(jobNumber) + "_" + name, "_" + nameOnDisk(type) + ending);
}

bool makeFolder(const Path& folder) {
    std::error_code problem;
    const bool isNew = std::filesystem::create_directory(folder, problem);
    if (problem)
        throw Error(platform::errPermissionDenied,
                    "The folder " + folder.string() + " cannot be created: " + problem.message() + ".");
    return isNew;
}

}  // namespace selvara
