/*
 * Checks the truss pictures through a canvas that records each drawing step with its points, pen
 * and brush. The tests find a member by its place among the steps: after a clear, the 51 members
 * come first in the order of their numbers, followed by the support marks. The analysis tests
 * share one model and run a real analysis under a load of their choice.
 */
#include "TrussPictures.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Marks.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/analysis/FrameAnalysis.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using Step = RecordingCanvas::Step;

TEST(TrussPictures, TheTrussStandsInTheMiddleWithItsMargin) {
    struct Case {
        const char* name;
        Point area;
        double left, top, right, bottom;
    };
    // In the second case the aspect is 10, so the depth needs (7.25 + 22.05) * 10 = 293 to each
    // side of the middle at 147, which gives -146 and 440.
    const Case cases[] = {
        {"the length binds", {6000, 3000}, -22.05, 77.275, 316.05, -91.775},
        {"the depth binds", {6000, 600}, -146, 22.05, 440, -36.55},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        RecordingCanvas canvas(c.area);
        CGraphic graphic(canvas);
        EXPECT_EQ(ScaleToTruss(graphic, modelOfTrussR(), {}), 294);
        EXPECT_NEAR(graphic.X1(), c.left, 0.001);
        EXPECT_NEAR(graphic.Y2(), c.top, 0.001);
        EXPECT_NEAR(graphic.X2(), c.right, 0.001);
        EXPECT_NEAR(graphic.Y1(), c.bottom, 0.001);
    }
}

TEST(TrussPictures, TheGeometryReplacesThePictureBefore) {
    // The width is the length of 294 with a margin of 22.05 at both ends, at 15 device units to
    // the pixel.
    RecordingCanvas canvas({15 * 338.1, 15 * 100});  // a pixel to the inch
    canvas.line({}, {});
    DrawTrussGeometry(canvas, modelOfTrussR(), {});
    EXPECT_EQ(std::ranges::count(canvas.steps, Step::line, &Step::kind), 51);
    // Had the line from before survived the clear, there would be one step more. Each of the two
    // supports adds a square and a circle.
    ASSERT_EQ(canvas.steps.size(), 51u + 2 * 2);
    const Step &firstWeb = canvas.steps[0], &leftSupport = canvas.steps[51];
    // The view reaches 50 above and below its middle at -7.25, so the top chord at 0 lies 42.75
    // below the upper edge, recorded as the whole pixel 43.
    EXPECT_EQ(firstWeb.from, (Point{15 * 25, 15 * 43}));
    EXPECT_EQ(firstWeb.to, (Point{15 * 37, 15 * 57}));
    EXPECT_EQ(leftSupport.from, (Point{15 * 22, 15 * 40}));
    EXPECT_EQ(leftSupport.brush, (platform::Brush{0x00FF00, true}));
    EXPECT_TRUE(canvas.finished);
}

TEST(TrussPictures, WithoutModelOrAreaThePictureStays) {
    // The second canvas has a width but no height, which is enough to leave it without a scale.
    RecordingCanvas canvas, flat({6000, 0});
    canvas.line({}, {});
    DrawTrussGeometry(canvas, {}, {});
    DrawTrussGeometry(flat, modelOfTrussR(), {});
    EXPECT_EQ(canvas.steps.size(), 1u);
    EXPECT_TRUE(flat.steps.empty());
}

// Holds the model, the canvas and an analysis under one downward load. The lines are told apart by
// pen colour: blue for compression or the bent shape, red for the highest energy.
class AnalysisPictures : public testing::Test {
protected:
    const TrussModel model = modelOfTrussR();
    RecordingCanvas canvas{{15 * 338.1, 15 * 100}};  // a pixel to the inch

    // The load stands on the middle pin of the top chord.
    AnalysisResults under(double load) const {
        MemberLoadTables loads;
        loads.MemberLoads.add(
            {.EndPos = 24, .TransverseLoad = -load, .LoadMember = 32, .LoadShape = Shape::atNode});
        loads.AddLoadCase(LoadClass::dead, 1, AnalysisType::wholeTruss);
        return RunAnalysis(model, {}, {}, {}, loads);
    }

