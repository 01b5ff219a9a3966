// A truss engineer's hour, by keys and clicks: from a project that the server has filled to the printed
// report.
#include "MDI.h"
#include "frmSplash.h"
#include "platform/Numbers.h"
#include "platform/qt/QtText.h"
#include "platform/qt/testing/PdfPrinters.h"
#include "truss/saveonly/SaveOnlyWindows.h"
#include "truss/server/QW_Processor.h"
#include "truss/testing/ClientMember.h"
#include "truss/testing/JobFileTest.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;

// The layout with lengths to a thousandth of an inch, and tubes and grades by their rows.
std::string layoutAndMaterials(const StoredDesign& design) {
    // Serves for the design of the window and for that of the server, so one comparison of two
    // strings covers panels, grades and webs, and a failure prints both.
    std::string text;
    for (const Chord chord : bothChords) {
        for (const PanelGroup& group : design.PanelLayout.Groups[chord])
            text += plain(group.Quantity) + " x " + format(group.Length, "0.000") + ", ";
        const ChordGradeRecord& grade = design.Materials.Chords[chord];
        text += "grades " + plain(grade.DataEnd) + " " + plain(grade.DataMain) + "; ";
    }
    for (const WebDesign& web : design.Materials.Webs) text += plain(web.MaterialRow) + " ";
    return text;
}

// Two engines share one host and its job file. The server's engine fills the project and later
// designs the same truss for comparison, while the other engine works behind the windows. The
// methods are steps of one session, and many rely on the page and the truss that the step before
// has left.
class EngineersHour : public testing::Test, protected WindowUser {
protected:
    EngineersHour() {
        serverEngine.start();
        engine.start();
    }

    void chooseFolder() { enter("drv1", qtText(host.folder(Folder::documents).native())); }
    void openProject() {
        // inDialog() is told the steps before the dialog opens, and they run when it does. It
        // therefore stands ahead of the click or call that opens the dialog, here and below.
        inDialog("frmProjectSelect", [this] {
            chooseFolder();
            pick("File1", "12345_PN.JOB");
            click("cmdContinue");
        });
        confirmDefaults();
    }
    void confirmDefaults() {
        inDialog("frmDefaults", [this] { click("cmd(0)"); });
    }
    void save(const ClientTruss& truss) {
        const auto member = clientMember(truss);
        member->Settings()->Action = mirevo::apiSaveOnly;
        // A fatal failure leaves only this method and not the test that called it.
        ASSERT_EQ(server.RunDesign(*member), trussDesigned);
    }

    // The project has truss A of 16 ft, and B of 20 ft on its bottom chord.
    void fillProject() {
        inDialog("frmProjectSelect", [this] {
            chooseFolder();
            click("opt1");
            enter("txtProjectNumber", "12345");
            enter("txtProjectName", "Miller barn");
            enter("txtProjectLocation", "Boise, ID");
            click("cmdContinue");
        });
        confirmDefaults();
        inDialog("frmJobsDB", [this] { click("cmdSave"); });
        // This run opens the three dialogs prepared above, which create the project. 16 ft are 192
        // in.
        save({.span = 192});
        // The second run finds the project file that the first has made, so it is picked from the
        // list and only the truss gets a new name.
        openProject();
        inDialog("frmJobsDB", [this] {
            type("B");
            click("cmdSave");
        });
        save({.span = 240, .bearing = mirevo::QW_Bottom});
    }

    void openMainWindow() {
        // The splash window makes the main window through this function, once a project is open.
        frmSplash splash(engine, [this](Engine&) { window.emplace(engine, printers); });
        inDialog("frmSplash", [this] { click("cmdContinue"); });
        openProject();
        // The order matters: start() fills the optional that open() then uses. The defaults
        // prepared by openProject() are confirmed within open().
        ASSERT_TRUE(splash.start() && window->open());
        show(*window, {1366, 800});
    }

    void goTo(PageButton page) { click("tbrDialog" + QString::number(numberOf(page))); }
    void design() {
        goTo(PageButton::design);
        click("cmdDesign");
        // Returns from this method alone, which is why the test wraps its calls in
        // ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(window->workspace.isDesigned());
    }

    void putOnTopChord() {
        pick("cboConfiguration", "Top / Top");
        for (const QString end : {"1", "2"}) {
            inDialog("frmConfiguration", [this] { click("cmd0"); });
            click("cmdConfiguration" + end);
            enter("cboSupportWidth" + end, "3.5");
            click("chkBottomMin" + end);
        }
    }

    void addPointLoad() {
        host.answers = {answerYes};  // to a first load group
        goTo(PageButton::loads);
        inDialog("frmAdditionalLoads", [this] {
            // 5' is 60 in, the place that designOfServer() gives its load and that the job file
            // must hold at the end.
            enter("txtLoadStartLocation", "5'");
            enter("txtStartDeadLoad", "300");
            enter("txtStartLiveLoad", "0");
            click("cmdOK");
        });
        click("cmdEditLoads");
        picture("hour-loads");
    }

    // Must describe the same truss as putOnTopChord() and addPointLoad() enter by hand: 20 ft,
    // with 300 of dead load at 60 in. The design is read from the records that the run leaves in
    // the server's engine.
    std::string designOfServer() {
        const auto member = clientMember({.span = 240});
        addLoad(*member, {.from = 60, .dead = 300});
        EXPECT_EQ(server.RunDesign(*member), trussDesigned);
        return layoutAndMaterials(serverEngine.records.design);
    }

