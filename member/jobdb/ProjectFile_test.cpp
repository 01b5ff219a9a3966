/*
 * Checks the upgrade of project files and the conversion of old ones on real database files in the
 * test folder. The fixture starts from a copy of the template, closes it, and from then on reaches
 * it by its path. A test changes the file by script, runs the check and compares both the state it
 * answers and the rows it leaves. The expected strings come from rows(), which puts a comma
 * between columns and a blank behind each row, so an empty column shows as nothing between two
 * separators.
 */
#include "ProjectFile.h"

#include "ProjectFileTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using enum ProjectFileState;
using platform::Database;
using platform::errorOf;

class ProjectFile : public ProjectFileTest {
protected:
    // The base constructor leaves the file open. It is closed here because the tests check,
    // replace, rename and delete it by its path.
    ProjectFile() { file.dbDisconnect(); }

    ProjectFileState check(bool isNew = false) { return UpgradeProjectDatabase(path, properties, isNew); }
    void change(const std::string& script) { Database::open(path).runScript(script); }
    // Hides the base's rows(), which needs an open file. This one connects for the one query and
    // lets go again, so no connection is left over for the next step.
    std::string rows(const std::string& sql) {
        file.dbConnect(path);
        std::string all = ProjectFileTest::rows(sql);
        file.dbDisconnect();
        return all;
    }
};

// Takes from a file what it gained since version 7.0.0.
constexpr const char* makeOld = R"(
    UPDATE SystemVersion SET Version = '7.0.0';
    INSERT INTO Application (LoadDur, MemUse)
    VALUES (100, 'Floor Joist'), (100, 'Roof Joist'), (100, NULL), (115, 'Roof'), (160, 'Roof');
    INSERT INTO Loads (LoadDur) VALUES (90), (100), (115), (125), (133), (160);
    ALTER TABLE Application DROP COLUMN LoadDurIndex;
    ALTER TABLE Application DROP COLUMN RoamingLoad;
    ALTER TABLE Loads DROP COLUMN LoadDurIndex;
    ALTER TABLE Loads DROP COLUMN AddOrReplace;
    ALTER TABLE Spans DROP COLUMN CheckPerformance;
    ALTER TABLE Spans DROP COLUMN SType1;
    ALTER TABLE Product DROP COLUMN Sheathing;
    ALTER TABLE Product DROP COLUMN Topping;
    ALTER TABLE Product DROP COLUMN Bridging;
    ALTER TABLE Product DROP COLUMN Ceiling;
    ALTER TABLE Project DROP COLUMN BuildingCode;
    ALTER TABLE Project DROP COLUMN Designer;
    ALTER TABLE Project ADD COLUMN Designer TEXT(30);
    UPDATE Project SET Designer = 'A. Designer';
    UPDATE Product SET Grade = 'old name';
    DROP INDEX LoadsOfSpan;
    DROP INDEX HolesOfSpan;
)";

TEST_F(ProjectFile, OlderOnesAreBroughtUpToDate) {
    change(makeOld);
    EXPECT_EQ(check(), upgraded);
    // 90, 100, 115 and 125 become 0, 1, 2 and 3; 133 and 160 share 4.
    EXPECT_EQ(rows("SELECT LoadDurIndex FROM Loads"), "0 1 2 3 4 4 ");
    // The first value belongs to the template's own row. Of the inserted ones, 100 becomes 1 for a
    // floor joist but 2 for a roof joist, as 115 does for a roof; without a use it stays empty,
    // which shows as the double blank, and 160 becomes 4.
    EXPECT_EQ(rows("SELECT LoadDurIndex FROM Application"), "1 1 2  2 4 ");
    EXPECT_EQ(rows("SELECT Designer, BuildingCode, Version FROM Project, SystemVersion"),
              "A. Designer,65537,7.0.4 ");
    // The text 'old name' is no grade that the upgrade keeps, so Grade comes out empty, like
    // Ceiling, while Sheathing gets 4.
    EXPECT_EQ(rows("SELECT CheckPerformance, Sheathing, Ceiling, Grade FROM Spans, Product"), "True,4,, ");
    EXPECT_EQ(rows("SELECT count(*) FROM sqlite_schema WHERE type = 'index'"), "5 ");
    // A second check must find nothing left to do; otherwise each opening would upgrade the file
    // again.
    EXPECT_EQ(check(), current);

    // Stays connected from here on, since the cursors below work on the open file.
    file.dbConnect(path);
    // The id is not above 0, so AddMark does not try to bring it back but lets the file give the
    // new member a key. Adding and changing it shows that an upgraded file takes writes.
    clsMember cursor = member(-2);
    cursor.AddMark("New");
    cursor.UpdateGeometry(cursor.values());
    // The script made this column for 30 characters; the upgrade must widen it and keep the name
    // in it.
    EXPECT_EQ(project(1).ColumnSize("Designer", projectRecord), 64);
}

