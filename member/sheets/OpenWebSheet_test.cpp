/*
 * Checks the wording of open-web truss sheets by preparing a member in the fixture, printing its
 * sheet to a string and searching that for expected pieces. The tests cover the verdict, the
 * bracing sentence, the loads and reactions, and the point from which places are measured.
 * Geometry and loads are set before DoDesign, while results can still be changed between it and
 * the call to sheet. A bar in the expected text stands between columns.
 */
#include "SheetTest.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using OpenWebSheets = TrussSheetTest;

// The two limit cases close in on the threshold from both sides: 1.00499999 passes, while
// 1.004999996 is critical and prints as 100.5%. The second is still below 1.005 as a double, so a
// limit held in double precision would let it pass and break the case.
TEST_F(OpenWebSheets, TellWhetherTheTrussIsFeasible) {
    const std::string feasible = "This truss design is feasible.",
                      notFeasible = "This truss design is NOT feasible.",
                      use = "*** USE  16\" Vek-QW @ 16\" o.c. ***", forUse = "The products noted are",
                      overstressed = "*** OVERSTRESSED! DO NOT USE  16\" Vek-QW @ 16\" o.c. ***",
                      caution = "CAUTION: 16\" Vek-QW does not meet the chosen deflection limits.",
                      forInformation = "FOR INFORMATION ONLY - DO NOT USE",
                      tooFar = "• This design does not meet the chosen deflection criteria ";
    struct Case {
        const char* name;
        // A plain function pointer is enough because the lambdas capture nothing; one with a
        // capture would not convert.
        void (*change)(TrussResults&);
        // Each entry must stand at the start of a printed line, but it may be just the beginning
        // of that line.
        std::vector<std::string> lines;
        // This is searched for anywhere in the sheet. It must not be left empty, since an empty
        // string is found at once and the case would fail.
        std::string missing;
    };
    const Case cases[] = {
        {"passes", [](TrussResults&) {}, {use, feasible, forUse}, "critical component"},
        {"just below the limit",
         [](TrussResults& r) { r.output.CriticalComponentPercent = 1.00499999; },
         {feasible},
         "critical component"},
        {"at the limit, which is a single",
         [](TrussResults& r) { r.output.CriticalComponentPercent = 1.004999996; },
         {overstressed, "Design control at critical component = 100.5%", notFeasible},
         feasible},
        {"a component fails",
         [](TrussResults& r) {
             r.output.CriticalComponentPercent = 1.083;
             r.isOK = false;
         },
         {overstressed, "Design control at critical component = 108.3%", forInformation},
         feasible},
        {"deflects too far under total load, and other products may not",
         [](TrussResults& r) {
             // The caution prints neither feasibility sentence, and "easible" rules out both
             // whatever the case of their first letter.
             r.totalDeflection.Allowable = 0.4;
             r.designBest = true;
         },
         {caution, tooFar + "between its supports.", forInformation},
         "easible"},
        {"deflects too far",
         [](TrussResults& r) { r.liveDeflection.Allowable = 0.3; },
         {overstressed, tooFar + "between its supports.", notFeasible, forInformation},
         feasible},
        {"the tip of its overhang does",
         [](TrussResults& r) { r.tipDeflection.Allowable = 0.04; },
         {overstressed, tooFar + "at an overhang.", notFeasible, forInformation},
         "between"},
        {"cannot be built",
         [](TrussResults& r) {
             // The percentages stay good here, so the refusal has to come from the error control
             // and be printed along with its note.
             r.errorControl = 2;
             r.notes = "Geometric constraint";
         },
         {overstressed, "• Geometric constraint.", notFeasible},
         feasible},
        {"has depths out of range",
         [](TrussResults& r) { r.productName += "%e"; },
         {" 16\" Vek-QW design is feasible, but it cannot be designed in Selvara."},
         "***"},
        {"and cannot be built",
         [](TrussResults& r) {
             // The same marked name now meets an overstressed verdict, which swaps the sentence.
             // The spacing after it shows that the mark is replaced in place, and the missing
             // stars show that no call to use the product is added.
             r.productName += "%e";
             r.isOK = false;
         },
         {" 16\" Vek-QW design is not feasible due to geometric constraints. @ 16\" o.c."},
         "***"},
    };
    // The overhang is there for the case of the tip, which needs one to deflect. The other cases
    // share it.
    geometry.OHRight(2);
    output.DoDesign();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Each case starts from fresh results. Otherwise the changes would pile up: a failed isOK
        // would carry over, and a second "%e" would be added to the name.
        results = {};
        c.change(results);
        const std::string printed = sheet();
        // The added line break ties the match to the start of a line, so the same words further
        // along a line do not count.
        for (const std::string& line : c.lines)
            EXPECT_NE(printed.find("\n" + line), std::string::npos) << line << "\n" << printed;
        EXPECT_EQ(printed.find(c.missing), std::string::npos) << c.missing;
    }
}

