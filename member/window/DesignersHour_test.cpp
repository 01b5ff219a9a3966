// A piece of work from the first folder to the reopened file, by keys and clicks alone.
#include <QRegularExpression>
#include <set>

#include "FrameTest.h"
#include "member/hangers/testing/SampleService.h"
#include "member/trussbridge/BuiltEngine.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using namespace platform;

// The helpers work through the controls of the window and leave it on the page they used last, so
// each goes to its own page first where it needs one.
class DesignersHour : public FrameTest {
protected:
    void addFolderAndType() {
        // Answers the question for the folder's name, so it has to be there before the click.
        host.texts = {"Level 2"};
        click("mnuAddJobNo");
        // Names the type that comes with the folder. It exists to be deleted later, while J1
        // carries the work.
        typeLine("Spare");
        pick("tvwProject", "Level 2");
        click("mnuAddMark");
        typeLine("J1");
    }

    void enterTheJoist() {
        goTo(Tab::spans);
        enter("txtInput(9)", "16");
        // Feet and inches with a blank between them: 1 ft 6 in, stored as 1.5.
        enter("txtInput(15)", "1 6");

        goTo(Tab::loads);
        enter("txtInput(5)", "20");
        clickTab("tabLoads", 2);
        click("cmdGridRowAddOrDelete(2)");
        for (const char* typed : {"200", "100", "4"}) typeLine(typed);
    }

    void searchForASpacing() {
        goTo(Tab::design);
        // The search needs several spacings to choose from.
        pick("lstInput(2)", "(Select All)");
        click("cmdToolBar(13)");
        clickCell("grdInput(3)", 1, 2);
        EXPECT_EQ(cell("grdInput(3)", workspace().results().value().chosen, 1), "1'- 4.0\"");
        goTo(Tab::design);
        // Ties the design to the spacing that was chosen, 1 ft 4 in, so that the next run does not
        // go back to all of them.
        pick("lstInput(2)", "16");
    }

    void drillAHole() {
        goTo(Tab::holes);
        click("cmdGridRowAddOrDelete(6)");
        enterCell("grdInput(4)", 0, 2, "4");
        enterCell("grdInput(4)", 0, 4, "8");
    }

    // As a real service does, this one has other hangers for a joist with wider flanges.
    void offerHangersByWidth() {
        useSampleService(host);
        host.web = [](const WebRequest& request) {
            HangerList hangers = sampleHangers();
            // The width is read from the text of the request. Each model then gets a suffix, so a
            // hanger chosen for the narrow joist is not found in the list for the wide one.
            const bool isWide = request.body.find(R"("ply": 1, "width": 3.5)") != std::string::npos;
            for (CsstHgrOut& hanger : hangers) hanger.model += isWide ? "-W" : "";
            return sampleAnswer(request, hangers);
        };
    }

    // Answers the hangers that the page then shows for both ends.
    std::string hangersOf(const char* series) {
        // Not a mere reading: it changes the series of the open type and designs it anew.
        goTo(Tab::design);
        pick("lstInput(0)", series);
        click("cmdToolBar(13)");
        goTo(Tab::hangers);
        return text("txtHgrInput(0)") + " | " + text("txtHgrInput(100)");
    }

    void designAndPrint(const Path& pdf) {
        goTo(Tab::design);
        click("cmdToolBar(13)");
        goTo(Tab::print);
        // Answers the question for the file's name, and so comes before the click.
        host.files = {pdf};
        click("cmdPDF");
    }

    // What the boxes, combos and grids of the input pages show.
    std::multiset<std::string> screen() const {
        // A multiset, because the cells go in without their names and equal ones, such as empty
        // cells, would merge in a set. The first row of each grid is read.
        std::multiset<std::string> shown;
        for (const QWidget* control : frame.findChildren<QWidget*>(QRegularExpression("^(txt|cbo)Input")))
            shown.insert(control->objectName().toStdString() + " " + text(control->objectName()));
        for (const char* grid : {"grdInput(1)", "grdInput(4)"})
            for (int column = 0; column < 7; ++column) shown.insert(cell(grid, 0, column));
        return shown;
    }
};

