/*
 * Opens the output viewer, the print dialog and the text window as a user would, with real widgets
 * and printers that write PDF files into a temporary folder. The steps given to inDialog() are
 * carried out while the window is open, so they are set up before the showModal() that they belong
 * to. Its result tells whether the window was accepted.
 */
#include "frmLatticaPrint.h"
#include "frmOutputViewer.h"
#include "frmTextMessage.h"
#include "platform/qt/testing/PdfPrinters.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/design/DesignRun.h"
#include "truss/printing/OutputSources.h"
#include "truss/reports/TextOutputs.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;

class OutputWindows : public WindowTest {
protected:
    OutputWindows() {
        services.flags.MainWindowOpen = true;
        run.mesh.model = modelOfTrussR();
        records.identity.ProjectName = "Riverside Mill | Phase 2";
        records.identity.CityState = "Eugene, OR";
        records.identity.LastDesigned_DateTime = host.clock;
        page.rtbDesignResults.Text(results);
    }

    // Leaves a single entry whose caption and type are independent, so that a test can let them
    // contradict each other.
    void chooseOutput(const char* caption, OutputType type) {
        page.cboOutputType.Clear();
        page.cboOutputType.AddItem(caption);
        page.cboOutputType.ItemData(0, numberOf(type));
        page.cboOutputType.ListIndex(0);
    }

    // 12 letters and 49 blanks put the date after 61 characters. The "<b>" would vanish if the
    // viewer took the text for markup.
    const std::string results =
        "Truss design" + std::string(49, ' ') +
        "Designed: 1/15/2025 12:00:00 PM\r\n Ann Lee\r\n\r\nControlling: 90.60, <b>Web 01\r\n";
    quenmar::cfrmDesign& page = engine.forms.gfrmDesign;
    DesignRun run;
    // Declared before the printers, which get its path and are destroyed first.
    TemporaryFolder tray;
    PdfPrinters printers{tray.path()};
};

TEST_F(OutputWindows, TheViewerKnowsTheReportByItsTypeAndShowsAllElseAsText) {
    frmOutputViewer viewer(engine, run);
    chooseOutput("Engineering", OutputType::engineeringReport);
    inDialog("frmOutputViewer", [&] {
        EXPECT_TRUE(isShown("vpOutput"));
        EXPECT_FALSE(isShown("cboFontSize"));
        picture("frmOutputViewer_report");
        // Enter presses the default button, which is Close, so showModal() answers true.
        press(Qt::Key_Return);
    });
    EXPECT_TRUE(viewer.showModal());
    EXPECT_EQ(viewer.windowTitle(), "Engineering");

    // The caption now speaks of a report, but the type is a text, and the type decides.
    chooseOutput("Engineering Report", OutputType::loadGroups);
    inDialog("frmOutputViewer", [&] {
        EXPECT_FALSE(isShown("vpOutput"));
        EXPECT_TRUE(text("rtfTextBox").ends_with("<b>Web 01\n"));
        EXPECT_EQ(text("cboFontSize"), "9");
        picture("frmOutputViewer_text");
        pick("cboFontSize", "16");
        EXPECT_EQ(find("rtfTextBox").font().pointSize(), 16);
        click("cmdClose");
    });
    EXPECT_TRUE(viewer.showModal());

    viewer.setWindowState(Qt::WindowMinimized);
    EXPECT_FALSE(viewer.isMinimized());

    // Without a main window the viewer does not open and says nothing about it.
    services.flags.MainWindowOpen = false;
    EXPECT_FALSE(viewer.showModal());
    EXPECT_EQ(said(), "");
}

TEST_F(OutputWindows, AWhatIfDesignHasANoticeForAReport) {
    chooseOutput("Engineering", OutputType::engineeringReport);
    // Chosen load groups make this a what-if design; the notice is drawn into the document in
    // place of the report.
    run.loads.groups.LoadGroupsChosen = true;
    RecordingCanvas document;
    OutputView(engine, run).FormLoad(document);
    EXPECT_EQ(document.words(), "Engineering Report not available for \"What-If\" design.\n");
}

TEST_F(OutputWindows, ThePrintDialogPrintsWhatIsTickedAndOpensAfresh) {
    // This is the only text output on disk, so the box of the supplement is marked as not
    // available.
    writeFile(outputPath(jobOutputs(engine), OutputType::loadGroups), results);
    frmLatticaPrint dialog(engine, run, printers);
    inDialog("frmLatticaPrint", [&] {
        EXPECT_EQ(text("chkReportType(1)"), "(N/A) Supplemental");
        EXPECT_FALSE(find("cboPaperSize").isEnabled());
        // Checks everything on offer, including the profile, and that is what makes the choice of
        // paper usable.
        click("cmd(2)");
        pick("cboPaperSize", "Legal");
        pick("cboCopies", "2");
        picture("frmLatticaPrint");
        // Unchecks the profile again. The report and the load groups in two copies make the 4 jobs
        // below, and the legal paper is kept all the same.
        click("chkReportType(7)");
        click("cmd(0)");
    });
    EXPECT_TRUE(dialog.showModal());
    EXPECT_EQ(said(), "");
    EXPECT_EQ(printers.jobCount(), 4);
    EXPECT_EQ(engine.ProfilePaperSize, Paper::legal);

    inDialog("frmLatticaPrint", [&] {
        EXPECT_FALSE(find("cmd(0)").isEnabled());
        // Escape counts as cancelling, which sets the paper back to letter.
        press(Qt::Key_Escape);
    });
    EXPECT_FALSE(dialog.showModal());
    EXPECT_EQ(engine.ProfilePaperSize, Paper::letter);
}

TEST_F(OutputWindows, TheTextWindowShowsAndPrintsItsTextOfTheMoment) {
    frmTextMessage window(engine, printers);
    window.heading =
        "These loads were moved with the ends of their chords. Check them before the truss is designed "
        "again.";
    // The same window is used twice, so a text kept from the first time would show in the second
    // round. Printing leaves the window open; OK closes it.
    for (const char* message : {"Group 1, load 2", "Group 3, load 1"}) {
        window.sMessageToDisplay = message;
        inDialog("frmTextMessage", [&] {
            EXPECT_EQ(text("txtMessage"), message);
            picture("frmTextMessage");
            click("cmdPrint");
            click("cmdOK(0)");
        });
        EXPECT_TRUE(window.showModal());
    }
    EXPECT_EQ(printers.jobCount(), 2);
}

}  // namespace
}  // namespace trelvapi
