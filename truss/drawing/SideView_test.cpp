/*
 * Tests the load pictures by what reaches the canvas, without comparing images. The fixture's
 * viewOf draws the bare truss on a recording canvas and notes how many steps that took. Each load
 * drawn later replaces the whole picture, so the steps past that count belong to the load.
 * expectLoad turns them back from twips into inches of the truss and compares their outer bounds
 * and their colour. Fields of the input must be set before viewOf, because the view copies the
 * input.
 */
#include "SideView.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <numbers>

#include "Marks.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/testing/EnteredTruss.h"

namespace trelvapi {
namespace {

using platform::RecordingCanvas;
using Step = RecordingCanvas::Step;
using enum LoadedChord;

struct Extent {
    double left, bottom, right, top;
};

// A truss 20 deep under 55 psf on the top chord and 10 on the bottom one, at 100 pixels to the inch.
struct LoadPictures : testing::Test {
    // Sets the spans and depths alone, so other fields that a test has filled in are kept. The end
    // depths of 16 and 24 average 20, which puts the top at 10.
    SideView viewOf(double span) {
        length = input.ReferenceSpan = input.RightEnd.TopChordEnd = input.RightEnd.BottomChordEnd = span;
        input.LeftEnd.TrussDepth = 16;
        input.RightEnd.TrussDepth = 24;
        // Loads are given per square inch, hence the 144. The blocks are 0.1 inch high for each
        // psf: 40 + 15 gives 5.5, from 10 to 15.5, and 10 gives 1, from -7.5 to -6.5.
        const AreaLoads loads{.TCLiveLoad = 40 / 144.0, .TCDeadLoad = 15 / 144.0, .BCDeadLoad = 10 / 144.0};
        SideView view(canvas, input, loads, truss.units, {.width = 400});
        view.DrawTrussSideView();
        trussSteps = canvas.steps.size();
        return view;
    }

    // An inch is 1500 twips. The middle of the picture, 200 inches across and 50 down, is the
    // middle of the truss. With a span of 360, x = 300000 twips gives 200 - 200 + 180 = 180.
    // Heights are turned round because the canvas counts downwards.
    WorldPoint inInches(platform::Point twips) const {
        return {float(twips.x / 1500 - 200 + length / 2), float(50 - twips.y / 1500)};
    }

    void expectLoad(const Extent& expected, Colour colour) const {
        // Starts inside out, so the first point sets all four sides, and a load that drew nothing
        // fails the comparison.
        Extent drawn{1e9, 1e9, -1e9, -1e9};
        for (std::size_t i = trussSteps; i < canvas.steps.size(); ++i) {
            const Step& step = canvas.steps[i];
            EXPECT_EQ(step.pen.colour, colour);
            // A step with corners counts by these, any other by its two ends.
            for (const auto point : step.corners.empty() ? std::vector{step.from, step.to} : step.corners) {
                const auto [x, y] = inInches(point);
                drawn = {std::min<double>(drawn.left, x), std::min<double>(drawn.bottom, y),
                         std::max<double>(drawn.right, x), std::max<double>(drawn.top, y)};
            }
        }
        // A pixel is 0.01 inch here, so the tolerance lets a side be off by one pixel and no more.
        EXPECT_NEAR(drawn.left, expected.left, 0.011);
        EXPECT_NEAR(drawn.bottom, expected.bottom, 0.011);
        EXPECT_NEAR(drawn.right, expected.right, 0.011);
        EXPECT_NEAR(drawn.top, expected.top, 0.011);
    }

