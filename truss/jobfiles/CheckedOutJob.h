// A job file on its way from a network folder to the user's own, and back.
//
// Whoever gives the server's file its ".bak" name has the job, and it gets its own name back only when it is
// whole again. No file is ever written in place or deleted, so the work may break off anywhere: the newest
// saved state is then on the server or in the local folder, for a recovery by hand.
#pragma once
#include <optional>

#include "JobLock.h"
#include "cNetOutput.h"
#include "platform/Files.h"
#include "truss/services/Services.h"

namespace trelvapi {

class CheckedOutJob {
public:
    CheckedOutJob(Services& services, const platform::Path& serverFile, const platform::Path& localFolder);

    // The check-out and the check-in tell the user of every failure.
    enum class Outcome { checkedOut, inPlace, notOpened };
    Outcome checkOut();
    bool CheckIn();  // True when the server has everything, and the local outputs may go

    // Notes the deletion for the folder and for its counterpart on the other side.
    void recordDeletion(const platform::Path& folder, const OutputName& name);
    void SaveFileList(platform::Database& job) const;  // only into the local copy

    void DeleteRecordedFiles() const;  // on the server
    void copyOutputs() const;          // to the server

    const platform::Path serverFile, localFile;
    const platform::Path localOutputs;  // empty for a file whose name gives no folder

private:
    platform::Path serverFolder() const { return serverFile.parent_path(); }
    platform::Path localFolder() const { return localFile.parent_path(); }
    platform::Path hiddenFile() const;  // the server's, while the job is out
    static bool isSoundDatabase(const platform::Path& file);
    cNetOutput& listOf(const platform::Path& folder, bool local);

    // CheckOut.cpp
    Outcome takeFromServer();
    void makeLocalFolder() const;
    platform::Database openServerFile() const;
    bool lockServerFile(platform::Database& server);
    JobLock lockOfOthers() const;
    void tellLocked(const JobLock& by) const;
    void refuseBusyLocalPlaces() const;
    enum class Version { ofServer, local, neither };
    Version chooseVersion(const platform::Database& server, std::filesystem::file_time_type serverTime) const;
    void setLeftoversAside() const;
    void fetch(bool keepLocalCopy) const;

    // CheckIn.cpp
    bool giveBack();
    bool isUnchangedOnServer() const;
    bool isLocalCopyUsable() const;
    void hideServerFile() const;
    void releaseServerFile() const;
    bool userSaysOK(platform::Text message, int style = platform::boxOKCancel) const;
    void tell(platform::Text message) const { userSaysOK(message, platform::boxOK); }

    Services& services;
    std::optional<JobLock> lock;  // once it has been written
    std::vector<cNetOutput> OutputFolders;
};

}  // namespace trelvapi