// Later codes take but 0.6 of the wind that is entered.
TEST_F(ProjectFile, OnlyOlderOnesWithoutWindGetALaterBuildingCode) {
    // Over 125 are the rows with 133 and 160 in Loads and with 160 in Application. Either table
    // alone is enough to keep the file at 65537; just when both are rid of them does it get 65568.
    const std::string noLoads = "DELETE FROM Loads WHERE LoadDur > 125;",
                      noApplication = "DELETE FROM Application WHERE LoadDur > 125;";
    for (const auto& [script, code] :
         {std::pair{noLoads, "65537 "}, {noApplication, "65537 "}, {noLoads + noApplication, "65568 "}}) {
        // The round before has upgraded the file, so each one needs a fresh copy to make old.
        platform::copyFile(templateFile, path);
        change(makeOld);
        change(script);
        EXPECT_EQ(check(), upgraded);
        EXPECT_EQ(rows("SELECT BuildingCode FROM Project"), code) << script;
    }
}

TEST_F(ProjectFile, AFailedUpgradeChangesNothing) {
    change(makeOld);
    Database kept = Database::open(path);  // the trigger ends with the connection
    kept.run(
        {"CREATE TEMP TRIGGER Broken BEFORE UPDATE ON Application BEGIN SELECT RAISE(ABORT, 'no'); END"});
    // Read after the trigger is set, so that a difference can come from the check alone.
    const std::string before = platform::readFile(path);
    EXPECT_EQ(check(), needsRepair);
    // Compared outside EXPECT_EQ, which would print both database files in full when they differ.
    EXPECT_TRUE(platform::readFile(path) == before);
}

TEST_F(ProjectFile, TheFloorTextsOfCurrentFilesBecomeCodes) {
    change(R"(ALTER TABLE Product DROP COLUMN Sheathing;
              ALTER TABLE Product DROP COLUMN Ceiling;
              ALTER TABLE Product ADD COLUMN Sheathing TEXT(50);
              ALTER TABLE Product ADD COLUMN Ceiling TEXT(50);
              UPDATE Product SET Grade = '1', Sheathing = '32 oc (7/8", 1")', Ceiling = 'None';
              INSERT INTO Product (Sheathing) VALUES ('4'), (''), ('Planks');)");
    // The version is up to date already, so the answer is current and not upgraded, although the
    // texts are converted.
    EXPECT_EQ(check(), current);
    // The text with 32 becomes 6 and '4' stays 4, while '', 'Planks' and the ceiling 'None' all
    // end up empty.
    EXPECT_EQ(rows("SELECT Grade, Sheathing, Ceiling FROM Product"), "1,6, ,4, ,, ,, ");
}

