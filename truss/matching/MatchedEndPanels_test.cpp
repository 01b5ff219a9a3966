/*
 * Checks the end panels against small layouts whose lengths can be added up by hand. layoutOf
 * builds the two chords of the other truss point by point and has MarkMatchedPanels find the zone
 * that is carried over. The fixture's match() then sets the mode, the span and the panel limits,
 * and a test changes the pass or the span and asks `ends` again. The chords are level, so lengths
 * along them and horizontal runs are the same.
 */
#include "MatchedEndPanels.h"

#include <gtest/gtest.h>

#include "MatchedLayout.h"
#include "MatchedPanelLists.h"
#include "platform/Error.h"

namespace trelvapi {
namespace {

using Lengths = std::vector<double>;

// Each point carries the length of the panel that leads to it from the left, so the first one has
// none.
PanelPoints levelChord(double startX, const Lengths& panels) {
    PanelPoints points{{.x = startX, .WebTarget = {}, .CentrePinMark = {}}};
    for (double length : panels) {
        FixedLayoutPoint point = points[points.last()];
        point.PanelLength = length;
        point.x += length;
        point.DirectionCosine = 1;
        points.add(point);
    }
    return points;
}

// A layout that bears on its top chord, with the first pin at x 3. The panels are those between the pins.
MatchedLayout layoutOf(MatchingMode mode, Lengths top, Lengths bottom) {
    // A panel of 3 is put outside the pins at either end. Points count from 1, which makes the
    // left pin point 2 and the right one the last but one.
    for (Lengths* panels : {&top, &bottom}) {
        panels->insert(panels->begin(), 3);
        panels->push_back(3);
    }
    MatchedLayout layout;
    layout.MatchedPanels = {levelChord(0, top), levelChord(12, bottom)};
    PanelPoints& points = layout.MatchedPanels[Chord::top];
    const int rightPin = points.last() - 1;
    layout.BearingPins = {1, 0, rightPin - 1, 0};
    points[2].Kind = PanelPointKind::leftOnlyPin;
    points[2].WebTarget[End::right] = 2;
    points[rightPin].Kind = PanelPointKind::rightOnlyPin;
    points[rightPin].WebTarget[End::left] = rightPin - 1;
    // This comes last, as it reads the finished points and pins to set the boundaries and the main
    // panels.
    MarkMatchedPanels(layout, mode, {});
    return layout;
}

TEST(MatchedLayout, PinsBesideTheCentreOfAShortTrussStayPins) {
    // The zone starts at the bearing pin itself here. The pin must still be found at 3, and the
    // right one 72 further on.
    const MatchedLayout layout = layoutOf(MatchingMode::centrePanels, {24, 24, 24}, {24, 24, 24});
    EXPECT_EQ(zoneBoundary(layout, Chord::top, End::right), 2);
    EXPECT_EQ(MatchBearingPinX(layout, End::left), 3);
    EXPECT_EQ(MatchBearingPinX(layout, End::right), 75);
}

// The other truss has two end panels at the left and one at the right. Ours has 288 between its pins.
struct MatchedEnds : testing::Test {
    void match(MatchingMode mode) {
        input.Matching = mode;
        input.LeftEnd.IsTopChordBearing = input.RightEnd.IsTopChordBearing = true;
        layout = layoutOf(mode, {22, 26, 24, 24, 24, 24, 24, 24, 20}, {25, 25, 24, 24, 24, 24, 24, 22});
        chords.DesignSpan = 288;
        mesh.ends.MinimumEndPanelLength = {12, 12};
        mesh.ends.EndPanelLengthLimit = {24, 24};
        // One panel of length 0 gives each segment a template of a single panel, which the fits
        // then overwrite.
        for (Table<double>& panels : mesh.currentTemplate().TemplatePanelLengths) panels = {0};
    }
    const Table<double>& panels(Segment segment) {
        return mesh.currentTemplate().TemplatePanelLengths[segment];
    }

