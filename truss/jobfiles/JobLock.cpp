#include "JobLock.h"

#include "Dates.h"
#include "FileCopies.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int lockCharacters = 30;

void setLock(Database& file, const Value& user, const Value& time) {
    file.run({"UPDATE OR ABORT Conversion SET LockBy = ?, LockDate = ?", {user, time}});
}

}  // namespace

void addCheckOutTables(Database& file) {
    for (const char* name : {"LockBy", "LockDate"}) {
        if (file.hasColumn("Conversion", name)) continue;
        attempt([&] { file.setColumn("Conversion", {name, ColumnType::text, lockCharacters}); });
    }
    if (!file.hasTable("Recovery"))
        attempt([&] { file.run({"CREATE TABLE Recovery (FileName TEXT(200), Local BIT DEFAULT 0)"}); });
}

void WriteLock(Database& file, const Host& host) {
    setLock(file, cut(upper(trimmed(host.userName())), lockCharacters),
            format(host.now(), "mm/dd/yyyy h:nn:ss AMPM"));
}

JobLock ReadLock(const Database& file) {
    JobLock lock;
    attempt([&] {
        const Rows row = file.read({"SELECT LockBy, LockDate FROM Conversion"});
        lock = {trimmed(textOf(row["LockBy"])), trimmed(textOf(row["LockDate"]))};
    });
    return lock;
}

void ClearLock(Database& file) {
    setLock(file, Null{}, Null{});
}

}  // namespace trelvapi
