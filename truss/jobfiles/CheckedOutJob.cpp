// The places of a job that is checked out, and its outputs on both sides.
#include "CheckedOutJob.h"

#include <algorithm>

#include "FileCopies.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

// An unsafe name gives an empty path, which the folder checks then pass over; "a/12345_PN.JOB"
// gives "a/12345".
Path outputsOf(const Path& jobFile) {
    const std::string name = outputFolderName(jobFile.filename());
    return isSafeName(name) ? jobFile.parent_path() / name : Path();
}

}  // namespace

// A file that cannot be opened counts as damaged.
bool CheckedOutJob::isSoundDatabase(const Path& file) {
    bool sound = false;
    attempt([&] { sound = Database::open(file).isSound(); });
    return sound;
}

CheckedOutJob::CheckedOutJob(Services& services, const Path& serverFile, const Path& localFolder)
    : serverFile(serverFile),
      localFile(localFolder / serverFile.filename()),
      localOutputs(outputsOf(localFile)),
      services(services) {}

Path CheckedOutJob::hiddenFile() const {
    return findFile(serverFile.string() + checkedOutEnding);
}

// The normal form with a closing slash makes "R1" and "R1/" one entry. The flag counts only when
// the entry is new.
cNetOutput& CheckedOutJob::listOf(const Path& folder, bool local) {
    const Path name = (folder / "").lexically_normal();
    const auto known = std::ranges::find(OutputFolders, name, &cNetOutput::PathName);
    return known != OutputFolders.end() ? *known : OutputFolders.emplace_back(cNetOutput{name, local});
}

// A deletion in the local "12345/R1" is listed for the server's "12345/R1" too, since the file may
// exist there alone.
void CheckedOutJob::recordDeletion(const Path& folder, const OutputName& name) {
    const bool isLocal = liesIn(folder, localFolder());
    const Path counterpart = isLocal ? serverFolder() / fs::relative(folder, localFolder()) : localFolder();
    listOf(folder, isLocal).AddFileName(name);
    listOf(counterpart, !isLocal).AddFileName(name);
}

// Writes into a local copy alone, and a failure to save the lists does not stop the caller.
void CheckedOutJob::SaveFileList(Database& job) const {
    if (!job.isOpen() || !liesIn(job.path(), localFolder()) || OutputFolders.empty()) return;
    attempt([&] {
        job.together([&] {
            for (const cNetOutput& list : OutputFolders) list.SaveList(job);
        });
    });
}

// Runs before copyOutputs, so an output that was deleted and made again reaches the server in its
// new form.
void CheckedOutJob::DeleteRecordedFiles() const {
    for (const cNetOutput& list : OutputFolders) {
        if (!list.LocalPath && liesIn(list.PathName, serverFolder())) list.DeleteFiles();
    }
}

// Having no outputs is no failure, so giveBack goes on.
void CheckedOutJob::copyOutputs() const {
    if (isRealFolder(localOutputs)) copyFolder(localOutputs, outputsOf(serverFile));
}

}  // namespace trelvapi
