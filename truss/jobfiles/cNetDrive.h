// Where the job in work lies, and where its outputs go. A job file on a network drive is never worked on in
// place: it is checked out into a folder among the user's documents, and checked in again with its outputs.
// Making one touches no folder.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "platform/Files.h"

namespace platform {
class Database;
}

namespace trelvapi {

class CheckedOutJob;
struct Services;

// Shows the user what he is waiting for; an empty line ends that.
using StatusLine = std::function<void(platform::Text line)>;

class cNetDrive {
public:
    cNetDrive();
    cNetDrive(cNetDrive&&) noexcept;
    // Assigning another object and destroying this one check in a job that was forgotten.
    cNetDrive& operator=(cNetDrive&& other) noexcept;
    ~cNetDrive();

    // Opens the job; call it once for each object. It checks the file out when it lies on a network drive,
    // and else takes it in place, as it also does when the check-out fails. The user is told of that. The
    // services must outlive the object.
    void OpenFile(Services& services, const platform::Path& file, const StatusLine& status = {});
    // The path of the database to open. It is empty when the file is not there, when the server's cannot be
    // had, and when the user wants neither that nor an unlike local copy.
    const platform::Path& OpenName() const { return OpenPath; }
    bool NetworkDrive() const { return checkedOut != nullptr; }

    // Checks the job in, after its database has been closed. When this cannot be finished, the user is told
    // how to do it by hand: the server's file then stays hidden, and the local copy and its outputs stay
    // where they are.
    void CheckIn();

    // These folders come without a closing separator: where the job file was found, and where it is used.
    platform::Path DrivePath() const;
    platform::Path DefaultFilePath() const;
    void DefaultFilePath(const platform::Path& folder);  // only while there is no job folder

    // These folders come with a closing separator. Either function makes the folder, or throws. A job that is
    // checked out writes beside its local copy.
    platform::Path OutputFilePath() const;
    void OutputFilePath(const platform::Path& folder);
    bool UseLocalPathOnly() const { return true; }  // for clients

    // Deletes one file by its very name, or the link of that name. What cannot be deleted stays. Of a job
    // that is checked out it goes from the server too, at the check-in; only such a job's local folders can
    // be deleted.
    void Delete(const platform::Path& file);
    // Has the server's files whose names end so deleted at the check-in, in the counterpart of this local
    // folder.
    void deleteOnServer(const platform::Path& folder, platform::Text ending);
    void SaveFileList(platform::Database& job) const;  // what was deleted, into the local copy
    void ForceOutputCopy(platform::Database& job);  // brings the server's outputs up to date now, or throws

    // Has a local folder deleted at the next check-in. Folders that could not be deleted are handed to the
    // next job.
    void DeleteMe(const platform::Path& folder);
    void CopyDeleteMeList(cNetDrive& next) const;

private:
    platform::Path LocalFolder() const;
    bool isOnNetwork() const;
    bool MayDeleteFolder(const platform::Path& folder) const;
    bool DeleteFolderRetry(const platform::Path& folder) const;
    void DeleteMeFolders();
    void RemoveEmptyLocalFolders() const;

    Services* services = nullptr;  // from OpenFile on
    platform::Path JobFolder, OpenPath, OutputFolder;
    std::unique_ptr<CheckedOutJob> checkedOut;
    std::vector<platform::Path> DeleteMeList;
};

}  // namespace trelvapi
