// Files and folders.
#include "Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <system_error>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

[[noreturn]] void fail(const Path& path, const std::error_code& problem) {
    if (problem == std::errc::no_such_file_or_directory)
        throw Error(errFileNotFound, "File not found: " + path.string());
    throw Error(errPermissionDenied, path.string() + ": " + problem.message());
}

[[noreturn]] void failNow(const Path& path) {
    fail(path, {errno, std::generic_category()});
}

void toDisk(const Path& path, int flags) {
    const int file = ::open(path.c_str(), flags | O_CLOEXEC);
    if (file < 0) failNow(path);
    const bool done = ::fsync(file) == 0;
    ::close(file);
    if (!done) failNow(path);
}

// Lets `fill` write a new file beside `path`, and then puts it in the place of `path` in one step.
void replaceWhole(const Path& path, const std::function<void(const Path&)>& fill) {
    static std::atomic<unsigned> count;  // tells the new files of one process apart
    const Path target = fs::is_symlink(path) ? fs::weakly_canonical(path) : path;
    const Path fresh =
        target.string() + "." + std::to_string(::getpid()) + "-" + std::to_string(count++) + ".new";
    try {
        fill(fresh);
        toDisk(fresh, O_RDONLY);
        fs::rename(fresh, target);
    } catch (const fs::filesystem_error& error) {
        std::error_code ignored;
        fs::remove(fresh, ignored);
        fail(path, error.code());
    } catch (...) {
        std::error_code ignored;
        fs::remove(fresh, ignored);
        throw;
    }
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
    for (const Path& name : Path(names)) {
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
    replaceWhole(to, [&](const Path& fresh) {
        fs::copy_file(from, fresh);  // with its permissions
        fs::last_write_time(fresh, changed);
    });
}

std::string readFile(const Path& path) {
    std::error_code problem;
    const fs::file_status status = fs::status(path, problem);
    if (problem || fs::is_directory(status))
        fail(path, problem ? problem : make_error_code(std::errc::is_a_directory));
    std::ifstream file(path, std::ios::binary);
    std::string content{std::istreambuf_iterator<char>(file), {}};
    if (!file) failNow(path);
    return content;
}

void writeFile(const Path& path, Text content) {
    replaceWhole(path, [&](const Path& fresh) {
        std::ofstream file(fresh, std::ios::binary);
        file.write(content.data(), static_cast<std::streamsize>(content.size()));
        file.close();
        if (!file) failNow(path);
    });
}

}  // namespace platform
