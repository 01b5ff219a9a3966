// Taking a job from the server.
#include "CheckedOutJob.h"
#include "FileCopies.h"
#include "platform/Error.h"
#include "platform/FileLock.h"
#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr Text tooLittleSpace =
    "Insufficient disk space. Cannot copy the file to a local drive. The server project file will be used in "
    "lieu of local copy.";
constexpr Text copyFailed =
    "Error copying files. Please make a local copy of the server job file. Use the local job file and copy "
    "back to server when finished.";

constexpr int roomInCopies = 2;  // the local drive must have room for so many

}  // namespace

CheckedOutJob::Outcome CheckedOutJob::checkOut() {
    Outcome outcome = Outcome::inPlace;
    if (attempt([&] { outcome = takeFromServer(); })) return outcome;
    if (!lock && !isRealFile(serverFile) && isRealFile(hiddenFile())) {
        tellLocked(lockOfOthers());
        return Outcome::notOpened;
    }
    tell(copyFailed);
    return Outcome::inPlace;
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
    refuseBusyLocalPlaces();
    const Version chosen = chooseVersion(server, serverTime);
    if (chosen == Version::neither) return Outcome::notOpened;
    if (!lockServerFile(server)) return Outcome::inPlace;

    bool isHidden = false;
    try {
        if (chosen == Version::ofServer) setLeftoversAside();
        // The file is hidden before it is copied, so that nobody saves into it what the copy lacks.
        renameFile(serverFile, hiddenFile());
        isHidden = true;
        server.close();
        fetch(chosen == Version::local);
    } catch (const std::runtime_error&) {
        attempt([&] { isHidden ? releaseServerFile() : ClearLock(server); });
        server.close();
        // The lock must not make it look newer than a local copy.
        attempt([&] { fs::last_write_time(serverFile, serverTime); });
        throw;
    }
    return Outcome::checkedOut;
}

void CheckedOutJob::makeLocalFolder() const {
    fs::create_directories(localFolder());
    hideFile(localFolder());
}

// Opens the server's file, which stays closed when it cannot be had for this user alone.
Database CheckedOutJob::openServerFile() const {
    try {
        return Database::open(serverFile, {.exclusive = true});
    } catch (const Error& error) {
        if (!isRealFile(serverFile)) throw;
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
    if (!locked) tellLocked(*lock);
    return locked;
}

// The lock of somebody who was quicker.
JobLock CheckedOutJob::lockOfOthers() const {
    JobLock theirs;
    attempt([&] { theirs = ReadLock(Database::open(hiddenFile(), {.readOnly = true})); });
    return theirs;
}

void CheckedOutJob::tellLocked(const JobLock& by) const {
    services.messages.ReportMessage("Job file locked by " + by.LockUser + " at " + by.LockTime +
                                        ".  Try again later when the file is available.",
                                    boxOK);
}

// Another job in work may have this name in another folder, or a name that gives the same folder of outputs.
void CheckedOutJob::refuseBusyLocalPlaces() const {
    const std::string outputs = outputFolderName(localFile.filename());
    for (const Path& other : entriesOf(localFolder())) {
        if (isRealFile(other) && outputFolderName(other.filename()) == outputs) FileLock(other).take(true);
    }
}

// Asks when a local copy may hold work that the server lacks. The default is the newer of the two.
CheckedOutJob::Version CheckedOutJob::chooseVersion(const Database& server,
                                                    fs::file_time_type serverTime) const {
    if (!isRealFile(localFile)) return Version::ofServer;
    const fs::file_time_type localTime = fs::last_write_time(localFile);
    // A damaged copy could neither be opened nor given back, and would keep the job from everybody.
    if (isSameTime(localTime, serverTime) || !isSoundDatabase(localFile)) return Version::ofServer;
    if (holdSameJob(server, Database::open(localFile))) return Version::ofServer;

    const bool isNewer = localTime > serverTime;
    const std::string question =
        join({"The " + localFile.filename().string() + " file is already on the local drive:", localFile,
              std::string("and is ") + (isNewer ? "newer" : "older") + " than the file on the network drive:",
              serverFile, "", "Overwrite the local file?", "Click Yes to overwrite the local file.",
              "Click No to use the local file and overwrite the network copy of the file.",
              "Click Cancel to open neither of them.", ""},
             lineBreak);
    switch (services.host.ask(question, boxYesNoCancel | boxCritical | (isNewer ? boxSecondIsDefault : 0))) {
        case answerYes:
            return Version::ofServer;
        case answerNo:
            return Version::local;
        default:
            return Version::neither;
    }
}

// Sets an older copy aside, and its outputs too: the check-in would put them over newer ones.
void CheckedOutJob::setLeftoversAside() const {
    if (isRealFolder(localOutputs) && !FolderTreeIsEmpty(localOutputs))
        renameFile(localOutputs, freeNumberedName(localOutputs.string() + "_"));
    // Opening it undoes a save that broke off, which needs the old name.
    if (isRealFile(localFile)) attempt([&] { Database::open(localFile); });
    if (fs::exists(fs::symlink_status(localFile))) SetAsideCopy(services.host, localFile);
}

void CheckedOutJob::fetch(bool keepLocalCopy) const {
    const Path backup = freeNumberedName(serverFile, checkedOutEnding);
    for (const Path& file : {serverFile, backup, localFile}) removeUnfinished(file);
    if (keepLocalCopy) {
        patiently(services.host, [&] { copyFile(hiddenFile(), backup); });
    } else {
        copyFile(hiddenFile(), localFile);
    }
}

}  // namespace trelvapi
