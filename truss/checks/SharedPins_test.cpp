/*
 * Tests the pairing of webs and the choice of forked ends on one small truss of eight webs. The
 * fixture starts with series 1 and top chord bearing at both ends, already paired. The tests then
 * change the series, bearing, supports or tube and compare the answers. After a change of bearing,
 * positions() must be called to pair the webs again, even where its text is not used.
 */
#include "SharedPins.h"

#include <gtest/gtest.h>

#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

// Eight webs on the nodes 3 to 11, web i from node i + 2 to the next.
struct EightWebs {
    EightWebs() {
        input.Series = 1;
        input.BearingLocation = BearingChords::topTop;
        PairWebs(model, input, webs);
    }

    // One digit for each web from left to right, with 0 for a web that has no place.
    std::string positions() {
        PairWebs(model, input, webs);
        std::string text;
        for (const WebDesign& web : webs) text += std::to_string(web.PairPosition.value_or(0));
        return text;
    }

    TrussModel model = levelModel({0, 3, 27, 51, 75, 99, 102}, {6, 15, 39, 63, 87, 96});
    TrussInput input;
    Table<WebDesign> webs = Table<WebDesign>::withRows(8);
};

constexpr ByEnd<bool> neither{false, false}, start{true, false}, end{false, true}, both{true, true};

TEST(PairWebs, AlternatesFromBothSupports) {
    EightWebs truss;
    // The left side gives 2121 to webs 1 to 4 and the right side 2121 to webs 8 down to 5, so two
    // firsts meet in the middle.
    EXPECT_EQ(truss.positions(), "21211212");
    truss.input.BearingLocation = BearingChords::bottomTop;
    EXPECT_EQ(truss.positions(), "12121212");
    truss.input.BearingLocation = BearingChords::bottomBottom;
    EXPECT_EQ(truss.positions(), "12122121");

    // A cantilever of two webs, and a break between its two bearing pins
    truss.input.BearingLocation = BearingChords::topTop;
    truss.model.SupportNodes[End::left] = {5, 7};
    // Web 2 ends on pin 5, so web 3 is the first of the span. Both are second, web 1 gets the
    // opposite of web 2, and the middle moves to web 5.
    EXPECT_EQ(truss.positions(), "12212212");
}

TEST(WebEndNode, ForksWhatTheClipAsksFor) {
    EightWebs truss;
    const auto at = [&](int web, End webEnd, BearingClipRecord clip = {}) {
        return WebEndNode(truss.model, truss.input, truss.webs, web, webEnd, clip);
    };
    // Series 1 has no twin chords, so only the clip's style can ask for a fork here.
    EXPECT_EQ(at(1, End::left), std::nullopt);
    EXPECT_EQ(at(1, End::left, {.Style = ClipStyle::flush}), (ForkedEnds{1, both}));

    truss.input.Series = 2;
    EXPECT_EQ(at(1, End::left), (ForkedEnds{1, end}));
    EXPECT_EQ(at(8, End::right), (ForkedEnds{8, start}));
    // Web 4 touches no bearing pin.
    EXPECT_EQ(at(4, End::left), std::nullopt);

    truss.input.BearingLocation = BearingChords::bottomTop;
    truss.positions();
    // With bottom bearing web 1 is first and web 2 second, so the fork moves to web 2, at the same
    // pin.
    EXPECT_EQ(at(1, End::left), (ForkedEnds{2, start}));
    truss.input.LeftEnd.VerticalWeb = true;
    EXPECT_EQ(at(1, End::left), std::nullopt);
}

TEST(AdjacentEndWeb, ForksAThickTubeAtItsSecondPin) {
    EightWebs truss;
    WebMaterialRow tube;
    tube.Diameter = 1.125;
    tube.Gauge = 13;
    const auto at = [&](int web, End trussEnd, bool secondWeb = false) {
        return AdjacentEndWeb(truss.model, truss.input, truss.webs, web, trussEnd, tube, secondWeb);
    };
    EXPECT_EQ(at(1, End::left), (ForkedEnds{1, end}));
    EXPECT_EQ(at(8, End::right), (ForkedEnds{8, start}));
    EXPECT_EQ(at(0, End::left), (ForkedEnds{1, neither}));
    EXPECT_EQ(at(9, End::right), (ForkedEnds{8, neither}));

    // PairWebs does not fill EndSupport, so it is set by hand for web 2 to find its neighbour on
    // the support.
    truss.webs[1].EndSupport[End::left] = End::left;
    EXPECT_EQ(at(2, End::left), (ForkedEnds{2, neither}));
    EXPECT_EQ(at(2, End::left, true), (ForkedEnds{1, end}));

    truss.input.BearingLocation = BearingChords::bottomTop;
    truss.positions();
    EXPECT_EQ(at(1, End::left), (ForkedEnds{2, start}));
    // Asking about either web of the pair names the same fork.
    EXPECT_EQ(at(2, End::left, true), (ForkedEnds{2, start}));

    tube.Gauge = 16;
    // The diameter alone does not make the tube need a fork.
    EXPECT_EQ(at(1, End::left), (ForkedEnds{1, neither}));
    truss.input.LeftEnd.VerticalWeb = true;
    EXPECT_EQ(at(1, End::left), std::nullopt);
}

}  // namespace
}  // namespace trelvapi
