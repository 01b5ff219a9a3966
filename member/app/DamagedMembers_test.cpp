// What a project file should not hold is refused by name, and never designed as something lighter.
#include <cmath>

#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorTextOf;

// The sample project: 1 is a floor joist, 2 a roof joist, 3 a header under a uniform load, 4 a beam of 14 ft
// under two point loads, and 5 a joist with holes.
class DamagedMembers : public DocumentTest {
protected:
    // The document lets go of its file before the copy overwrites it. The database object lives
    // only for its one statement, so the damage is done before the document opens the file again.
    void openSample(const std::string& damage) {
        document.DataSource({});
        platform::copyFile(templateFile.parent_path() / "Sample.qzd", path);
        platform::Database::open(path).runScript(damage);
        document.DataSource(path);
    }
    // Why the member has no design; empty when it has one.
    std::string refusal(std::int32_t member) {
        return errorTextOf([&] {
            document.MarkID(member);
            document.design();
        });
    }
    bool contains(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

    // The reason is a part of the expected message, so the text around it may change freely.
    struct Case {
        std::int32_t member;
        const char *damage, *reason;
    };
};

// Here the record itself is unreadable: a value is missing, has the wrong type or is an unknown
// word. MarkID alone must fail, before any design is asked for.
TEST_F(DamagedMembers, ThatTheRecordCannotHoldAreNotOpened) {
    // clang-format off
    const Case cases[] = {
        {3, "UPDATE Loads SET Units = 'kN/m'",                    "Load 1 cannot be read. \"kN/m\" is no unit"},
        {4, "UPDATE Loads SET Units = 'psf' WHERE StartLoc = 10", "Load 2 cannot be read. \"psf\" is no unit"},
        {4, "UPDATE Loads SET TypeCode = 'X'",                    "\"X\" is no type of load"},
        {4, "UPDATE Loads SET StartLoc = NULL",                   "no StartLoc"},
        {4, "UPDATE Loads SET StLiveLoad = ''",                   "no StLiveLoad"},
        {4, "UPDATE Loads SET LoadDurIndex = NULL",               "no LoadDurIndex"},
        {3, "UPDATE Loads SET TypeCode = 'T', EndLiveLoad = NULL", "no EndLiveLoad"},
        {3, "UPDATE Loads SET AddOrReplace = 7",                  "neither adds nor replaces"},
        {5, "UPDATE HoleInfo SET Shape = 'Oval'",                 "Hole 1 cannot be read. \"Oval\" is no shape"},
        {5, "UPDATE HoleInfo SET Width = NULL",                   "Hole 2 cannot be read. It has no Width"},
        {1, "ALTER TABLE Application DROP COLUMN LiveLoad",       "no column \"LiveLoad\""},
        {1, "DELETE FROM Application WHERE AppID = 1",            "Application is missing"},
        {1, "UPDATE Application SET LiveLoad = NULL",             "no LiveLoad"},
        {1, "UPDATE Application SET PartitionLoad = NULL",        "no PartitionLoad"},
        {1, "UPDATE Spans SET Span2 = NULL",                      "no Span2"},
        {2, "UPDATE Spans SET Slope = NULL",                      "no Slope"},
        {4, "UPDATE Spans SET UnbracedBottom = NULL",             "no UnbracedBottom"},
        {1, "UPDATE Spans SET Span2 = '30 ft'",                   "\"J1 Living room floor\" cannot be opened"},
        {1, "ALTER TABLE Spans DROP COLUMN Span2; ALTER TABLE Spans ADD Span2 TEXT DEFAULT '30 ft'", "mismatch"},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.damage);
        openSample(c.damage);
        const std::string reason = errorTextOf([&] { document.MarkID(c.member); });
        EXPECT_TRUE(contains(reason, c.reason)) << reason;
    }
}