    EnteredTruss truss;
    TrussInput input;
    RecordingCanvas canvas{{400 * 1500, 100 * 1500}};
    double length = 0;
    std::size_t trussSteps = 0;
};

// The chords' tops are at 10 and -7.5, those of their base loads at 15.5 and -6.5.
TEST_F(LoadPictures, EachLoadReplacesTheOneBefore) {
    // One view serves all cases, in this order. "0 draws nothing" expects the extent of
    // "replacing", which must stay just before it. Sizes are relative: the larger end value of a
    // linear load is drawn 14 high, so 60 reaches from 15.5 to 29.5, and a taper from 10 to -20
    // goes from 10 + 7 to 10 - 14.
    SideView view = viewOf(360);
    struct Case {
        const char* name;
        std::function<void()> draw;
        Extent extent;
        Colour colour = black;
    };
    // clang-format off
    const Case cases[] = {
        {"point",           [&] { view.DrawPointLoad(100, 500, top); },                     {97.306, 15.5, 102.694, 31.833}},
        {"uplift",          [&] { view.DrawPointLoad(100, -5, bottom); },                   {97.306, -22.833, 102.694, -6.5}, red},
        {"adding",          [&] { view.DrawLinearLoad(10, 50, 60, top, true); },            {10, 15.5, 50, 29.5}},
        {"replacing",       [&] { view.DrawLinearLoad(10, 50, 60, top, false); },           {10, 10, 50, 24}},
        {"0 draws nothing", [&] { view.DrawLinearLoad(0, 90, 0, top, false); },             {10, 10, 50, 24}},
        {"tapered",         [&] { view.DrawDistributedLoad(0, 90, 10, -20, top, false); },  {0, -4, 90, 17}, red},
        {"both chords",     [&] { view.DrawPartialLoad(5, 35, 9, both); },                  {5, -6.5, 35, 29.5}},
        {"given place",     [&] { view.DrawPartialLoad(5, 35, 9, both, {20, 2}); },         {5, 20, 35, 38}},
        {"angled",          [&] { view.DrawConcentratedLoad(50, 0, top, -std::numbers::pi / 2); }, {46, 10, 50, 22}},
        {"left header",     [&] { view.DrawHeaderLoad(End::left, 1, top); },                {-5, 10.5, 13, 13.5}},
        {"right header",    [&] { view.DrawHeaderLoad(End::right, -1, bottom); },           {347, -7, 365, -4}, red},
        {"wind screen",     [&] { view.DrawWindScreenLoad(80, true, 48, 36); },             {79, -10, 81, 24}},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.draw();
        expectLoad(c.extent, c.colour);
    }
}

// The extent of a taper is the same when its ends are swapped, so this looks at the first line
// drawn. It must end at x = 0 and height 10 + 14 * 10 / 20 = 17.
TEST_F(LoadPictures, ATaperedLoadBeginsWithItsStartValue) {
    viewOf(360).DrawDistributedLoad(0, 90, 10, 20, top, false);
    EXPECT_EQ(inInches(canvas.steps.at(trussSteps).to), (WorldPoint{0, 17}));
}

// The heights are divided by 360 / span: 3 for a span of 120. For 50 that would be 7.2, and the
// limit of 6 applies.
TEST_F(LoadPictures, AShortTrussIsDrawnFlatterByAtMostSix) {
    viewOf(120).DrawLinearLoad(0, 30, 60, top, true);
    expectLoad({0, 15.5 / 3, 30, 29.5 / 3}, black);
    viewOf(50).DrawLinearLoad(0, 30, 60, top, true);
    expectLoad({0, 15.5 / 6, 30, 29.5 / 6}, black);
}

// The left centre is half of the width of 4 from the grid line, at 2. On the right the offset of 1
// and the half width of 2 are divided by cos 60°, so 3 becomes 6 and the centre lies at 366. The
// first corner of a polygon is taken as the apex.
TEST_F(LoadPictures, SupportsStandAtTheirCentres) {
    input.LeftEnd.IsTopChordBearing = true;
    input.LeftEnd.SupportWidth = input.RightEnd.SupportWidth = 4;
    input.RightEnd.OffsetLocationIndex = SupportFace::inside;
    input.RightEnd.OffsetDistance = 1;
    input.RightEnd.SkewAngle = std::numbers::pi / 3;
    viewOf(360);
    std::vector<WorldPoint> apexes;
    for (const Step& step : canvas.steps)
        if (step.kind == Step::polygon) apexes.push_back(inInches(step.corners[0]));
    EXPECT_EQ(apexes, (std::vector<WorldPoint>{{2, 7.5}, {366, -12.5}}));
}

// Uses the input as it is constructed, because viewOf would give it a span.
TEST_F(LoadPictures, ATrussWithoutLengthIsRefused) {
    EXPECT_NE(platform::errorOf([&] { SideView(canvas, input, {}, truss.units); }), 0);
}

}  // namespace
}  // namespace trelvapi
