#include "Database.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sched.h>
#include <sqlite3.h>
#include <sys/mount.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <cstdarg>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <thread>

#include "Error.h"
#include "FileLock.h"
#include "Numbers.h"
#include "TemporaryFolder.h"
#include "platform/testing/PulledDrive.h"
#include "platform/testing/ReadOnlyDrive.h"

namespace platform {
namespace {

constexpr const char* schema = R"(
    CREATE TABLE Spans (SpanID INTEGER PRIMARY KEY AUTOINCREMENT, Mark TEXT(10) COLLATE NOCASE,
                        Length SINGLE DEFAULT 20, Qty LONG, Clear BIT DEFAULT 0);
    CREATE TABLE Product (ProductID INTEGER PRIMARY KEY AUTOINCREMENT, SpanID LONG, Series TEXT(20));
    INSERT INTO Spans (Mark, Length, Qty) VALUES ('A', 10.5, 1), ('B', 12, 2), ('C', 14, 3);
    INSERT INTO Product (SpanID, Series) VALUES (3, 'Third'), (1, 'First');
)";

// What the drives of some servers answer to SQLite.
struct Server {
    static inline bool refusesOverOwnLock = false;  // an exclusive one over the program's own shared one
    static inline bool wasStartedAnew = false;      // what was open is no longer known there
    static inline std::function<void()> afterSave;  // happens once, when SQLite has given up its last lock
    static inline bool isFull = false;              // which it tells only when a file is to last
    static inline bool replacesNoOpenFile = false;  // and has deleted it by then
    static inline int unknownSteps = 0;  // from what is known here to a journal that another has left

    static int lock(int descriptor, int command, ...) {
        va_list rest;
        va_start(rest, command);
        auto* const lock = va_arg(rest, struct flock*);
        va_end(rest);
        static bool isShared = false;
        const bool isForAll = command == F_SETLK && lock->l_len != 1;
        if (refusesOverOwnLock && isForAll && isShared && lock->l_type == F_WRLCK) {
            errno = EACCES;
            return -1;
        }
        if (command == F_SETLK && lock->l_type != F_UNLCK && std::exchange(wasStartedAnew, false)) {
            errno = EBADF;
            return -1;
        }
        if (isForAll) isShared = lock->l_type == F_RDLCK;
        const int result = ::fcntl(descriptor, command, lock);
        if (afterSave && isForAll && lock->l_type == F_UNLCK && lock->l_len == 0)
            std::exchange(afterSave, {})();
        return result;
    }

    static int known(const char* file, struct stat* status) {
        if (unknownSteps == 0 || !Text(file).ends_with("-journal")) return ::stat(file, status);
        errno = ENOENT;
        return -1;
    }

    // Before the first database is opened, as a drive has these answers from the beginning.
    static inline const bool isThere = [] {
        sqlite3_vfs* const files = sqlite3_vfs_find(nullptr);
        const auto answer = [files](const char* call, auto* with) {
            return files->xSetSystemCall(files, call, reinterpret_cast<sqlite3_syscall_ptr>(with)) ==
                   SQLITE_OK;
        };
        return answer("fcntl", lock) && answer("stat", known);
    }();
};

class DatabaseTest : public testing::Test {
protected:
    TemporaryFolder folder;
    Path path = folder / "members.db";
    Database db = Database::create(path);

    void SetUp() override { db.runScript(schema); }

