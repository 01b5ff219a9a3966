/*
 * Drives a PrintRun without its window, against scripted printers that record each job and a
 * hand-made truss whose length decides which papers fit. A test puts text outputs where the engine
 * looks for them, calls load() to take in outputs and printers, makes its choices and then calls
 * print(). The offer is that of the last load(), so a change to the model or the files shows in it
 * after another load(). What the user was told is read back through said().
 */
#include "PrintRun.h"

#include "OutputSources.h"
#include "TextPrint.h"
#include "platform/testing/ScriptedPrinters.h"
#include "truss/reports/TextOutputs.h"
#include "truss/testing/DialogTest.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using namespace platform;
using Step = RecordingCanvas::Step;

struct Printing : DialogTest {
    Printing() {
        services.flags.MainWindowOpen = true;
        giveLength(300);
    }

    // The end nodes stand at 0 and at length, so this sets the span that a paper has to hold.
    void giveLength(double length) {
        run.mesh.model = levelModel({0, 3, length - 3, length}, {6, 15, length - 6});
    }
    static std::string head(const std::string& stamp) { return std::string(61, ' ') + stamp; }
    Path write(OutputType type, const std::string& stamp, const std::string& body = "") {
        const Path file = outputPath(jobOutputs(engine), type);
        writeFile(file, head(stamp) + lineBreak + body);
        return file;
    }
    // The numbers of the reports with that state.
    std::string those(bool ReportBox::*state) const {
        std::string numbers;
        for (int number = 1; number <= 7; ++number) {
            // Adds the report's own number, so boxes 2, 4, 6 and 7 in that state give "2467".
            if (dialog.reports()[static_cast<Report>(number)].*state) numbers += std::to_string(number);
        }
        return numbers;
    }
    std::string printed(int job) const { return printers.jobs.at(job).pages.words(); }

    DesignRun run;
    ScriptedPrinters printers;
    PrintRun dialog{engine, run, printers};
    const Path rememberedFile = services.DataFolder() / "LatticaPrinterName.Txt";
};

TEST_F(Printing, NeedsAPrinterThatPrintsOnPaper) {
    printers.printers = {};
    EXPECT_FALSE(dialog.load());
    EXPECT_EQ(said(), wording(8506));
    printers.printers = {InstalledPrinter{"To file", "FILE:"}, InstalledPrinter{"Fax", "FAXMODEM"}};
    EXPECT_FALSE(dialog.load());
    EXPECT_EQ(said(), wording(8504));
    // The port is compared letter by letter: "file:" counts as paper here, while "FILE:" above
    // does not.
    printers.printers.push_back({"Office", "file:"});
    EXPECT_TRUE(dialog.load());
    EXPECT_EQ(dialog.printerNames(), std::vector<std::string>{"Office"});
}

TEST_F(Printing, ComesBackToThePrinterLastUsed) {
    printers.printers = {{"Plant"}, {"Old hp laserjet 4000 PS"}, {"Office"}, {"Office Annex"}};
    // Nothing is remembered yet, and the LaserJet at place 1 is preferred to the first of the
    // list.
    ASSERT_TRUE(dialog.load());
    EXPECT_EQ(dialog.chosenPrinter, 1);

    // The first line counts, without its outer blanks and whatever its case. "OFF" fits both
    // Office (2) and Office Annex (3), and the last match wins; an unknown name leads to place 0.
    const std::pair<const char*, int> cases[] = {
        {"gone\r\n", 0},
        {" OFF \r\nx", 3},
        {"\r\n", 3},
    };
    for (const auto& [content, place] : cases) {
        writeFile(rememberedFile, content);
        dialog.load();
        EXPECT_EQ(dialog.chosenPrinter, place) << content;
    }

    // The file still holds a blank line, which gave place 3 above. Getting 2 after the next load()
    // shows that the printer used last counts even though the file was made read-only.
    std::filesystem::permissions(rememberedFile, std::filesystem::perms::owner_read);
    dialog.chosenPrinter = 2;
    dialog.print();
    dialog.load();
    EXPECT_EQ(dialog.chosenPrinter, 2);
}

TEST_F(Printing, OffersThePapersThatHoldTheTrussAndKeepsTheChoiceUntilCancel) {
    giveLength(1000);
    dialog.load();
    EXPECT_EQ(dialog.paperSizes(), (std::vector{Paper::legal, Paper::tabloid}));
    dialog.chosenPaper = 1;
    dialog.print();

    giveLength(800);
    dialog.load();
    // Letter fits again at 800, so the list differs from the one in which place 1 was chosen. The
    // choice therefore has to follow the paper and not its place.
    EXPECT_EQ(dialog.paperSizes().at(dialog.chosenPaper), Paper::tabloid);
    dialog.cancel();
    dialog.load();
    EXPECT_EQ(dialog.paperSizes().at(dialog.chosenPaper), Paper::letter);
}

