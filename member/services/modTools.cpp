/*
 * Small helpers for notes, pick lists, the error log, scrambled data files and database upkeep.
 * Plain copies of data files go through one path: the content is read and unscrambled in memory,
 * written to a private temporary file, and later overwritten and removed. Writing, wiping and
 * claiming a name share one routine that either completes a file or deletes it and throws.
 * Failures travel as platform errors, except that compaction can also answer with an error number.
 */
#include "modTools.h"

#include <stdlib.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <memory>
#include <random>

#include "platform/Database.h"
#include "platform/Dates.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

namespace fs = std::filesystem;
using platform::Error;
using platform::Path;
using platform::Text;

// Files are scrambled with this text, so a changed key makes the existing ones unreadable.
constexpr Text scrambleKey = "larch spruce pine oak ash";

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

// For the reason that the system has given last.
Error cannotWrite(const Path& file) {
    // Reads errno, so call it before any other system call can replace the reason.
    return {platform::errPermissionDenied,
            file.string() + " cannot be written: " + std::strerror(errno) + "."};
}

// Writes all of it and closes the file, or leaves none.
void fill(File file, Text content, const Path& path) {
    const bool written = std::fwrite(content.data(), 1, content.size(), file.get()) == content.size();
    // Buffered bytes may fail to reach the disk until the file is closed, so the result of closing
    // counts too. It stands first in the condition so that the file is closed even after a short
    // write.
    if (std::fclose(file.release()) == 0 && written) return;
    // Built before the removal, which could change errno. The removal reports into a code of its
    // own, so that it can't throw in place of this error.
    const Error error = cannotWrite(path);
    std::error_code stays;
    fs::remove(path, stays);
    throw error;
}

float numberOf(const std::string& entry) {
    return static_cast<float>(platform::leadingNumber(entry));
}

}  // namespace

std::int32_t MaxLong(std::int32_t a, std::int32_t b, bool negativeIsMissing) {
    if (negativeIsMissing && a < 0) return b;
    return std::max(a, b);  // a negative b is the smaller one
}

std::int32_t MinLong(std::int32_t a, std::int32_t b, bool negativeIsMissing) {
    // With both missing the answer is b, which is still negative; callers have to expect that.
    if (negativeIsMissing && (a < 0 || b < 0)) return a < 0 ? b : a;
    return std::min(a, b);
}

std::string AppendNote(Text notes, Text addition, Text separator) {
    // For notes that are empty or all blanks the search gives npos, and npos + 1 wraps to 0, which
    // leaves an empty text.
    std::string all(notes.substr(0, notes.find_last_not_of(' ') + 1));
    if (platform::trimmed(addition).empty()) return all;
    if (!all.empty()) {
        if (all.back() != '.') all += '.';
        all += separator;
    }
    return all += addition;
}

std::string ListMinValue(const std::vector<std::string>& entries) {
    auto first = entries.begin();
    // The prompt has to be skipped, as a text without a number would count as 0 and beat 9.5 and
    // 12. ListMaxValue doesn't skip it, so a prompt before -4 gives 0 there.
    if (first != entries.end() && (platform::trimmed(*first).empty() || platform::hasText(*first, "select")))
        ++first;
    if (first == entries.end()) return "0";
    return platform::plain(numberOf(*std::ranges::min_element(first, entries.end(), {}, numberOf)));
}

std::string ListMaxValue(const std::vector<std::string>& entries) {
    if (entries.empty()) return "0";
    return platform::plain(numberOf(*std::ranges::max_element(entries, {}, numberOf)));
}

bool hasOption(platform::Text commandLine, platform::Text option) {
    return std::ranges::any_of(platform::split(commandLine, " "), [&](const std::string& argument) {
        return platform::sameText(argument, option);
    });
}