    std::string marks() {
        std::string all;
        for (Rows rows = db.read({"SELECT Mark FROM Spans ORDER BY rowid"}); !rows.eof(); rows.next())
            all += textOf(rows[0]) + " ";
        return all;
    }
};

// The number of the error that the steps end with; 0 when they succeed.
int errorOf(const std::function<void()>& steps) {
    try {
        steps();
        return 0;
    } catch (const Error& error) {
        EXPECT_FALSE(std::string(error.what()).empty());
        EXPECT_FALSE(error.source.empty());
        return error.number;
    }
}

TEST_F(DatabaseTest, EachUnusableFileHasItsOwnError) {
    const std::string good = readFile(path);
    writeFile(folder / "empty", "");
    writeFile(folder / "text", "Marks and spans, but no database of any kind");
    writeFile(folder / "cut", good.substr(0, 60));
    writeFile(folder / "damaged", good.substr(0, 100) + std::string(good.size() - 100, 'x'));
    struct Case {
        const char* name;
        int error;
    };
    const Case cases[] = {
        // clang-format off
        {"missing", errDatabaseNotFound},
        {"empty",   errNotADatabase    },
        {"text",    errNotADatabase    },
        {"cut",     errNotADatabase    },
        {"damaged", errNotADatabase    },
        {".",       errNotADatabase    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(errorOf([&] { Database::open(folder / c.name); }), c.error);
    }
    EXPECT_FALSE(std::filesystem::exists(folder / "missing"));
    EXPECT_EQ(errorOf([&] { Database::create(path); }), errDatabaseExists);
    EXPECT_EQ(marks(), "A B C ");
}

TEST_F(DatabaseTest, ExclusiveUseKeepsOtherProgramsOut) {
    struct Case {
        const char* name;
        bool theirs, ours;
        int error;
    };
    const Case cases[] = {
        {"both shared", false, false, 0},
        {"we want it all", false, true, errDatabaseInUse},
        {"they have it", true, false, errOpenedExclusively},
        {"both exclusive", true, true, errOpenedExclusively},
    };
    db.close();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        FileLock other(path);  // locks belong to a descriptor, so this one can stand for another program
        other.take(c.theirs);
        EXPECT_EQ(errorOf([&] { Database::open(path, {.exclusive = c.ours}); }), c.error);
    }
}

TEST_F(DatabaseTest, OneProgramOpensItsExclusiveFileAgain) {
    FileLock other(path);
    Database exclusive = Database::open(path, {.exclusive = true});
    std::filesystem::create_symlink(path, folder / "link");
    Database again = Database::open(folder / "link");
    again.run({"UPDATE Spans SET Mark = 'Z' WHERE SpanID = 1"});
    EXPECT_EQ(marks(), "Z B C ");
    EXPECT_EQ(again.path(), folder / "link");
    EXPECT_EQ(errorOf([&] { other.take(false); }), errOpenedExclusively);

    exclusive.close();  // the shared uses stay
    EXPECT_EQ(errorOf([&] { other.take(false); }), 0);
    EXPECT_EQ(errorOf([&] { other.take(true); }), errDatabaseInUse);
    again.close();
    db.close();
    EXPECT_EQ(errorOf([&] { other.take(true); }), 0);
}

TEST_F(DatabaseTest, ExclusiveUseEndsThoughItsDriveRefusesTheSharedOne) {
    db.close();
    const int next = ::dup(STDERR_FILENO);  // the number that the lock's descriptor will have
    ::close(next);
    db = Database::open(path, {.exclusive = true});
    const int refusing = ::open(path.c_str(), O_WRONLY | O_CLOEXEC);  // EBADF, as of a server started anew
    ::dup2(refusing, next);
    ::close(refusing);
    db.close();
    EXPECT_EQ(errorOf([&] { FileLock(path).take(true); }), 0);
}

TEST_F(DatabaseTest, AnOpenTransactionTakesInWhatFollows) {
    const auto mark = [&](const char* text) {
        db.run({"UPDATE Spans SET Mark = ? WHERE SpanID = 1", {text}});
    };
    db.begin();
    mark("kept");
    db.begin();
    db.together([&] { mark("lost"); });
    EXPECT_THROW(db.together([&] {
        mark("undone");
        throw Error(errSql, "a failed step");
    }),
                 Error);
    EXPECT_EQ(marks(), "lost B C ");
    db.rollBack();
    db.rollBack();
    db.commit();
    EXPECT_EQ(marks(), "kept B C ");
}

TEST_F(DatabaseTest, EditableRowsShowAndStoreWhatTheFileHolds) {
    Rows rows = db.edit({"SELECT * FROM Spans WHERE Qty < ? ORDER BY SpanID DESC", {4}});
    EXPECT_EQ(rows.count(), 3);
    EXPECT_EQ(rows["mark"], Value("C"));
    db.run({"UPDATE Spans SET Qty = 50"});
    rows.next();
    EXPECT_EQ(rows["Qty"], Value(50));  // though it no longer fits the condition

    rows.edit();
    rows.set("Mark", std::string("B2"));
    EXPECT_EQ(rows["Mark"], Value("B2"));
    rows.update();
    rows.edit();
    rows.set("Mark", std::string("lost"));
    rows.next();  // drops the change
    EXPECT_EQ(marks(), "A B2 C ");

    rows.add();
    rows.set("Mark", std::string("D"));
    rows.update();
    EXPECT_EQ(rows["Mark"], Value("A"));
    EXPECT_EQ(rows.count(), 4);
    rows.go(rows.added());
    EXPECT_EQ(rows["SpanID"], Value(db.lastKey()));
    EXPECT_EQ(rows["Length"], Value(20.0));

    for (rows.first(); !rows.eof(); rows.next()) {
        if (rows["Mark"] != Value("B2")) rows.remove();
    }
    EXPECT_EQ(marks(), "B2 ");
    EXPECT_EQ(rows.count(), 1);
}

TEST_F(DatabaseTest, ARowAddedBehindARemovedOneLeavesTheWayBack) {
    Rows rows = db.table("Spans");
    rows.last();
    rows.remove();
    rows.add();
    rows.set("Mark", std::string("D"));
    rows.update();
    rows.previous();
    EXPECT_EQ(rows["Mark"], Value("B"));
}

TEST_F(DatabaseTest, ACompactedCopyHoldsTheSameInLessRoom) {
    db.run(
        {"WITH n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 9000) "
         "INSERT INTO Spans (Mark) SELECT 'mark ' || i FROM n"});
    db.run({"DELETE FROM Spans WHERE SpanID > 3"});
    const Path packed = folder / "packed's copy.db";
    writeFile(packed, "replaced");
    writeFile(packed.string() + "-journal", "of a program that was killed");
    db.compactTo(packed);
    EXPECT_LT(std::filesystem::file_size(packed), std::filesystem::file_size(path) / 4);
    EXPECT_FALSE(std::filesystem::exists(packed.string() + "-journal"));
    EXPECT_EQ(errorOf([&] { Database::open(packed).compactTo(path); }), errDatabaseInUse);

    db = Database::open(packed);
    EXPECT_EQ(marks(), "A B C ");
    db.run({"INSERT INTO Spans (Mark) VALUES ('D')"});
    EXPECT_EQ(db.lastKey(), 9004);  // the number of a deleted row is not given out again

    try {
        db.compactTo(folder / "missing" / "copy.db");
        FAIL();
    } catch (const Error& error) {
        EXPECT_NE(std::string(error.what()).find("copy.db\" may not be written"), Text::npos) << error.what();
    }

    writeFile(folder / "damaged", readFile(path).replace(4096, 20000, 20000, 'x'));
    EXPECT_EQ(errorOf([&] { Database::open(folder / "damaged").compactTo(path); }), errNotADatabase);
    db = Database::open(path);
    EXPECT_EQ(marks(), "A B C ");
}

TEST_F(DatabaseTest, AReplacedFileKeepsItsRightsAndANewOneHasThoseOfAnyOther) {
    using std::filesystem::perms;
    struct Way {
        const char* name;
        std::function<void(const Path&)> fill;
    };
    const Way ways[] = {
        {"written", [](const Path& file) { writeFile(file, "text"); }},
        {"copied", [&](const Path& file) { Database::copy(folder / "readOnly", file); }},
        {"compacted", [&](const Path& file) { db.compactTo(file); }},
    };
    writeFile(folder / "readOnly", "an installed template");
    std::filesystem::permissions(folder / "readOnly", perms(0444));
    const mode_t usual = ::umask(002);  // where colleagues share their files
    Server::replacesNoOpenFile = true;
    for (const Way& way : ways) {
        SCOPED_TRACE(way.name);
        const Path file = folder / way.name;
        const auto rights = [&] {
            way.fill(file);
            return std::filesystem::status(file).permissions();
        };
        EXPECT_EQ(rights(), perms(0664));
        for (const perms own : {perms(0600), perms(0666)}) {
            std::filesystem::permissions(file, own);
            EXPECT_EQ(rights(), own);
        }
    }
    Server::replacesNoOpenFile = false;
    ::umask(usual);
}

TEST_F(DatabaseTest, AnOpenFileIsReplacedUnderNoneOfItsNames) {
    namespace fs = std::filesystem;
    fs::create_directory(folder / "jobs");
    fs::create_symlink(path, folder / "link");
    fs::create_hard_link(path, folder / "second name");
    writeFile(folder / "other", "another file");
    for (const Path& name : {path, folder / "jobs/../members.db", folder / "link", folder / "second name"})
        EXPECT_EQ(errorOf([&] { Database::copy(folder / "other", name); }), errDatabaseInUse) << name;

    // Its drive was gone: the system takes the file that is back for another one.
    fs::rename(path, folder / "away");
    fs::copy_file(folder / "away", path);
    EXPECT_EQ(errorOf([&] { db.compactTo(path); }), errDatabaseInUse);
    EXPECT_EQ(marks(), "A B C ");
}

// Lets this process mount drives that no other one sees, as `unshare -rm` does. Some systems forbid it.
bool ownsItsMounts() {
    const std::string user = std::to_string(::geteuid()), group = std::to_string(::getegid());
    if (::unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0) return false;
    std::ofstream("/proc/self/setgroups") << "deny";
    std::ofstream("/proc/self/uid_map") << user << ' ' << user << " 1";
    std::ofstream("/proc/self/gid_map") << group << ' ' << group << " 1";
    return true;
}

TEST_F(DatabaseTest, NothingIsWrittenToADriveThatWasMountedAnew) {
    const Path drive = folder / "drive", file = drive / "members.db";
    std::filesystem::create_directory(drive);
    const auto mount = [&] { return ::mount("none", drive.c_str(), "tmpfs", 0, nullptr) == 0; };
    if (!mount() && !(ownsItsMounts() && mount())) GTEST_SKIP() << "Only root may mount a drive here.";
    copyFile(path, file);
    Database open = Database::open(file);
    ::umount2(drive.c_str(), MNT_DETACH);
    EXPECT_TRUE(mount());
    copyFile(path, file);  // which gets the same number on this drive
    EXPECT_EQ(errorOf([&] { open.run({"DELETE FROM Spans"}); }), errDatabaseReplaced);
    EXPECT_EQ(errorOf([&] { open.together([] {}); }), errDatabaseReplaced);
    open.compactTo(folder / "rescued");
    ::umount2(drive.c_str(), MNT_DETACH);
}

TEST_F(DatabaseTest, AFileIsOpenedAnewWhenItsDriveIsBack) {
    pullDriveOf(path);
    EXPECT_EQ(errorOf([&] { marks(); }), errDisk);
    EXPECT_FALSE(db.version());
    db = Database::open(path);
    EXPECT_EQ(marks(), "A B C ");
}

TEST_F(DatabaseTest, JoinedRowsChangeTheTableWhoseKeyIsSelected) {
    Rows rows =
        db.edit({"SELECT p.Series, p.ProductID, s.Mark, s.Qty * 2 AS Twice FROM Spans s "
                 "JOIN Product p ON p.SpanID = s.SpanID ORDER BY s.Mark"});
    EXPECT_EQ(rows.count(), 2);
    EXPECT_TRUE(rows.find({{"Series", "THIRD"}, {"Twice", 6}}));
    rows.edit();
    rows.set("Series", "New");
    EXPECT_EQ(errorOf([&] { rows.set("Mark", "X"); }), errPermissionDenied);
    rows.update();
    EXPECT_EQ(rows["Series"], Value("New"));
    EXPECT_EQ(rows["Mark"], Value("C"));
    EXPECT_EQ(db.read({"SELECT Series FROM Product ORDER BY ProductID"}).rest(), (Grid{{"New", "First"}}));

    Rows both =
        db.edit({"SELECT s.SpanID, Mark, ProductID, Series FROM Spans s LEFT JOIN Product p "
                 "ON p.SpanID = s.SpanID ORDER BY s.SpanID"});
    both.edit();
    both.set("Mark", "A1");
    both.set("Series", "S1");
    both.update();
    both.next();
    EXPECT_EQ(both["Series"], Value(Null{}));
    both.edit();
    both.set("Mark", "lost");
    both.set("Series", "no such row");
    EXPECT_EQ(errorOf([&] { both.update(); }), errNoCurrentRow);
    EXPECT_EQ(marks(), "A1 B C ");
    EXPECT_EQ(db.read({"SELECT Series FROM Product ORDER BY ProductID"}).rest(), (Grid{{"New", "S1"}}));
}

TEST_F(DatabaseTest, RowsWithoutACurrentRowSaySo) {
    Rows rows = db.table("Spans");
    db.run({"DELETE FROM Spans WHERE SpanID = 2"});
    rows.next();
    EXPECT_EQ(errorOf([&] { rows["Mark"]; }), errNoCurrentRow);
    EXPECT_EQ(errorOf([&] { rows.edit(); }), errNoCurrentRow);
    EXPECT_FALSE(rows.find({{"Mark", "B"}}));
    EXPECT_TRUE(rows.eof());
    EXPECT_EQ(errorOf([&] { rows["Mark"]; }), errNoCurrentRow);
    EXPECT_EQ(errorOf([&] { rows["Weight"]; }), errNoSuchColumn);
    EXPECT_EQ(errorOf([&] { rows.set("Mark", "X"); }), errNotEditing);
    rows.first();
    EXPECT_EQ(rows.rest()[1], (Values{"A", "C"}));

    Rows empty = db.edit({"SELECT * FROM Product WHERE SpanID = 9"});
    empty.last();
    EXPECT_TRUE(empty.bof() && empty.eof());
    empty.add();
    empty.set("SpanID", 9);
    empty.update();
    EXPECT_EQ(empty["SpanID"], Value(9));

    Rows copy = db.read({"SELECT * FROM Product"});
    EXPECT_EQ(errorOf([&] { copy.edit(); }), errPermissionDenied);
    db.close();
    EXPECT_EQ(copy["Series"], Value("Third"));
    empty.first();
    EXPECT_EQ(errorOf([&] { empty["SpanID"]; }), errObjectNotSet);
}

TEST_F(DatabaseTest, ColumnsConvertTheirValuesBothWays) {
    const Value null = Null{}, day = Date{45382}, moment = Date{45382 + 61567 / 86400.0};
    const Value third = widened(1 / 3.0f);
    struct Case {
        const char* declared;
        Value set, read;
        const char* stored;  // as SQL writes it
        int error;
    };
    const Case cases[] = {
        // clang-format off
        {"BIT",      true,         true,         "-1",                    0              },
        {"BIT",      null,         false,        "0",                     0              },
        {"SHORT",    2.5,          2,            "2",                     0              },
        {"SHORT",    "3.5",        4,            "4",                     0              },
        {"SHORT",    40000,        null,         "",                      errOverflow    },
        {"LONG",     40000.0,      40000,        "40000",                 0              },
        {"LONG",     " ",          null,         "NULL",                  0              },
        {"LONG",     "ten",        null,         "",                      errTypeMismatch},
        {"SINGLE",   1 / 3.0,      third,        "0.33333334",            0              },
        {"SINGLE",   16.0,         16.0,         "16",                    0              },
        {"SINGLE",   1e39,         null,         "",                      errOverflow    },
        {"DOUBLE",   0.1,          0.1,          "0.1",                   0              },
        {"DATETIME", moment,       moment,       "'2024-03-31 17:06:07'", 0              },
        {"DATETIME", "3/31/2024",  day,          "'2024-03-31 00:00:00'", 0              },
        {"DATETIME", "soon",       null,         "",                      errTypeMismatch},
        {"TEXT(3)",  "007 and on", "007 and on", "'007 and on'",          0              },
        {"TEXT",     7,            "7",          "'7'",                   0              },
        {"TEXT",     "",           "",           "''",                    0              },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.declared) + " " + textOf(c.set));
        db.run({"DROP TABLE IF EXISTS T"});
        db.run({std::string("CREATE TABLE T (ID INTEGER PRIMARY KEY, V ") + c.declared + ")"});
        Rows rows = db.table("T");
        rows.add();
        EXPECT_EQ(errorOf([&] { rows.set("V", c.set); }), c.error);
        if (c.error) continue;
        rows.update();
        EXPECT_EQ(rows["V"], c.read);
        EXPECT_EQ(db.read({"SELECT V FROM T"})["v"], c.read);
        EXPECT_EQ(db.read({"SELECT quote(V) FROM T"})[0], Value(c.stored));
    }
}

