#include <set>

#include "BatchRun.h"
#include "DesignCommand.h"
#include "PdfFiles.h"
#include "WordsDocument.h"
#include "WorkspaceTest.h"

namespace selvara {
namespace {

using platform::Path;

// The names set here explain the paths in the tests: job J7, folder "Level 2" and type B1 give
// "Level 2/J7_Level 2_B1.pdf".
class Reports : public WorkspaceTest {
protected:
    Reports() {
        rename(rootKey, "J7");
        rename(folderKey(1), "Level 2");
        rename(typeKey(1), "B1");
    }
    // The design has to come first, since ShowReport refuses a member without results. A failed
    // assertion leaves this helper but not the test that called it.
    void report() {
        ASSERT_TRUE(designMember(workspace));
        ASSERT_TRUE(ShowReport(workspace, document, ReportForm::brief));
    }
    void batch() {
        // Saves just when something has changed, so that the batch has no reason to ask about it
        // and its own messages stand alone.
        EXPECT_TRUE(!workspace.document().HasChanged() || workspace.SaveProjectFile());
        runBatch(workspace, document, [&] {
            const BatchProgress& now = workspace.batch.value();
            progress += std::to_string(now.reached) + "/" + std::to_string(now.ticked) + " ";
        });
        // Checked after each run through this helper, so a batch that ends early must reset the
        // flag as well.
        EXPECT_FALSE(services.application.BatchPrintingInProgress);
    }
    // Lists the files relative to the folder of the project, sorted by the set and each followed
    // by "|". Sorting makes the text independent of the order in which the disk lists them.
    std::string pdfFiles() const {
        std::set<std::string> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(path.parent_path()))
            if (entry.path().extension() == ".pdf" && !entry.path().string().ends_with("EULA.pdf"))
                files.insert(entry.path().lexically_relative(path.parent_path()));
        std::string all;
        for (const std::string& file : files) all += file + "|";
        return all;
    }

