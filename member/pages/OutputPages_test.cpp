// The pages that show what a design gave: Results, Print and Batch.
#include <QProgressBar>

#include "BatchPage.h"
#include "PageTest.h"
#include "PrintPage.h"
#include "ResultsPage.h"
#include "member/workspace/DesignCommand.h"
#include "member/workspace/Options.h"
#include "member/workspace/TreeCommands.h"

namespace selvara {
namespace {

using ResultsPageTest = PageTest<ResultsPage>;
using PrintPageTest = PageTest<PrintPage>;
using BatchPageTest = PageTest<BatchPage>;

const QString grid = "grdInput(3)";

// Enters span and spacing, both in feet, and designs by the way of a button, through
// PageWindow::run().
void design(PageWindow& window, float span, float spacing) {
    window.workspace.edit([=](Editing member) {
        member.input().Span(1, span);
        member.input().Tributary(spacing);
    });
    // A failed ASSERT_TRUE leaves only this lambda. The test that called design() goes on.
    window.run([&] { ASSERT_TRUE(designMember(window.workspace)); });
}

TEST_F(ResultsPageTest, ClicksAndKeysChooseTheProduct) {
    // With a spacing of 0 the choice is left to the user: the rows offer spacings, and the
    // selected one becomes that of the design.
    design(window, 16, 0);
    // The tributary width is in feet, so 1.6 reads as 19.2 inches here, which the grid writes as
    // 1'- 7.2".
    const auto spacing = [&] { return workspace.document().OutputData().Design().Tributary() * 12; };
    clickCell(grid, 3, 2);
    EXPECT_FLOAT_EQ(spacing(), 24);
    press(Qt::Key_Up);
    EXPECT_FLOAT_EQ(spacing(), 19.2f);
    EXPECT_EQ(cell(grid, find<platform::RowsView>(grid).currentRow(), 1), "1'- 7.2\"");
    EXPECT_TRUE(isShown("lblChoice"));

    // With a spacing given there is nothing to choose, so the note goes and the first row is
    // selected, even for a design that fails.
    design(window, 30, 2);
    EXPECT_FALSE(isShown("lblChoice"));
    EXPECT_EQ(find<platform::RowsView>(grid).currentRow(), 0);
    EXPECT_EQ(cell(grid, 0, 3), "✗ Fails");
}

TEST_F(ResultsPageTest, TheMessagesOfADesignComeOnceHoweverOftenItsSheetIsDrawn) {
    workspace.edit([](Editing member) {
        member.record().Loading.Append(
            {.TypeCode = "P", .StartingLL = 1600, .StartLocation = 4, .LoadDurationIndex = Floor});
    });
    design(window, 8, 1);
    // The count must be 1 before the sheet is drawn again, or the same check at the end would
    // prove nothing.
    ASSERT_EQ(host.asked.size(), 1u);
    window.resize(900, 500);
    settle();
    window.display();
    EXPECT_EQ(host.asked.size(), 1u);
}

TEST_F(ResultsPageTest, ABatchShowsItsProgressInThePlaceOfTheGrid) {
    // The progress takes the place of the grid as long as workspace.batch holds a value; reset()
    // brings the grid back.
    workspace.batch = {2, 5};
    window.display();
    EXPECT_FALSE(isShown(grid));
    EXPECT_EQ(find<QProgressBar>("lblBatchProgressBar").text(), "2 of 5");
    workspace.batch.reset();
    window.display();
    EXPECT_TRUE(isShown(grid));
    EXPECT_FALSE(isShown("lblBatchProgressNote"));
}

TEST_F(PrintPageTest, PrintsADesignedMemberAndNoOther) {
    design(window, 16, 1);
    page.print();
    // A changed load makes the design out of date, so the second print() must end in the message
    // and add no job.
    workspace.edit([](Editing member) { member.input().AppLiveLoad(50); });
    page.print();
    EXPECT_EQ(printer.jobs, std::vector{1});
    EXPECT_EQ(host.asked.at(0).text, "The member must be designed prior to printing.");
}

TEST_F(PrintPageTest, PrintsNoTypeThatAnotherProgramHasSavedSinceItsDesign) {
    workspace.SaveProjectFile();
    const std::function<void()> prints[] = {[this] { page.print(); }, [this] { click("cmdPDF"); }};
    for (const auto& print : prints) {
        // Each round designs again, because the change from outside has undone the design of the
        // round before.
        window.run([&] { ASSERT_TRUE(designMember(workspace)); });
        // Writes to the project file through a connection of its own, so the workspace learns of
        // it only when it looks at the file.
        platform::Database::open(path).run({"UPDATE Spans SET Span1 = Span1 + 1"});
        // Anything asked during the design is dropped, so that at(0) is what printing said.
        host.asked.clear();
        print();
        EXPECT_EQ(
            host.asked.at(0).text,
            "Another program has changed the type \"New Type\".\n\nThe member must be designed prior to "
            "printing.");
    }
    EXPECT_EQ(printer.jobs, std::vector<int>{});
    // The span was 20 and each of the two rounds added 1, so 22 shows that the record was read
    // again both times.
    EXPECT_EQ(record().Span[1], 22);
}

TEST_F(PrintPageTest, ThePdfFileIsTheReportAsItIsShownNow) {
    const auto saved = [&] {
        // The scripted host gives this path when the page asks for a file.
        host.files = {host.folders / "Report.pdf"};
        click("cmdPDF");
        return platform::readFile(host.folders / "Report.pdf");
    };
    design(window, 16, 1);
    const std::string brief = saved();
    EXPECT_TRUE(brief.starts_with("%PDF"));
    click("cmdDetail");
    EXPECT_EQ(text("cmdDetail"), "Hide Detailed Report");
    // Compared inside EXPECT_TRUE, because EXPECT_NE would print both files whole on a failure.
    EXPECT_TRUE(saved() != brief);
    click("cmdDetail");
    // Equal to the last byte, so nothing that differs from one saving to the next may get into the
    // file.
    EXPECT_TRUE(saved() == brief);
    // The name stands on the report, so the file must change although the design has not.
    renameSelected(workspace, "J7");
    EXPECT_TRUE(saved() != brief);
}

TEST_F(PrintPageTest, AVisitSavesACopyWhenThatIsAskedFor) {
    design(window, 16, 1);
    // The folder is called after the project file, Job.qzd, and the file after the folder and the
    // type.
    const platform::Path copy = host.folders / "Job Batch/New Folder/_New Folder_New Type.pdf";
    page.entered();
    EXPECT_FALSE(exists(copy));
    autoSavesPdf(host, true);
    page.entered();
    EXPECT_TRUE(exists(copy));
}

TEST_F(PrintPageTest, ACopyWithLongNamesHasAFileThatTheDiskTakes) {
    // Repeats a sign 50 times. The signs used below take 3 bytes each in UTF-8, so a name has 150
    // bytes, and folder and type together exceed the 255 that many file systems allow for a file
    // name.
    const auto named = [](const std::string& sign) {
        std::string name;
        for (int i = 0; i < 50; ++i) name += sign;
        return name;
    };
    for (const NodeKind kind : {NodeKind::root, NodeKind::folder, NodeKind::type}) {
        workspace.openNode({kind, 1});
        renameSelected(workspace, named(kind == NodeKind::type ? "梁" : "階"));
    }
    design(window, 16, 1);
    autoSavesPdf(host, true);
    page.entered();
    const std::filesystem::directory_iterator files(host.folders / "Job Batch" / named("階"));
    // The end of the file name must be whole: what is shortened is the part before the name of the
    // type.
    EXPECT_TRUE(files->path().string().ends_with("_" + named("梁") + ".pdf"));
}

TEST_F(BatchPageTest, SavesTheTickedTypesOnTheResultsPage) {
    EXPECT_EQ(text("lblBatchFolder"), (host.folders / "Job Batch").string());
    workspace.outline().tick({}, true);
    click("cmdBatch");
    EXPECT_TRUE(host.asked.empty());
    // The test window only notes which tab it was asked to open, so the page itself stays in
    // place.
    EXPECT_EQ(window.opened, std::vector{Tab::results});
    EXPECT_TRUE(platform::readFile(host.folders / "Job Batch/New Folder/_New Folder_New Type.pdf")
                    .starts_with("%PDF"));
}

}  // namespace
}  // namespace selvara
