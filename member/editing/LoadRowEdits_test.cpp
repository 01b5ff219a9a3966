/*
 * Drives the editing of a member's loads through the three grids, from a typed cell to the record,
 * the saved file and the design. The fixture turns grids, durations and refusals into plain
 * strings, so that a test can make a few edits and compare texts. The message that edit() gives
 * back is empty when there is nothing to tell. Many of the later tests circle around one rule: a
 * design refuses a mixture of snow and roof durations, and occupancy and building code bear on
 * which of the two a load has.
 */
#include "LoadRowEdits.h"

#include "EditingTest.h"
#include "KindEdits.h"
#include "LoadDurations.h"
#include "LoadEdits.h"
#include "ProjectEdits.h"
#include "SpanEdits.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using enum LoadGrid;

class LoadRows : public EditingTest {
protected:
    // The heading must be one that this grid has, because the column number is the distance from
    // the first column to the match.
    std::string enter(LoadGrid grid, int row, platform::Text heading, const char* typed) {
        const std::vector<GridColumn> columns = loadColumns(grid);
        const auto column = std::ranges::find(columns, heading, &GridColumn::Heading);
        return edit(enterLoadCell, grid, row, static_cast<int>(column - columns.begin()), typed);
    }
    // A new row with these entries from its first column on.
    void add(LoadGrid grid, std::vector<const char*> entries) {
        edit(addLoad, grid);
        // The new row is taken to be the last of its own grid, whatever rows of other grids the
        // record holds.
        const int row = static_cast<int>(loadsIn(record(), grid).size()) - 1;
        // Columns behind the last entry keep what addLoad gave them. A failed assertion leaves
        // add() alone, and the test goes on.
        for (int column = 0; const char* typed : entries)
            ASSERT_EQ(edit(enterLoadCell, grid, row, column++, typed), "");
    }
    // Every cell ends in "|", so an empty last cell shows as "||" before the line end.
    std::string shown(LoadGrid grid) {
        std::string text;
        for (const auto& cells : loadCells(member, grid)) {
            for (const Cell& cell : cells) text += cell.Text + "|";
            text += "\n";
        }
        return text;
    }
    // Goes through the whole record in its own order, across all grids, and leaves a space behind
    // each name.
    std::string durations() {
        std::string names;
        for (const LoadRow& load : record().Loading.rows())
            names += LoadTypeName(load.LoadDurationIndex) + " ";
        return names;
    }
    std::string offered() { return platform::join(DurationPickList(member), " "); }
    // Runs a real design. The text is empty when the design goes through.
    std::string refusal() {
        return platform::errorTextOf([&] { document.design(); });
    }

    const std::string mixture = "16384: Cannot mix snow and roof load durations. ";
};

TEST_F(LoadRows, ANewLoadCoversTheMemberWithTheApplicationsDuration) {
    for (const LoadGrid grid : {uniform, point, tapered}) edit(addLoad, grid);
    // The end of 20 ft is the length of the test member, on which the other tests rely.
    EXPECT_EQ(shown(uniform), "0|0|0'- 0.0\"|20'- 0.0\"|plf|Floor|Add||\n");
    EXPECT_EQ(shown(point), "0|0|0'- 0.0\"|lb|Floor||\n");
    EXPECT_EQ(shown(tapered), "0|0|0|0|0'- 0.0\"|20'- 0.0\"|plf|Floor|Add||\n");
}

TEST_F(LoadRows, EveryCellReachesTheFile) {
    // "5 6" is read as 5 ft 6 in, and 6 with an inch mark as half a foot.
    add(uniform, {"-10.5", "20", "3", "5 6", "psf", "Wind", "Replace", "Tub"});
    add(point, {"500", "250", "8", "plf", "Snow", "Post"});
    add(tapered, {"1", "2", "3", "4", "6\"", "12", "psf", "Quake", "Replace", "Drift"});
    saveAndReopen();
    EXPECT_EQ(shown(uniform), "-10.5|20|3'- 0.0\"|5'- 6.0\"|psf|Wind|Replace|Tub|\n");
    EXPECT_EQ(shown(point), "500|250|8'- 0.0\"|plf|Snow|Post|\n");
    EXPECT_EQ(shown(tapered), "1|2|3|4|0'- 6.0\"|12'- 0.0\"|psf|Quake|Replace|Drift|\n");
}

