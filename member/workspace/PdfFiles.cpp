#include "PdfFiles.h"

#include "Error.h"
#include "Outline.h"

namespace selvara {

using platform::Error;
using platform::Path;
using platform::Text;

Path reportFile(const Path& batchFolder, Text jobNumber, Text folder, Text type) {
    const std::string name = cleanedName(folder);
    if (name == "." || name == "..")
        throw Error(platform::errPermissionDenied,
                    "A folder for PDF files cannot be named \"" + name + "\".");
    return batchFolder / name / (cleanedName(jobNumber) + "_" + name + "_" + cleanedName(type) + ".pdf");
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
