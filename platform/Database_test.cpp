#include "Database.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "Error.h"
#include "FileLock.h"
#include "Numbers.h"
#include "TemporaryFolder.h"

namespace platform {
namespace {

constexpr const char* schema = R"(
    CREATE TABLE Spans (SpanID INTEGER PRIMARY KEY AUTOINCREMENT, Mark TEXT(10) COLLATE NOCASE,
                        Length SINGLE DEFAULT 20, Qty LONG, Clear BIT DEFAULT 0);
    CREATE TABLE Product (ProductID INTEGER PRIMARY KEY AUTOINCREMENT, SpanID LONG, Series TEXT(20));
    INSERT INTO Spans (Mark, Length, Qty) VALUES ('A', 10.5, 1), ('B', 12, 2), ('C', 14, 3);
    INSERT INTO Product (SpanID, Series) VALUES (3, 'Third'), (1, 'First');
)";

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
        {"missing", errDatabaseNotFound},
        {"empty",   errNotADatabase    },
        {"text",    errNotADatabase    },
        {"cut",     errNotADatabase    },
        {"damaged", errNotADatabase    },
        {".",       errNotADatabase    },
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
        {"both shared",    false, false, 0                   },
        {"we want it all", false, true,  errDatabaseInUse    },
        {"they have it",   true,  false, errOpenedExclusively},
        {"both exclusive", true,  true,  errOpenedExclusively},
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

TEST_F(DatabaseTest, ACompactedCopyHoldsTheSameInLessRoom) {
    db.run(
        {"WITH n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 9000) "
         "INSERT INTO Spans (Mark) SELECT 'mark ' || i FROM n"});
    db.run({"DELETE FROM Spans WHERE SpanID > 3"});
    const Path packed = folder / "packed's copy.db";
    compact(path, packed);
    EXPECT_LT(std::filesystem::file_size(packed), std::filesystem::file_size(path) / 4);
    EXPECT_EQ(errorOf([&] { compact(path, packed); }), errDatabaseExists);

    db = Database::open(packed);
    EXPECT_EQ(marks(), "A B C ");
    db.run({"INSERT INTO Spans (Mark) VALUES ('D')"});
    EXPECT_EQ(db.lastKey(), 9004);  // the number of a deleted row is not given out again

    writeFile(folder / "damaged", readFile(path).replace(4096, 20000, 20000, 'x'));
    EXPECT_EQ(errorOf([&] { compact(folder / "damaged", folder / "none"); }), errNotADatabase);
    EXPECT_FALSE(std::filesystem::exists(folder / "none"));
}

}  // namespace
}  // namespace platform