TEST_F(LoadRows, ACutLoadShowsTwoDecimalsAndKeepsItsLine) {
    add(tapered, {"0", "10"});
    // The load rises from 0 to 10 over 20 ft. At 13 ft 4 in its line has reached 10 * 13.333 / 20
    // = 6.667.
    edit(enterSpan, 1, "13 4");
    EXPECT_EQ(shown(tapered), "0|6.67|0|0|0'- 0.0\"|13'- 4.0\"|plf|Floor|Add||\n");
    // The record keeps the full fraction. Storing the 6.67 of the grid would bend the line a
    // little with every cut.
    EXPECT_FLOAT_EQ(record().Loading.row(1).EndingLL, 20 / 3.0f);
}

// 55 psf at 16 in over 20 ft gives 733 lb at each end; the statics of the three loads add to it.
TEST_F(LoadRows, TheDesignCarriesWhatWasEntered) {
    add(uniform, {"6", "4"});
    add(point, {"60", "40", "5"});
    add(tapered, {"9", "0", "3", "0"});
    document.design();
    // Uniform: 10 plf * 20 ft / 2 = 100. Point: 100 lb at 5 ft puts 100 * 15 / 20 = 75 on the left
    // end. Tapered: 12 plf falling to 0 weighs 120 lb, two thirds of it on the left, which is 80.
    EXPECT_NEAR(design().ControlReaction(1), 733.3 + 100 + 75 + 80, 1);
    EXPECT_EQ(loadCells(member, uniform).size(), 1u);  // without the application loads
}

TEST_F(LoadRows, ARefusedCellKeepsItsValue) {
    add(uniform, {"10", "5", "3", "5"});
    const std::string before = shown(uniform);
    // The row runs from 3 to 5 ft. A start of 5 or an end of 3 would leave it no length, and "20
    // 1" lies an inch beyond the member.
    const std::pair<const char*, const char*> entries[] = {
        // clang-format off
        {"Live",  "10000"},
        {"Live",  "-5"   },
        {"Dead",  "1..2" },
        {"Start", "5"    },
        {"Start", "."    },
        {"End",   "3"    },
        {"End",   "20 1" },
        // clang-format on
    };
    for (const auto& [heading, typed] : entries) {
        SCOPED_TRACE(typed);
        EXPECT_NE(enter(uniform, 0, heading, typed), "");
        // Compared after each entry, so that no refused value can slip into the next round.
        EXPECT_EQ(shown(uniform), before);
    }
}

TEST_F(LoadRows, RowsAreCountedWithinTheirGrid) {
    add(point, {"100"});
    add(uniform, {"10"});
    add(point, {"200"});
    // Index 1 counts point loads alone and means the 200 lb load, although a uniform load stands
    // between the two in the record.
    edit(pasteLoad, loadsIn(record(), point)[1]);
    document.save();  // gives them other ids
    edit(deleteLoad, point, 0);
    enter(point, 1, "Location", "4");
    // The 100 lb load is gone, and row 1 is the pasted copy: it moves to 4 ft while its source
    // stays at 0.
    EXPECT_EQ(shown(point), "200|0|0'- 0.0\"|lb|Floor||\n200|0|4'- 0.0\"|lb|Floor||\n");
    EXPECT_EQ(loadsIn(record(), uniform).size(), 1u);
}