TEST_F(OpenWebSheets, TellHowFarApartTheBottomEdgeMayBeBraced) {
    output.DoDesign();
    for (const auto& [spacing, words] :
         {std::pair{0.0, "Lateral support at bottom edge shall be per Vostrel"},
          {134.9,
           "support required at 134 inches on center along the compression zone of the bottom edge."}}) {
        // A spacing of zero brings the general sentence about the bottom edge, while 134.9 is cut
        // to 134 and not rounded to 135.
        results.output.BottomChordBraceSpacing = spacing;
        // The sentence is wrapped when printed, so the line breaks are removed to find words that
        // run over two lines.
        const std::string printed = platform::replaceAll(sheet(), "\n", "");
        EXPECT_NE(printed.find(words), std::string::npos) << printed;
    }
}

TEST_F(OpenWebSheets, ListLoadsAndReactions) {
    input.Loading.Append({.TypeCode = "P",
                          .StartingLL = 500,
                          .StartingDL = 100,
                          .StartLocation = 8,
                          .LoadDurationIndex = Floor});
    // The blank load is left out of the list but keeps its number, which is why P3 follows P1 in
    // the expected text.
    input.Loading.Append({.StartLocation = 2, .EndLocation = 6, .LoadDurationIndex = Floor});  // nothing
    // The live and dead parts cancel out, yet the load is still listed, with a total of 0 lb and
    // both parts shown.
    input.Loading.Append({.TypeCode = "P",
                          .StartingLL = -90,
                          .StartingDL = 90,
                          .StartLocation = 5,
                          .LoadDurationIndex = Wind});
    // Only the first support has uplift: -40.2 at a factor of 1.6 is printed as "-40 (160)", and
    // the second column stays out of the row.
    reactions.uplift = {{-40.2, 1.6f}, {}};
    output.DoDesign();
    const std::string printed = sheet();
    // Pieces that span several lines also check that those lines follow one another without a gap,
    // though the order of the pieces themselves is not checked.
    for (const char* line :
         {"\n2021 IBC ASD (US)|SECTION NUMBER:",
          "Application Load: |LL = 40 psf    DL = 15 psf    Partition = 15 psf  Duration = 100%\n"
          "Roaming Load: |DL = 250 lb anywhere on the top chord\n"
          " P1= 600 lb @ 8 ft         |LL = 500 lb    DL = 100 lb  Duration = 100%\n"
          " P3= 0 lb @ 5 ft           |LL = -90 lb    DL = 90 lb  Duration = 160%\n"
          " Loads W and P must stand on the top chord. Places are measured horizontally from the center of"
          " the left support.\nLOADS\n",
          "Live ( lb) (DOL%)|533 (100)|533 (100)\nDead ( lb)|160|160\nNet Uplift (DOL)|-40 (160)\n"
          "Left Support: Top B1\nRight Support: Top B1\n",
          "Pricing Load (plf) = 74\nPricing Index (plf) = 61\n"})
        EXPECT_NE(printed.find(line), std::string::npos) << line << "\n" << printed;
}

// A place on a clear truss counts the widths of its supports, and its loads need the top chord all along it.
TEST_F(OpenWebSheets, MeasureAClearTrussFromItsTip) {
    geometry.ClearSpan(true);
    geometry.OHLeft(2);
    // OverallLength is read after the clear span and the overhang are set, so the load runs to the
    // end of the finished member.
    input.Loading.Append({.StartingLL = 50,
                          .EndingLL = 50,
                          .EndLocation = geometry.OverallLength(),
                          .LoadDurationIndex = Floor});
    output.DoDesign();
    const std::string printed = sheet();
    EXPECT_NE(printed.find(
                  "\n Loads W and P must stand on the top chord. Places are measured horizontally from the "
                  "left end of the member.\n"),
              std::string::npos)
        << printed;
}

}  // namespace
}  // namespace selvara