TEST_F(Printing, OffersOnlyTheTextsOfOneDesign) {
    // Outputs 2 and 4 count as one design in spite of the page number and the capitals; output 3
    // is a day older.
    write(OutputType::loadGroups, "Designed: 1/15/2025   Page 1");
    write(OutputType::validation, "Designed: 1/14/2025");
    write(OutputType::manufacturing, "DESIGNED: 1/15/2025");
    write(OutputType::bracing, "Designed: 1/15/2025");

    dialog.load();
    EXPECT_FALSE(dialog.canPrint());
    dialog.selectAll();
    // Only the file that was not written is missing. Outputs 3 and 5 exist, yet selectAll() leaves
    // them unchecked.
    EXPECT_EQ(those(&ReportBox::isMissing), "1");
    EXPECT_EQ(those(&ReportBox::checked), "2467");

    // With load groups chosen, the texts and the engineering report drop out and the profile alone
    // can be selected.
    run.loads.groups.LoadGroupsChosen = true;
    dialog.load();
    dialog.selectAll();
    EXPECT_EQ(those(&ReportBox::checked), "7");
}

TEST_F(Printing, GoesCopyByCopyWithAJobForEachOutput) {
    write(OutputType::supplement, "today", "one\f\r\ntwo\r\nlast\f\r\n");
    write(OutputType::validation, "today", "three");
    dialog.load();
    dialog.selectAll();
    dialog.check(Report::profile, false);
    dialog.copies = 2;

    dialog.print();

    // Three outputs in two copies make six jobs, in the order report, supplement, validation and
    // then the same again.
    ASSERT_EQ(printers.jobs.size(), 6u) << said();
    EXPECT_TRUE(printed(0).starts_with("Truss engineering report"));
    // Each line is moved in by three blanks. The form feed after "one" leaves a blank there, and
    // "last" with its form feed at the end of the text is not printed.
    EXPECT_EQ(printed(1), "   " + head("today") + "\n   one \n   two\n");
    EXPECT_TRUE(printed(2).ends_with("   three\n"));
    for (int job = 0; job < 3; ++job) EXPECT_EQ(printed(job + 3), printed(job));

    const std::vector<Step>& steps = printers.jobs[1].pages.steps;
    EXPECT_EQ(steps[2].kind, Step::newPage);
    EXPECT_EQ(steps[3].font.size, 7.25);  // 126 characters of 7.5 points would be 567 wide
}

TEST_F(Printing, AnOutputThatFailsIsDroppedAndTheNextIsPrinted) {
    const Path vanishing = write(OutputType::supplement, "today");
    write(OutputType::validation, "today", "three");
    dialog.load();
    dialog.selectAll();
    // The box was checked while the file existed, so print() itself has to cope with the loss.
    std::filesystem::remove(vanishing);
    printers.jobsToFail = 1;

    dialog.print();

    // Four outputs are checked; three of them end in a notice, and the validation text is the one
    // job left.
    ASSERT_EQ(host.asked.size(), 3u);
    EXPECT_EQ(host.asked[0].text, wording(49820));
    EXPECT_EQ(host.asked[1].title, "Programmer Note");
    EXPECT_EQ(host.asked[2].text, wording(8505));
    ASSERT_EQ(printers.jobs.size(), 1u);
    EXPECT_TRUE(printed(0).ends_with("three\n"));

    // Takes away the notices so far, so that the next said() holds only what the last print()
    // tells.
    said();
    printers.printers = {};
    dialog.print();
    EXPECT_EQ(said(), wording(8502));
}

TEST_F(Printing, LeavesARoundedRidgeAsItWasAlsoAfterAnError) {
    TrussModel& model = run.mesh.model = modelOfTrussR();
    model.RidgeNode = 15;
    model.RadiusRidgeShiftEnabled = true;
    records.chords.TrussChordSlope = {0.03, 0, -0.03, 0};
    dialog.load();
    dialog.check(Report::engineering, true);
    // With this flag off the Error leaves print(), where the test before got notices instead.
    services.flags.ProductionMode = false;
    printers.jobsToFail = 1;

    EXPECT_THROW(dialog.print(), Error);

    // A shift above 0 is the sign that the ridge was rounded for the drawing; equal heights then
    // show that the nodes were put back although the job failed.
    EXPECT_GT(model.RidgeShift, 0);
    EXPECT_EQ(model.NodeY, modelOfTrussR().NodeY);
}

TEST_F(Printing, ALongTextStandsUnderItsProjectAndHeading) {
    records.identity.ProjectName = "Mill";
    const std::string longWord(70, 'x');
    const auto print = [&] {
        TextPrint(services, printers, records.identity, longWord + " and a second line",
                  "ab\r\n   \r\n  abc \r\nä°");
    };
    printers.jobsToFail = 1;
    print();
    EXPECT_EQ(said(), "482. The paper is jammed. " + wording(8501));

    print();
    ASSERT_EQ(printers.jobs.size(), 1u);
    // The heading wraps at 80 characters: 70 and " and a" make 76, and " second" would make 83. Of
    // the text only "abc" stays, as "ä°" is two characters, though more bytes.
    EXPECT_EQ(printed(0), "Project 00000, Mill\n" + longWord + " and a \nsecond line\n     abc\n");
    const std::vector<Step>& steps = printers.jobs[0].pages.steps;
    // The second heading line starts five characters of 120 from the left and six lines of 240
    // down; the text follows two lines below it.
    EXPECT_EQ(steps[2].from, (Point{5 * 120, 6 * 240}));
    EXPECT_EQ(steps[3].from.y, 8 * 240);
}

}  // namespace
}  // namespace trelvapi
