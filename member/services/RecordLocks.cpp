// Locks on records, kept in two tables of the database itself: one key for each lock, and one row for each
// table and item that it covers. Only other programs take them. How two users of this one save the same
// project stands in member/app/clsArdenoSave.cpp: neither overwrites what the other has saved meanwhile.
#include "cJetODBC.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr double minutesInDay = 24 * 60;

}  // namespace

std::int32_t cJetODBC::dbLockItem(const std::vector<LockedItem>& items) {
    if (heldKey != 0) return 0;
    std::int32_t key = 0;
    database.together([&] {
        // Nobody releases the locks of a program that ended without doing so.
        const platform::Date now = host.now(), expired{now.days - lockMinutes / minutesInDay};
        database.run(
            {"DELETE FROM SYSTEM_LOCKS WHERE KEY_ID IN "
             "(SELECT KEY_ID FROM SYSTEM_LOCK_KEYS WHERE LOCK_DATE < ?)",
             {expired}});
        database.run({"DELETE FROM SYSTEM_LOCK_KEYS WHERE LOCK_DATE < ?", {expired}});

        database.run(
            {"INSERT OR ABORT INTO SYSTEM_LOCK_KEYS (LOCK_DATE, LOCK_NAME, LOCK_COUNTER) VALUES (?, ?, ?)",
             {now, lockName, ++lockRequests}});
        key = database.lastKey();
        for (const LockedItem& item : items) {
            for (const std::string& field : platform::split(item.Tables, "|")) {
                const std::string table = platform::trimmed(field);
                if (table.empty()) continue;
                database.run(
                    {"INSERT OR ABORT INTO SYSTEM_LOCKS (KEY_ID, TABLE_NAME, TABLE_ID) VALUES (?, ?, ?)",
                     {key, table, item.ID}});
            }
        }
    });
    database.begin();
    return heldKey = key;
}

void cJetODBC::dbUnlockItem(std::int32_t key) {
    if (key != heldKey || key == 0) return;
    database.rollBack();
    database.together([&] {
        database.run({"DELETE FROM SYSTEM_LOCKS WHERE KEY_ID = ?", {key}});
        database.run({"DELETE FROM SYSTEM_LOCK_KEYS WHERE KEY_ID = ?", {key}});
    });
    heldKey = 0;
}

}  // namespace selvara
