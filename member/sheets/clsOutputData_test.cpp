/*
 * Prints the sheets of a joist on recording canvases and checks the words, the state of the print
 * job and the boxes that the user would have seen. A test designs the joist first, prints through
 * output, and then reads the canvas and host.asked, which collects the messages. Failures are
 * brought about by a canvas that throws, by a missing design and by a cover text that was removed.
 * The preview is tested with windows that count themselves.
 */
#include <algorithm>

#include "SheetTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::Error;
using platform::RecordingCanvas;
using platform::Surface;

constexpr GraphPortion portion = {0, 1 / 15.0f, 5};

class PrintedSheets : public SheetTest {
protected:
    // The default load gives a member that passes; tests that need an overstressed one ask for
    // 400.
    void designJoist(float live = 40) {
        geometry.Span(1, 16);
        useJoist(floorJoist, live, 15);
        output.DoDesign();
    }
    // Empty when nothing was asked, so a failed expectation prints a message instead of reading
    // from an empty list.
    std::string lastMessage() const { return host.asked.empty() ? "" : host.asked.back().text; }
};

// Fails when the job is sent.
struct BrokenPrinter : RecordingCanvas {
    explicit BrokenPrinter(const Error& error)
        : RecordingCanvas({11520, 15120}, Surface::printer), error(error) {}
    // Thrown at the end of the job, when the sheet has already been drawn, so the test shows that
    // a complete drawing is also withdrawn.
    void finish() override { throw error; }
    Error error;
};

TEST_F(PrintedSheets, LeaveNoHalfSheetBehind) {
    designJoist();
    // The printer error is replaced by the list of causes, and its own text "Offline" is not
    // looked for. The other error is told with its number in front.
    for (const auto& [error, message] :
         {std::pair{Error(platform::errPrinter, "Offline"), "Unable to print. "},
          {Error(platform::errDisk, "The disk is full."), "3043: The disk is full."}}) {
        BrokenPrinter printer(error);
        EXPECT_FALSE(output.PrintCalc(printer, portion));
        EXPECT_TRUE(printer.aborted);
        EXPECT_TRUE(lastMessage().starts_with(message)) << lastMessage();
    }

    batch = true;
    // The boxes of the loop above must go first, or lastMessage() would return one of those.
    host.asked.clear();
    BrokenPrinter printer(Error(platform::errDisk, "The disk is full."));
    EXPECT_FALSE(output.PrintCalc(printer, portion));
    EXPECT_EQ(lastMessage(), "") << "nobody is there";
    const std::string log = platform::readFile(host.folder(platform::Folder::documents) / "Selvara.log");
    EXPECT_NE(log.find("The disk is full."), std::string::npos) << log;
}

TEST_F(PrintedSheets, AreRefusedWithoutADesign) {
    RecordingCanvas picture;
    EXPECT_FALSE(output.PrintCalc(picture, portion));
    EXPECT_TRUE(lastMessage().starts_with("A feasible beam design meeting")) << lastMessage();
    EXPECT_TRUE(picture.steps.empty());
    // The design is checked before drawing starts, so there is no job to abort.
    EXPECT_FALSE(picture.aborted);
}

TEST_F(PrintedSheets, AskOnlyEngineersOfTheMakerAboutOverstress) {
    struct Case {
        const char *name, *profile;
        int answer;
        bool batch;
        bool asks;
        bool marked;
    };
    const char* engineer = "\"\",DUNK,TOLVEK";
    // The question comes up for the engineer's profile outside a batch, and the marks go away just
    // when it is answered with yes. The last three cases hold a yes ready that must have no
    // effect, because nobody is asked.
    const Case cases[] = {
        {"keeps the marks", engineer, platform::answerNo, false, true, true},
        {"omits them", engineer, platform::answerYes, false, true, false},
        {"cannot be asked", engineer, platform::answerYes, true, false, true},
        {"another engineer", "\"\",DUNK,Other", platform::answerYes, false, false, true},
        {"a seller", "\"\",FALCATE,TOLVEK", platform::answerYes, false, false, true},
    };
    // One design serves all cases, since they differ in the user, the answer and the batch, and
    // not in the member.
    designJoist(400);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        host.asked.clear();
        // Replaces the whole list, so an answer that an earlier case left unused is not taken by
        // the next one.
        host.answers = {c.answer};
        batch = c.batch;
        platform::writeFile(host.folders / "Profile", c.profile);
        // The user is built from the file, so it has to be made anew after each profile is
        // written.
        services.user = clsUser(host.folders / "Profile", services.texts);
        const std::string printed = sheet();
        EXPECT_EQ(host.asked.size(), c.asks ? 1u : 0u);
        // The warnings and the ordinary notes exclude each other: a sheet with the marks has
        // neither of the last two texts, and one without them has both.
        EXPECT_EQ(printed.find("OVERSTRESSED") != std::string::npos, c.marked);
        EXPECT_EQ(printed.find("FOR INFORMATION ONLY") != std::string::npos, c.marked);
        EXPECT_EQ(printed.find("PRODUCT SUBSTITUTION") != std::string::npos, !c.marked);
        EXPECT_EQ(printed.find("sample values") != std::string::npos, !c.marked);
    }
}

