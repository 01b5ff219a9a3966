// Shop notes, user information, titles and list filters.
#include "ShopNotes.h"
#include "Titles.h"
#include "UserInformation.h"
#include "platform/Version.h"
#include "truss/services/Lists.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

using StoredTexts = JobFileTest;

TEST_F(StoredTexts, ShopNotesKeepTheirLists) {
    const ShopNoteLists notes{{"a", "b"}, {"c"}};
    EXPECT_EQ(ReadShopNotes(job, 2), "");
    SaveShopNotes(job, 2, JoinShopNotes(notes));
    EXPECT_EQ(ReadShopNotes(job, 2), "1|a|1|b|2|c|");
    EXPECT_EQ(SplitShopNotes(ReadShopNotes(job, 2)), notes);
    EXPECT_EQ(records.design.ShopNotes,
              (ShopNoteLists{{"* INDEPENDENT TRUSS"}, {"mark this truss on both chords."}}));

    EXPECT_EQ(SplitShopNotes(""), ShopNoteLists{});
    // The last note has no closing bar and is dropped instead of being taken in part.
    EXPECT_EQ(SplitShopNotes("1|a|2|cut off"), (ShopNoteLists{{"a"}, {}}));
    // A bar inside a note would shift the number and note pairs behind it, so it is stored as a
    // blank.
    EXPECT_EQ(JoinShopNotes({{"a|b"}, {"c"}}), "1|a b|2|c|");
}

// Seven fields need six bars, so two lines are followed by five empty fields. The shown text skips
// empty lines and ends the others with a line break, except the seventh: "g" comes out bare. A
// line break inside a line becomes one blank, not two.
TEST(UserInformation, AlwaysHasSevenFields) {
    const struct {
        UserInformationLines lines;
        const char *stored, *shown;
    } cases[] = {
        {{"Ann Lee", "555-0100"}, "Ann Lee|555-0100|||||", "Ann Lee\r\n555-0100\r\n"},
        {{"a", "", "c"}, "a||c||||", "a\r\nc\r\n"},
        {{"", "", "", "", "", "", "g"}, "||||||g", "g"},
        {{"Lee|Co", "555\r\n0100"}, "Lee Co|555 0100|||||", "Lee Co\r\n555 0100\r\n"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(JoinUserInformation(c.lines), c.stored);
        EXPECT_EQ(UserInformationText(SplitUserInformation(c.stored)), c.shown);
    }
    EXPECT_EQ(SplitUserInformation(""), UserInformationLines{});
    // An eighth field is dropped.
    EXPECT_EQ(JoinUserInformation(SplitUserInformation("1|2|3|4|5|6|7|8")), "1|2|3|4|5|6|7");
}

TEST_F(StoredTexts, TheProgramAndEachTrussHaveTheirOwnUserInformation) {
    // The program's own information lies in another database than the job file. Emptying its table
    // shows that reading then gives an empty text and that writing adds the missing row.
    host.change("DEFAULTS_QW.MDB", "DELETE FROM UserInformation");
    EXPECT_EQ(ReadUserInformation(services), "");
    WriteUserInformation(services, "Office");
    SaveMemberUserInformation(job, 2, {"Bob"});
    // The second save replaces the first, so Bob is gone below.
    SaveMemberUserInformation(job, 2, {"Ann"});

    EXPECT_EQ(ReadUserInformation(services), "Office");
    EXPECT_EQ(ReadUserInformation(job, 2), "Ann||||||");
    EXPECT_EQ(ReadUserInformation(job, 1), "");
}

TEST_F(StoredTexts, Titles) {
    records.identity.ProjectName = "School";
    EXPECT_EQ(MemberTitleText(records.identity),
              std::string("Trelvapi v") + programVersion() + "      00000,  School,  R1,  Type: A");

    UOMSettings units;
    units.Force.Units = "LBS";
    units.BendingMoment.Units = "IN-LBS";
    // One label for each column of the section, forces and moments in the order of the columns,
    // with the plural S taken off: LBS becomes LB.
    EXPECT_EQ(ControlSummaryText(services.texts, units, "Pins"),
              " (Units: LB, LB, LB, LB, LB, IN-LB, LB, IN-LB)");
    EXPECT_EQ(ControlSummaryText(services.texts, units, "Panels"), " (Units: LB, IN-LB, LB, IN-LB)");
    EXPECT_EQ(ControlSummaryText(services.texts, units, "Clips"), " (\?\?\?)");

    records.input.SeriesText = "As entered";
    // Series 10 has its own name even when it is not for a transfer; series 4 has one for a
    // transfer alone.
    EXPECT_EQ(SeriesOutputName(services.texts, records.input, 10, false), "Vek-U");
    EXPECT_EQ(SeriesOutputName(services.texts, records.input, 4, true), "Vek-D");
    EXPECT_EQ(SeriesOutputName(services.texts, records.input, 4, false), "As entered");
}

TEST_F(StoredTexts, TheHeaderLineHasItsDateInColumn62) {
    // Days are counted from December 30, 1899, which makes 45672 January 15, 2025.
    records.identity.LastDesigned_DateTime = {45672};
    const std::string line = SupplementHeaderLine(services.texts, records.identity);
    EXPECT_TRUE(line.starts_with("Truss design " + VersionText() + " "));
    EXPECT_EQ(line.substr(61), "Designed: 1/15/2025");
    // Leaving out the title must not move the date, so 61 blanks take its place.
    EXPECT_EQ(SupplementHeaderLine(services.texts, records.identity, true),
              std::string(61, ' ') + line.substr(61));
}

TEST_F(StoredTexts, AListIsFilteredByTheValuesThatAreGiven) {
    run("CREATE TABLE [A list] (DIndex, Kind); INSERT INTO [A list] VALUES (1, 10), (2, 20), (3, 30), (-1, "
        "10)");
    const auto offered = [&](const std::vector<int>& values) {
        return job.JobDB.file().read(BuildListFilterSql("A list", "Kind", values)).rest()[0];
    };
    // A -1 after the first value is passed over. Row -1 is not offered, though its Kind is 10.
    EXPECT_EQ(offered({10, -1, 30}), (Values{1, 3}));
    // A -1 in first place lifts the filter, so the 20 behind it has no effect; row -1 stays out
    // even then.
    EXPECT_EQ(offered({-1, 20}), (Values{1, 2, 3}));
}

}  // namespace
}  // namespace trelvapi