TEST_F(DatabaseTest, OnlyTheWholeStatementRuns) {
    struct Case {
        Sql sql;
        int error;
    };
    const Case cases[] = {
        {{""}, 0},
        {{"UPDATE Spans SET Mark = ? WHERE SpanID = 1;  -- one; two", {"it's; DROP TABLE Spans"}}, 0},
        {{"UPDATE Spans SET Mark = 'X'; DELETE FROM Spans"}, errSql},
        {{"UPDATE Spans SET Mark = ?"}, errSql},
        {{"UPDATE Spans SET Mark = 'X'", {1}}, errSql},
        {{"UPDATE Spans SET Mark = ?", {std::nan("")}}, errOverflow},
        {{"UPDATE Spans SET Mark = \"Merk\""}, errSql},
        {{"UPDATE Spans SET SpanID = 2"}, errSql},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.sql.text);
        EXPECT_EQ(errorOf([&] { db.run(c.sql); }), c.error);
    }
    EXPECT_EQ(marks(), "it's; DROP TABLE Spans B C ");
    EXPECT_EQ(db.run({"UPDATE Spans SET Qty = 1 WHERE SpanID > 1"}), 2);
    EXPECT_EQ(db.run({"CREATE TABLE T (A LONG)"}), 0);
    EXPECT_FALSE(db.read({""}).any());

    Database reader = Database::open(path, {.readOnly = true});
    EXPECT_EQ(errorOf([&] { reader.run({"DELETE FROM Spans"}); }), errPermissionDenied);
    EXPECT_EQ(errorOf([&] { reader.table("Spans").remove(); }), errPermissionDenied);
}

