// Giving a job back to the server.
#include "CheckedOutJob.h"
#include "FileCopies.h"
#include "platform/FileLock.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

// In each of these texts "?" stands for the local folder.
constexpr Text serverNotFound =
    "Cannot find network path to restore project file. Project file must be restored manually. When network "
    "connection is re-established, copy project file (.JOB) and output text files in \"?\" to original "
    "server location.";
constexpr Text changedByOthers =
    "The network copy of the Job file has been changed by others.  Select OK to continue and overlay changes "
    "by others or select Cancel and recover manually.";
constexpr Text localCopyUnreadable =
    "Cannot find network path to restore project file.  The project file must be recovered manually.  Copy "
    "project file (.JOB) and output text files in \"?\" to original server location.";
constexpr Text restoreFailed =
    "The network copy restore failed. Project file and design outputs must be restored manually. Copy "
    "project file (.JOB) and output text files in \"?\" to original server location.";
constexpr Text localCopyStays =
    "The local project file delete failed. The project file may be manually deleted from \"?\" (optional).";
constexpr Text otherFailure =
    "Error copying files. The project file must be recovered manually. Copy project file (.JOB) and output "
    "text files in \"?\" to original server location.";

}  // namespace

bool CheckedOutJob::CheckIn() {
    bool complete = false;
    if (!attempt([&] { complete = giveBack(); })) tell(otherFailure);
    return complete;
}

bool CheckedOutJob::giveBack() {
    if (!isRealFile(serverFile) && !isRealFile(hiddenFile())) {
        tell(serverNotFound);
        return false;
    }
    if (!isUnchangedOnServer() && !userSaysOK(changedByOthers)) return false;
    if (!isLocalCopyUsable()) {
        tell(localCopyUnreadable);
        return false;
    }
    FileLock untilSetAside(localFile);
    untilSetAside.take(true);
    hideServerFile();

    DeleteRecordedFiles();
    const bool hasJob = attempt([&] { copyFile(localFile, hiddenFile()); });
    if (!hasJob && !userSaysOK(restoreFailed)) return false;
    const bool hasOutputs = attempt([&] { copyOutputs(); });
    if (!hasOutputs && !userSaysOK(restoreFailed)) return false;
    if (!hasJob || !isSameCopy(localFile, hiddenFile())) {
        userSaysOK(restoreFailed);
        return false;
    }

    releaseServerFile();
    if (!attempt([&] { keepReturnedCopy(services.host, localFile); })) tell(localCopyStays);
    return hasOutputs;
}

// Whether the server's file is still this user's. Another lock in it means that the job was recovered by
// hand, and somebody else has it now.
bool CheckedOutJob::isUnchangedOnServer() const {
    return isRealFile(hiddenFile()) && ReadLock(Database::open(hiddenFile())) == lock;
}

// A file that was damaged when it came may go back as it is.
bool CheckedOutJob::isLocalCopyUsable() const {
    const bool opens = attempt([&] { Database::open(localFile).read({"SELECT * FROM Conversion"}); });
    return opens &&
           (isSoundDatabase(localFile) || (isRealFile(hiddenFile()) && !isSoundDatabase(hiddenFile())));
}

// Hides a file that somebody has put under the job's own name. Beside a hidden one it is refused.
void CheckedOutJob::hideServerFile() const {
    if (!isRealFile(serverFile)) return;
    FileLock unused(serverFile);
    unused.take(true);
    renameFile(serverFile, hiddenFile());
}

void CheckedOutJob::releaseServerFile() const {
    {
        Database server = Database::open(hiddenFile(), {.exclusive = true});
        attempt([&] { ClearLock(server); });
        attempt([&] { server.run({"DELETE FROM Recovery"}); });
    }
    renameFile(hiddenFile(), serverFile);
}

bool CheckedOutJob::userSaysOK(Text message, int style) const {
    const std::string text = replaceAll(message, "?", (localFolder() / "").string());
    return services.messages.ReportMessage(text, style) == answerOK;
}

}  // namespace trelvapi