    auto linesIn(Colour colour) const {
        return std::ranges::count_if(canvas.steps, [&](const Step& step) {
            return step.kind == Step::line && step.pen.colour == colour;
        });
    }
};

// The bottom chord carries PL/4h in its middle panel, and a sixth less in each further one.
TEST_F(AnalysisPictures, ShowTheForcesAndWhereMostEnergyIs) {
    const AnalysisResults results = under(1000);
    DrawAnalysisModel(canvas, model, {}, results);
    // Takes a member number, or any other step counted from 1, as the check after the second
    // drawing does.
    const auto penOf = [&](std::size_t member) {
        return std::pair(canvas.steps[member - 1].pen.colour, canvas.steps[member - 1].pen.width);
    };
    EXPECT_EQ(penOf(45), std::pair(black, 10));
    // Two panels from the middle the force is four sixths of the largest: 1 + 9 * 4 / 6 = 7.
    EXPECT_EQ(penOf(43), std::pair(black, 7));
    EXPECT_EQ(penOf(31), std::pair(blue, 9));
    // The marks follow the thick coloured members, so a default pen here shows that the style was
    // put back.
    EXPECT_EQ(canvas.steps.back().pen, platform::Pen{});
    EXPECT_TRUE(canvas.finished);

    const std::size_t drawn = canvas.steps.size();
    DrawHighEnergyMembers(canvas, model, {}, results);
    // Axial energy grows with the square of the force, so the next panel has about 25 / 36 = 0.69
    // of the most, below the limit of 0.9.
    ASSERT_EQ(canvas.steps.size(), drawn + 1);
    EXPECT_EQ(canvas.steps.back().from, canvas.steps[45 - 1].from);
    EXPECT_EQ(penOf(drawn + 1), std::pair(red, 3));
    EXPECT_EQ(canvas.pen, platform::Pen{});
}

TEST_F(AnalysisPictures, BendTheTrussByATwentiethOfItsLength) {
    std::vector<double> sags;
    double waited = 0;
    AnimateDeflectedShape(canvas, model, {}, under(1000), [&](double seconds) {
        // Exactly 51 blue lines at each pause show that the frame before was cleared.
        ASSERT_EQ(linesIn(blue), 51);
        const std::size_t firstBlue = canvas.steps.size() - 51;
        // Compares member 32 in the bent shape, drawn last, with the same member in the black
        // geometry, drawn first. Dividing by 15 turns device units into pixels, which are inches
        // here.
        sags.push_back((canvas.steps[firstBlue + 31].from.y - canvas.steps[31].from.y) / 15);
        waited += seconds;
    });
    ASSERT_EQ(sags.size(), 23u);
    // 22 frames of 0.01 and one rest of 0.35 make 0.57.
    EXPECT_NEAR(waited, 0.57, 1e-9);
    EXPECT_EQ(sags.front(), 0);
    // Index 11 is the long rest after frames 0 to 10. A twentieth of 294 is 14.7, and the
    // tolerance leaves room for whole pixels.
    EXPECT_NEAR(sags[11], 14.7, 1);
    EXPECT_TRUE(std::ranges::equal(sags.begin(), sags.end(), sags.rbegin(), sags.rend()));
}

TEST_F(AnalysisPictures, OfAnUnloadedTrussStandStill) {
    const AnalysisResults results = under(0);
    // Any call of pause fails the test, as a truss without deflection is drawn once and not
    // animated.
    AnimateDeflectedShape(canvas, model, {}, results, [](auto) { ADD_FAILURE(); });
    EXPECT_EQ(linesIn(black), 51);
    EXPECT_EQ(linesIn(blue), 0);

    DrawAnalysisModel(canvas, model, {}, results);
    EXPECT_EQ(canvas.steps.front().pen.width, 1);
    DrawHighEnergyMembers(canvas, model, {}, results);
    // With all energies at 0 the limit is 0 as well, so all 51 members count as highest.
    EXPECT_EQ(linesIn(red), 51);
}

}  // namespace
}  // namespace trelvapi
