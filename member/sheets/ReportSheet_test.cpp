/*
 * Runs VPrintCalc against a canvas that records its steps and looks for words in what was drawn.
 * The tests cover the parts that only a report has, the refusal of a product not shown before, and
 * page breaks. A product must be noted as shown before its report can print, so designJoist does
 * that along with the design.
 */
#include "SheetTest.h"
#include "SheetTextNumbers.h"

namespace selvara {
namespace {

using platform::RecordingCanvas;

const ReportTexts joistReport{"/jobs/Mill.qzd", "Flush", "Bottom", "Wall|Steel"};

RecordingCanvas reportOf(clsOutputData& output, ReportTexts texts, bool supplement = false) {
    RecordingCanvas pages({11520, 15120}, platform::Surface::preview);
    texts.PrintSupplement = supplement;
    // Holds for refusals too: the answer is true exactly when the pages were finished.
    EXPECT_EQ(output.VPrintCalc(pages, {}, texts), pages.finished);
    return pages;
}

bool has(const RecordingCanvas& pages, const char* words) {
    return linesOf(pages).find(words) != std::string::npos;
}

class Report : public SheetTest {
protected:
    void designJoist(float span) {
        geometry.Span(1, span);
        useJoist(floorJoist, 40, 15);
        output.DoDesign();
        // Stands in for printing a sheet first; without it VPrintCalc would refuse the report.
        output.noteShownProduct();
    }
};

TEST_F(Report, IsThePaperSheetWithSupportsPathAndASupplementOnRequest) {
    designJoist(15);
    const RecordingCanvas brief = reportOf(output, joistReport);
    for (const char* words :
         {"1 Wall (Flush bearing),  2 Steel (Bottom bearing)", "File: /jobs/Mill.qzd", "400 (100)"})
        EXPECT_TRUE(has(brief, words)) << words << " in " << linesOf(brief);
    // These words come from the results table, which a report contains only when the supplement is
    // asked for.
    EXPECT_FALSE(has(brief, "Deflections|Down"));
    EXPECT_TRUE(has(reportOf(output, joistReport, true), "Deflections|Down"));
    EXPECT_FALSE(has(printed(), "File:"));
    // An empty left bearing must leave no empty brackets behind the first support.
    EXPECT_TRUE(has(reportOf(output, {"", "", "Bottom", "Wall|Steel"}), "1 Wall,  2 Steel (Bottom bearing)"))
        << "at an overhang";
}

TEST_F(Report, AsksNothingAndKeepsTheWarningsOfAFailingMember) {
    designJoist(30);
    // An answer is ready in case a question comes, but the report must print its warning without
    // asking one.
    host.answers = {platform::answerYes};
    EXPECT_TRUE(has(reportOf(output, joistReport), services.texts[textDoNotUse].c_str()));
    EXPECT_TRUE(host.asked.empty());
}

TEST_F(Report, IsRefusedForAProductThatNoSheetHasShown) {
    geometry.Span(1, 15);
    useJoist(floorJoist, 40, 15);
    // The product is deliberately not noted as shown. The first report is refused before anything
    // is drawn; printing the sheet then clears the way for the second.
    output.DoDesign();
    EXPECT_TRUE(reportOf(output, joistReport).steps.empty());
    EXPECT_EQ(host.asked.at(0).text, "Please re-run the design before printing.");
    printed();
    EXPECT_TRUE(reportOf(output, joistReport).finished);
}

TEST_F(Report, ManyLoadsGoOnToFurtherPages) {
    // Seventy point loads from 1 to 7.9 feet, all within the 15 foot span and too many for one
    // page.
    for (int i = 0; i < 70; ++i)
        input.Loading.Append(
            {.TypeCode = "P", .StartingDL = 1, .StartLocation = 1 + i / 10.0f, .LoadDurationIndex = Floor});
    designJoist(15);
    const RecordingCanvas pages = reportOf(output, joistReport, true);
    EXPECT_TRUE(has(pages, "(Continued Next Page)"));
    // No step may end below the page, which shows that the breaks come early enough.
    for (const RecordingCanvas::Step& step : pages.steps) EXPECT_LE(step.to.y, pages.area().y) << step.words;
}

TEST_F(TrussSheetTest, ItsReportHasNoSupplement) {
    output.DoDesign();
    output.noteShownProduct();
    // The supplement is requested here, and the truss report still has to leave it out.
    const RecordingCanvas pages = reportOf(output, {"Mill.qzd", "Top Chord", "Top Chord", "Wall|Wall"}, true);
    EXPECT_TRUE(has(pages, "1 Wall (Top Chord bearing)"));
    EXPECT_FALSE(has(pages, "Deflections|Down"));
}

}  // namespace
}  // namespace selvara