TEST_F(DatabaseTest, FailedStepsLeaveTheFileAsItWas) {
    const std::string before = readFile(path);
    const auto fillAndFail = [&] {
        db.run({"PRAGMA cache_size = 1"});  // so that changed pages reach the file before the end
        db.run(
            {"WITH n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 9000) "
             "INSERT INTO Spans (Mark) SELECT 'mark ' || i FROM n"});
        db.run({"DROP TABLE Product"});
        db.run({"INSERT INTO Spans (SpanID) VALUES (1)"});
    };
    EXPECT_EQ(errorOf([&] { db.together(fillAndFail); }), errSql);
    EXPECT_EQ(errorOf([&] { db.runScript("DELETE FROM Spans;\n\nDELETE FROM Nothing;"); }), errSql);
    EXPECT_TRUE(readFile(path) == before);

    db.together([&] {
        db.run({"UPDATE Spans SET Mark = 'outer' WHERE SpanID = 1"});
        EXPECT_EQ(errorOf([&] { db.together(fillAndFail); }), errSql);
        db.together([&] { db.run({"UPDATE Spans SET Mark = 'inner' WHERE SpanID = 2"}); });
    });
    EXPECT_EQ(marks(), "outer inner C ");
}

TEST_F(DatabaseTest, NothingIsWrittenAloneAfterSQLiteEndedTheTransaction) {
    const auto steps = [&] {
        db.run({"UPDATE Spans SET Mark = 'first half'"});
        errorOf([&] { db.run({"INSERT OR ROLLBACK INTO Spans (SpanID) VALUES (1)"}); });
        db.run({"UPDATE Spans SET Mark = 'second half'"});
    };
    EXPECT_EQ(errorOf([&] { db.together(steps); }), errSql);
    EXPECT_EQ(marks(), "A B C ");
    db.together([&] { db.run({"DELETE FROM Spans WHERE SpanID = 1"}); });
    EXPECT_EQ(marks(), "B C ");
}

