/*
 * Runs cJetODBC against a database file with one project and one span, in a folder of a scripted
 * host whose settings and clock the tests can change. The fixture connects before the body of a
 * test begins, and GoogleTest builds a new fixture for each test, so keys and counts start afresh.
 * Most tests write through one connection and read the result back through it. The timing test
 * opens two more connections, because one connection holds a single lock at a time.
 */
#include "cJetODBC.h"

#include <gtest/gtest.h>

#include "Application.h"
#include "platform/Error.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

using platform::errorOf;
using platform::Grid;
using platform::Null;
using platform::Sql;
using platform::Value;
using platform::Values;

// The order of the members matters: the path is computed from the host, and the connection keeps a
// reference to it. Since members are destroyed in reverse, the connection closes while its host
// still exists.
class DatabaseAccessTest : public testing::Test {
protected:
    DatabaseAccessTest() { db.dbConnect(file); }

    std::string markName() { return platform::textOf(db.dbQueryItem({"SELECT Mark FROM Spans"})); }
    // Counts the rows of a table. In SYSTEM_LOCKS one lock has a row for each table of each item,
    // so the count is not the number of locks.
    int locks(const char* table = "SYSTEM_LOCKS") { return db.dbConnection().table(table).count(); }

    platform::ScriptedHost host;
    const platform::Path file =
        Application(host).Path(platform::Folder::commonData) / "Default.sys";  // one project with one member
    cJetODBC db{host};
};

TEST_F(DatabaseAccessTest, StatementTakesOneValueAfterTheOther) {
    Sql sql{"INSERT INTO SYSTEM_LOCKS (KEY_ID, TABLE_NAME, TABLE_ID) VALUES (?, ?, ?)"};
    // Each pass fills the first "?" still free, so the values must stand in the order of the
    // columns. The "?" inside "Who's?" takes no value, because values are kept beside the text and
    // not written into it.
    for (const Value& value : Values{12, "Who's?", 7}) sql = cJetODBC::QueryParm(sql, value);
    EXPECT_EQ(db.dbExecuteSQL(sql), 1);
    // A Grid is a list of columns, so one row of three values is three lists of one.
    EXPECT_EQ(db.dbListSQL({"SELECT * FROM SYSTEM_LOCKS"}), (Grid{{12}, {"Who's?"}, {7}}));

    // The "?" in 'Why?' is text and is passed over; the list goes to the one in "IN (?)". Key 12
    // is in the list, so the row inserted above is found.
    sql = cJetODBC::QueryParm(
        {"SELECT TABLE_ID FROM SYSTEM_LOCKS WHERE TABLE_NAME <> 'Why?' AND KEY_ID IN (?)"}, Values{11, 12});
    EXPECT_EQ(db.dbQueryItem(sql), Value(7));
    // The failure arrives as Null, just like a result without rows, so callers cannot tell the two
    // apart.
    EXPECT_EQ(db.dbQueryItem({"SELECT TABLE_ID FROM SYSTEM_LOCKS WHERE KEY_ID = ?"}), Value());  // not filled
}

TEST_F(DatabaseAccessTest, EmptyValuesBecomeNullOrDropTheStatement) {
    using enum cJetODBC::ParmType;
    using enum cJetODBC::EmptyValue;
    // An empty bound list means that the statement was dropped; a list holding Null means that it
    // runs with Null as its value.
    struct Case {
        Value value;
        cJetODBC::ParmType type;
        cJetODBC::EmptyValue whenEmpty;
        Values bound;
    };
    // The type decides what counts as empty: 0 does as a number, and "07" stays text or becomes 7.
    // Null itself drops the statement even under emptyIsNull, while an empty text is bound as Null
    // there. The date is a count of days, in which 45672 is January 15, 2025.
    const Case cases[] = {
        // clang-format off
        {"",        textType,   keepEmpty,           {""}                   },
        {"",        textType,   emptyIsNull,         {Null{}}               },
        {"~NULL",   textType,   emptyIsNull,         {Null{}}               },
        {"~NULL",   textType,   emptyDropsStatement, {}                     },
        {"07",      textType,   emptyIsNull,         {"07"}                 },
        {"07",      numberType, emptyIsNull,         {7.0}                  },
        {0,         numberType, emptyIsNull,         {Null{}}               },
        {0,         numberType, keepEmpty,           {0}                    },
        {"none",    numberType, emptyDropsStatement, {}                     },
        {Null{},    textType,   emptyIsNull,         {}                     },
        {"1/15/25", dateType,   keepEmpty,           {platform::Date{45672}}},
        // clang-format on
    };
    for (const Case& c : cases) {
        const Sql sql = cJetODBC::QueryParm({"SELECT ?"}, c.value, c.type, c.whenEmpty);
        EXPECT_EQ(sql.bound, c.bound) << platform::textOf(c.value);
        EXPECT_EQ(sql.text.empty(), c.bound.empty());
    }
    // A value that finds no "?" empties the statement, so it is not run without that value.
    EXPECT_EQ(cJetODBC::QueryParm({"SELECT 1"}, 5).text, "");
    // As a number Null is an error, whereas the table above shows it dropping a text statement.
    EXPECT_EQ(errorOf([] { cJetODBC::QueryParm({"SELECT ?"}, Null{}, numberType); }),
              platform::errInvalidNull);
    // The text is not cut down to its leading 1: what follows the number makes the conversion
    // fail.
    EXPECT_EQ(errorOf([] { cJetODBC::QueryParm({"SELECT ?"}, "1 OR 1", numberType); }),
              platform::errTypeMismatch);
}