    WordsDocument document;
    std::string progress;
};

TEST_F(Reports, TellTheSupportsOfTheRecord) {
    workspace.edit([](Editing member) {
        enterSpan(member, 2, "10");
        enterOverhang(member, leftEnd, "2");
        chooseSupport(member, 3, 1);
    });
    report();
    const std::string words = document.pages.words();
    // Supports, file name and mark reach the report through separate fields, so each part is
    // looked for by itself.
    for (const char* part : {"1 Wall,", "2 Beam", "3 Wall (Flush bearing)", "Mill Street.qzd", "B1"})
        EXPECT_NE(words.find(part), std::string::npos) << part << " in " << words;
}

TEST_F(Reports, OldResultsAreNeverPrintedBesideNewLoads) {
    report();
    // A changed load makes the results invalid, and the report that was shown before must go with
    // them.
    workspace.edit([](Editing member) { member.input().AppLiveLoad(100); });
    EXPECT_FALSE(ShowReport(workspace, document, ReportForm::brief));
    saveAutomaticCopy(workspace, document);
    // One message, not two: saveAutomaticCopy stays silent when the document has no pages.
    EXPECT_EQ(told(), "The member must be designed prior to printing.");
    EXPECT_FALSE(document.hasPages());
    EXPECT_EQ(pdfFiles(), "");
}

TEST_F(Reports, ARefusedReportLeavesNoFormerOneBehind) {
    report();
    // Moves the design away from the row it stood on. The results still exist, so the refusal
    // comes from the printing itself and not from the check in ShowReport.
    workspace.document().OutputData().Design().MoveNext();
    EXPECT_FALSE(ShowReport(workspace, document, ReportForm::brief));
    EXPECT_EQ(told(), "Please re-run the design before printing.");
    // The pages of the first report are gone because the document is cleared before printing is
    // tried.
    EXPECT_FALSE(document.hasPages());
}

TEST_F(Reports, TheBatchFolderStandsBesideTheFile) {
    // The ending is recognised in capitals as well.
    EXPECT_EQ(BatchFolder("/jobs/Job.QZD"), "/jobs/Job Batch");
    // An ending in the name of a parent folder is left alone, and so is the ".1" of the file.
    EXPECT_EQ(BatchFolder("/x/Old.qzd/Mill 2.1.qzd"), "/x/Old.qzd/Mill 2.1 Batch");
    EXPECT_EQ(BatchFolder("/x/Mill rev. 2"), "/x/Mill rev. 2 Batch");
}

TEST_F(Reports, TheAutomaticCopyTellsOfItsNewFolderOnceAndOfEveryFailure) {
    report();
    saveAutomaticCopy(workspace, document);
    // The second copy finds the folder and replaces the sheet, so the message about a new folder
    // appears once.
    saveAutomaticCopy(workspace, document);
    EXPECT_EQ(told(),
              "A folder has been created for holding autosave PDFs:\r\n\r\n" + BatchFolder(path).string());
    EXPECT_EQ(pdfFiles(), "Mill Street Batch/Level 2/J7_Level 2_B1.pdf|");

    // The failure is tied to the file name, and savePdf throws it for this sheet.
    document.errors["J7_Level 2_B1.pdf"] = platform::errPrinter;
    saveAutomaticCopy(workspace, document);
    EXPECT_EQ(told(), "The PDF file could not be saved. Disk trouble.");
}

TEST_F(Reports, NoAutomaticCopyTakesThePlaceOfAColleaguesSheet) {
    EXPECT_TRUE(workspace.SaveProjectFile());
    // An own change and one by another program meet in the same type, which the document has then
    // not seen in its present state.
    span("9");
    changeFile("UPDATE Spans SET Span1 = 30");
    report();
    saveAutomaticCopy(workspace, document);
    EXPECT_TRUE(told().ends_with("Another program has changed this type, too. Save the project first."));
    // The refusal comes before the path is chosen, so no sheet is written.
    EXPECT_EQ(pdfFiles(), "");
}

TEST_F(Reports, SavingRemembersTheFolderOfTheLastFileThatWasWritten) {
    report();
    document.errors["Open.pdf"] = platform::errOutputNotOpened;
    // Three answers for four calls: the first two fail, the third is saved, and the last finds no
    // answer left.
    host.files = {host.folders / "Open.pdf", host.folders / "Open.pdf", host.folders / "Mine.pdf"};
    Path folder;
    savePdfAs(workspace, document, folder);
    EXPECT_EQ(told(), "The PDF file could not be saved. Disk trouble.") << "there is none to replace";
    EXPECT_EQ(host.fileRequests.back().name, "B1");
    // The same error as before, but now there is a file to replace, which changes the message.
    platform::writeFile(host.folders / "Open.pdf", "of another program");
    savePdfAs(workspace, document, folder);
    EXPECT_EQ(told(), "Unable to replace 'Open.pdf' because it is currently open by another application.");
    // Two failures have not touched the remembered folder.
    EXPECT_EQ(folder, "");
    savePdfAs(workspace, document, folder);
    savePdfAs(workspace, document, folder);  // cancelled
    EXPECT_EQ(told(), "");
    EXPECT_EQ(pdfFiles(), "Mine.pdf|Open.pdf|");
    EXPECT_EQ(folder, path.parent_path());
}

TEST_F(Reports, TheBatchSavesTheTickedTypes) {
    copyOf(typeKey(1), "B2");
    // Sets the flag of the folder itself, not by tick(), so no type below it is ticked and the
    // batch has nothing to do.
    workspace.outline().folders[0].ticked = true;
    batch();
    EXPECT_EQ(told(), "No types are checked.");

    // A window that throws when it is opened. The batch passes through designs with this set, and
    // an empty told() shows that it opened none.
    struct : PreviewWindows {
        std::unique_ptr<PreviewWindow> open(platform::Text, State) override {
            throw platform::Error(platform::errObjectBase, "Nobody looks at load cases now.");
        }
    } windows;
    workspace.displayLoadCases = &windows;
    workspace.outline().tick(typeKey(1), true);
    batch();
    EXPECT_EQ(told(), "");
    // B2 was not ticked and gets no sheet.
    EXPECT_EQ(pdfFiles(), "Mill Street Batch/Level 2/J7_Level 2_B1.pdf|");
    EXPECT_EQ(progress, "1/1 ");
    // Selection, results and ticks are as before, so the user can go on where the batch began.
    EXPECT_EQ(workspace.selected(), typeKey(1));
    EXPECT_TRUE(workspace.results());
    EXPECT_EQ(workspace.outline().CountCheckedTypes(), 1);
}

TEST_F(Reports, TheBatchPrintsWhatIsSaved) {
    copyOf(typeKey(1), "B2");
    workspace.outline().tick(rootKey, true);
    const Path moved = host.folders / "Moved.qzd";
    // With the file moved away, saving fails although the user agrees to it, and the batch must
    // not print.
    std::filesystem::rename(path, moved);
    host.answers = {platform::answerOK};
    runBatch(workspace, document, [] {});
    EXPECT_TRUE(told().ends_with("keeps everything that you have entered."));
    std::filesystem::rename(moved, path);

    // The first round cancels and the second agrees. The check at the start of the second round
    // shows that cancelling printed nothing.
    for (const int answer : {platform::answerCancel, platform::answerOK}) {
        EXPECT_EQ(pdfFiles(), "");
        host.answers = {answer};
        runBatch(workspace, document, [] {});
        EXPECT_EQ(told(), "The batch prints what is saved. Save your changes to 'Mill Street.qzd' first?");
    }
    EXPECT_EQ(pdfFiles(),
              "Mill Street Batch/Level 2/J7_Level 2_B1.pdf|"
              "Mill Street Batch/Level 2/J7_Level 2_B2.pdf|");
    // A second run asks nothing, because the batch itself leaves no change to be saved.
    runBatch(workspace, document, [] {});
    EXPECT_EQ(told(), "") << "no batch enters anything";
}

// Nothing waits to be saved then, and what others have changed has an old sheet.
TEST_F(Reports, TheBatchGoesOnAfterOthersHaveDeletedTheShownTypeOrChangedADeletedOne) {
    copyOf(typeKey(1), "B2");
    copyOf(typeKey(1), "B3");
    EXPECT_TRUE(workspace.SaveProjectFile());
    workspace.outline().tick(rootKey, true);
    // B3 was copied last and is therefore the type on the screen when it disappears from the file.
    changeFile("DELETE FROM Spans WHERE Mark = 'B3'");
    runBatch(workspace, document, [] {});
    EXPECT_EQ(told(), "Another program has deleted the type \"B3\".");
    const std::string folder = "Mill Street Batch/Level 2/J7_Level 2_",
                      both = folder + "B1.pdf|" + folder + "B2.pdf|";
    // The batch reports the loss and still prints the two types that remain.
    EXPECT_EQ(pdfFiles(), both);

    host.answers = {platform::answerYes};
    deleteType(workspace);
    changeFile("UPDATE Spans SET Span1 = 12 WHERE Mark = 'B2'");
    // Removes the sheets of the first run, so that those found at the end must come from the
    // second one.
    std::filesystem::remove_all(BatchFolder(path));
    told();
    host.answers = {platform::answerOK};
    runBatch(workspace, document, [] {});
    // The user deleted B2 while another program changed it. The change wins, and B2 is printed
    // again with B1.
    EXPECT_TRUE(told().ends_with("it was changed in the file meanwhile, and is still there."));
    EXPECT_EQ(pdfFiles(), both);
}

TEST_F(Reports, NoNameLeadsOutOfTheBatchFolderOrOverAnotherFile) {
    // Types 1 and 2 share the name "B1", and type 3 bears the name that the sheet of type 1 will
    // have.
    copyOf(typeKey(1), "B1");
    copyOf(typeKey(1), "B1 (id 1)");
    newFolder("../../x");
    newFolder("..");
    EXPECT_TRUE(workspace.SaveProjectFile());
    workspace.outline().tick(rootKey, true);
    batch();
    // Both types named B1 take their ids, and the third adds its own id 3 to avoid the sheet of
    // type 1. It stands first because a blank sorts before a full stop. The folder "../../x" has
    // lost its slashes, and ".." has no sheet.
    EXPECT_EQ(pdfFiles(),
              "Mill Street Batch/....x/J7_....x_Type.pdf|"
              "Mill Street Batch/Level 2/J7_Level 2_B1 (id 1) (id 3).pdf|"
              "Mill Street Batch/Level 2/J7_Level 2_B1 (id 1).pdf|"
              "Mill Street Batch/Level 2/J7_Level 2_B1 (id 2).pdf|");
    EXPECT_EQ(told(),
              "No PDF file was saved for these types:\n\n.. / Type: A folder for PDF files cannot be named "
              "\"..\".\n\nThese types share a name. Rename or delete one of them, and print the others "
              "again:\n\nLevel 2 / B1");
}

// The first one works, and the second one fails.
TEST_F(Reports, TypesOfOneNameHaveSheetsOfTheirOwn) {
    const std::string folder = "Mill Street Batch/Level 2/J7_Level 2_", third = folder + "B3.pdf|";
    const auto save = [&](std::int32_t type) {
        // Unticks the whole project first, so that each call prints exactly one type.
        workspace.outline().tick(rootKey, false);
        workspace.outline().tick(typeKey(type), true);
        batch();
    };
    // B1 is still alone with its name and gets the sheet without an id.
    save(1);
    // Differs in letter case alone, which counts as the same name. The copy has no id until it is
    // saved, hence the refusal below.
    copyOf(typeKey(1), "b1");
    // This load is too much for the type, which is why its sheet is reported as "DO NOT USE"
    // later.
    workspace.edit([](Editing member) { member.input().AppLiveLoad(400); });
    report();
    saveAutomaticCopy(workspace, document);
    EXPECT_TRUE(told().ends_with("Save the project first: then their sheets can be told apart."));

    copyOf(typeKey(1), "B3");
    EXPECT_TRUE(workspace.SaveProjectFile());
    save(2);
    EXPECT_EQ(told(),
              "The sheets of these types say \"DO NOT USE\":\n\nLevel 2 / b1 (J7_Level 2_b1 (id 2).pdf)\n\n"
              "These types share a name. Rename or delete one of them, and print the others again:\n\n"
              "Level 2 / B1\nLevel 2 / b1");
    // The sheet of B1 from the first run stands untouched beside the new one with the id.
    EXPECT_EQ(pdfFiles(), folder + "B1.pdf|" + folder + "b1 (id 2).pdf|");

    workspace.openNode(typeKey(1));
    host.answers = {platform::answerYes};
    deleteType(workspace);
    EXPECT_TRUE(workspace.SaveProjectFile());
    told();
    // After B1 is deleted its sheet belongs to nobody. The type b1 does not claim it, because the
    // sheet with id 2 is looked up first.
    save(3);
    EXPECT_TRUE(told().ends_with("\n\nLevel 2/J7_Level 2_B1.pdf"));
    save(2);  // it keeps to its sheet, though the name is its own now
    EXPECT_EQ(pdfFiles(), folder + "B1.pdf|" + third + folder + "b1 (id 2).pdf|");
}

TEST_F(Reports, AnOlderSheetIsSetAsideWhereThereIsNoNewOne) {
    workspace.outline().tick(rootKey, true);
    const std::string folder = "Mill Street Batch/Level 2/", first = "J7_Level 2_B1 (older).pdf",
                      second = "J7_Level 2_B1 (older 2).pdf";
    // In the second round "(older)" is taken, so the next sheet becomes "(older 2)". That one is
    // listed first, since a blank sorts before a closing parenthesis.
    for (const auto& [older, files] :
         {std::pair{first, folder + first + "|"}, {second, folder + second + "|" + folder + first + "|"}}) {
        // A chosen product without holes can be designed, so this run writes a new sheet under the
        // normal name.
        record().Product = "210";
        record().Holes = {};
        batch();
        EXPECT_EQ(told(), "");

        // Selecting all products together with a hole is refused. The sheet of the run before
        // would now be out of date and has to be set aside.
        record().Product = "";
        record().Holes.Append({.Height = 4, .Location = 10});
        batch();
        EXPECT_EQ(pdfFiles(), files);
        EXPECT_EQ(
            told(),
            "No PDF file was saved for these types:\n\nLevel 2 / B1: Cannot run (Select All) with holes. "
            "Choose one series on the Design page. Its older sheet is now named \"" +
                older + "\".");
    }
}

TEST_F(Reports, TheBatchNamesTheSheetsThatNoTypeHasAnyMore) {
    const Path folder = BatchFolder(path) / "Level 2";
    EXPECT_TRUE(workspace.SaveProjectFile());
    workspace.outline().tick(rootKey, true);
    batch();
    std::filesystem::create_directories(folder / "Issued/Level 2");
    // One file for each reason to be passed over: no folder in the name, another folder in the
    // name, another ending, set aside earlier, or lying deeper than the folders of types.
    for (const char* foreign : {"Plan.pdf", "J7_Level 3_B1.pdf", "J7_Level 2_B1.txt",
                                "J7_Level 2_B1 (older).pdf", "Issued/Level 2/J6_Level 2_B1.pdf"})
        platform::writeFile(folder / foreign, "");
    batch();
    EXPECT_EQ(told(), "");

    // Each step renames one part of the path, so the batch writes a new sheet and the former one
    // is left over. The expected list grows by one line per step.
    const struct {
        NodeKey node;
        const char *name, *sheet;
    } renamed[] = {
        {typeKey(1), "b1", "Level 2/J7_Level 2_B1.pdf"},  // another name on this disk
        {rootKey, "J8", "Level 2/J7_Level 2_b1.pdf"},
        {folderKey(1), "Roof", "Level 2/J8_Level 2_b1.pdf"},
    };
    std::string sheets;
    for (const auto& [node, name, sheet] : renamed) {
        rename(node, name);
        batch();
        sheets += std::string("\n") + sheet;
        const std::string all = told();
        EXPECT_TRUE(all.starts_with("No type of this project has the name of these sheets")) << all;
        EXPECT_TRUE(all.ends_with("\n" + sheets)) << all;
    }
    // The batch names leftover sheets but does not delete them.
    EXPECT_TRUE(std::filesystem::exists(folder / "J7_Level 2_B1.pdf"));

    // These 22 and the 3 from the renaming make 25. Ten are named, and 15 remain for the last
    // line.
    for (int sheet = 1; sheet <= 22; ++sheet)
        platform::writeFile(folder / ("J6_Level 2_B" + std::to_string(sheet) + ".pdf"), "");
    // The load adds a second list to the message, the one of types that must not be used, and this
    // limits the sheets to ten.
    record().AppLiveLoad = 400;
    batch();
    EXPECT_TRUE(told().ends_with("\nand 15 more.")) << "two lists of 10 fit the screen";
}

TEST_F(Reports, TheBatchGoesByTheNamesThatOthersHaveSaved) {
    EXPECT_TRUE(workspace.SaveProjectFile());
    workspace.outline().tick(typeKey(1), true);
    // Another program renames the ticked type and gives it a span that is too long for it.
    changeFile("UPDATE Spans SET Mark = 'B2', Span1 = 40");
    changeFile("INSERT INTO Spans (ProjID, Mark) VALUES (1, 'B3')");
    const Path theirs = BatchFolder(path) / "Level 2/J7_Level 2_B3.pdf";
    std::filesystem::create_directories(theirs.parent_path());
    // The sheet of B3 exists before the batch and B3 is not ticked. It must not be called a
    // leftover, since the type is in the file by now.
    platform::writeFile(theirs, "");
    batch();
    // The tick follows the type, not its name: B1 was ticked, and B2 is printed.
    EXPECT_EQ(told(),
              "Another program has changed the type \"B1\".\n\n"
              "The sheets of these types say \"DO NOT USE\":\n\nLevel 2 / B2");
    EXPECT_EQ(pdfFiles(),
              "Mill Street Batch/Level 2/J7_Level 2_B2.pdf|Mill Street Batch/Level 2/J7_Level 2_B3.pdf|");
}

TEST_F(Reports, TheBatchNamesTheTickedTypesThatOthersHaveDeleted) {
    for (const char* name : {"B2", "B3"}) copyOf(typeKey(1), name);
    workspace.outline().tick(rootKey, true);
    batch();
    workspace.openNode(typeKey(1));
    // B2 is gone before the batch starts, while B3 is deleted during the run, when progress is
    // first reported. Repeating that statement at later steps changes nothing.
    changeFile("DELETE FROM Spans WHERE Mark = 'B2'");
    runBatch(workspace, document, [this] { changeFile("DELETE FROM Spans WHERE Mark = 'B3'"); });
    // B3 had been counted for this run and is named as a failure, too. B2 appears only through the
    // sheet that it left behind.
    EXPECT_EQ(
        told(),
        "No PDF file was saved for these types:\n\nLevel 2 / B3: Another program has deleted it.\n\n"
        "No type of this project has the name of these sheets in the batch folder. Delete those that are "
        "out of date, before somebody builds by them:\n\n"
        "Level 2/J7_Level 2_B2.pdf\nLevel 2/J7_Level 2_B3.pdf");
}

TEST_F(Reports, TheBatchSavesNoNeighbourOfATypeThatSomebodyDeletesMeanwhile) {
    copyOf(typeKey(1), "B2");
    copyOf(typeKey(1), "B3");
    EXPECT_TRUE(workspace.SaveProjectFile());
    workspace.outline().tick(rootKey, true);
    runBatch(workspace, document, [&] {
        // Deletes type 2 at the moment when its turn comes.
        if (workspace.batch->reached == 2) changeFile("DELETE FROM Spans WHERE SpanID = 2");
    });
    EXPECT_EQ(told(),
              "Another program has deleted the type \"B2\".\n\n"
              "No PDF file was saved for these types:\n\nLevel 2 / B2: Another program has deleted it.");
    // B3 is still printed after the gap, so the batch did not slip to a neighbour when the type
    // vanished.
    EXPECT_EQ(pdfFiles(),
              "Mill Street Batch/Level 2/J7_Level 2_B1.pdf|Mill Street Batch/Level 2/J7_Level 2_B3.pdf|");
}

TEST_F(Reports, TheBatchNamesTheTypesThatMustNotBeUsed) {
    copyOf(typeKey(1), "Weak");
    // A copy becomes the shown type, so record() is that of the copy made just before.
    record().AppLiveLoad = 400;
    copyOf(typeKey(1), "Bent");  // strong enough
    // Asks for so little deflection that the type fails by that alone, though its load is
    // unchanged.
    record().LLDefl = 2000;
    copyOf(typeKey(1), "Unknown");
    record().Product = "999";
    workspace.outline().tick(rootKey, true);
    batch();
    // Weak and Bent do get sheets, which carry the warning. Unknown cannot be designed at all and
    // stands in the list of types without a file.
    EXPECT_EQ(
        told(),
        "No PDF file was saved for these types:\n\nLevel 2 / Unknown: Cannot design with errors: Product "
        "Vek-I 999 is not offered, or not in this width.\n\n"
        "The sheets of these types say \"DO NOT USE\":\n\nLevel 2 / Weak\nLevel 2 / Bent");
}

TEST_F(Reports, AProblemOfSeveralLinesStandsInOne) {
    record().Product = "210";
    // Two holes of width 3 at 8 and 8.25 are too close to each other, which gives a problem text
    // of more than one line.
    for (const float place : {8.0f, 8.25f})
        record().Holes.Append({.Height = 3, .Width = 3, .Location = place});
    workspace.outline().tick(rootKey, true);
    batch();
    // The lines are joined by a blank, so that one type takes one line of the list.
    EXPECT_EQ(
        told(),
        "No PDF file was saved for these types:\n\nLevel 2 / B1: Cannot design with errors: Adjacent holes "
        "too close. Holes must be 1 diameters apart based on largest hole.");
}

TEST_F(Reports, TheBatchNamesEveryTypeWithoutAFileAndEndsAtOneThatCannotBeOpened) {
    for (const char* name : {"Unknown", "Steep", "Slender", "Full", "Good", "Open", "Last"})
        copyOf(typeKey(1), name);
    // Copies that are not saved have negative keys, counted downwards: -2 is "Unknown", -3 "Steep"
    // and -4 "Slender".
    workspace.openNode(typeKey(-2));
    record().Product = "999";
    workspace.openNode(typeKey(-3));
    record().Slope = 4;
    workspace.openNode(typeKey(-4));
    MemberValues& beam = record();
    beam.AppMemUse = "Floor Beam", beam.Series = "ZQ..", beam.Product = "Kestrum";
    beam.Width = 1.75f, beam.Depth = 40, beam.Multiple = 1, beam.Tributary = 5;
    // The two errors differ in effect. After the printer error of Full the batch goes on to Good,
    // while a file that cannot be opened ends it at Open.
    document.errors = {{"J7_Level 2_Full.pdf", platform::errPrinter},
                       {"J7_Level 2_Open.pdf", platform::errOutputNotOpened}};
    workspace.outline().tick(rootKey, true);
    batch();

    EXPECT_EQ(pdfFiles(),
              "Mill Street Batch/Level 2/J7_Level 2_B1.pdf|Mill Street Batch/Level 2/J7_Level 2_Good.pdf|");
    // The type at which the batch ended stays on the screen.
    EXPECT_EQ(record().Mark, "Open");
    // The failure to open is told at once, and the list of types follows as a second message. Last
    // is in it although its turn never came.
    ASSERT_EQ(host.asked.size(), 2u);
    EXPECT_TRUE(host.asked[0].text.starts_with("Can't open output file."));
    EXPECT_EQ(
        host.asked[1].text,
        "No PDF file was saved for these types:\n\nLevel 2 / Unknown: Cannot design with errors: Product "
        "Vek-I 999 is not offered, or not in this width.\nLevel 2 / Steep: Slope must be zero for floors.\n"
        "Level 2 / Slender: Cannot design with errors: Custom depth is not within the allowed range.\n"
        "Level 2 / Full: Disk trouble.\nLevel 2 / Open: Disk trouble.\nLevel 2 / Last: It was not reached.");
}

TEST_F(Reports, AfterAnUpdateTheBatchLeavesTheSheetsAlone) {
    workspace.outline().tick(rootKey, true);
    batch();
    const std::string sheets = pdfFiles();
    host.updated = true;
    batch();
    EXPECT_EQ(told(), "Selvara was updated while it was open. Start Selvara anew to design.");
    // The refusal comes before the sheets are touched, so none is replaced or set aside.
    EXPECT_EQ(pdfFiles(), sheets);
}

TEST_F(Reports, TheBatchNeedsItsFolder) {
    // A file with the name of the batch folder keeps the folder from being made.
    platform::writeFile(BatchFolder(path), "a file in its place");
    workspace.outline().tick(rootKey, true);
    batch();
    EXPECT_EQ(told(), "Unable to create batch folder.");
}

}  // namespace
}  // namespace selvara