TEST_F(DatabaseTest, AKilledProgramLosesOnlyItsUnfinishedStep) {
    db.close();
    int ready[2];
    ASSERT_EQ(::pipe(ready), 0);
    const pid_t child = ::fork();
    if (child == 0) {
        Database theirs = Database::open(path);
        theirs.run({"UPDATE Spans SET Mark = 'kept' WHERE SpanID = 1"});
        theirs.run({"PRAGMA cache_size = 1"});
        theirs.together([&] {
            for (int i = 0; i < 2000; ++i) theirs.run({"INSERT INTO Spans (Mark) VALUES ('unfinished')"});
            theirs.run({"UPDATE Spans SET Mark = 'lost'"});
            [[maybe_unused]] const auto written = ::write(ready[1], "!", 1);
            for (;;) ::pause();
        });
    }
    ::close(ready[1]);
    char sign = 0;
    ASSERT_EQ(::read(ready[0], &sign, 1), 1);
    EXPECT_EQ(errorOf([&] { Database::open(path, {.exclusive = true}); }), errDatabaseInUse);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    ASSERT_TRUE(std::filesystem::exists(path.string() + "-journal"));

    Server::unknownSteps = 2;  // the folder, and then the journal
    db = Database::open(path, {.exclusive = true});
    EXPECT_EQ(marks(), "kept B C ");
    EXPECT_EQ(db.read({"PRAGMA integrity_check"})[0], Value("ok"));
}

TEST_F(DatabaseTest, ARepeatedQueryFollowsAChangedTable) {
    sqlite3* other = nullptr;
    sqlite3_open(path.c_str(), &other);
    const std::function<void(const char*)> programs[] = {
        [&](const char* change) { db.run({change}); },
        [&](const char* change) {
            EXPECT_EQ(sqlite3_exec(other, change, nullptr, nullptr, nullptr), SQLITE_OK);
        },
    };
    for (const auto& run : programs) {
        SCOPED_TRACE(&run - programs);
        const auto length = [&](const Rows& rows) { return rows["Length"]; };
        const auto lengths = [&] {
            const Sql all{"SELECT * FROM Spans"};
            return Values{length(db.read(all)), length(db.edit(all)), length(db.table("Spans"))};
        };
        EXPECT_EQ(lengths(), Values(3, 10.5));
        run("ALTER TABLE Spans RENAME TO Before");
        run("CREATE TABLE Spans (Clear BIT, Length TEXT(9), ID INTEGER PRIMARY KEY)");
        run("INSERT INTO Spans VALUES (0, '10.50', 7)");
        EXPECT_EQ(lengths(), Values(3, "10.50"));
        run("DROP TABLE Spans");
        run("ALTER TABLE Before RENAME TO Spans");
    }
    sqlite3_close(other);
}

