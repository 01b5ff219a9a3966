/*
 * Drives the pages of loads and of holes as a user would, by clicks, keys and picks on controls
 * found by their object names, and then checks the record and the texts shown. Questions to the
 * user go to the host, which takes its replies from host.answers, so a test sets these before the
 * click that asks.
 */
#include "LoadsPage.h"

#include "HolesPage.h"
#include "PageTest.h"

namespace selvara {
namespace {

using LoadsPageTest = PageTest<LoadsPage>;
using HolesPageTest = PageTest<HolesPage>;

TEST_F(LoadsPageTest, AnOccupancyFillsTheBoxesAndEachOneIsExplained) {
    pick("cboInput(18)", "Office, upper floors");
    EXPECT_EQ(text("txtInput(4)"), "50");
    EXPECT_EQ(text("cboInput(20)"), "2000");

    enter("txtInput(4)", "5");
    // The box shows what became of the entry, 10, and not the 5 that was typed. The focus has gone
    // on to the dead load, hence its explanation.
    EXPECT_EQ(text("txtInput(4)"), "10");
    EXPECT_TRUE(text("lblInput(12)").starts_with("\"Dead Load\""));
    clickTab("tabLoads", 2);
    EXPECT_EQ(text("lblInput(12)"), "");
    EXPECT_EQ(page.helpTopic(), 1008);
    EXPECT_TRUE(find("lblInput(33)").isVisible());
}

TEST_F(LoadsPageTest, ANewRowIsTypedWithoutTheMouse) {
    const QString grid = "grdInput(1)";
    clickTab("tabLoads", 2);
    EXPECT_FALSE(find("cmdGridRowAddOrDelete(3)").isEnabled());
    click("cmdGridRowAddOrDelete(2)");
    for (const char* typed : {"-500", "250", "21", "8 6"}) {
        type(typed);
        press(Qt::Key_Return);
    }
    // The refused 21 leaves the same cell open, so that "8 6" takes its place and ends up in
    // column 3.
    EXPECT_EQ(host.asked.size(), 1u);  // 21 ft lies past the end
    enterCell(grid, 0, 5, "Wind");

    const LoadRow& load = record().Loading.row(1);
    EXPECT_EQ(load.StartingLL, -500);
    EXPECT_EQ(load.StartingDL, 250);
    EXPECT_EQ(load.LoadDurationIndex, Wind);
    EXPECT_EQ(cell(grid, 0, 3), "8'- 6.0\"");
}

TEST_F(LoadsPageTest, CopyAndDeleteTakeTheCurrentRowWithItsOpenEntry) {
    const QString grid = "grdInput(0)";
    clickTab("tabLoads", 1);
    click("cmdGridRowAddOrDelete(0)");
    type("10");
    // Enter was not pressed after the 10: the click itself has to take the open entry before the
    // row is copied.
    click("cmdGridRowAddOrDelete(8)");
    EXPECT_EQ(cell(grid, 1, 1), "10");
    type("20");
    EXPECT_FALSE(find<QAction>("mnuEditPaste(0)").isEnabled());
    click("mnuEditCopy(0)");
    click("mnuEditDelete(0)");
    EXPECT_EQ(record().Loading.Count(), 2);  // nobody has agreed
    // One yes for each deletion. The first removes the 20, which the paste brings back from the
    // copy; the second removes the 10 in row 0.
    host.answers = {platform::answerYes, platform::answerYes};
    click("mnuEditDelete(0)");
    click("mnuEditPaste(0)");
    clickCell(grid, 0, 2);
    click("cmdGridRowAddOrDelete(1)");

    ASSERT_EQ(record().Loading.Count(), 1);
    EXPECT_EQ(cell(grid, 0, 1), "20");
}

TEST_F(LoadsPageTest, AMemberThatTheDesignRefusesIsNotDrawn) {
    const auto showsTheBar = [this] {
        const QImage picture = find("picInput").grab().toImage();
        for (int y = 0; y < picture.height(); ++y)
            if (picture.pixelColor(picture.width() / 2, y) == QColor(197, 0, 11)) return true;
        return false;
    };
    EXPECT_TRUE(showsTheBar());
    // The edit goes through the workspace and not through a box of the page, so the diagram has to
    // follow by itself.
    workspace.edit([](Editing member) { member.record().Span[2] = 80; });
    EXPECT_FALSE(showsTheBar());
    workspace.edit([](Editing member) { member.record().Span[2] = 8; });
    EXPECT_TRUE(showsTheBar());
}

TEST_F(HolesPageTest, ARoundHoleHasNoWidthToEnter) {
    const QString grid = "grdInput(4)";
    click("cmdGridRowAddOrDelete(6)");
    enterCell(grid, 0, 2, "4");
    type("9");
    press(Qt::Key_Return);
    enterCell(grid, 0, 4, "5");
    // The 9 typed after the 4 must not become the width, which for a round hole stays at 4.
    EXPECT_EQ(record().Holes.row(1).Width, 4);
    EXPECT_EQ(record().Holes.row(1).Location, 5);

    enterCell(grid, 0, 1, "Rectangular");
    enterCell(grid, 0, 3, "9");
    EXPECT_EQ(record().Holes.row(1).Width, 9);
    host.answers = {platform::answerYes};
    click("cmdGridRowAddOrDelete(7)");
    EXPECT_EQ(record().Holes.Count(), 0);
}

}  // namespace
}  // namespace selvara