// These values can be read but make no sense for the member. It still opens, so that the user can
// correct it, and the design is what refuses.
TEST_F(DamagedMembers, ThatTheRecordHoldsAreOpenedButNotDesigned) {
    // clang-format off
    const Case cases[] = {
        {4, "UPDATE Loads SET StartLoc = 99 WHERE StartLoc = 5",    "point load lies outside the member: at 99 ft of 14 ft"},
        {4, "UPDATE Loads SET StartLoc = 14.01 WHERE StartLoc = 5", "point load lies outside"},
        {4, "UPDATE Loads SET StartLoc = -1 WHERE StartLoc = 5",    "point load lies outside"},
        {3, "UPDATE Loads SET EndLoc = 7",                          "uniform load lies outside"},
        {5, "UPDATE HoleInfo SET Location = 17 WHERE Location = 4", "hole lies outside"},
        {1, "UPDATE Application SET LiveLoad = -40",                "live load cannot be less than zero"},
        {1, "UPDATE Application SET AppClassID = 0, LoadDurIndex = 9", "no such load type"},
        {1, "UPDATE Spans SET Span2 = -14",                         "pan"},
        {1, "UPDATE Spans SET Span2 = 0, Span3 = 14",               "Span 2 has no length"},
        {1, "UPDATE Application SET AppClassID = 999, LoadDurIndex = NULL", "does not fit the use"},
        {1, "UPDATE Application SET AppClassID = 30",               "does not fit the use"},  // snow on a floor
        {2, "UPDATE Application SET AppClassID = 0, LoadDurIndex = 0", "does not fit the use"},
        {4, "UPDATE Loads SET LoadDurIndex = 0",                    "live part, but the duration Dead"},
        {4, "UPDATE Spans SET UnbracedTop = -48",                   "lateral support of the top"},
        {2, "UPDATE Spans SET Slope = 14",                          "Slope must be between"},
        {2, "UPDATE Product SET Profile = 'Arched'",                "\"Arched\" is no profile"},
        {1, "UPDATE Product SET Multiple = 5",                      "not offered in 5 plies"},
        {6, "UPDATE Product SET Product = 'Withdrawn'",             "Vek-QW Withdrawn is not offered"},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.damage);
        openSample(c.damage);
        // Stands outside the check for errors, so a member that fails to open fails the test.
        document.MarkID(c.member);
        // Taken between opening and designing, to show below that a refused design leaves the
        // input as it was and mends nothing silently.
        const clsInput stored = input().Clone(workingCopy);
        const std::string reason = refusal(c.member);
        EXPECT_TRUE(contains(reason, c.reason)) << reason;
        EXPECT_FALSE(input().HasChanged(stored));
    }
}

// The counterpart of the tests above: a missing or odd value is no reason to refuse when the
// member doesn't need it. A point load has no use for its end, a floor joist for a slope, a load
// without live part for a duration, or a round hole for a width. A load at 14.008 ft on 14 ft
// passes as rounding, while 14.01 is refused above.
TEST_F(DamagedMembers, AreNotThoseWithValuesThatNothingUses) {
    openSample(R"(
        UPDATE Loads SET AddOrReplace = NULL, EndLiveLoad = NULL, EndDeadLoad = NULL;
        UPDATE Loads SET EndLoc = 99, StartLoc = 14.008 WHERE StartLoc = 5;
        UPDATE Spans SET Span4 = NULL, SType1 = NULL;
        UPDATE Spans SET Slope = NULL, UnbracedBottom = NULL WHERE SpanID = 1;
        UPDATE Loads SET StLiveLoad = 0, LoadDurIndex = 0 WHERE StartLoc = 10;
        UPDATE Application SET RoamingLoad = NULL;
        UPDATE Application SET PartitionLoad = NULL, SafeLoad = NULL WHERE AppID = 2;
        UPDATE Product SET Grade = NULL, Topping = NULL, Profile = 'parallel';
        UPDATE HoleInfo SET Width = NULL WHERE Shape = 'Round';)");
    for (std::int32_t member = 1; member <= 5; ++member) EXPECT_EQ(refusal(member), "") << member;
}

TEST_F(DamagedMembers, KnownWordsCountInAnyLetterCase) {
    openSample(
        "UPDATE Loads SET Units = 'PSF', TypeCode = 'u' WHERE SpanID = 3; UPDATE HoleInfo SET Shape = "
        "'ROUND'");
    document.MarkID(3);
    // A load in psf is multiplied by the spacing, so if the capitals were not understood, the load
    // would have the wrong size.
    EXPECT_TRUE(input().Loading.row(1).UseOC);
    EXPECT_EQ(input().Loading.row(1).EndingLL, 250);
    document.MarkID(5);
    // The second hole of the sample is not round, since it is refused without a width. Finding it
    // round here proves that the word in capitals was read.
    EXPECT_EQ(input().Holes.row(2).Shape, roundHole);
}