TEST_F(DatabaseTest, AVersionTellsEveryChangeByAnyProgram) {
    std::vector<std::optional<FileVersion>> versions{db.version()};
    EXPECT_EQ(db.version(), versions[0]);
    sqlite3* other = nullptr;
    sqlite3_open(path.c_str(), &other);
    for (int change = 1; change <= 20; ++change) {  // several within one step of the clock
        if (change % 2 == 0) {
            db.run({"UPDATE Spans SET Qty = Qty + 1"});
        } else {
            sqlite3_exec(other, "UPDATE Spans SET Qty = Qty + 1", nullptr, nullptr, nullptr);
        }
        const std::optional<FileVersion> now = db.version();
        EXPECT_TRUE(now);
        EXPECT_EQ(std::ranges::count(versions, now), 0);
        versions.push_back(now);
    }
    sqlite3_close(other);

    db.begin();
    EXPECT_FALSE(db.version());
    db.rollBack();
    EXPECT_EQ(db.version(), versions.back());

    std::filesystem::copy_file(path, folder / "update");
    std::filesystem::rename(folder / "update", path);
    EXPECT_FALSE(db.version());
    EXPECT_TRUE(Database::open(path).version());
    std::filesystem::remove(path);
    EXPECT_FALSE(db.version());
}

TEST_F(DatabaseTest, ABackupThatIsWrittenIntoTheOpenFileIsNotMixedWithIt) {
    const Path backup = folder / "backup";
    std::filesystem::copy_file(path, backup);
    Database::open(backup).run({"UPDATE Product SET Series = 'Backup'"});  // as many changes as here
    db.run({"UPDATE Spans SET Mark = 'X'"});
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the clock of files goes on in steps
    std::filesystem::copy_file(backup, path, std::filesystem::copy_options::overwrite_existing);

    db.together([&] {
        EXPECT_EQ(marks(), "A B C ");
        db.run({"UPDATE Spans SET Qty = 7"});
    });
    EXPECT_EQ(marks(), "A B C ");
    EXPECT_EQ(textOf(db.read({"SELECT Series FROM Product"})[0]), "Backup");
}

TEST_F(DatabaseTest, ALookInTheMiddleOfASaveLetsNobodyElseWrite) {
    const int other = ::open(path.c_str(), O_RDWR | O_CLOEXEC);
    struct flock toWrite {
        .l_type = F_WRLCK, .l_whence = SEEK_SET, .l_start = 0x40000001, .l_len = 1, .l_pid = 0
    };
    db.together([&] {
        db.run({"UPDATE Spans SET Mark = 'Z'"});
        db.version();
        EXPECT_NE(::fcntl(other, F_OFD_SETLK, &toWrite), 0);
    });
    ::close(other);
}

TEST_F(DatabaseTest, AnOpenFileBelongsToItsThread) {
    const auto openElsewhere = [this] {
        int error = 0;
        std::thread([&] { error = errorOf([this] { Database::open(path); }); }).join();
        return error;
    };
    EXPECT_EQ(openElsewhere(), errDatabaseInUse);
    db.close();
    EXPECT_EQ(openElsewhere(), 0);
}

TEST_F(DatabaseTest, AWriteWaitsForAnother) {
    sqlite3* other = nullptr;
    sqlite3_open(path.c_str(), &other);
    sqlite3_busy_timeout(other, 5000);  // while ours looks whether it is done
    // A busy disk must not make their write last longer than ours waits.
    sqlite3_exec(other, "PRAGMA synchronous = off", nullptr, nullptr, nullptr);
    sqlite3_exec(other, "BEGIN IMMEDIATE; UPDATE Spans SET Mark = 'theirs'", nullptr, nullptr, nullptr);
    std::thread program([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        sqlite3_exec(other, "COMMIT", nullptr, nullptr, nullptr);
    });
    db.together([&] { db.run({"UPDATE Spans SET Mark = Mark || ' ours' WHERE SpanID = 1"}); });
    program.join();
    EXPECT_EQ(marks(), "theirs ours theirs theirs ");

    sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
    db.run({"PRAGMA busy_timeout = 0"});
    EXPECT_EQ(errorOf([&] { db.run({"DELETE FROM Spans"}); }), errDatabaseInUse);
    sqlite3_close(other);
}

TEST_F(DatabaseTest, AServerThatRefusesALockOverOurOwnLetsOnlyOneWrite) {
    Server::refusesOverOwnLock = true;
    db.run({"UPDATE Spans SET Mark = 'Z' WHERE SpanID = 1"});

    // Locks of this kind stand for those of another program, which reads here.
    const int other = ::open(path.c_str(), O_RDWR | O_CLOEXEC);
    struct flock reading {
        .l_type = F_RDLCK, .l_whence = SEEK_SET, .l_start = 0x40000002, .l_len = 510, .l_pid = 0
    };
    EXPECT_EQ(::fcntl(other, F_OFD_SETLK, &reading), 0);
    db.run({"PRAGMA busy_timeout = 0"});
    EXPECT_EQ(errorOf([&] { db.run({"DELETE FROM Spans"}); }), errDatabaseInUse);
    ::close(other);
    EXPECT_EQ(marks(), "Z B C ");
    db.run({"DELETE FROM Spans WHERE SpanID = 1"});
    EXPECT_EQ(marks(), "B C ");
    Server::refusesOverOwnLock = false;
}

