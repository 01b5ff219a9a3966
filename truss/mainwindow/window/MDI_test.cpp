/*
 * Works the main window through its named controls, starting from a stored truss, and checks
 * boxes, messages and pictures. Steps for a modal dialog are handed to inDialog() before the click
 * that opens it, because that click returns only after the dialog has closed. Toolbar buttons go
 * by bar and index, so tbrMenu1 is New.
 */
#include <QAbstractScrollArea>
#include <QClipboard>

#include "truss/testing/window/MainWindowTest.h"

namespace trelvapi {
namespace {

class MainWindow : public MainWindowTest {
protected:
    MainWindow() : MainWindowTest(Fixture::trussA) {}
};

TEST_F(MainWindow, ShowsTheBoxesThatProfileAndSupportsCallFor) {
    picture("MDI");
    EXPECT_EQ(text("lblClearSpan"), "281.000\"");
    EXPECT_FALSE(isShown("txtRidgeLocation"));

    pick("cboSeries", "Vek-N");
    pick("cboProfile", "Pitched Profile");
    EXPECT_EQ(text("txtRidgeLocation") + text("txtDepth3"), "");
    click("cmdCalcRidgeLocation");
    EXPECT_EQ(text("txtRidgeLocation"), "144.0000\"");
    EXPECT_EQ(focus(), "txtRidgeLocation");

    inDialog("frmConfiguration", [&] {
        enter("txt1", "15");
        picture("frmConfiguration");
        EXPECT_TRUE(isShown("txtNote"));
        pick("cbo0", "Cantilevered end");
        click("cmd0");
    });
    click("cmdConfiguration1");
    EXPECT_EQ(text("txtTopChordCutoff1"), "48.000\"");
    EXPECT_TRUE(isShown("txtTopChordCutoffMax1"));
    EXPECT_FALSE(isShown("txtFirstWeb1"));
    EXPECT_EQ(said(), "");
    picture("MDI-pitched");
}

// Each entry starts with a number but carries something more, as 24"9 does after its 24. It comes
// in once by paste and once by typing, and both times the refusal must quote it whole.
TEST_F(MainWindow, NoPartOfAnEntryIsLeftOutWithoutAWord) {
    for (const char* box : {"cboSpacing", "cboCamber"}) {
        const std::string before = text(box);
        for (const char* entry : {"24\"9", "1-6", "9.1.5", "3.5 3/8", "10+6"}) {
            const std::string refusal = "'" + std::string(entry) + "' is not a length.";
            QApplication::clipboard()->setText(entry);
            type(box, "");
            press(Qt::Key_V, Qt::ControlModifier);
            press(Qt::Key_Tab);
            EXPECT_EQ(said(), refusal) << box;
            enter(box, entry);
            EXPECT_EQ(said(), refusal) << box;
        }
        press(Qt::Key_Escape);
        EXPECT_EQ(text(box), before);
    }
}

// The 20 is still unfinished when New is clicked, and must reach both A and the new B. The 22 then
// goes to B alone, so deleting B brings back A with 20. Reading txtDepth2 shows that the entry was
// taken and does not merely stand in its own box.
TEST_F(MainWindow, FollowsTheWindowsThatChangeTheJobAndLosesNoEntry) {
    const auto shown = [&] { return text("cboMemberTypeID") + " " + text("txtDepth2"); };
    const auto inJobsWindow = [&](const char* button, const char* command) {
        inDialog("frmJobsDB", [&] {
            type("cboMemberID", "B");
            click(command);
            click("cmdClose");
        });
        click(button);
    };
    type("txtDepth1", "20");
    inJobsWindow("tbrMenu1", "cmdCreate");
    EXPECT_EQ(shown(), "B 20.000\"");

    type("txtDepth1", "22");
    inDialog("frmDefaults", [&] { press(Qt::Key_Escape); });
    click("tbrMenu6");
    EXPECT_EQ(shown(), "B 22.000\"");

    inJobsWindow("tbrMenu2", "cmdDelete");
    EXPECT_EQ(shown(), "A 20.000\"");
    EXPECT_EQ(said(), "");
}

TEST_F(MainWindow, DrawsTheSupportsAtItsSmallestSize) {
    window.resize(1, 1);
    settle();
    picture("MDI-small");
    const QImage shown = find<QAbstractScrollArea>("picMain").viewport()->grab().toImage();
    // A viewport of one colour converts to a colour table with one entry, so a larger count means
    // that something was drawn.
    EXPECT_GT(shown.convertToFormat(QImage::Format_Indexed8).colorCount(), 1);
}

}  // namespace
}  // namespace trelvapi