TEST_F(DamagedMembers, ShortWordsAreTheUseThatFitsTheProduct) {
    // The first statement sets the word for all members and the next two overwrite it for 2 and 3,
    // so their order matters. Member 4 keeps Floor and shows that the same word leads to another
    // use for a beam than for a joist.
    openSample(R"(UPDATE Application SET MemUse = 'Floor';
                  UPDATE Application SET MemUse = 'Roof' WHERE AppID = 2;
                  UPDATE Application SET MemUse = 'Snow', AppClassID = 30 WHERE AppID = 3;
                  UPDATE Product SET Glued = 0 WHERE SpanID = 1;)");
    const char* uses[] = {"Floor Joist", "Snow Roof Joist", "Snow Roof Beam", "Floor Beam"};
    for (std::int32_t member = 1; member <= 4; ++member) {
        // This call also opens the member, so it has to come before input() is read.
        EXPECT_EQ(refusal(member), "");
        EXPECT_EQ(input().AppMemUse, uses[member - 1]);
    }
}

TEST_F(DamagedMembers, ASpanThatIsNoNumberIsRefused) {
    document.MarkID(1);
    // Set in memory, as SQLite stores a NaN as NULL. Comparisons such as less than zero are false
    // for a NaN, so a check written that way alone would let it pass.
    input().Span[2] = std::nanf("");
    EXPECT_NE(refusal(1), "");
}

// Member 2 is open while the code changes, and the damaged record belongs to member 1. Saving the
// new code must not fill the gap there with a load that nobody entered, because the member would
// then be designed with it.
TEST_F(DamagedMembers, AnotherBuildingCodeLeavesAMissingLoadMissing) {
    openSample("UPDATE Application SET LiveLoad = NULL WHERE AppID = 1");
    document.MarkID(2);
    document.BuildingCode(NBC2015);
    document.save();
    EXPECT_TRUE(contains(refusal(1), "no LiveLoad"));
}

TEST_F(DamagedMembers, AnIndexThatHidesLoadsIsMended) {
    // The index is made for the loads of other members only, and then declared to hold all.
    openSample(R"(DROP INDEX LoadsOfSpan;
                  CREATE INDEX LoadsOfSpan ON Loads (SpanID) WHERE SpanID <> 4;
                  PRAGMA writable_schema = ON;
                  UPDATE sqlite_schema SET sql = 'CREATE INDEX LoadsOfSpan ON Loads (SpanID)'
                  WHERE name = 'LoadsOfSpan';)");
    // Read through the false index, the beam would seem to have no loads and would be designed as
    // if it carried nothing.
    document.MarkID(4);
    EXPECT_EQ(input().Loading.Count(), 2);
}

TEST_F(DamagedMembers, RowsThatBelongNowhereAreToldOfOnce) {
    openSample(
        "UPDATE Loads SET SpanID = NULL WHERE SpanID = 4; UPDATE Spans SET ProjID = NULL WHERE SpanID = 2");
    // Both kinds of lost rows must share one message. The check has to stop the test when there is
    // none, since the next line reads the first.
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_TRUE(contains(host.asked[0].text, "Types without a folder: 1\nLoads without a type: 2"));

    // With no application tied to a project any more, the project must still be offered in the
    // list.
    openSample("UPDATE Application SET ProjID = NULL");
    EXPECT_FALSE(document.Project().PickList(projectRecord).empty());
}

// The view yields rows without end, so reading it would never finish. The file has to be turned
// down by the kind of object that bears the table's name, before any row is fetched.
TEST_F(DamagedMembers, AViewInThePlaceOfATableIsNotRead) {
    openSample(R"(ALTER TABLE Spans RENAME TO Old;
                  CREATE VIEW Spans AS WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i FROM n)
                  SELECT Old.* FROM n, Old;)");
    // An empty path means that the document has no file open.
    EXPECT_EQ(document.DataSource(), platform::Path());
}

}  // namespace
}  // namespace selvara