TEST_F(DatabaseAccessTest, RowsComeWithTheirColumnNamesBehindThem) {
    db.dbConnection().runScript(
        "INSERT INTO Loads (SpanID, TypeCode, StLiveLoad) VALUES (1, 'U', 40), (1, 'P', 500), (1, 'U', 20), "
        "(2, 'U', 7)");
    platform::Rows rows =
        db.dbQuerySQL({"SELECT LoadID, SpanID, StLiveLoad FROM Loads WHERE SpanID = 1"}, false);
    // Moves to the second row, position 1, to show that the answer still begins with the first row
    // and that the set is put back where it stood.
    rows.next();
    EXPECT_EQ(db.dbGetRows(rows),
              (Grid{{1, 2, 3, "LoadID"}, {1, 1, 1, "SpanID"}, {40.0, 500.0, 20.0, "StLiveLoad"}}));
    EXPECT_EQ(rows.position(), 1);

    rows = db.dbQuerySQL({"SELECT * FROM Loads WHERE SpanID = 1"}, false);
    // The load of 500 has type "P" and is left out. Index 3 counts the columns as the table
    // declares them, so a column added before StLiveLoad would shift it.
    EXPECT_EQ(db.dbGetRows(rows, "U")[3], (Values{40.0, 20.0, "StLiveLoad"}));
    // Without a matching load even the row of column names is missing.
    EXPECT_EQ(db.dbGetRows(rows, "T"), Grid());
    rows.last();
    rows.next();
    EXPECT_EQ(db.dbGetRows(rows), Grid());
}

TEST_F(DatabaseAccessTest, LockCoversItsItemsAndUndoesWhatWasNotKept) {
    // The table list is split at "|", blanks are trimmed and empty parts skipped, so these two
    // items make four rows.
    const std::int32_t key = db.dbLockItem({{1, "Project| Span "}, {9, "|UniformLoad||Product|"}});
    EXPECT_EQ(db.dbListSQL({"SELECT TABLE_NAME, TABLE_ID FROM SYSTEM_LOCKS"}),
              (Grid{{"Project", "Span", "UniformLoad", "Product"}, {1, 1, 9, 9}}));
    EXPECT_EQ(db.dbLockItem({{2, "Project"}}), 0);

    db.dbExecuteSQL({"UPDATE Spans SET Mark = 'lost'"});
    // A key other than the one held does nothing: the change stays visible and the lock remains,
    // so the right key can still undo it.
    db.dbUnlockItem(key + 1);
    EXPECT_EQ(markName(), "lost");
    db.dbUnlockItem(key);
    EXPECT_EQ(markName(), "New Type");
    // Counts cannot be negative, so a sum of 0 means that both tables are empty.
    EXPECT_EQ(locks() + locks("SYSTEM_LOCK_KEYS"), 0);
    // Keys go on rising after their rows are gone, so an old key does not come to stand for a new
    // lock.
    EXPECT_GT(db.dbLockItem({}), key);
}