// A picture has neither heading nor input, shows what fails in red, and then says so.
TEST_F(PrintedSheets, ShowResultsOnAPicture) {
    designJoist(400);
    RecordingCanvas picture;
    EXPECT_TRUE(output.PrintCalc(picture, {resultsPictureTop, 1 / 15.0f, 5}));
    const std::string headline = platform::split(linesOf(picture), "\n")[0];
    EXPECT_TRUE(headline.starts_with("*** OVERSTRESSED! DO NOT USE")) << headline;
    EXPECT_TRUE(picture.finished);
    const auto note =
        std::ranges::find_if(picture.steps, [](const auto& s) { return s.words.starts_with("•"); });
    // Stops the test here when no line with a bullet was drawn, as the next line reads from the
    // iterator.
    ASSERT_NE(note, picture.steps.end());
    EXPECT_EQ(note->pen.colour, 0x0000FF);
    // The one box comes from tellMessages, after the picture is finished; an overstressed member
    // still counts as printed.
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_NE(lastMessage().find("PRODUCT OVERSTRESSED"), std::string::npos);

    RecordingCanvas narrow({8000, 9000});
    // On a smaller picture the first line must keep the same words, without being cut or broken.
    output.drawResults(narrow, SheetResults::governing);
    EXPECT_EQ(platform::split(linesOf(narrow), "\n")[0], headline);
}

// Counts the windows that exist at the moment, up in the constructor and down in the destructor.
// The count is shared by all of them, so the test can read it without holding a window.
struct Window : PreviewWindow {
    Window() { ++count; }
    ~Window() override { --count; }
    platform::Canvas& picture() override { return canvas; }
    RecordingCanvas canvas;
    static inline int count = 0;
};
struct Windows : PreviewWindows {
    std::unique_ptr<PreviewWindow> open(platform::Text, State) override { return std::make_unique<Window>(); }
};

TEST_F(PrintedSheets, KeepOnePreviewOpen) {
    Windows windows;
    designJoist();
    // The second round is the one that matters: opening another preview must have destroyed the
    // first.
    for (int i = 0; i < 2; ++i) {
        output.Preview(windows, {0.4f, 0.1f, 5});
        EXPECT_EQ(Window::count, 1);
    }
}

TEST_F(PrintedSheets, HaveACoverSheet) {
    const auto body = services.application.Path(platform::Folder::commonData) / "ENGCOVER";
    // Reads the text that is installed before the next statement overwrites it with a short one.
    EXPECT_NE(platform::readFile(body).find("bearing length of any other member must be checked separately"),
              std::string::npos);  // as the sheet of a beam says
    platform::writeFile(body, "One paragraph \non two lines.\n\nThe end.\n");
    const SheetTexts details = {
        .Project = " Lakeside house ", .Location = "Duluth", .Designer = "", .JobNo = "7"};
    RecordingCanvas paper({11520, 15120}, Surface::printer);
    output.PrintCoverSheet(paper, details);
    EXPECT_TRUE(paper.finished);
    const std::string lines = linesOf(paper);
    // In linesOf a "|" joins texts at the same height, so the project and the date share a line. A
    // single line break in the cover text continues the line, and an empty line ends the
    // paragraph. The blanks around the project name are gone.
    EXPECT_NE(lines.find("Lakeside house|01/15/25\nDuluth\nSection Number: 7|SHEET: \n"
                         "One paragraph |on two lines.\nThe end.\nVostrel, LLC, "),
              std::string::npos)
        << lines;

    // All fields of the project are as long as its file takes them.
    RecordingCanvas full({11520, 15120}, Surface::printer);
    const auto longest = [](int letters) { return std::string(letters, 'n'); };
    output.PrintCoverSheet(
        full,
        {.Project = longest(50), .Location = longest(64), .Designer = longest(64), .JobNo = longest(50)});
    for (std::size_t i = 1; i < full.steps.size(); ++i) {
        const RecordingCanvas::Step &before = full.steps[i - 1], &text = full.steps[i];
        // Two texts that follow each other at the same height must not overlap: the second begins
        // where the first ends or later, with one twip allowed for rounding.
        EXPECT_TRUE(text.from.y != before.from.y || text.from.x >= before.to.x - 1) << text.words;
    }

    std::filesystem::remove(body);
    RecordingCanvas torn({11520, 15120}, Surface::printer);
    // Unlike PrintCalc, the cover sheet passes the error on to its caller, but it aborts the job
    // first.
    EXPECT_EQ(platform::errorOf([&] { output.PrintCoverSheet(torn, details); }), platform::errFileNotFound);
    EXPECT_TRUE(torn.aborted);
}

}  // namespace
}  // namespace selvara
