/*
 * Draws a built layout on a recording canvas and checks the recorded steps. The fixture builds the
 * layout and applies a camber of 0 once for each test; a test then changes marks, mode or
 * reference and draws again.
 */
#include "LayoutComparison.h"

#include <algorithm>

#include "FixedLayoutTest.h"
#include "platform/testing/RecordingCanvas.h"

namespace trelvapi {
namespace {

using Step = platform::RecordingCanvas::Step;

struct Comparison : testing::Test, FixedTruss {
    Comparison() : FixedTruss(Fixture::trussR) {
        // Camber is applied before the points are copied, so the comparison holds the finished
        // points.
        EXPECT_TRUE(build(layoutOfTrussR()) && ApplyCamberToFixedLayout(context(), state, 0, 0));
        comparison.points = state.Points;
    }

    std::vector<Step> draw() {
        platform::RecordingCanvas canvas({20286, 6000});  // 60 twips an inch
        DrawLayoutComparison(canvas, model, records.input, comparison);
        EXPECT_TRUE(canvas.finished);
        return canvas.steps;
    }

    LayoutComparison comparison;
};

TEST_F(Comparison, ShowsTheMarkedRunSolidAndAllElseDotted) {
    comparison.points[Chord::top][3].Carried = CarriedOver::first;
    comparison.points[Chord::top][6].Carried = CarriedOver::last;
    const std::vector<Step> steps = draw();
    const auto lines = [&](platform::PenStyle style, std::int32_t colour) {
        return std::ranges::count_if(steps, [&](const Step& step) {
            return step.kind == Step::line && step.pen.style == style && step.pen.colour == colour;
        });
    };
    // The marks at 3 and 6 enclose three panels.
    EXPECT_EQ(lines(platform::PenStyle::solid, 0xFFFF00), 3);
    // The remaining panels and the webs are dotted, so the three lit panels come off the total of
    // 51 lines.
    EXPECT_EQ(lines(platform::PenStyle::dotted, 0), 14 + 13 + 24 - 3);
    EXPECT_EQ(std::ranges::count(steps, Step::ellipse, &Step::kind), 2);
}

TEST_F(Comparison, MovesALayoutThatIsMatchedAtItsRightEndToTheReference) {
    const double unmoved = draw().front().from.x;
    comparison.referenceX = 294 - 10;
    // A reference alone moves nothing while the mode is still independent.
    EXPECT_EQ(draw().front().from.x, unmoved);
    comparison.mode = MatchingMode::rightEnd;
    // Ten inches to the left are 600 twips; the tolerance of 15 is a quarter of an inch.
    EXPECT_NEAR(draw().front().from.x, unmoved - 10 * 60, 15);
}

}  // namespace
}  // namespace trelvapi
