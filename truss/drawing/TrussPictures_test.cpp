#include "TrussPictures.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "HandModel.h"
#include "RecordingCanvas.h"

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
    const Case cases[] = {
        {"the length binds", {6000, 3000}, -22.05, 77.275, 316.05, -91.775},
        {"the depth binds",  {6000, 600},  -146,   22.05,  440,    -36.55 },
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
    RecordingCanvas canvas({15 * 338.1, 15 * 100});  // a pixel to the inch
    canvas.line({}, {});
    DrawTrussGeometry(canvas, modelOfTrussR(), {});
    EXPECT_EQ(std::ranges::count(canvas.steps, Step::line, &Step::kind), 51);
    ASSERT_EQ(canvas.steps.size(), 51u + 2 * 2);
    const Step &firstWeb = canvas.steps[0], &leftSupport = canvas.steps[51];
    EXPECT_EQ(firstWeb.from, (Point{15 * 25, 15 * 43}));
    EXPECT_EQ(firstWeb.to, (Point{15 * 37, 15 * 57}));
    EXPECT_EQ(leftSupport.from, (Point{15 * 22, 15 * 40}));
    EXPECT_EQ(leftSupport.brush, (platform::Brush{0x00FF00, true}));
    EXPECT_TRUE(canvas.finished);
}

TEST(TrussPictures, WithoutModelOrAreaThePictureStays) {
    RecordingCanvas canvas, flat({6000, 0});
    canvas.line({}, {});
    DrawTrussGeometry(canvas, {}, {});
    DrawTrussGeometry(flat, modelOfTrussR(), {});
    EXPECT_EQ(canvas.steps.size(), 1u);
    EXPECT_TRUE(flat.steps.empty());
}

}  // namespace
}  // namespace trelvapi