    MatchedLayout layout;
    MatchedPass pass;
    TrussInput input;
    ChordGeometry chords;
    PanelSizeLimits sizes;
    MeshRecords mesh;
    // This holds references to the members above, so it has to be declared after them, and it sees
    // each change that a test makes to them.
    const MatchedEndPanels ends{layout, pass, input, chords, sizes, mesh};
};

TEST_F(MatchedEnds, TheFreeEndTakesWhatTheMainPanelsLeave) {
    match(MatchingMode::leftEnd);
    ASSERT_EQ(MatchedZoneBoundaryX(layout, Chord::top, End::left), 75);
    // The panels 22, 26 and 24 are carried over, 72 in all, and 288 - 72 is 216.
    EXPECT_EQ(ends.FreeEndLength(Segment::topRight, 0), 216);
    EXPECT_EQ(ends.FreeEndLength(Segment::topRight, 5), 96);
    EXPECT_EQ(ends.FreeEndLength(Segment::topLeft, 5), 0);
    EXPECT_EQ(ends.MatchedPanelCount(Segment::topRight, CountLimit::fewest), 9);
    EXPECT_EQ(ends.MatchedPanelCount(Segment::topRight, CountLimit::most), 8);

    pass.PassCounters[Chord::top] = 8;
    // The room is exactly 24, the upper limit, which halving only approaches. After the 13th step
    // the gap is 12 / 8192, the first below the tolerance of 0.0015.
    EXPECT_EQ(ends.SolveEndPanelLength(Segment::topRight), 24 - 6.0 / 4096);
    pass.PassCounters[Chord::top] = 9;
    // Nine main panels use up the whole room, so the answer is the minimum of 12 less 2.
    EXPECT_EQ(ends.SolveEndPanelLength(Segment::topRight), 10);
    pass.PassCounters[Chord::top] = 7;
    // Seven leave 48, twice the longest panel.
    EXPECT_EQ(ends.SolveEndPanelLength(Segment::topRight), std::nullopt);
}

TEST_F(MatchedEnds, AreCarriedOverUpToTheFirstMainPanel) {
    match(MatchingMode::leftEnd);
    EXPECT_EQ(ends.CopyMatchedEndPanels(Segment::topLeft), 22);
    EXPECT_EQ(panels(Segment::topLeft), (Table<double>{22, 26, 24}));

    match(MatchingMode::rightEnd);
    EXPECT_EQ(ends.CopyMatchedEndPanels(Segment::bottomRight), 22);
    EXPECT_EQ(panels(Segment::bottomRight), (Table<double>{22, 24}));
    // From the right, 20 and 24 are carried over, and two main panels take 48.
    EXPECT_EQ(ends.FreeEndLength(Segment::topLeft, 2), 288 - 44 - 48);
}

TEST_F(MatchedEnds, ACentreKeepsItsDistanceFromTheLeftPin) {
    match(MatchingMode::centrePanels);
    EXPECT_EQ(ends.centrePanels(Chord::top), 2);
    // The left edge of the centre is at 99, which is 22 + 26 + 24 + 24 = 96 from the pin at 3. Its
    // two panels end at 144.
    EXPECT_EQ(ends.FreeEndLength(Segment::topLeft, 1), 96 - 24);
    EXPECT_EQ(ends.FreeEndLength(Segment::topRight, 1), 288 - 144 - 24);
}

TEST_F(MatchedEnds, ThePatternGivesTheOtherChordItsPanel) {
    match(MatchingMode::leftEnd);
    // The top chord now has 282 - 72 - 8 * 24 = 18 left at the right, which the first halving of
    // 12 to 24 hits exactly.
    chords.DesignSpan = 282;
    pass.PassCounters = {8, 7};
    EXPECT_EQ(ends.ListEndPatterns(), (std::vector{3, 4, 5}));
    // The right end of the bottom chord gets a main panel, then the 18 of the chord above it, then
    // the 22 copied at the left.
    for (const auto& [pattern, length] : {std::pair{3, 24.0}, {4, 18.0}, {5, 22.0}}) {
        pass.EndPatternCode = pattern;
        ASSERT_TRUE(ends.SetEndPanelLengths());
        EXPECT_EQ(panels(Segment::bottomRight)[1], length) << "pattern " << pattern;
    }
}

TEST_F(MatchedEnds, OnlyAMainPanelAtTheFreeEndIsTrimmed) {
    match(MatchingMode::leftEnd);
    mesh.currentTemplate().TemplatePanelLengths[Segment::bottomRight] = {24, 23.9};
    const auto trim = [&](End end, int panel, double correction) {
        mesh.webAngles.MatchAdjustment[end] = correction;
        return TemplatePanelTrim(input, mesh, end, panel, 24);
    };
    EXPECT_EQ(trim(End::right, 1, 0), 0);
    EXPECT_EQ(trim(End::right, 1, 2), 3);
    // The trim does not keep pace with the correction: four times as much brings it only from 3 to
    // 4.
    EXPECT_EQ(trim(End::right, 1, 8), 4);
    // This panel is 23.9 long, which is too far from 24 to count as a main panel.
    EXPECT_EQ(trim(End::right, 2, 8), 0);
    mesh.currentTemplate().TemplatePanelLengths[Segment::bottomLeft] = {24};
    EXPECT_EQ(trim(End::left, 1, 8), 0);
}

TEST(MainPanelsToMatch, AreTheFirstOfTheLongestRows) {
    const MatchedLayout layout =
        layoutOf(MatchingMode::leftEnd, {20, 20, 24, 24, 24, 22, 22, 22}, {20, 22, 24, 24, 23, 22, 22});
    // The top chord has three panels of 24 and three of 22, and the bottom chord two of each. The
    // row that comes first wins.
    EXPECT_EQ(layout.MatchedMainPanelLengths, (BySegment<double>{24, 24, 24, 24}));
    // On the top chord the 24s lie between points 4 and 7. Seen from the left the first one ends
    // at 5, and from the right at 6. On the bottom chord they lie between 4 and 6, so both bounds
    // are 5.
    EXPECT_EQ(layout.MatchedRunBounds, (BySegment<std::optional<int>>{5, 5, 6, 5}));

    // No two neighbouring panels are alike here, so there is no row to take a main panel from.
    EXPECT_THROW(layoutOf(MatchingMode::leftEnd, {20, 21, 22}, {20, 21}), platform::Error);
}

}  // namespace
}  // namespace trelvapi
