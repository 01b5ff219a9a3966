/*
 * Drives the Panels page and the fixed pin window through the main window, finding controls by
 * their object names. The grid names give the column first and then the row, with row 0 for the
 * head. Texts, focus and stored records are compared after each step, so the order of the steps
 * within a test matters.
 */
#include <QAction>
#include <QMenu>

#include "truss/design/AutomatedAnalysis.h"
#include "truss/testing/window/MainWindowTest.h"

namespace trelvapi {
namespace {

using PanelsWindow = MainWindowTest;

TEST_F(PanelsWindow, AColumnIsAsWideAsItsLength) {
    goTo(PageButton::panels);
    engine.units.ActiveUOM.Length.Index = lengthMillimetres;
    enter("grdTopPanels(2,2)", "1399.35");
    const QWidget& cell = find("grdTopPanels(2,2)");
    // The entry is shown with four decimals and its unit, which is longer than the least width of
    // "00.000". The cell must therefore have grown with its text.
    EXPECT_GT(cell.width(), cell.fontMetrics().horizontalAdvance("1399.3500mm"));
}

TEST_F(PanelsWindow, ALayoutIsTypedMovedAndPreviewed) {
    goTo(PageButton::panels);
    EXPECT_EQ(focus(), "cmdPreview");
    EXPECT_EQ(text("grdTopPanels(1,2)"), "23.8333\"");
    EXPECT_FALSE(isShown("txtLeftBrgPin2"));

    enter("grdTopPanels(1,1)", "11");
    EXPECT_EQ(text("grdTopPanels(1,1)"), "11");
    EXPECT_EQ(focus(), "grdTopPanels(1,2)");
    // Selecting column 1 before inserting pushes its quantity of 11 to column 2.
    click("grdTopPanels(1,0)");
    click("cmdInsertColumn");
    EXPECT_EQ(text("grdTopPanels(2,1)"), "11");

    enter("txtRightBrgPin1", "1.3");
    enter("grdTopPanels(1,1)", "1");
    type("grdTopPanels(1,2)", "2 ft");
    click("cmdPreview");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(text("txtStatusBarPanel(1)"), wording(5002) + "0.166\"");
    click("grdBtmPanels(2,0)");
    picture("frmPanels");
}

TEST_F(PanelsWindow, TheFirstKeyForgetsTheDesignAndARefusedEntryKeepsTheFocus) {
    DesignView nobody;
    // A finished design has to exist first; otherwise hasLayout() would be false without any key
    // having been pressed.
    ASSERT_EQ(AutomatedAnalysis(workspace.context(nobody)), std::nullopt);
    goTo(PageButton::panels);
    picture("frmPanels designed");
    type("txtFirstWeb", "99");
    EXPECT_FALSE(workspace.hasLayout());

    press(Qt::Key_Tab);
    EXPECT_EQ(focus(), "txtFirstWeb");
    EXPECT_EQ(text("txtFirstWeb"), "99");
    EXPECT_NE(said(), "");
}

TEST_F(PanelsWindow, TheFixedPinIsStoredByOKAlone) {
    records.input.RightEnd.EndConfiguration = SupportGroup::cantilever;
    QAction& entry = find<QAction>("mnuOFixedPin");
    // The steps for the window are given before the menu entry is triggered, because they have to
    // run while it is open.
    inDialog("frmFixedPin", [&] {
        EXPECT_TRUE(isShown("lbl(1)"));
        enter("txt(0)", "-12");
        picture("frmFixedPin");
        press(Qt::Key_Escape);
    });
    entry.trigger();
    EXPECT_FALSE(entry.isChecked());

    records.input.RightEnd.EndConfiguration = SupportGroup::plain;
    inDialog("frmFixedPin", [&] {
        EXPECT_FALSE(isShown("lbl(1)"));
        type("txt(0)", "12 ft");
        click("cmd(1)");
    });
    entry.trigger();
    // 12 ft are 12 * 12 = 144 inches.
    EXPECT_EQ(records.input.FixedPinDistanceFromGridInInches, 144);
    EXPECT_TRUE(entry.isChecked());

    records.input.Profile = TrussProfile::pitched;
    emit find<QMenu>("mnuOptions").aboutToShow();
    // The negated "or" demands all three at once: the entry is disabled, it is unticked, and the
    // stored pin is off.
    EXPECT_FALSE(entry.isEnabled() || entry.isChecked() || records.input.FixedPin);
}

}  // namespace
}  // namespace trelvapi
