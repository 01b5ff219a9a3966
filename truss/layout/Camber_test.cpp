/*
 * Checks ApplyCamber on the hand-written Truss R, which has main panels of 24 on a span of 288.
 * Each test changes the shared inputs, applies a camber and reads what it left in the layout
 * records, in the request for the next mesh or in the feedback calls. A second call within a test
 * works on the records of the first.
 */
#include "Camber.h"

#include "LayoutTest.h"

namespace trelvapi {
namespace {

using Camber = LayoutTest;

// An arc of radius 14.5 / ratio rises 288^2 / (8 * radius) = 0.25 over the span.
constexpr double ratioOfAQuarterInch = 0.00034963;

// What the panels gain or lose, the end pieces give or take. Eleven bottom panels lose 24 *
// 0.00034963 = 0.0084 each, so each end piece of 9 grows by half of the sum, 0.0462. With mixed
// bearings both chords change at half the ratio, and one end piece of each takes it all.
TEST_F(Camber, ChangesTheChordsThatDoNotBear) {
    struct Case {
        BearingChords location;
        double ratio;
        const char *top, *bottom;
    };
    const Case cases[] = {
        {BearingChords::topTop, ratioOfAQuarterInch, "3 12x24* 3", "9.0462 11x23.9916* 9.0462"},
        {BearingChords::bottomBottom, ratioOfAQuarterInch, "2.9497 12x24.0084* 2.9497", "9 11x24* 9"},
        {BearingChords::topBottom, ratioOfAQuarterInch / 2, "3 12x24.0042* 2.9497", "9.0462 11x23.9958* 9"},
        {BearingChords::bottomTop, ratioOfAQuarterInch / 2, "2.9497 12x24.0042* 3", "9 11x23.9958* 9.0462"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(numberOf(c.location));
        input.BearingLocation = c.location;
        ASSERT_TRUE(ApplyCamber(context, 0.25));
        EXPECT_NEAR(layout.camber.CamberRatio, c.ratio, 1e-8);
        EXPECT_EQ(inWords(layout.groups.Cambered[Chord::top]), c.top);
        EXPECT_EQ(inWords(layout.groups.Cambered[Chord::bottom]), c.bottom);
        EXPECT_EQ(layout.camber.MainPanelLengths[Chord::bottom], (MainLengths{24, 24}));
        EXPECT_EQ(model, modelOfTrussR());
    }
}

// A rise of 3 over 288 comes to 72 / 864 = 0.0833.
TEST_F(Camber, BendingShortensTheReachOfTheChord) {
    ApplyCamber(context, 3);
    EXPECT_NEAR(layout.camber.CamberChordDifference, 8.0 * 3 * 3 / (3 * 288), 1e-5);
}

TEST_F(Camber, NoneLeavesTheLengthsAndNoModelLeavesAll) {
    // Leaves a ratio behind, which the camber of 0 has to clear.
    ApplyCamber(context, 0.25);
    EXPECT_TRUE(ApplyCamber(context, 0));
    EXPECT_EQ(layout.camber.CamberRatio, 0);
    EXPECT_EQ(layout.camber.CamberedMemberLengths, model.MemberLength);

    const LayoutRecords before = layout;
    model.NodeCount = 0;
    EXPECT_FALSE(ApplyCamber(context, 0.25));
    EXPECT_EQ(layout, before);
}

TEST_F(Camber, VerticalWebsShareTheGainOfTheTopChord) {
    const double gain = 288 * ratioOfAQuarterInch;
    const ByEnd<double>& shift = mesh.request.CamberEndShift;
    input.BearingLocation = BearingChords::bottomBottom;
    input.RightEnd.VerticalWeb = true;
    ApplyCamber(context, 0.25);
    EXPECT_EQ(shift[End::left], 0);
    EXPECT_NEAR(shift[End::right], gain, 1e-5);

    input.LeftEnd.VerticalWeb = true;
    ApplyCamber(context, 0.25);
    // The shift is still compared with half the first gain, 0.0503, to within 0.00001, so
    // rewriting it would fail.
    ApplyCamber(context, 0.254);  // 0.0008 more at each end: as good as settled
    for (End end : bothEnds) EXPECT_NEAR(shift[end], gain / 2, 1e-5);
}

TEST_F(Camber, TheUsersOwnLayoutIsToldBothLengths) {
    std::vector<double> atNode14;
    const auto feedback = [&](int node, double length, double, PanelLengths kind) {
        if (node == 14) atNode14.push_back(platform::roundEven(length, 4));
        // Refuses node 28 for the cambered length only. That costs two debug lines, while
        // ApplyCamber still answers true.
        return node != 28 || kind == PanelLengths::plain;
    };
    ApplyCamber(context, 0.25, feedback);
    EXPECT_TRUE(atNode14.empty());

    options.FixedLayoutRequested = true;
    EXPECT_TRUE(ApplyCamber(context, 0.25, feedback));
    EXPECT_EQ(atNode14, (std::vector{24.0, 23.9916}));
    EXPECT_EQ(model.MainPanelLength, 24);
    EXPECT_EQ(takeMessages(),
              "Debug: Problems with Fixed Panels Length Feedback, element 51\nDebug:Feedback to fixed panels "
              "is broken.\n");
}

}  // namespace
}  // namespace trelvapi
