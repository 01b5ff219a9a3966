/*
 * Repairs a job file by writing it anew: the old file is opened exclusively, compacted into a
 * copy, reindexed and read back, and then replaced by that copy. Being able to read the first
 * truss's project number is the test of soundness before and after packing. Each of these two
 * tests throws Unreadable with its own text, while other database failures stay an Error;
 * RepairJobDatabase reports either kind and answers False.
 */
#include "JobFileRepair.h"

#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/jobfiles/JobFile.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr TextId textFileUnreadable{34581}, textPackedFileUnreadable{34582};

struct Unreadable : std::exception {
    explicit Unreadable(TextId why) : why(why) {}
    TextId why;
};

// A file that is no database and one that lists no truss end in the same text. Other errors go up
// unchanged and are shown with their number.
Database openToRepair(const Path& path) {
    try {
        Database file = Database::open(path, {.exclusive = true});
        if (bReadJobProjectNumber(file)) return file;
    } catch (const Error& error) {
        if (error.number != errNotADatabase) throw;
    }
    throw Unreadable(textFileUnreadable);
}

bool bVerifyJobDatabase(const Path& path) {
    bool hasProject = false;
    attempt([&] { hasProject = bReadJobProjectNumber(openJobFile(path).JobDB.file()).has_value(); });
    return hasProject;
}

void pack(const Path& path) {
    const Database old = openToRepair(path);
    removeUnfinished(path);
    replaceFile(path, [&](const Path& packed) {
        old.compactTo(packed);
        // A failure here does not end the repair by itself; the reading on the next line decides
        // whether the copy is good enough.
        attempt([&] { Database::open(packed).run({"REINDEX"}); });
        // Throwing from inside the callback keeps replaceFile from putting the copy in the old
        // file's place.
        if (!bVerifyJobDatabase(packed)) throw Unreadable(textPackedFileUnreadable);
    });
}

}  // namespace

std::optional<std::string> bReadJobProjectNumber(const Database& file) {
    std::optional<std::string> number;
    attempt([&] {
        number = textOf(file.read({"SELECT ProjectNumber FROM MasterIndex ORDER BY rowid LIMIT 1"})[0]);
    });
    return number;
}

bool RepairJobDatabase(Services& services, Path file) {
    // "Small_pn " becomes "Small_pn.JOB", while a name that ends in ".job" stays as it is, since
    // letter case is ignored.
    file = trimmed(file.native());
    if (!sameText(file.extension().native(), ".JOB")) file += ".JOB";
    const auto fail = [&](const MessageText& message, int style) {
        services.messages.ReportMessage(message, style, {.title = productName});
        return false;
    };

    if (!makeWritable(file))
        return fail("Unable to change access rights for " + file.string() + ". - Repair process terminating",
                    boxCritical);
    try {
        pack(file);
        return true;
    } catch (const Unreadable& unreadable) {
        return fail(services.texts.sGetmessage(unreadable.why), boxCritical);
    } catch (const Error& error) {
        return fail("The following error occurred while repairing " + file.string() + ":" + lineBreak +
                        std::to_string(error.number) + ". " + error.what() + lineBreak,
                    boxOK);
    }
}

bool makeWritable(const Path& file) {
    std::error_code problem;
    const fs::perms rights = fs::status(file, problem).permissions();  // all of them when it is not there
    if ((rights & fs::perms::owner_write) != fs::perms::none) return true;
    // Adds the one right and leaves the others, such as the group's, as they were.
    fs::permissions(file, fs::perms::owner_write, fs::perm_options::add, problem);
    return !problem;
}

}  // namespace trelvapi