    // Fixes two more panels, with the same length between the bearing pins.
    void fixPanels() {
        goTo(PageButton::panels);
        const int count = std::stoi(text("grdTopPanels(1,1)"));
        // Keeps count times length. Say 10 panels of 24 in: they become 12 of 20 in, and both make
        // 240 in.
        const double length = std::stod(text("grdTopPanels(1,2)")) * count / (count + 2);
        panels = count + 2;
        for (const QString grid : {"grdTopPanels", "grdBtmPanels"}) {
            // The bottom chord gets one panel fewer than the top chord, and the job file is
            // checked for both numbers.
            enter(grid + "(1,1)", QString::number(grid == "grdTopPanels" ? panels : panels - 1));
            enter(grid + "(1,2)", QString::number(length, 'f', 4));
        }
        enter("txtFirstWeb", QString::number(length / 2, 'f', 4));
        // A chord of 12 panels has 13 pins, so the right bearing is at the pin after the last
        // panel.
        enter("txtRightBrgPin1", QString::number(panels + 1));
        click("cmdPreview");
        picture("hour-panels");
    }

    void addShopNote() {
        clickTab("ssTabDesign", 3);
        inDialog("frmShopNotesEdit", [this] {
            type("txt", "Paint the north end");
            // This is the button of the dialog. The one of the same name below belongs to the page
            // and opens the dialog.
            click("cmd(1)");
        });
        click("cmd(1)");
        click("cmd(3)");
        picture("hour-notes");
    }

    void print() {
        clickTab("ssTabDesign", 1);
        inDialog("frmLatticaPrint", [this] {
            click("chkReportType(6)");
            click("cmd(0)");
        });
        click("cmdPrint");
    }

    // Takes what follows SELECT and opens the file anew, so it sees what has been written and not
    // what an engine still holds. Columns are parted by spaces and rows by commas.
    std::string stored(const std::string& rest) const {
        return selected(Database::open(host.folder(Folder::documents) / "12345_PN.JOB"), rest);
    }

    // The host comes first because both engines refer to it. Members are destroyed in reverse
    // order, so the window goes before its engine, and the engines before the host.
    TrussHost host;
    TemporaryFolder scratch, printouts;
    PdfPrinters printers{printouts.path()};

    DesignView nobody;
    Engine serverEngine{host};
    SaveOnlyWindows saveWindows{serverEngine, nobody, [] { return true; }};
    QW_Processor server{serverEngine, scratch.path(), nobody, &saveWindows};

    Engine engine{host};
    // Empty until the splash window has opened a project, since the main window needs an open job
    // file.
    std::optional<MDI> window;
    int panels = 0;
};

TEST_F(EngineersHour, EndsWithAJobFileThatHoldsWhatTheWindowsShowed) {
    fillProject();
    // Kept to show at the end that work on truss B has not touched the row of truss A.
    const std::string trussA = stored("* FROM TrussIDInfo WHERE MemberTypeIDIndex = 1");
    ASSERT_NO_FATAL_FAILURE(openMainWindow());
    pick("cboMemberTypeID", "B");
    EXPECT_EQ(text("txtReferenceDimension"), "240.000\"");
    putOnTopChord();
    addPointLoad();
    // Drops the expected question about the first load group. Any box asked after this is reported
    // as a failure further down.
    host.asked.clear();

    ASSERT_NO_FATAL_FAILURE(design());
    EXPECT_EQ(layoutAndMaterials(engine.records.design), designOfServer());
    picture("hour-design");

    fixPanels();
    // Other panels make the old layout void, so the truss must be designed again before materials
    // and bridging.
    EXPECT_FALSE(window->workspace.hasLayout());
    ASSERT_NO_FATAL_FAILURE(design());

    goTo(PageButton::materials);
    pick("grdMaterials(1,1)", "1.12516");
    picture("hour-materials");
    goTo(PageButton::bridging);
    click("cmdClear");
    for (const char* row : {"grdBridging(3,1)", "grdBridging(8,1)"}) click(row);
    picture("hour-bridging");
    ASSERT_NO_FATAL_FAILURE(design());
    // The tube picked for web 1 must have survived the new design, and its row is looked up again
    // in the job file.
    const int lockedRow = engine.records.design.Materials.Webs[1].MaterialRow;
    EXPECT_EQ(window->workspace.run.properties.WebMaterialTable[lockedRow].Label, "1.12516");
    addShopNote();
    print();
    for (const auto& box : host.asked) ADD_FAILURE() << box.text;
    // Closing leaves the truss and closes the engine's files, so the checks of the job file come
    // after it.
    ASSERT_TRUE(window->close());

    EXPECT_EQ(printers.jobCount(), 1);
    EXPECT_EQ(stored("MemberTypeID, MemberStatus FROM MasterIndex"), "A 1, B 5");
    EXPECT_EQ(stored("* FROM TrussIDInfo WHERE MemberTypeIDIndex = 1"), trussA);
    // One row for two trusses: A was only saved and has no designed record. B was saved with its
    // bearing on the bottom chord and has since been moved to the top.
    EXPECT_EQ(stored("BearingLocation FROM TrussIDInfo_Designed"), "1");
    EXPECT_EQ(stored("LoadStartLocation, StartDeadLoad, StartLiveLoad FROM LoadGroupDetail"), "60 300 0");
    EXPECT_EQ(stored("Quantity FROM PanelDesigns ORDER BY Chord"), plain(panels) + ", " + plain(panels - 1));
    EXPECT_EQ(stored("SourceDataPointer FROM WebDesigns WHERE WebNumber = 1"), plain(lockedRow));
    EXPECT_EQ(stored("PinNumber FROM BridgingDesigns"), "3, 8");
    EXPECT_TRUE(stored("AllShopNotes FROM ShopNotes").ends_with("|2|paint the north end|"));
}

}  // namespace
}  // namespace trelvapi
