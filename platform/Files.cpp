// Files and folders.
#include "Files.h"

#include <fcntl.h>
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
    replaceFile(to, [&](const Path& fresh) {
        fs::copy_file(from, fresh, fs::copy_options::overwrite_existing);  // with its permissions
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
    replaceFile(path, [&](const Path& fresh) {
        std::ofstream file(fresh, std::ios::binary);
        if (fs::exists(path)) fs::permissions(fresh, fs::status(path).permissions());
        file.write(content.data(), static_cast<std::streamsize>(content.size()));
        file.close();
        if (!file) failNow(path);
    });
}

void replaceFile(const Path& path, const std::function<void(const Path&)>& fill) {
    std::error_code problem;
    const Path target = fs::is_symlink(path, problem) ? Path(fs::weakly_canonical(path)) : path;
    const Path fresh = unfinishedName(target);
    const fs::file_status old = fs::status(target, problem);
    if (fs::exists(old) && (old.permissions() & fs::perms::owner_write) == fs::perms::none)
        fail(path, make_error_code(std::errc::permission_denied));
    try {
        fs::remove(fresh);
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
