// Files and folders.
#include "Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <system_error>

#include "Error.h"
#include "Texts.h"
#include "UnfinishedFiles.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

[[noreturn]] void fail(const Path& path, const std::error_code& problem) {
    if (problem == std::errc::file_exists)
        throw Error(errFileExists, path.string() + ": " + problem.message());
    const bool missing =
        problem == std::errc::no_such_file_or_directory || problem == std::errc::not_a_directory;
    const bool full = problem == std::errc::no_space_on_device || problem == std::errc::file_too_large;
    const ErrorNumber otherwise = full ? errDisk : errPermissionDenied;
    throw Error(missing ? errFileNotFound : otherwise, path.string() + ": " + problem.message());
}

[[noreturn]] void failNow(const Path& path) {
    fail(path, {errno, std::generic_category()});
}

void saveToDisk(const Path& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    const bool done = file >= 0 && ::fsync(file) == 0;
    const int problem = errno;
    if (file >= 0) ::close(file);
    if (!done) fail(path, {problem, std::generic_category()});
}

// A new name lasts only when its folder is saved too. Some network drives cannot save one, and say "invalid".
void saveFolderOf(const Path& file) {
    const Path folder = fs::absolute(file).parent_path();
    const int descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) return;  // a folder that may be written but not read
    const int problem = ::fsync(descriptor) == 0 ? 0 : errno;
    ::close(descriptor);
    if (problem != 0 && problem != EINVAL) fail(folder, {problem, std::generic_category()});
}

// Gives an open file the owner, the group and the rights of another, as far as its drive knows them and this
// user may.
void takeRights(int file, const Path& from, const struct stat& former) {
    constexpr const char* accessList = "system.posix_acl_access";  // further users and groups
    constexpr uid_t sameOwner = -1;
    [[maybe_unused]] const bool keepsGroup =
        ::fchown(file, former.st_uid, former.st_gid) == 0 || ::fchown(file, sameOwner, former.st_gid) == 0;
    std::string list(std::max<ssize_t>(0, ::getxattr(from.c_str(), accessList, nullptr, 0)), '\0');
    if (!list.empty() && ::getxattr(from.c_str(), accessList, list.data(), list.size()) > 0)
        ::fsetxattr(file, accessList, list.data(), list.size(), 0);
    else
        ::fremovexattr(file, accessList);  // the one that its folder gives to new files
    ::fchmod(file, former.st_mode & ALLPERMS);
}

// Makes the empty file that will take the place of `path`. It has that one's rights before anything stands in
// it; without one, those of any new file in this folder.
void makeSuccessor(const Path& fresh, const Path& path) {
    struct stat former {};
    const bool replaces = ::stat(path.c_str(), &former) == 0;
    const int file = ::open(fresh.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, replaces ? 0600 : 0666);
    if (file < 0) failNow(path);
    if (replaces) takeRights(file, path, former);
    ::close(file);
}

// A failure names the file whose place this one takes, as any other in replaceFile().
void fill(const Path& fresh, Text content) {
    std::ofstream file(fresh, std::ios::binary);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    file.close();
    if (!file) throw fs::filesystem_error({}, {errno, std::generic_category()});
}

void moveName(const Path& from, const Path& to) {
    if (::renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0) return;
    if (errno != EINVAL && errno != ENOSYS) failNow(errno == EEXIST ? to : from);

    // Network drives may not know that call. A second name is refused in the same way, where they have those.
    if (::link(from.c_str(), to.c_str()) == 0) {
        if (::unlink(from.c_str()) == 0) return;
        const std::error_code problem(errno, std::generic_category());
        if (problem != std::errc::no_such_file_or_directory) ::unlink(to.c_str());
        fail(from, problem);
    }
    std::error_code ignored;
    if (fs::exists(fs::symlink_status(to, ignored))) fail(to, make_error_code(std::errc::file_exists));
    if (::rename(from.c_str(), to.c_str()) != 0) failNow(from);
}

// The entry of the folder with this name in any letter case; an empty path when there is none.
Path entryNamed(const Path& folder, const Path& name) {
    Path found;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored)) {
        const Path other = entry.path().filename();
        if (sameText(other.native(), name.native()) && (found.empty() || other < found)) found = other;
    }
    return found;
}

}  // namespace

Path installedData() {
    if (const char* folder = std::getenv("SELVARA_DATA")) return folder;
    return fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "data";
}

Path findFile(const Path& path) {
    std::error_code ignored;
    if (fs::exists(path, ignored)) return path;
    std::string names = path.string();
    std::replace(names.begin(), names.end(), '\\', '/');
    Path found;
    for (const fs::path& name : Path(names)) {
        const Path exact = found / name;
        const Path other =
            fs::exists(exact, ignored) ? Path() : entryNamed(found.empty() ? "." : found, name);
        found = other.empty() ? exact : found / other;
    }
    return found;
}

void copyFile(const Path& from, const Path& to) {
    std::error_code problem;
    const fs::file_time_type changed = fs::last_write_time(from, problem);
    if (problem) fail(from, problem);
    const std::string content = readFile(from);
    replaceFile(to, [&](const Path& fresh) {
        fill(fresh, content);
        fs::last_write_time(fresh, changed);
    });
}

void renameFile(const Path& from, const Path& to) {
    moveName(from, to);
    saveFolderOf(to);
}

void hideFile(const Path& path) {
    const Path list = path.parent_path() / ".hidden";
    std::ifstream hidden(list);
    for (std::string name; std::getline(hidden, name);) {
        if (name == path.filename()) return;
    }
    std::ofstream(list, std::ios::app) << path.filename().string() << '\n';
}

bool liesIn(const Path& path, const Path& folder) {
    std::error_code unreadable;
    const Path below =
        fs::relative(fs::absolute(path, unreadable), fs::absolute(folder, unreadable), unreadable);
    return !path.empty() && !folder.empty() && !below.empty() && *below.begin() != "..";
}

std::string readFile(const Path& path) {
    std::error_code problem;
    const std::uintmax_t size = fs::file_size(path, problem);
    if (problem) fail(path, problem);
    std::string content(size, '\0');
    std::ifstream file(path, std::ios::binary);
    if (!file.read(content.data(), static_cast<std::streamsize>(size))) failNow(path);
    return content;
}

void writeFile(const Path& path, Text content) {
    replaceFile(path, [&](const Path& fresh) { fill(fresh, content); });
}

void replaceFile(const Path& path, const std::function<void(const Path&)>& fill) {
    std::error_code problem;
    const Path target = fs::is_symlink(path, problem)  // to a file that may not be there yet
                            ? Path(fs::weakly_canonical(path.parent_path() / fs::read_symlink(path)))
                            : path;
    const Path fresh = unfinishedName(target);
    const fs::file_status old = fs::status(target, problem);
    if (fs::exists(old) && (old.permissions() & fs::perms::owner_write) == fs::perms::none)
        fail(path, make_error_code(std::errc::permission_denied));
    try {
        fs::remove(fresh);
        makeSuccessor(fresh, target);
        fill(fresh);
        saveToDisk(fresh);
        // Steps that a killed program left for undoing would be undone in the new database.
        fs::remove(target.string() + "-journal");
        fs::rename(fresh, target);
        saveFolderOf(target);
    } catch (const std::exception& error) {
        fs::remove(fresh, problem);
        if (const auto* failure = dynamic_cast<const fs::filesystem_error*>(&error))
            fail(path, failure->code());
        throw;
    }
}

}  // namespace platform
