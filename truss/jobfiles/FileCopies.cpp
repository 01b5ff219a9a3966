/*
 * Examines, sets aside and copies files without going through links. The checks for files and
 * folders share one status call that looks at a link itself, and the listing, naming and copying
 * build on them. Renames wait for a busy file, while old copies and unfinished files that cannot
 * be removed are passed over without an error.
 */
#include "FileCopies.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <map>

#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"
#include "truss/units/TextChecks.h"

namespace trelvapi {

using namespace platform;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

constexpr double waitForBusyFile = 5;  // seconds
// Twelve waits of 5 s make 13 tries within 60 s.
constexpr int mostWaits = 12;
constexpr auto coarsestFileTime = 2s;
constexpr int returnedCopiesKept = 3;

// A path with a slash at its end has no file name, and the system would follow a link there. Its
// parent path is the same place without the slash, so the link itself is seen.
fs::file_status statusOf(const Path& path) {
    std::error_code ignored;
    return fs::symlink_status(path.has_filename() ? path : Path(path.parent_path()), ignored);
}

// The number behind the file's name; 0 for a file that is not named so.
int numberBehind(const std::string& name, const std::string& file) {
    if (!file.starts_with(name)) return 0;
    const char* const end = file.data() + file.size();
    int number = 0;
    // The digits must reach the end: "7" gives 7, "7a" gives 0. A number too large for an int
    // leaves 0 too.
    return std::from_chars(file.data() + name.size(), end, number).ptr == end ? number : 0;
}

}  // namespace

bool isInUse(const Error& error) {
    return error.number == errDatabaseInUse || error.number == errOpenedExclusively;
}

// Only runtime errors count as a failed step; running out of memory, for one, still reaches the
// caller.
bool attempt(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

bool isSafeName(Text name) {
    // The lambda takes an unsigned char because iscntrl is undefined for negative values, which
    // bytes above 127 may have as plain char.
    return bValidFileNameText(name) &&
           std::ranges::none_of(name, [](unsigned char c) { return std::iscntrl(c); });
}

bool isRealFile(const Path& file) {
    return fs::is_regular_file(statusOf(file));
}

bool isRealFolder(const Path& folder) {
    return fs::is_directory(statusOf(folder));
}

std::vector<Path> entriesOf(const Path& folder) {
    std::vector<Path> entries;
    std::error_code problem;
    // An error turns the iterator into the end, so the loop stops with the entries found so far.
    for (fs::directory_iterator entry(folder, problem), end; entry != end; entry.increment(problem))
        entries.push_back(entry->path());
    return entries;
}

bool FolderTreeIsEmpty(const Path& folder) {
    return isRealFolder(folder) && std::ranges::all_of(entriesOf(folder), FolderTreeIsEmpty);
}

std::string outputFolderName(Path jobFileName) {
    return split(jobFileName.replace_extension().string(), "_").front();
}

Path freeNumberedName(const Path& file, Text ending) {
    for (int number = 1;; ++number) {
        Path name = file.parent_path() / file.stem();
        name += std::to_string(number) + file.extension().string().append(ending);
        // A link whose target is gone still counts as a taken name, since the link itself is
        // asked.
        if (!fs::exists(statusOf(name))) return name;
    }
}

void patiently(Host& host, const std::function<void()>& step) {
    for (int waits = 0;; ++waits) {
        try {
            return step();
        } catch (const Error& error) {
            // Any other error goes to the caller at once, and this one after the last wait.
            if (error.number != errPermissionDenied || waits == mostWaits) throw;
        }
        host.yield(waitForBusyFile);
    }
}

void SetAsideCopy(Host& host, const Path& file) {
    patiently(host, [&] { renameFile(file, freeNumberedName(file)); });
}

void keepReturnedCopy(Host& host, const Path& file) {
    const std::string name = file.string() + ".returned";
    std::map<int, Path> kept;  // the highest number is the newest
    for (const Path& entry : entriesOf(file.parent_path())) {
        if (const int number = numberBehind(name, entry)) kept[number] = entry;
    }
    const int next = kept.empty() ? 1 : kept.rbegin()->first + 1;
    // Renaming comes before removing, so when it fails the older copies are all still there.
    patiently(host, [&] { renameFile(file, name + std::to_string(next)); });

    std::error_code stays;
    for (const auto& [number, copy] : kept) {
        // With copies 5, 6 and 7 the new one is 8, and those up to 8 - 3 = 5 go.
        if (number <= next - returnedCopiesKept) fs::remove(copy, stays);
    }
}

bool isSameTime(fs::file_time_type one, fs::file_time_type other) {
    return std::chrono::abs(one - other) <= coarsestFileTime;
}

bool isSameCopy(const Path& one, const Path& other) {
    // The types are checked first because asking a missing file for its size or time would throw.
    return isRealFile(one) && isRealFile(other) && fs::file_size(one) == fs::file_size(other) &&
           isSameTime(fs::last_write_time(one), fs::last_write_time(other));
}

void copyFolder(const Path& from, const Path& to) {
    fs::create_directory(to);
    // create_directory also accepts a link to a folder that is already there, so this check has to
    // follow it.
    if (!isRealFolder(to)) throw Error(errPermissionDenied, to.string() + " is not a folder.");
    std::error_code stays;
    for (const Path& entry : entriesOf(to)) {
        if (isUnfinished(entry)) fs::remove(entry, stays);
    }
    for (const fs::directory_entry& found : fs::directory_iterator(from)) {
        const Path entry = found.path();
        const Path target = to / entry.filename();
        if (isRealFolder(entry)) {
            copyFolder(entry, target);
        } else if (isRealFile(entry) && !isUnfinished(entry)) {
            // A link at the target is taken away first, so that copyFile does not meet it.
            if (fs::is_symlink(target)) fs::remove(target);
            copyFile(entry, target);
        }
    }
}

}  // namespace trelvapi