TEST_F(ProjectFile, VersionsAndOtherFilesAreToldApart) {
    struct Case {
        const char* script;
        ProjectFileState state;
    };
    // The cases run one after the other on the same file, so their order counts. After the version
    // table is dropped, the check answers needsRepair but puts a version back, which "SELECT 1"
    // then finds. Dropping Loads comes last, since no later case could find a project file again.
    const Case cases[] = {
        {"UPDATE SystemVersion SET Version = '7.0.10'", current},
        {"UPDATE SystemVersion SET Version = '7.0.3'", current},  // nothing was missing
        {"UPDATE SystemVersion SET Version = '7.1.0'", newerVersion},
        {"UPDATE SystemVersion SET Version = '10.0.0'", newerVersion},
        {"UPDATE SystemVersion SET Version = '6.9.9'", newerVersion},
        {"UPDATE SystemVersion SET Version = NULL", newerVersion},
        {"DELETE FROM SystemVersion", newerVersion},
        {"DROP TABLE SystemVersion", needsRepair},
        {"SELECT 1", current},  // it has a version now
        {"DROP TABLE Loads", oldFormat},
    };
    for (const Case& c : cases) {
        // Names the script in a failure message; the line number would be the same for all cases.
        SCOPED_TRACE(c.script);
        change(c.script);
        EXPECT_EQ(check(), c.state);
    }
    platform::writeFile(path, "no database");
    EXPECT_EQ(check(), needsRepair);
    // A missing file is an error that is thrown, not one of the states.
    std::filesystem::remove(path);
    EXPECT_EQ(errorOf([&] { check(); }), platform::errDatabaseNotFound);
}

TEST_F(ProjectFile, NewOnesTakeTheBuildingCodeForNewProjects) {
    std::filesystem::permissions(path, std::filesystem::perms::owner_read);
    properties.DefaultDesignsMethod(NBC2015);
    EXPECT_EQ(check(), current);
    // Without isNew the default set above is not applied, and the project keeps its own code.
    EXPECT_EQ(rows("SELECT BuildingCode, AppClassID FROM Project, Application"), "65537,19 ");
    change("UPDATE Application SET AppClassID = 23, LiveLoad = 50");
    EXPECT_EQ(check(true), current);
    // As a new file it takes the code for NBC2015. The class goes from 23 to 123 and the live load
    // of 50 stays as it was.
    EXPECT_EQ(
        rows("SELECT BuildingCode, AppClassID, LiveLoad, PartitionLoad, SafeLoad FROM Project, Application"),
        "131075,123,50,21,2000 ");
}

constexpr const char* oldFormatFile = R"(
    CREATE TABLE Project (ProjID INTEGER PRIMARY KEY, JobNo TEXT(20), Project TEXT(50));
    CREATE TABLE Application (AppID INTEGER PRIMARY KEY, ProjID LONG, LiveLoad SINGLE, LoadDur SHORT,
                              MemUse TEXT(50));
    CREATE TABLE Spans (SpanID INTEGER PRIMARY KEY, ProjID LONG, AppID LONG, Mark TEXT(50), Span1 SINGLE);
    CREATE TABLE Product (ProductID INTEGER PRIMARY KEY, SpanID LONG, Depth SINGLE, LLDefl SHORT);
    CREATE TABLE HoleInfo (HoleID INTEGER PRIMARY KEY, SpanID LONG, Shape TEXT(20), Height SINGLE,
                           Width SINGLE);
    CREATE TABLE UniformLoad (LoadID INTEGER PRIMARY KEY, SpanID LONG, LiveLoad SINGLE, DeadLoad SINGLE,
                              LoadDur SHORT);
    CREATE TABLE PointLoad (LoadID INTEGER PRIMARY KEY, SpanID LONG, LiveLoad SINGLE, DeadLoad SINGLE,
                            Location SINGLE);
    CREATE TABLE TaperedLoad (LoadID INTEGER PRIMARY KEY, SpanID LONG, StLiveLoad SINGLE, EndLiveLoad SINGLE);
    INSERT INTO Project VALUES (5, ' ', 'House'), (6, '007', 'Barn');
    INSERT INTO Application VALUES (1, 5, 30, 115, 'Roof Joist');
    INSERT INTO Spans VALUES (9, 5, 1, NULL, 12.5);
    INSERT INTO Product VALUES (1, 9, 9.5, NULL);
    INSERT INTO HoleInfo VALUES (1, 9, 'Round', 4, 0), (2, 9, 'Rectangular', 4, 6);
    INSERT INTO UniformLoad VALUES (1, 9, 40, 10, 115);
    INSERT INTO PointLoad VALUES (1, 9, 500, 100, 6);
    INSERT INTO TaperedLoad VALUES (1, 9, 20, 30);
)";