TEST_F(DatabaseAccessTest, LocksEndAfterTheirTime) {
    struct Case {
        const char* setting;
        int minutes, left;
    };
    // The first pair sets the limit between 29 and 31 minutes, the second between 59 and 61.
    const Case cases[] = {
        {"", 29, 2},
        {"", 31, 1},
        {"60", 59, 2},
        {"60", 61, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.minutes);
        // The expected counts are totals for the whole table, so rows from the previous case must
        // go first.
        db.dbConnection().runScript("DELETE FROM SYSTEM_LOCKS; DELETE FROM SYSTEM_LOCK_KEYS");
        host.settings["MAXLOCKTIME"] = c.setting;
        cJetODBC first(host), second(host);
        first.dbConnect(file);
        second.dbConnect(file);
        // A day has 1440 minutes, so this is 23:59, and 29 minutes later it is 00:28 on February
        // 1. The age of a lock must come out right across the change of day and month.
        host.clock.days = 45689 - 1 / 1440.0;  // the last minute of January
        first.dbLockItem({{1, "Project"}});
        host.clock.days += c.minutes / 1440.0;
        // Taking a lock is what removes expired ones. With 2 left both locks stand; with 1 only
        // the new one does.
        second.dbLockItem({{1, "Project"}});
        EXPECT_EQ(locks(), c.left);
        EXPECT_EQ(locks("SYSTEM_LOCK_KEYS"), c.left);
    }
}

TEST_F(DatabaseAccessTest, StoredQueriesTakeColumnsAgainAndAgain) {
    // The first "?" takes the columns, the second the table's id and the third the lock. No row id
    // is passed below, so the lock follows directly after the 1.
    db.dbCreateQuery("Change", "UPDATE Spans SET ? WHERE SpanID = ? AND ? > 0");
    db.dbCreateQuery("Add", "INSERT INTO HoleInfo (?) VALUES (?)");
    db.dbCreateQuery("Holes", "SELECT * FROM HoleInfo");

    cJetODBC::ColumnValues columns = {{"mark", " Jim's? "}, {"Span1", "12.5"}};
    // Makes "12.5" the number 12.5 and trims the mark; "mark" finds the column Mark in spite of
    // its case.
    db.dbCheckQuery(db.dbConnection().table("Spans"), columns);
    std::int32_t lock = 0;
    // The first pass is undone by the unlock, so the second again starts from "New Type". The
    // second is the last transaction, and its change outlives the lock.
    for (bool last : {false, true}) {
        EXPECT_EQ(markName(), "New Type");
        lock = db.dbLockItem({});
        EXPECT_EQ(db.dbUpdateItem(lock, last, "change", columns, 1), 1);
        db.dbUnlockItem(lock);
    }
    EXPECT_EQ(db.dbListSQL({"SELECT Mark, Span1 FROM Spans"}), (Grid{{"Jim's?"}, {12.5}}));

    db.dbInsertItem(0, false, "Add", {{"Shape", "Round"}, {"Height", 4}});
    // The lock variable still has the key released in the loop. Nothing is added, and the next
    // insert gets key 2, right after the row of "Add".
    EXPECT_EQ(db.dbInsertItem(lock, false, "Holes", {{"Shape", "Square"}}, "HoleID"),
              Value());  // no lock
    lock = db.dbLockItem({});
    EXPECT_EQ(db.dbInsertItem(lock, true, "Holes", {{"Shape", "Square"}}, "HoleID"), Value(2));
    db.dbUnlockItem(lock);
    EXPECT_EQ(db.dbList("Holes")[2], (Values{"Round", "Square"}));

    db.dbCreateQuery("By shape", "SELECT HoleID FROM HoleInfo WHERE Shape = ?");
    db.dbQueryParameters("By shape", 0, "Square");
    // Parameters are found under the query's name in any case, just as its text is.
    EXPECT_EQ(db.dbList("BY SHAPE"), Grid{{2}});
    db.dbDeleteQuery("By shape");
    db.dbDeleteQuery("By shape");
    EXPECT_EQ(errorOf([&] { db.dbQuery("By shape"); }), platform::errNoSuchColumn);
    // "Change", "Add" and "Holes" remain; the second deletion took nothing else away.
    EXPECT_EQ(db.dbQueryCount(), 3);
}

TEST_F(DatabaseAccessTest, ConnectionMarksItsNameWhileItLasts) {
    const platform::Path folder = host.folder(platform::Folder::temporary);
    const auto markers = [&] { return std::distance(std::filesystem::directory_iterator(folder), {}); };
    EXPECT_EQ(markers(), 1);
    db.dbDisconnect();
    // A second disconnect must do no harm, since the destructor disconnects once more.
    db.dbDisconnect();
    EXPECT_EQ(markers(), 0);
    // A path below a file cannot exist. The failed connection must leave no marker behind.
    EXPECT_EQ(errorOf([&] { db.dbConnect(file / "missing"); }), platform::errDatabaseNotFound);
    EXPECT_EQ(markers(), 0);
}

}  // namespace
}  // namespace selvara