TEST_F(LoadRows, ALoadFromALongerMemberIsNotPasted) {
    EXPECT_NE(edit(pasteLoad, LoadRow{.StartingLL = 10, .EndingLL = 10, .EndLocation = 24}), "");
    // A refused paste must not even mark the document as changed.
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(LoadRows, SnowOrRoofInOneRowHoldsForAll) {
    add(point, {"100", "0", "4", "lb", "Roof"});
    add(point, {"100", "0", "8", "lb", "Wind"});
    edit(addLoad, uniform);
    EXPECT_EQ(durations(), "Roof Wind Floor ");
    // The choice in the uniform grid also turns the roof load of the point grid to snow. Wind is
    // neither of the two and stays.
    enter(uniform, 0, "Duration", "Snow");
    EXPECT_EQ(durations(), "Snow Wind Snow ");
}

TEST_F(LoadRows, TheOccupancyRulesOutTheOtherOfSnowAndRoof) {
    constexpr std::int32_t roof = 22, snow30 = 28;
    EXPECT_EQ(offered(), "Floor Snow Roof Wind Quake");
    member.input().TypeUse(roofJoist);
    edit(chooseOccupancy, roof);
    EXPECT_EQ(offered(), "Floor Roof Wind Quake");
    add(uniform, {"10"});
    document.design();  // whose rows of application loads have the former duration

    edit(chooseOccupancy, snow30);
    EXPECT_EQ(offered(), "Floor Snow Wind Quake");
    // A single name for the whole record shows that the application rows of the design are gone,
    // and that the entered load followed the occupancy.
    EXPECT_EQ(durations(), "Snow ");
}

// A snow post on a floor: what the member becomes for a while leaves it what it is.
TEST_F(LoadRows, OnlyAChosenDurationOrOccupancyChangesOtherLoads) {
    constexpr std::int32_t roof = 22;
    add(point, {"900", "0", "8", "lb", "Snow"});
    // Pasting keeps the duration of the copied load, which is how the record comes to hold a
    // mixture here.
    edit(pasteLoad, LoadRow{.StartingLL = 10, .EndingLL = 10, .EndLocation = 20, .LoadDurationIndex = Roof});
    EXPECT_EQ(durations(), "Snow Roof ");
    EXPECT_TRUE(record().MixedLoadDurations());
    edit(deleteLoad, uniform, 0);

    edit(chooseRoof);
    edit(addLoad, uniform);
    // The new uniform load takes the roof's duration but does not force it on the snow post.
    EXPECT_EQ(durations(), "Snow Roof ");
    edit(deleteLoad, uniform, 0);
    edit(chooseFloor);
    EXPECT_EQ(durations(), "Snow ");

    edit(chooseRoof);
    for (const std::int32_t code : {NBC2015, IBC2021}) {
        edit(chooseBuildingCode, code);
        EXPECT_EQ(durations(), "Snow ");
    }
    // One snow load is enough for a mixture on a roof whose occupancy is not a snow one.
    EXPECT_TRUE(record().MixedLoadDurations());
    edit(chooseOccupancy, roof);
    EXPECT_EQ(durations(), "Roof ");
}

TEST_F(LoadRows, CanadaCallsRoofLoadsSnowAndKeepsWhatTheyAre) {
    edit(chooseRoof);
    add(uniform, {"10"});
    edit(chooseBuildingCode, NBC2015);
    EXPECT_EQ(offered(), "Floor Snow Wind Quake");
    // The cell says Snow while the record keeps Roof, which comes back with the next building
    // code.
    EXPECT_EQ(shown(uniform), "10|0|0'- 0.0\"|20'- 0.0\"|plf|Snow|Add||\n");
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(durations(), "Roof ");
}

// As a roof load it would count less in the United States.
TEST_F(LoadRows, SnowThatWasEnteredInCanadaStaysSnow) {
    constexpr std::int32_t roof = 22, snow25 = 27;
    edit(chooseBuildingCode, NBC2015);
    edit(chooseRoof);
    add(uniform, {"60"});
    // Under the Canadian code this occupancy does not turn the entered snow into roof load, so the
    // mixture appears with the change of code below.
    edit(chooseOccupancy, roof);
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(durations(), "Snow ");
    EXPECT_EQ(refusal(), mixture + "Choose a snow roof as the occupancy.");
    EXPECT_EQ(edit(chooseOccupancy, snow25), "");
    EXPECT_EQ(refusal(), "");
}

TEST_F(LoadRows, AMixtureBesideFloorOrSnowLoadEndsInARow) {
    constexpr std::int32_t snow25 = 27;
    add(point, {"100", "0", "8", "lb", "Snow"});
    for (const bool onFloor : {true, false}) {
        if (!onFloor) {
            edit(chooseRoof);
            edit(chooseOccupancy, snow25);
        }
        // Appended straight to the record, past the edits that would have a say in its duration.
        record().Loading.Append(
            {.StartingLL = 10, .EndingLL = 10, .EndLocation = 20, .LoadDurationIndex = Roof});
        EXPECT_EQ(refusal(), mixture + "Choose Snow as the duration of the roof loads.");
        // In the second round the uniform load of the first one, by now snow, is row 0, and the
        // new one is row 1.
        enter(uniform, onFloor ? 0 : 1, "Duration", "Snow");
        EXPECT_EQ(refusal(), "");
    }
}

// It would come to light in the United States only.
TEST_F(LoadRows, NoMixtureHidesBehindCanadasOneName) {
    const LoadRow snow{.StartingLL = 10, .EndingLL = 10, .EndLocation = 20, .LoadDurationIndex = Snow};
    add(point, {"100", "0", "4", "lb", "Roof"});
    edit(chooseBuildingCode, NBC2015);
    // The paste succeeds and still returns a text, since it has changed a load that was there
    // before.
    EXPECT_TRUE(edit(pasteLoad, snow).starts_with("The roof loads of this type are snow loads now."));
    EXPECT_EQ(durations(), "Snow Snow ");
}

}  // namespace
}  // namespace selvara
