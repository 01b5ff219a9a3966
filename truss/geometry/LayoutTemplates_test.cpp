/*
 * Checks the reading of layout templates against a fixture database: how many rows serve each kind
 * of truss, how the formulas of a row turn into panel lengths, which free panels are listed, and
 * which rows are refused. A test sets up the input or rewrites one row, and then reads all
 * templates again.
 */
#include "MeshTest.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {
namespace {

struct Templates : MeshTest {
    LayoutTemplates read() { return ReadLayoutTemplates(services, input, properties); }

    // Rewrites the formulas of row 7 and reads everything again, so a damaged text throws from
    // here and not from the test that uses the result.
    LayoutTemplate withValues(const std::string& values) {
        host.change(patternsFile, "UPDATE Templates SET [Values] = '" + values + "' WHERE Number = 7");
        return read()[7];
    }
};

TEST_F(Templates, SteepMatchedAndSlopedDoubleChordTrussesGetAll) {
    EXPECT_EQ(read().TemplateCount(), 41);
    EXPECT_EQ(read()[41], LayoutTemplate{});

    input.Profile = TrussProfile::tapered;
    // The limit itself counts as a large slope: 26 in gives all 49, and 25.99 in gives 41 until
    // the double chord admits the rest.
    input.RightEnd.TrussDepth = 16 + 26;
    EXPECT_EQ(read().TemplateCount(), 49);
    input.RightEnd.TrussDepth = 16 + 25.99;
    EXPECT_EQ(read().TemplateCount(), 41);
    properties.Series.DoubleChord = true;
    EXPECT_EQ(read().TemplateCount(), 49);
    // With parallel chords the double chord no longer helps, though it is still set. Matching
    // alone brings the count back to 49.
    input.Profile = TrussProfile::parallel;
    EXPECT_EQ(read().TemplateCount(), 41);
    input.Matching = MatchingMode::rightEnd;
    EXPECT_EQ(read().TemplateCount(), 49);
}

TEST_F(Templates, MainPanelsAloneNeedThemForARidgePinOnly) {
    input.RestrictToUniformLayout = true;
    EXPECT_EQ(read().TemplateCount(), 1);
    input.FixedPin = true;
    EXPECT_EQ(read().TemplateCount(), 41);
}

TEST_F(Templates, FormulasAreWorkedOutInOneSweep) {
    // Each entry holds segment, panel, reference segment, reference panel and weight. Panel 1 of
    // the first segment is free and keeps 30. Panel 2 gets 0.5 * 30 + 0.25 * 20 = 20, and the
    // second segment doubles that to 40, so each formula sees the results before it.
    LayoutTemplate layout = withValues("x|1,1,0,0,0|1,2,1,1,0.5|1,2,0,0,0.25|2,1,1,2,2|3,1,0,0,0|3,1,0,0,-1");
    EXPECT_EQ(layout.panelCount(Chord::top), 3);
    TemplateOffset(layout, 20);
    EXPECT_EQ(layout.TemplatePanelLengths[Segment::topLeft], (Table<double>{30, 20}));
    EXPECT_EQ(layout.length(Segment::bottomLeft), 40);
    EXPECT_EQ(layout.length(Segment::topRight), 30);  // a result below 0 is not taken
}

TEST_F(Templates, ListsFourFreePanelsAtMost) {
    // Five panels are free. They are listed by segment and not in the order of the row, so the
    // entry for segment 4 is the one left out, though it comes first here.
    LayoutTemplate layout = withValues("|4,1,0,0,0|1,1,0,0,0|1,2,0,0,0|2,1,0,0,0|3,1,0,0,0");
    const Table<TemplatePanel> free = FindZeroOffsetPanels(layout, 20);
    ASSERT_EQ(free.size(), 4);
    EXPECT_EQ(free[4], (TemplatePanel{Segment::topRight, 1}));
}

TEST_F(Templates, DamagedRowIsRefusedByItsNumber) {
    // In turn: a segment too high and too low, a panel too high and too low, a reference with a
    // bad segment and a bad panel, a missing field, and a weight that is no number.
    for (const char* entry : {"5,1,0,0,0", "0,1,0,0,0", "1,11,0,0,0", "1,0,0,0,0", "1,1,5,1,1", "1,1,1,11,1",
                              "1,1,0,0", "1,1,0,0,x"}) {
        try {
            withValues(std::string("|") + entry);
            ADD_FAILURE() << entry;
        } catch (const platform::Error& error) {
            EXPECT_EQ(error.what(), "Template 7 of PATTERNS.MDB has a panel that cannot be read: \"" +
                                        std::string(entry) + "\".");
        }
    }
}

}  // namespace
}  // namespace trelvapi