TEST_F(DatabaseTest, WorkGoesOnWhenAServerWasStartedAnew) {
    Server::wasStartedAnew = true;
    EXPECT_EQ(marks(), "A B C ");
    EXPECT_FALSE(Server::wasStartedAnew);

    const auto writeWhileItStartsAnew = [&] {
        db.run({"UPDATE Spans SET Mark = 'Z' WHERE SpanID = 1"});
        Server::wasStartedAnew = true;
    };
    EXPECT_EQ(errorOf([&] { db.together(writeWhileItStartsAnew); }), errDisk) << "others may have written";
    EXPECT_EQ(marks(), "A B C ");
}

TEST_F(DatabaseTest, NothingStaysOfWhatAFullServerRefusesAtTheEnd) {
    const std::function<void()> writes[] = {
        [&] { db.together([&] { db.run({"UPDATE Spans SET Mark = 'Z'"}); }); },
        [&] { db.run({"UPDATE Spans SET Mark = 'Z'"}); },
        [&] {
            db.begin();
            db.run({"UPDATE Spans SET Mark = 'Z'"});
            db.commit();
        },
    };
    for (const auto& write : writes) {
        SCOPED_TRACE(&write - writes);
        Server::isFull = true;
        EXPECT_EQ(errorOf(write), errDisk);
        db.rollBack();
        Server::isFull = false;
        EXPECT_EQ(marks(), "A B C ");
        db.run({"UPDATE Spans SET Qty = Qty + 1"});
        EXPECT_EQ(marks(), "A B C ");
    }
}

TEST_F(DatabaseTest, ADriveThatDoesNotAnswerIsNoOtherFile) {
    {
        const SilentDrive drive(path);
        EXPECT_EQ(errorOf([&] { db.version(); }), errDisk);
        EXPECT_EQ(errorOf([&] { db.run({"DELETE FROM Spans"}); }), errDisk);
    }
    EXPECT_TRUE(db.version());
    std::optional<SilentDrive> drive;
    db.together([&] {
        db.run({"DELETE FROM Spans WHERE Mark <> 'B'"});
        Server::afterSave = [&] { drive.emplace(path); };
    });
    drive.reset();
    EXPECT_EQ(marks(), "B ");
}

TEST_F(DatabaseTest, WhyAFileCannotBeOpenedTellsWhetherItsDriveAnswers) {
    for (const int silence : {EAGAIN, ECONNABORTED, EHOSTDOWN, EIO, ENOTCONN, ETIMEDOUT}) {
        const SilentDrive drive(path, silence);
        EXPECT_EQ(errorOf([&] { db.version(); }), errDisk) << std::strerror(silence);
    }
    for (const int answer : {EACCES, EINVAL, ELOOP, ENOENT, ESTALE}) {
        const SilentDrive drive(path, answer);
        EXPECT_FALSE(db.version()) << std::strerror(answer);
    }
}

TEST_F(DatabaseTest, AFileThatCanOnlyBeReadSaysSo) {
    EXPECT_TRUE(db.canBeWritten());
    EXPECT_FALSE(Database::open(path, {.readOnly = true}).canBeWritten());
    db.close();
    {
        const ReadOnlyDrive drive;
        db = Database::open(path);
    }
    EXPECT_FALSE(db.canBeWritten());
    EXPECT_EQ(marks(), "A B C ");
    EXPECT_EQ(errorOf([&] { db.run({"DELETE FROM Spans"}); }), errPermissionDenied);

    if (::geteuid() == 0) return;  // no rights stop root
    db.close();
    std::filesystem::permissions(path.parent_path(), std::filesystem::perms(0555));
    db = Database::open(path);
    EXPECT_FALSE(db.canBeWritten());  // its journal has no place
    std::filesystem::permissions(path.parent_path(), std::filesystem::perms(0755));
}

TEST_F(DatabaseTest, ASaveFailsWhenItsFileIsTakenAwayMeanwhile) {
    const std::function<void()> others[] = {
        [&] { std::filesystem::rename(folder / "update", path); },
        [&] { std::filesystem::remove(path); },
    };
    for (const auto& takeAway : others) {
        SCOPED_TRACE(&takeAway - others);
        std::filesystem::copy_file(path, folder / "update");
        const auto save = [&] {
            db.run({"UPDATE Spans SET Mark = 'entered'"});
            takeAway();
        };
        EXPECT_EQ(errorOf([&] { db.together(save); }), errDatabaseReplaced);
        if (std::filesystem::exists(path)) db = Database::open(path);
    }
}

TEST_F(DatabaseTest, WhatWasSavedCountsThoughItsDriveHasGoneSince) {
    const Path away = folder / "away";
    db.together([&] {
        db.run({"DELETE FROM Spans WHERE Mark <> 'B'"});
        Server::afterSave = [&] {
            pullDriveOf(path);
            std::filesystem::rename(path, away);
        };
    });
    EXPECT_FALSE(Server::afterSave);
    std::filesystem::rename(away, path);
    db = Database::open(path);
    EXPECT_EQ(marks(), "B ");
}

TEST_F(DatabaseTest, ReadingTogetherKeepsOthersFromWritingInBetween) {
    sqlite3* other = nullptr;
    sqlite3_open(path.c_str(), &other);
    const auto change = [&] {
        return sqlite3_exec(other, "UPDATE Spans SET Mark = 'theirs'", nullptr, nullptr, nullptr);
    };
    Database::open(path, {.readOnly = true}).readTogether([&] {
        const std::string before = marks();
        EXPECT_EQ(change(), SQLITE_BUSY);
        EXPECT_EQ(marks(), before);
    });
    EXPECT_EQ(change(), SQLITE_OK);
    sqlite3_close(other);
}

