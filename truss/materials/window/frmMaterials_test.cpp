/*
 * Drives the materials and bridging pages through the main window, as a user would, on a truss
 * that has been analysed beforehand. The tests change the input records before they open or clear
 * a page, then act on controls by name and read back what these show.
 */
#include <QAction>

#include "truss/design/AutomatedAnalysis.h"
#include "truss/testing/window/MainWindowTest.h"
#include "truss/workspace/window/LineList.h"

namespace trelvapi {
namespace {

struct FixingWindows : MainWindowTest {
    FixingWindows() : MainWindowTest(Fixture::trussR) {
        DesignView nobody;
        EXPECT_EQ(AutomatedAnalysis(workspace.context(nobody)), std::nullopt);
        // Takes away what the analysis may have said, so that the check at the end of a test hears
        // only of the test's own steps.
        said();
    }
};

TEST_F(FixingWindows, AWrongMaterialHoldsThePageUntilItIsMendedOrCancelled) {
    // Only the second chord may have several grades, so chkEndChordGrade(0) stays hidden and the
    // steps below use index 1.
    records.input.MultiGradeChord = {false, true};
    goTo(PageButton::materials);
    EXPECT_EQ(focus(), "grdMaterials(1,1)");
    EXPECT_EQ(text("txtWebTransition(1)"), "22");
    EXPECT_FALSE(isShown("chkEndChordGrade(0)") || isShown("lblPin(0)") || isShown("cmdRelease"));
    picture("frmMaterials");

    pick("grdMaterials(1,2)", "1.12516");
    click("chkEndChordGrade(1)");
    pick("cboEndChordGrade(1)", "2100f-1.8E");
    EXPECT_EQ(text("lblEndChordGrade(1)"), "2100f-1.8E");
    EXPECT_TRUE(isShown("lblPin(0)"));

    // The entry is still open when the page is to be left.
    type("txtWebTransition(0)", "2.3");
    goTo(PageButton::general);
    EXPECT_EQ(workspace.page(), PageButton::materials);
    EXPECT_EQ(find<LineList>("lstMaterialErrors").count(), 1);
    EXPECT_FALSE(find<QAction>("tbrDialog3").isEnabled());
    picture("frmMaterials wrong");

    click("cmdRelease");
    EXPECT_TRUE(find<QAction>("tbrDialog1").isChecked());
    EXPECT_TRUE(find<QAction>("tbrDialog3").isEnabled());
    EXPECT_EQ(said(), "");
}

TEST_F(FixingWindows, BridgingShowsThePinsUseOrTheSideOfEachRow) {
    goTo(PageButton::bridging);
    EXPECT_EQ(focus(), "grdBridging(1,1)");
    EXPECT_FALSE(find("cboBridgingType").isEnabled());
    // The value without the row is read first, so the test needs only the increase and no fixed
    // figure.
    const double withoutRow = std::stod(text("grdBridging(6,2)"));
    click("grdBridging(6,1)");
    EXPECT_GT(std::stod(text("grdBridging(6,2)")), withoutRow);
    picture("frmBridging");

    records.input.Series = 6;
    click("cmdClear");
    pick("cboBridgingType", QString::fromStdString(wording(4011)));
    click("grdBridging(4,1)");
    click("grdBridging(9,1)");
    click("cmdSide(9)");
    // Joined, the captions must give Lt for row 4, nothing for row 5, which was not clicked, and
    // Rt for row 9, whose side was switched.
    EXPECT_EQ(text("cmdSide(4)") + text("cmdSide(5)") + text("cmdSide(9)"), "LtRt");
    picture("frmBridging sides");
}

}  // namespace
}  // namespace trelvapi
