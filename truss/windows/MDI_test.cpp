/*
 * Drives the main window with the truss of a fixture and checks which boxes it shows, and with
 * what texts, once the profile and an end support have changed.
 */
#include "MainWindowTest.h"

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
    click("cmdCalcRidgeLocation");
    EXPECT_EQ(text("txtRidgeLocation"), "144.0000\"");
    EXPECT_EQ(focus(), "txtRidgeLocation");

    // The script has to be in place before cmdConfiguration1 is clicked, as that click opens the
    // dialog it answers.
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

}  // namespace
}  // namespace trelvapi
