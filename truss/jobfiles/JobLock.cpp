/*
 * Writes into a job file who has it checked out and since when, reads that back, and compares two
 * job files without regard to it. The lock lives in two columns of the table Conversion. An older
 * file may lack them, so addCheckOutTables has to run before a lock is written or cleared.
 */
#include "JobLock.h"

#include <algorithm>
#include <map>

#include "Columns.h"
#include "FileCopies.h"
#include "platform/Dates.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int lockCharacters = 30;
constexpr Text lockColumns[] = {"LockBy", "LockDate"}, recoveryTable = "Recovery";

void setLock(Database& file, const Value& user, const Value& time) {
    // Without a WHERE this sets every row of Conversion.
    file.run({"UPDATE OR ABORT Conversion SET LockBy = ?, LockDate = ?", {user, time}});
}

// What no check-out writes: for each table its select, and its rows.
auto contentOf(const Database& file) {
    std::map<std::string, decltype(file.fingerprints({}))> content;
    const Rows tables =
        file.read({"SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite%'"});
    for (const std::string& table : columnTexts(tables, "name")) {
        if (sameText(table, recoveryTable)) continue;
        std::string select = "SELECT rowid";
        for (const Column& column : file.columns(table)) {
            if (std::ranges::count(lockColumns, column.name) == 0) select += ", " + sqlName(column.name);
        }
        // Both files are read in the order of rowid, so equal rows meet each other.
        select += " FROM " + sqlName(table) + " ORDER BY rowid";
        // The select serves as the key, so a table or column that only one file has makes the two
        // differ, just as a changed row does.
        content[select] = file.fingerprints({select});
    }
    return content;
}

}  // namespace

void addCheckOutTables(Database& file) {
    for (const Text name : lockColumns) {
        if (file.hasColumn("Conversion", name)) continue;
        // Each addition is tried by itself, so one that fails does not keep the others from being
        // made.
        attempt([&] { file.setColumn("Conversion", {std::string(name), ColumnType::text, lockCharacters}); });
    }
    if (!file.hasTable(recoveryTable))
        attempt([&] { file.run({"CREATE TABLE Recovery (FileName TEXT(200), Local BIT DEFAULT 0)"}); });
}

void WriteLock(Database& file, const Host& host) {
    // The name is cut to the width that addCheckOutTables gives the column.
    setLock(file, cut(upper(trimmed(host.userName())), lockCharacters),
            format(host.now(), "mm/dd/yyyy h:nn:ss AMPM"));
}

JobLock ReadLock(const Database& file) {
    JobLock lock;
    attempt([&] {
        const Rows row = file.read({"SELECT LockBy, LockDate FROM Conversion"});
        // Both texts are read before the lock is assigned, so a failure leaves both defaults and
        // never a mixture.
        lock = {trimmed(textOf(row["LockBy"])), trimmed(textOf(row["LockDate"]))};
    });
    return lock;
}

void ClearLock(Database& file) {
    setLock(file, Null{}, Null{});
}

bool holdSameJob(const Database& one, const Database& other) {
    return contentOf(one) == contentOf(other);
}

}  // namespace trelvapi