TEST_F(DatabaseTest, TheTriggersAndViewsOfAFileDoNotRun) {
    db.runScript(R"(
        CREATE TRIGGER Swallow BEFORE INSERT ON Spans BEGIN SELECT RAISE(IGNORE); END;
        CREATE VIEW Endless AS WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i FROM n) SELECT i FROM n;
        INSERT INTO Spans (Mark) VALUES ('D');
    )");
    EXPECT_EQ(marks(), "A B C D ");
    EXPECT_EQ(errorOf([&] { db.read({"SELECT * FROM Endless"}); }), errSql);
}

TEST_F(DatabaseTest, ARuleOfTheFileNeverDropsOrReplacesRows) {
    db.runScript(R"(
        CREATE TABLE Loads (SpanID LONG, Live SINGLE NOT NULL ON CONFLICT REPLACE DEFAULT 0,
                            UNIQUE (SpanID) ON CONFLICT IGNORE);
        INSERT INTO Loads VALUES (1, 600), (2, 700);
    )");
    Rows loads = db.table("Loads");
    const auto store = [&](const char* column, const Value& value) {
        return errorOf([&] {
            loads.set(column, value);
            loads.update();
        });
    };
    loads.edit();
    EXPECT_EQ(store("SpanID", 2), errSql);
    loads.edit();
    EXPECT_EQ(store("Live", Null{}), errSql);
    loads.add();
    EXPECT_EQ(store("SpanID", 1), errSql);
    EXPECT_EQ(db.table("Loads").count(), 2);
}

TEST_F(DatabaseTest, AColumnChangesAndTheRestOfTheTableStays) {
    db.runScript(R"(
        CREATE TABLE Project (
            ProjID INTEGER PRIMARY KEY AUTOINCREMENT, Designer TEXT(8) COLLATE NOCASE NOT NULL DEFAULT 'me',
            "Desc" TEXT(4) DEFAULT 'a, b', Sheathing TEXT(30), Depth SINGLE);
        CREATE UNIQUE INDEX ByDesigner ON Project (Designer);
        CREATE VIEW Designers AS SELECT Designer FROM Project;
        INSERT INTO Project (Designer, Sheathing, Depth) VALUES ('Ann', '4', 9.5), ('Bob', '', 11.875), ('C', '6', 1);
        DELETE FROM Project WHERE ProjID = 3;
    )");
    db.setColumn("project", {"designer", ColumnType::text, 64});
    db.setColumn("Project", {"Sheathing", ColumnType::int32});
    db.setColumn("Project", {"Depth", ColumnType::text, 10});
    db.setColumn("Project", {"Code", ColumnType::int32}, 65568);
    db.setColumn("Project", {"Checked", ColumnType::yesNo});
    const std::vector<Column> columns = {
        // clang-format off
        {"ProjID",    ColumnType::counter, 0 },
        {"Designer",  ColumnType::text,    64},
        {"Desc",      ColumnType::text,    4 },
        {"Sheathing", ColumnType::int32,   0 },
        {"Depth",     ColumnType::text,    10},
        {"Code",      ColumnType::int32,   0 },
        {"Checked",   ColumnType::yesNo,   0 },
        // clang-format on
    };
    EXPECT_EQ(db.columns("Project"), columns);

    EXPECT_EQ(errorOf([&] { db.run({"INSERT INTO Project (Designer) VALUES ('ann')"}); }), errSql);
    EXPECT_EQ(errorOf([&] { db.run({"INSERT INTO Project (Designer) VALUES (NULL)"}); }), errSql);
    db.run({"INSERT INTO Project (Sheathing) VALUES (3)"});
    const Grid expected = {
        {1, 2, 4},
        {"Ann", "Bob", "me"},
        {"a, b", "a, b", "a, b"},
        {4, Null{}, 3},
        {"9.5", "11.875", Null{}},
        {65568, 65568, 65568},
        {false, false, false},
    };
    EXPECT_EQ(db.table("Project").rest(), expected);

    const std::string before = readFile(path);
    EXPECT_EQ(errorOf([&] { db.setColumn("Project", {"Designer", ColumnType::int32}); }), errTypeMismatch);
    EXPECT_EQ(errorOf([&] { db.setColumn("Nothing", {"Designer", ColumnType::int32}); }), errSql);
    EXPECT_TRUE(readFile(path) == before);
}

}  // namespace
}  // namespace platform

// These take the place of the system's own calls, also for SQLite.
int fdatasync(int file) {
    if (!platform::Server::isFull || ::ftruncate(file, 0) != 0) return ::fsync(file);  // as for a folder
    errno = ENOSPC;
    return -1;
}

int rename(const char* from, const char* to) noexcept {
    if (platform::Server::replacesNoOpenFile && !platform::descriptorsOf(to).empty()) {
        ::unlink(to);
        errno = EACCES;
        return -1;
    }
    return ::renameat(AT_FDCWD, from, AT_FDCWD, to);
}

int statx(int, const char* path, int flags, unsigned, struct statx*) noexcept {
    struct stat asked {};
    const bool isFolder = ::stat(path, &asked) == 0 && S_ISDIR(asked.st_mode);
    int& left = platform::Server::unknownSteps;
    if (flags & AT_STATX_FORCE_SYNC && left == (isFolder ? 2 : 1)) --left;
    return 0;
}
