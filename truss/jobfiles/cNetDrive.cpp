/*
 * Decides where a job is worked on and steers its outputs and deletions to match. OpenFile notes
 * the folder where the job was found and, for a network drive, has a CheckedOutJob make a local
 * copy; from then on checkedOut being set switches the paths and records deletions for the server.
 * CheckIn ends that state and then works through DeleteMeList, the folders waiting to be deleted.
 * Folders that resist stay in the list, from where CopyDeleteMeList can pass them to the next
 * object.
 */
#include "cNetDrive.h"

#include "CheckedOutJob.h"
#include "FileCopies.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr Text removableSwitch = "/t";  // on the command line: a removable drive stands in for the network

Path MakePath(const Path& folder) {
    if (folder.empty()) return {};
    std::error_code problem;
    fs::create_directories(folder, problem);
    if (problem) throw Error(errPermissionDenied, folder.string() + ": " + problem.message());
    // Appending an empty name adds the closing separator.
    return folder / "";
}

}  // namespace

cNetDrive::cNetDrive() = default;
// The object moved from is left without a checked-out job and with an empty list, so its
// destructor checks nothing in.
cNetDrive::cNetDrive(cNetDrive&&) noexcept = default;

cNetDrive& cNetDrive::operator=(cNetDrive&& other) noexcept {
    // Without this test an assignment to itself would destroy the object it is about to move from.
    if (this == &other) return *this;
    // The destructor checks in the job held so far, before the new one takes its place.
    std::destroy_at(this);
    return *std::construct_at(this, std::move(other));
}

cNetDrive::~cNetDrive() {
    // An exception that left a destructor would end the program, so the check-in runs inside
    // attempt.
    attempt([this] { CheckIn(); });
}

// ---- Out and in

void cNetDrive::OpenFile(Services& engineServices, const Path& file, const StatusLine& status) {
    // Set before the file is tested, because CheckIn deletes the waiting folders only once
    // services is known.
    services = &engineServices;
    std::error_code missing;
    if (!fs::is_regular_file(file, missing)) return;
    // Hiding a link would hide the job from nobody.
    OpenPath = fs::is_symlink(file) ? fs::canonical(file) : fs::absolute(file);
    // Keeps naming the folder where the job was found, even when OpenPath is changed to the local
    // copy below.
    JobFolder = OpenPath.parent_path();
    if (!isOnNetwork()) return;

    if (status)
        status(join({"Copying files from the network drive to the My Documents folder.", "Please wait..."},
                    lineBreak));
    auto job = std::make_unique<CheckedOutJob>(*services, OpenPath, LocalFolder());
    const CheckedOutJob::Outcome outcome = job->checkOut();
    // With any outcome but these two, OpenPath still names the original file, which is then used
    // in place.
    if (outcome == CheckedOutJob::Outcome::notOpened) OpenPath.clear();
    if (outcome == CheckedOutJob::Outcome::checkedOut) {
        OpenPath = job->localFile;
        checkedOut = std::move(job);
    }
    if (status) status({});
}

void cNetDrive::CheckIn() {
    // Moving the job out first empties checkedOut, so a second call, or the destructor after a
    // failure, does not check it in again.
    if (const std::unique_ptr<CheckedOutJob> job = std::move(checkedOut)) {
        std::erase(DeleteMeList, job->localOutputs);  // they may be needed for a recovery
        // Only a finished check-in puts the outputs back on the list, and DeleteMeFolders below
        // then removes them in the same call.
        if (job->CheckIn()) DeleteMe(job->localOutputs);
        RemoveEmptyLocalFolders();
    }
    if (services) DeleteMeFolders();
}

Path cNetDrive::LocalFolder() const {
    return fs::absolute(services->host.folder(Folder::documents) / "Trelvane" / "TEMP(Do Not Use)");
}

// Whether the job lies on a network drive. The user's documents may lie on one themselves.
bool cNetDrive::isOnNetwork() const {
    const Drive::Kind kind = services->host.drive(JobFolder).kind;
    const bool standsIn = findText(services->host.commandLine(), removableSwitch) != Text::npos;
    return (kind == Drive::network || (kind == Drive::removable && standsIn)) &&
           !liesIn(JobFolder, LocalFolder());
}

// ---- Folders

