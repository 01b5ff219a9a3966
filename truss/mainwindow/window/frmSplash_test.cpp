/*
 * Plays the start of the program from the first window through the project to the main window,
 * then the ways out of it, and the window of the short cuts. The scripts of nested dialogs are all
 * registered before the outer one is shown, since each opens while the one before it is still
 * running.
 */
#include "frmSplash.h"

#include "MDI.h"
#include "frmAccelerators.h"
#include "platform/testing/ScriptedPrinters.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;

class StartUp : public WindowTest {
protected:
    void makeProject() {
        enter("drv1", QString::fromStdString(host.folder(Folder::documents).string()));
        click("opt1");
        enter("txtProjectNumber", "12345");
        enter("txtProjectName", "Mill");
        enter("txtProjectLocation", "Boise");
        click("cmdContinue");
    }

    int mainWindows = 0;
    // A counter takes the place of stopAtMainWindow(), which would end the test program itself.
    frmSplash splash{engine, [this](Engine&) { ++mainWindows; }};
};

TEST_F(StartUp, ContinueLeadsThroughTheProjectAndItsDefaultsToTheFirstTruss) {
    CloseJobDatabase(job);
    inDialog("frmSplash", [&] {
        picture("frmSplash");
        click("cmdMoreInfo");
        click("cmdUnitsOfMeasure");
        EXPECT_EQ(said(), wording(26560));
        click("cmdContinue");
    });
    inDialog("frmProjectSelect", [&] { makeProject(); });
    EXPECT_TRUE(splash.start());
    EXPECT_EQ(host.openedDocuments, std::vector{services.DataFolder() / "Trelvane.html"});
    ASSERT_EQ(mainWindows, 1);

    platform::ScriptedPrinters printers;
    MDI window(engine, printers);
    // The window of the defaults opens within window.open(), so its script must be ready before
    // that call.
    inDialog("frmDefaults", [&] { click("cmd(0)"); });
    ASSERT_TRUE(window.open());
    show(window, {1366, 740});
    picture("MDI-new");
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(window.windowTitle().contains("12345"));
    EXPECT_EQ(text("cboMemberTypeID"), "A");

    EXPECT_TRUE(window.close());
    EXPECT_FALSE(job.JobDB.isOpen());
}

TEST_F(StartUp, QuittingTheProjectWindowOpensNoMainWindow) {
    CloseJobDatabase(job);
    inDialog("frmSplash", [&] { click("cmdContinue"); });
    inDialog("frmProjectSelect", [&] { press(Qt::Key_Escape); });
    EXPECT_FALSE(splash.start());
    EXPECT_EQ(mainWindows, 0);
}

TEST_F(StartUp, TheShortCutsChangeOnlyWithOK) {
    frmAccelerators window(services, engine.options);
    inDialog("frmAccelerators", [&] {
        picture("frmAccelerators");
        click("Command2");
        click("chkAccelerator5");
        // All boxes but number 5 are cleared by now, yet switch 0 is still on in the options,
        // because OK has not been clicked.
        EXPECT_TRUE(engine.options.AcceleratorSwitches[0]);
        click("Command1");
    });
    window.showModal();
    // Uncheck All cleared the seven switches and one click set number 5 again, so only that one
    // may be on.
    for (int entry = 0; entry <= 6; ++entry) EXPECT_EQ(engine.options.AcceleratorSwitches[entry], entry == 5);
}

}  // namespace
}  // namespace trelvapi