TEST_F(ProjectFile, OldFormatsAreConverted) {
    // The new name ends at the first dot of the old one: "Cabin.old.mdb" gives "Cabin.qzd", not
    // "Cabin.old.qzd".
    const platform::Path old = host.folders / "Cabin.old.mdb", converted = host.folders / "Cabin.qzd";
    Database::create(old).runScript(oldFormatFile);
    EXPECT_EQ(ConvertOldProject(host, templateFile, old), converted);
    EXPECT_EQ(host.asked.back().text, "Version 3.07 file has been converted to the current .qzd format");

    // Takes the place of the template's copy, because check() and rows() look at that path.
    std::filesystem::rename(converted, path);
    EXPECT_EQ(check(), current);
    // A blank job number is replaced by the project's id in brackets, so project 5 gets "(5)";
    // '007' stays a text with its zeros.
    EXPECT_EQ(rows("SELECT ProjID, JobNo, Project FROM Project"), "5,(5),House 6,007,Barn ");
    // The missing mark becomes "(9)" after the member's id, the missing LLDefl becomes 480, and
    // the duration 115 becomes index 2.
    EXPECT_EQ(rows("SELECT SpanID, Mark, Span1, Depth, LLDefl, LoadDurIndex, LiveLoad FROM Spans JOIN "
                   "Application USING (AppID) JOIN Product USING (SpanID)"),
              "9,(9),12.5,9.5,480,2,30 ");
    // Three load tables end up in one, told apart by TypeCode. The point load's Location of 6
    // becomes StartLoc. Only the uniform loads had a duration, so the index of the other two stays
    // empty.
    EXPECT_EQ(rows("SELECT TypeCode, StLiveLoad, StDeadLoad, EndLiveLoad, StartLoc, LoadDurIndex FROM Loads "
                   "ORDER BY TypeCode"),
              "P,500,100,0,6, T,20,0,30,0, U,40,10,0,0,2 ");
    // The round hole was stored with width 0 and takes its height of 4 as its width; the
    // rectangular one keeps 4 by 6.
    EXPECT_EQ(rows("SELECT Height, Width FROM HoleInfo"), "4,4 4,6 ");
}

TEST_F(ProjectFile, AFailedConversionLeavesNoFile) {
    const platform::Path old = host.folders / "Cabin.mdb", converted = host.folders / "Cabin.qzd";
    // Converts, expects the empty path that stands for failure, and answers the last message shown
    // to the user.
    const auto refusal = [&] {
        EXPECT_EQ(ConvertOldProject(host, templateFile, old), "");
        return host.asked.back().text;
    };
    // A Project table alone does not make a file of the old format.
    Database::create(old).runScript("CREATE TABLE Project (ProjID LONG)");
    EXPECT_EQ(refusal(),
              "The file \"Cabin.mdb\" could not be converted. It is no project file of version 3.07.");
    EXPECT_FALSE(std::filesystem::exists(converted));

    std::filesystem::remove(old);
    Database::create(old).runScript(oldFormatFile);
    // SQLite stores a text in a SHORT column without complaint, so the bad value comes to light
    // during the conversion, and the message has to name its column.
    Database::open(old).run({"UPDATE Application SET LoadDur = 'long'"});
    EXPECT_NE(refusal().find("\"LoadDur\""), std::string::npos);
    EXPECT_FALSE(std::filesystem::exists(converted));

    // A file that was there before must be neither overwritten nor removed with the leftovers of a
    // failed conversion.
    platform::writeFile(converted, "a new project");
    EXPECT_EQ(refusal(), "Cannot use an existing file name for a new file.");
    EXPECT_EQ(platform::readFile(converted), "a new project");
}

}  // namespace
}  // namespace selvara