Path cNetDrive::DrivePath() const {
    // A folder with a closing separator has no file name, and its parent path is the same folder
    // without the separator: "S:/Jobs/" gives "S:/Jobs".
    if (JobFolder.has_filename()) return JobFolder;
    return JobFolder.parent_path();
}

Path cNetDrive::DefaultFilePath() const {
    return checkedOut ? OpenPath.parent_path() : DrivePath();
}

void cNetDrive::DefaultFilePath(const Path& folder) {
    if (JobFolder.empty()) JobFolder = folder;
}

Path cNetDrive::OutputFilePath() const {
    const Path below = OutputFolder.lexically_relative(DrivePath());
    // With the job from S:/Jobs/A, an output folder S:/Jobs/A/PDF becomes PDF below the local
    // copy's folder. S:/Other starts with ".." when seen from the job, so it is used as it is, as
    // is a folder already beside the local copy.
    const bool isOnServer =
        checkedOut && !below.empty() && *below.begin() != ".." && !liesIn(OutputFolder, DefaultFilePath());
    return MakePath(isOnServer ? DefaultFilePath() / below : OutputFolder);
}

void cNetDrive::OutputFilePath(const Path& folder) {
    OutputFolder = MakePath(folder);
}

// ---- Outputs

void cNetDrive::Delete(const Path& file) {
    if (checkedOut && file.has_filename()) {
        checkedOut->recordDeletion(fs::absolute(file).parent_path(), {file.filename()});
        // Does nothing unless a real folder has this name, while DeleteFileRetry below passes over
        // real folders, so the two can follow each other.
        DeleteFolderRetry(file);
    }
    DeleteFileRetry(file);
}

void cNetDrive::deleteOnServer(const Path& folder, Text ending) {
    if (checkedOut) checkedOut->recordDeletion(folder, {std::string(ending), true});
}

void cNetDrive::SaveFileList(Database& job) const {
    if (checkedOut) checkedOut->SaveFileList(job);
}

void cNetDrive::ForceOutputCopy(Database& job) {
    if (!checkedOut) return;
    // The list is saved first, so it is already in the database if a later step throws. Deleting
    // comes before copying, as an output that was deleted and then made anew would otherwise be
    // removed again.
    checkedOut->SaveFileList(job);
    checkedOut->DeleteRecordedFiles();
    checkedOut->copyOutputs();
}

// ---- Tidying the local folder

void cNetDrive::DeleteMe(const Path& folder) {
    if (!folder.empty()) DeleteMeList.push_back(folder);
}

void cNetDrive::CopyDeleteMeList(cNetDrive& next) const {
    for (const Path& folder : DeleteMeList) next.DeleteMe(folder);
}

// The folder must lie among the user's documents, and must neither lie in the job's folder nor
// contain it or the local folder.
bool cNetDrive::MayDeleteFolder(const Path& folder) const {
    return liesIn(folder, services->host.folder(Folder::documents)) && !liesIn(folder, JobFolder) &&
           !liesIn(JobFolder, folder) && !liesIn(LocalFolder(), folder);
}

// Deletes a folder. Answers false when it is worth another try later.
bool cNetDrive::DeleteFolderRetry(const Path& folder) const {
    if (isRealFolder(folder) && !MayDeleteFolder(folder)) {
        services->host.ask(join(
            {"The local and server folders are in the same path.  This folder will not be deleted.", folder},
            lineBreak));
        // A refused folder counts as done, so DeleteMeFolders drops it and the user is not asked
        // about it at every check-in.
        return true;
    }
    std::error_code seenBelow;
    for (int tries = 0; tries < triesToDelete && isRealFolder(folder); ++tries)
        fs::remove_all(folder, seenBelow);
    // Errors from the tries are not reported; what counts is whether the folder is still there.
    return !isRealFolder(folder);
}

void cNetDrive::DeleteMeFolders() {
    std::erase_if(DeleteMeList, [this](const Path& folder) { return DeleteFolderRetry(folder); });
}

void cNetDrive::RemoveEmptyLocalFolders() const {
    std::error_code stays;
    for (const Path& entry : entriesOf(LocalFolder())) {
        // Entries that still hold something stay, such as the copy and outputs of a check-in that
        // was not finished.
        if (FolderTreeIsEmpty(entry)) fs::remove_all(entry, stays);
    }
}

}  // namespace trelvapi