void LogError(platform::Host& host, const Error& error, Text extraText, bool show) {
    std::string line = platform::format(host.now(), "m/d/yyyy hh:nn");
    line.append(extraText).append(": Error: Source = ").append(error.source);
    line.append(" Number:").append(std::to_string(error.number)).append(" Description:").append(error.what());
    // A log that cannot be written must not keep the error itself from the user, so this stays quiet.
    std::ofstream log(host.folder(platform::Folder::documents) / "Selvara.log", std::ios::app);
    log << platform::toCodePage1252(line) << "\r\n";
    if (show) host.ask(line, platform::boxCritical);
}

void ScrambleBuffer(std::string& content) {
    // XOR with the same key byte undoes itself, so one routine serves both ways. The key position
    // is counted from the start of the content, which must therefore be passed whole and not in
    // pieces.
    for (std::size_t i = 0; i < content.size(); ++i) content[i] ^= scrambleKey[i % scrambleKey.size()];
}

std::string readScrambled(const Path& file) {
    std::string content = platform::readFile(file);
    ScrambleBuffer(content);
    return content;
}

Path DescrambleToTemp(const platform::Host& host, const Path& file) {
    const std::string content = readScrambled(file);
    std::string path = host.folder(platform::Folder::temporary) / "Selvara-XXXXXX";
    // Puts the real name in place of the six X's within path itself, so the path is right from
    // here on, also for an error.
    const int handle = ::mkstemp(path.data());  // a new file, for this user only
    if (handle < 0) throw cannotWrite(path);
    fill({::fdopen(handle, "wb"), std::fclose}, content, path);
    return path;
}

void WipeFile(const Path& path) {
    if (!fs::exists(path)) return;
    // This mode keeps the old content and length, so the blanks go over the existing bytes.
    // Opening with "wb" would empty the file first.
    File file(std::fopen(path.c_str(), "r+b"), std::fclose);
    if (!file) throw cannotWrite(path);
    fill(std::move(file), std::string(fs::file_size(path), ' '), path);
    fs::remove(path);
}

bool mendDatabase(const Path& path) {
    std::error_code ignored;  // a file that stays read-only cannot be mended, which then says so
    fs::permissions(path, fs::perms::owner_write, fs::perm_options::add, ignored);
    try {
        platform::Database file = platform::Database::open(path, {.exclusive = true});
        // REINDEX builds the indexes anew from the tables. Damage in the tables themselves
        // remains, hence the second check before anything is packed.
        if (!file.isSound()) file.run({"REINDEX"});
        if (!file.isSound()) return false;
        // The file is rebuilt in its place, as a whole or not at all: a window of this program may have it
        // open.
        file.run({"VACUUM"});
        return true;
    } catch (const Error& error) {
        if (error.number == platform::errNotADatabase) return false;
        throw;
    }
}

int CompactRepairDatabase(const Path& path) {
    std::error_code problem;
    // With an error code the test doesn't throw: a path that can't be examined is also answered as
    // not found.
    if (!fs::exists(path, problem)) return platform::errFileNotFound;
    try {
        return mendDatabase(path) ? 0 : platform::errNotADatabase;
    } catch (const Error& error) {
        return error.number;
    }
}

std::string UniqueTempName(Text tag, const Path& folder) {
    std::random_device random;
    std::uniform_int_distribution<int> numbers(0, 9999999);
    for (int attempt = 0; attempt < 10; ++attempt) {
        const std::string name = std::string(tag.substr(0, 1)) + std::to_string(numbers(random));
        const Path marker = folder / (name + ".tmp");
        // Testing and creating are one step with "x", so two processes can't both claim a name. A
        // failure for another reason, such as a missing folder, also uses up one of the ten
        // attempts, and the last reason ends up in the error.
        File file(std::fopen(marker.c_str(), "wx"), std::fclose);  // fails when the file exists
        if (!file) continue;
        fill(std::move(file), std::string(tag) + "\n", marker);
        return name;
    }
    throw cannotWrite(folder);
}

}  // namespace selvara
