#include "cNetDrive.h"

#include "Error.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

Path withoutSeparator(const Path& folder) {
    return folder.has_filename() ? folder : folder.parent_path();
}

Path MakePath(const Path& folder) {
    if (folder.empty()) return {};
    std::error_code problem;
    fs::create_directories(folder, problem);
    if (problem) throw Error(errPermissionDenied, folder.string() + ": " + problem.message());
    return folder / "";
}

}  // namespace

Path cNetDrive::DrivePath() const {
    return withoutSeparator(JobFolder.empty() ? DatabaseFolder : JobFolder);
}

Path cNetDrive::DefaultFilePath() const {
    return withoutSeparator(DatabaseFolder.empty() ? JobFolder : DatabaseFolder);
}

void cNetDrive::DefaultFilePath(const Path& folder) {
    if (JobFolder.empty()) JobFolder = folder;
}

Path cNetDrive::OutputFilePath() const {
    const Path below = OutputFolder.lexically_relative(DrivePath());
    const bool isOnServer = IsNetworkJob && !below.empty() && *below.begin() != "..";
    return MakePath(isOnServer ? DefaultFilePath() / below : OutputFolder);
}

void cNetDrive::OutputFilePath(const Path& folder) {
    OutputFolder = MakePath(folder);
}

void cNetDrive::Delete(const Path& file) const {
    std::error_code ignored;
    if (!fs::is_directory(fs::symlink_status(file, ignored))) fs::remove(file, ignored);
}

}  // namespace trelvapi
