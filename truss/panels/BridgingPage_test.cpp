/*
 * Runs the bridging page on a designed truss and checks the stored rows, the texts and the pin
 * percentages after each entry. The fixture designs the truss once, and openAsSeries then changes
 * the series and opens the page, which sets the type to suit. Positions in the calls and nodes in
 * the expected rows differ: positions 1, 6, 7 and 12 are nodes 4, 14, 16 and 26.
 */
#include "BridgingPage.h"

#include "truss/designpage/DesignCommand.h"
#include "truss/materials/MaterialsPage.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using enum BridgingOffset;
using Rows = Table<BridgingRow>;

// Truss R, which the design gives one row, at node 16.
struct Bridging : WorkspaceTest {
    Bridging() : WorkspaceTest(Fixture::trussR) { EXPECT_TRUE(passes()); }

    bool passes() {
        workspace.openPage(PageButton::general);
        DesignView nobody;
        DesignCommand(workspace).design(nobody);
        // Takes away what the design reported, so that a later said() gives the messages of the
        // test itself.
        said();
        return workspace.isDesigned();
    }
    void openAsSeries(int series) {
        records.input.Series = series;
        ASSERT_TRUE(workspace.openPage(PageButton::bridging));
    }

    BridgingPage page{workspace};
    BridgingState& bridging = records.design.Bridging;
};

TEST_F(Bridging, OpensOnlyWithALayoutAndItsRows) {
    // The layout is still there, so the missing count alone refuses the page. Once the design is
    // forgotten, the question for a layout comes first and gives the other message.
    bridging.NumberBridgingRows.reset();
    EXPECT_FALSE(workspace.openPage(PageButton::bridging));
    EXPECT_EQ(said(), wording(4504));
    workspace.forgetDesign();
    EXPECT_FALSE(workspace.openPage(PageButton::bridging));
    EXPECT_EQ(said(), "Bridging" + wording(582));
    EXPECT_EQ(workspace.page(), PageButton::general);
}

TEST_F(Bridging, ShowsTheRowsOfTheDesignAndLocksThem) {
    EXPECT_EQ(page.status(), "Bridging rows: 1");
    // Opening locks the rows, and the status then tells of the lock instead of the count.
    openAsSeries(1);
    EXPECT_TRUE(workspace.isDesigned() && workspace.isLocked(Lock::panels));
    EXPECT_EQ(page.status(), wording(4001));
    EXPECT_EQ(page.types(), std::vector{wording(4010)});

    const Table<BridgingPage::Position> positions = page.positions();
    ASSERT_EQ(positions.size(), 12);
    EXPECT_EQ(positions[7].row, atPin);
    EXPECT_NEAR(positions[6].percent.value(), 95, 3);
    EXPECT_NEAR(positions[7].percent.value(), 97, 3);
}

TEST_F(Bridging, TheNextDesignKeepsTheRowsAndChecksTheirPins) {
    // Node 14 is position 6, which has no row yet.
    const double withoutRow = workspace.run.use.PinPercent[14];
    openAsSeries(1);
    page.clear();
    EXPECT_FALSE(workspace.isDesigned());
    // Ticked out of order, yet the rows are expected by node. Position 3 is ticked and taken back,
    // so it must leave no trace.
    for (const int position : {12, 6, 1, 3}) page.tickPosition(position, true);
    page.tickPosition(3, false);
    // Read before the next design, to show that the page's own figure agrees with what that design
    // finds.
    const double shown = page.positions()[6].percent.value();

    EXPECT_TRUE(passes());
    EXPECT_EQ(bridging.BridgingRows, (Rows{{4}, {14}, {26}}));
    EXPECT_EQ(bridging.NumberBridgingRows, 3);
    EXPECT_GT(shown, withoutRow);
    EXPECT_NEAR(workspace.run.use.PinPercent[14], shown, 0.1);
}

TEST_F(Bridging, ShowsNoUseOfAPinThatHasOtherMaterialsByNow) {
    MaterialsPage materials(workspace);
    ASSERT_TRUE(workspace.openPage(PageButton::materials));
    materials.chooseMainGrade(Chord::bottom, 3);
    ASSERT_TRUE(workspace.openPage(PageButton::bridging));
    // Storing a row must not bring back figures that were worked out for the old grade.
    page.tickPosition(6, true);
    EXPECT_EQ(page.positions()[6].percent, std::nullopt);
}

TEST_F(Bridging, RowsOfADoubleChordStandBesideTheirPins) {
    openAsSeries(2);
    EXPECT_EQ(page.types(), (std::vector{wording(4011), wording(4019)}));
    page.clear();
    page.tickPosition(6, true);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{14, beforePin}}));

    // Both rows would stand in the same panel.
    page.tickPosition(7, true);
    // The row at node 16 stands before its pin, between nodes 14 and 16. Turning the row at 14 to
    // the far side puts it into that panel too, and the row just turned is the one that stays.
    page.turnSide(6);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{14, afterPin}}));

    // Place 1 is the heavy type, code 6. It too stands beside the pins, so the side chosen before
    // is kept.
    page.chooseType(1);
    EXPECT_EQ(bridging.BridgingOptions, 6);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{14, afterPin}}));
}

TEST_F(Bridging, TheTypeMovesTheRowsOffTheirPinsAndBack) {
    openAsSeries(6);
    // This series has all three types: place 1 stands beside the pins, place 0 is the automatic
    // one.
    page.chooseType(1);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{16, beforePin}}));
    page.chooseType(0);
    EXPECT_TRUE(bridging.PinBearing);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{16, atPin}}));
}

TEST_F(Bridging, ASupportTakesNoRow) {
    openAsSeries(1);
    // Makes node 4, at position 1, a support. The tick is turned away before anything is stored,
    // so the run still counts as finished.
    workspace.run.mesh.model.SupportNodes[End::left].pin = 4;
    page.tickPosition(1, true);
    EXPECT_EQ(bridging.BridgingRows, (Rows{{16}}));
    EXPECT_TRUE(workspace.run.isFinished);
}

}  // namespace
}  // namespace trelvapi
