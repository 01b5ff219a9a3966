/*
 * Checks CGraphic, and the marks of Marks.h, by what arrives on a recording canvas. The fixture
 * gives each test a fresh canvas and a graphic on it; a test sets a scale, draws, and then reads
 * canvas.steps, which holds the strokes in drawing order, or the pen and brush that the canvas is
 * left with. Calls take world units with y upward, while the expected places are twips counted
 * down from the top left corner.
 */
#include "CGraphic.h"

#include <gtest/gtest.h>

#include <array>
#include <functional>

#include "Marks.h"
#include "platform/Error.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace trelvapi {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using platform::Surface;
using Step = RecordingCanvas::Step;

// The canvas takes its size and records its places in twips, 15 to a pixel here, so pixel(96, 96)
// is one inch, or 1440 twips, right and down.
Point pixel(int x, int y) {
    return {15.0 * x, 15.0 * y};
}

// The canvas stands above the graphic because members are built in this order and destroyed in
// reverse, and the graphic keeps a pointer to the canvas.
struct Graphic : testing::Test {
    RecordingCanvas canvas{pixel(768, 384)};  // 8 by 4 inches
    CGraphic graphic{canvas};
};

TEST_F(Graphic, EachScaleGivesItsWindow) {
    struct Case {
        const char* name;
        std::function<void()> scale;
        std::array<float, 4> window;  // left, bottom, right, top
    };
    // The window of 10 by 5 has the shape of the device, so ScaleUser adds nothing to it. The two
    // offsets then move every edge by 2.
    const auto shifted = [&] {
        graphic.ScaleUser(-2, -1, 8, 4);
        graphic.ScaleOffset(1, 1);
        graphic.ScaleOffset(1, 1);
    };
    // The rows share one graphic, so a scale must also undo the offsets of the row before. With 10
    // by 10, the 4 inches of height have to hold 10 units, and the 8 inches of width then hold 20.
    // The rectangle asks for a height of 3 but gets 5, with the spare part above, hence a top of
    // 4.
    const Case cases[] = {
        {"offsets add up", shifted, {0, 1, 10, 6}},
        {"a width alone", [&] { graphic.ScaleToFit(10, 0); }, {0, 0, 10, 5}},
        {"a height alone", [&] { graphic.ScaleToFit(0, 3); }, {0, 0, 6, 3}},
        {"the height binds", [&] { graphic.ScaleToFit(10, 10); }, {0, 0, 20, 10}},
        {"a rectangle", [&] { graphic.ScaleUser(-2, -1, 8, 2); }, {-2, -1, 8, 4}},
        {"points", [&] { graphic.ScaleMode(DeviceUnit::points); }, {0, 0, 576, 288}},
        {"feet", [&] { graphic.ScaleFeetPerInch(4); }, {0, 0, 32, 16}},
        {"metres", [&] { graphic.ScaleMetersPerCm(2); }, {0, 0, 40.64f, 20.32f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.scale();
        EXPECT_EQ((std::array{graphic.X1(), graphic.Y1(), graphic.X2(), graphic.Y2()}), c.window);
    }
}

TEST_F(Graphic, PointsLandOnTheNearestPixelWithHalvesToEven) {
    graphic.ScaleToFit(10, 0);
    // Ten units on 768 pixels make 76.8 pixels a unit: x is 192, and y is 384 - 76.8 = 307.2,
    // which goes to 307.
    graphic.PointAt(2.5, 1);
    // The window moves but the current point keeps its world place, so the line starts from (2.5,
    // 1) at 5 * 76.8 = 384 and 384 - 3.5 * 76.8 = 115.2.
    graphic.ScaleOffset(-2.5, -2.5);
    graphic.LineTo(0, 0);
    graphic.ScaleMode(DeviceUnit::pixels);
    // With a pixel as the unit, both corners fall on halves: 2.5 goes to 2 and 3.5 to 4, while
    // 383.5 goes to 384 and 382.5 to 382.
    graphic.MoveTo(2.5, 0.5);
    graphic.BoxTo(3.5, 1.5);
    ASSERT_EQ(canvas.steps.size(), 3u);
    EXPECT_EQ(canvas.steps[0].from, pixel(192, 307));
    EXPECT_EQ(canvas.steps[1].from, pixel(384, 115));
    EXPECT_EQ(canvas.steps[1].to, pixel(192, 192));
    EXPECT_EQ(canvas.steps[2].from, pixel(2, 384));
    EXPECT_EQ(canvas.steps[2].to, pixel(4, 382));
}

TEST_F(Graphic, APolygonBeginsAtTheCurrentPointAndLeavesIt) {
    graphic.ScaleMode(DeviceUnit::inches);
    graphic.PolyTo(1, 0);
    graphic.PolyTo(1, 1);
    graphic.PolyDraw();
    // The first call uses the corners up, so this one must add no step.
    graphic.PolyDraw();
    ASSERT_EQ(canvas.steps.size(), 1u);
    EXPECT_EQ(canvas.steps[0].corners, (std::vector{pixel(0, 384), pixel(96, 384), pixel(96, 288)}));
    EXPECT_EQ(graphic.X() + graphic.Y(), 0);
}

TEST_F(Graphic, TextsAreMeasuredInWorldUnitsAndHangFromTheCurrentPoint) {
    graphic.ScaleMode(DeviceUnit::inches);
    graphic.FontSize(12);
    graphic.Text("ten places");
    EXPECT_FLOAT_EQ(graphic.TextWidth(), 1);
    EXPECT_FLOAT_EQ(graphic.TextHeight(), 0.2f);
    // The window is 4 inches high, so y = 3 lies one inch, or 96 pixels, below the top.
    graphic.MoveTo(1, 3);
    graphic.TextPlot();
    EXPECT_EQ(canvas.steps.at(0).from, pixel(96, 96));
    EXPECT_EQ(canvas.steps.at(0).font, (platform::Font{"Courier New", 12}));
}

TEST_F(Graphic, ResetLeavesTheDeviceAlone) {
    graphic.ForeColor(green);
    graphic.FillStyle(Filling::solid);
    graphic.Reset();
    // The point still takes the device's green pen, while Paint uses the colour that Reset has set
    // back to black.
    graphic.PointAt(0, 0);
    graphic.Paint();
    EXPECT_EQ(canvas.steps.at(0).pen.colour, green);
    EXPECT_EQ(canvas.steps.at(1).pen.colour, black);  // the flood's border
}

TEST_F(Graphic, RotatesCounterClockwise) {
    graphic.RotationX(2);
    graphic.RotationY(3);
    graphic.RotationA(90);
    // From the pivot (2, 3) the point lies at (1, 2); a quarter turn makes that (-2, 1), which
    // gives (0, 4).
    EXPECT_NEAR(graphic.Rotate(3, 5).x, 0, 1e-6);
    EXPECT_NEAR(graphic.Rotate(3, 5).y, 4, 1e-6);
}

TEST_F(Graphic, TheRubberBandIsDrawnTwiceAtEachPlace) {
    graphic.ScaleMode(DeviceUnit::inches);
    // Begin draws a box, Continue draws it again to remove it and then draws the next one, and End
    // removes that. The corner given to SelectEnd is thus not drawn, but it counts for the sorted
    // result.
    graphic.SelectBegin(4, 3);
    graphic.SelectContinue(5, 1);
    graphic.SelectEnd(2, 1);
    ASSERT_EQ(canvas.steps.size(), 4u);
    for (const Step& step : canvas.steps) EXPECT_TRUE(step.pen.inverts);
    EXPECT_EQ(canvas.steps[0].to, canvas.steps[1].to);
    EXPECT_EQ(canvas.steps[2].to, canvas.steps[3].to);
    EXPECT_EQ(canvas.pen, platform::Pen{});
    EXPECT_EQ((std::array{graphic.SelectX1(), graphic.SelectY1(), graphic.SelectX2(), graphic.SelectY2()}),
              (std::array{2.f, 1.f, 4.f, 3.f}));
}

TEST_F(Graphic, APrinterIsNeitherClearedNorInverted) {
    RecordingCanvas printer({1440, 1440}, Surface::printer);
    graphic.Device(printer);
    graphic.LineTo(1, 1);
    graphic.Cls();
    graphic.SelectBegin(0, 0);
    // The one step is the line; neither Cls nor SelectBegin may add another.
    EXPECT_EQ(printer.steps.size(), 1u);
}

TEST_F(Graphic, RefusesWhatItCannotDrawOn) {
    RecordingCanvas preview({1440, 1440}, Surface::preview), flat({1440, 0});
    EXPECT_EQ(platform::errorOf([&] { graphic.Device(preview); }), -2147221403);
    // A refused device must leave the former one attached.
    EXPECT_EQ(&graphic.Device(), &canvas);
    EXPECT_EQ(platform::errorOf([&] { graphic.ScaleToFit(0, 0); }), -2147221402);
    EXPECT_EQ(platform::errorOf([&] { CGraphic(flat).ScaleToFit(1, 0); }), platform::errDivisionByZero);
    EXPECT_EQ(platform::errorOf([&] { CGraphic().Cls(); }), platform::errObjectNotSet);
}

TEST_F(Graphic, MarksHideWhatIsBeneathAndKeepThePen) {
    graphic.ScaleMode(DeviceUnit::pixels);
    graphic.BackColor(0xC0C0C0);
    DrawTriangleMark(graphic, 100, 384, 26, MarkFill::filled, green);
    DrawCircleMark(graphic, 100, 284, 10, MarkFill::hollow, green);
    // The tip is at the given point and the base 52 pixels, twice the given size, below it.
    EXPECT_EQ(canvas.steps.at(0).corners, (std::vector{pixel(100, 0), pixel(130, 52), pixel(70, 52)}));
    EXPECT_EQ(canvas.steps.at(0).brush, (platform::Brush{green, true}));
    EXPECT_EQ(canvas.steps.at(1).from, pixel(90, 90));
    // A hollow mark is filled with the background colour instead of being left open, so that it
    // covers what lies beneath.
    EXPECT_EQ(canvas.steps.at(1).brush, (platform::Brush{0xC0C0C0, true}));
    EXPECT_EQ(canvas.pen, platform::Pen{});
    EXPECT_EQ(canvas.brush, platform::Brush{});
}

}  // namespace
}  // namespace trelvapi
