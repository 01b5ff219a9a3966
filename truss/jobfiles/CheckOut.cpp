// Taking a job from the server.
#include "CheckedOutJob.h"
#include "Error.h"
#include "FileCopies.h"
#include "FileLock.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr Text tooLittleSpace =
    "Insufficient disk space. Cannot copy the file to a local drive. The server project file will be used in "
    "lieu of local copy.";
constexpr Text copyFailed =
    "Error copying files. Please make a local copy of the server job file. Use the local job file and copy "
    "back "
    "to server when finished.";

constexpr int roomInCopies = 2;  // the local drive must have room for so many

}  // namespace

CheckedOutJob::Outcome CheckedOutJob::checkOut() {
    Outcome outcome = Outcome::inPlace;
    if (!attempt([&] { outcome = takeFromServer(); })) tell(copyFailed);
    return outcome;
}

CheckedOutJob::Outcome CheckedOutJob::takeFromServer() {
    makeLocalFolder();
    if (services.host.drive(localFolder()).freeBytes < roomInCopies * fs::file_size(serverFile)) {
        tell(tooLittleSpace);
        return Outcome::inPlace;
    }

    const fs::file_time_type serverTime = fs::last_write_time(serverFile);  // before the lock changes it
    Database server = openServerFile();
    if (!server.isOpen()) return Outcome::notOpened;
    if (!lockServerFile(server)) return Outcome::inPlace;

    bool isHidden = false;
    try {
        const bool keepLocalCopy = userKeepsLocalCopy(serverTime);
        if (!keepLocalCopy) setLeftoversAside();
        // Hidden before it is copied, so that nobody saves into it what the copy lacks.
        renameFile(serverFile, hiddenFile());
        isHidden = true;
        server.close();
        fetch(keepLocalCopy);
    } catch (const std::runtime_error&) {
        attempt([&] { isHidden ? releaseServerFile() : ClearLock(server); });
        throw;
    }
    return Outcome::checkedOut;
}

void CheckedOutJob::makeLocalFolder() const {
    fs::create_directories(localFolder());
    hideFile(localFolder());
}

// It stays closed when it cannot be had for this user alone.
Database CheckedOutJob::openServerFile() const {
    try {
        return Database::open(serverFile, {.exclusive = true});
    } catch (const Error& error) {
        if (isInUse(error)) services.host.ask(error.what());
        return {};
    }
}

bool CheckedOutJob::lockServerFile(Database& server) {
    const bool locked = attempt([&] {
        addCheckOutTables(server);
        WriteLock(server, services.host);
    });
    lock = ReadLock(server);
    if (!locked) {
        services.messages.ReportMessage("Job file locked by " + lock.LockUser + " at " + lock.LockTime +
                                            ".  Try again later when the file is available.",
                                        boxOK);
    }
    return locked;
}

bool CheckedOutJob::userKeepsLocalCopy(fs::file_time_type serverTime) const {
    if (!isRealFile(localFile)) return false;
    const fs::file_time_type localTime = fs::last_write_time(localFile);
    // In use, it is the working copy of a job of this name from another folder.
    FileLock(localFile).take(true);
    if (isSameTime(localTime, serverTime)) return false;

    const std::string question =
        join({"The " + localFile.filename().string() + " file is already on the local drive:", localFile,
              std::string("and is ") + (localTime > serverTime ? "newer" : "older") +
                  " than the file on the network drive:",
              serverFile, "", "Overwrite the local file?", "Click Yes to overwrite the local file.",
              "Click No to use the local file and overwrite the network copy of the file.", ""},
             lineBreak);
    return services.host.ask(question, boxYesNo | boxCritical | boxSecondIsDefault) != answerYes;
}

// The outputs too: the check-in would put them over newer ones.
void CheckedOutJob::setLeftoversAside() const {
    if (isRealFolder(localOutputs) && !FolderTreeIsEmpty(localOutputs))
        renameFile(localOutputs, freeNumberedName(localOutputs.string() + "_"));
    if (!isRealFile(localFile)) return;
    attempt([&] { Database::open(localFile); });  // undoes a save that broke off, which needs the old name
    SetAsideCopy(services.host, localFile);
}

void CheckedOutJob::fetch(bool keepLocalCopy) const {
    if (keepLocalCopy) {
        patiently(services.host, [&] { copyFile(hiddenFile(), freeNumberedName(serverFile, ".bak")); });
    } else {
        copyFile(hiddenFile(), localFile);
    }
}

}  // namespace trelvapi