TEST_F(DesignersHour, TheFileHoldsWhatTheScreenShowed) {
    start();
    addFolderAndType();
    enterTheJoist();
    searchForASpacing();
    drillAHole();
    designAndPrint(host.folders / "J1.pdf");
    EXPECT_TRUE(readFile(host.folders / "J1.pdf").starts_with("%PDF"));
    // Taken after the design and the printing, so that it holds what these may have filled in, and
    // before the copy is made.
    const std::multiset<std::string> entered = screen();

    // J2 is a copy of J1, so both have to show the same after the file is reopened.
    click("mnuCopyMark");
    typeLine("J2");
    pick("tvwProject", "Spare");
    host.answers = {answerYes};
    click("mnuDeleteMark");
    press(Qt::Key_S, Qt::ControlModifier);
    reopen();
    // One question in all: neither saving nor reopening may ask another.
    EXPECT_EQ(host.asked.size(), 1u) << host.asked.front().text;  // whether to delete

    EXPECT_EQ(tree(), "[(no job number)], Level 2, J1*, J2, New Folder, New Type");
    // The screen shows that the pages agree; the record shows that the numbers behind them do,
    // such as 1.5 for the entry 1 6.
    for (const char* type : {"J1", "J2"}) {
        pick("tvwProject", type);
        EXPECT_EQ(screen(), entered) << type;
        EXPECT_EQ(record().Span[1], 16);
        EXPECT_EQ(record().OHRight, 1.5f);
        EXPECT_EQ(record().AppDeadLoad, 20);
        EXPECT_EQ(record().Loading.row(1).StartingLL, 200);
        EXPECT_EQ(cell("grdInput(4)", 0, 4), "8'- 0.0\"");
    }
}

TEST_F(DesignersHour, AJoistThatWasOnlyTriedTakesNoHangerAway) {
    const std::string chosen = "HX-1 Face:(10) 0.148x3 Joist:(2) 0.148x1.5";
    offerHangersByWidth();
    start();
    // Designs the first joist and opens the page of its hangers; the texts it answers are not
    // needed yet.
    hangersOf("240");
    clickCell("grdHgrInput(1)", 0, 0);
    clickTab("tabHangers", 2);
    clickCell("grdHgrInput(2)", 0, 0);
    press(Qt::Key_S, Qt::ControlModifier);

    // The wide joist is offered other models, so the saved choice does not apply to it. It must
    // not be erased either, which the way back to the first series shows.
    EXPECT_EQ(hangersOf("300"), "None Selected | None Selected");
    EXPECT_EQ(hangersOf("240"), chosen + " | " + chosen);
    // Trying another series and coming back leaves the type as it was saved.
    EXPECT_FALSE(workspace().hasUnsavedWork());

    // Removing a hanger by hand differs from not finding it in a list: after saving, the right end
    // stays empty for the first series too, while the left end gets its hanger back.
    hangersOf("300");
    click("cmdHgrToolBar(1)");  // the designer wants none at the right end
    press(Qt::Key_S, Qt::ControlModifier);
    reopen();
    EXPECT_EQ(hangersOf("300"), "None Selected | None Selected");
    EXPECT_EQ(hangersOf("240"), chosen + " | None Selected");
}

TEST_F(DesignersHour, ATrussIsRankedChosenPrintedAndSaved) {
    // Installed before the window starts, so that it has the engine from the beginning.
    useBuiltTrussEngine(services);
    start();
    goTo(Tab::member);
    click("optInput(5)");
    goTo(Tab::design);
    pick("lstInput(0)", "T");
    pick("lstInput(1)", "16");
    // Ctrl adds the second depth to the selection. Two depths at one spacing make the two rows
    // expected below.
    pick("lstInput(1)", "18", Qt::ControlModifier);
    pick("lstInput(2)", "24");
    click("cmdToolBar(13)");
    // These two stop the test, since the steps after them need the result page and its second row.
    ASSERT_EQ(tab(), Tab::results);
    ASSERT_EQ(workspace().results()->rows.size(), 2u);

    // Chooses the second truss, which then has to be designed itself: OK fails for a candidate
    // that the analysis does not hold.
    clickCell("grdInput(3)", 1, 2);
    IDesign& design = workspace().member().design();
    EXPECT_TRUE(design.OK());
    EXPECT_NE(cell("grdInput(3)", 1, 2).find(plain(design.EndDepth(1))), std::string::npos);
    goTo(Tab::print);
    host.files = {host.folders / "T1.pdf"};
    click("cmdPDF");
    EXPECT_TRUE(readFile(host.folders / "T1.pdf").starts_with("%PDF"));

    press(Qt::Key_S, Qt::ControlModifier);
    // A copy, because reopening loads the record anew and the comparison needs the values from
    // before.
    const MemberValues saved = record();
    reopen();
    EXPECT_EQ(std::tie(record().Series, record().Product, record().Depth, record().Tributary),
              std::tie(saved.Series, saved.Product, saved.Depth, saved.Tributary));
    // From the first click to the reopened file the user was asked nothing.
    EXPECT_TRUE(host.asked.empty()) << host.asked.front().text;
}

}  // namespace
}  // namespace selvara
