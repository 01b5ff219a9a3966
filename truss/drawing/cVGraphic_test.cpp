/*
 * Checks the preview graphic against a canvas that records its steps in twips. The page is 12240
 * by 15840 twips, that is 8.5 by 11 inches, and the fixture sets the scale to inches, so a world y
 * of 1 lies at 15840 - 1440 = 14400 on the page.
 */
#include "cVGraphic.h"

#include <gtest/gtest.h>

#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace trelvapi {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using platform::Surface;

struct PreviewGraphic : testing::Test {
    PreviewGraphic() { graphic.ScaleMode(DeviceUnit::inches); }

    std::pair<Point, Point> lastStep() const { return {page.steps.back().from, page.steps.back().to}; }
    static std::pair<Point, Point> between(Point from, Point to) { return {from, to}; }

    // The page must be declared before the graphic, which takes it in its constructor.
    RecordingCanvas page{{12240, 15840}, Surface::preview};
    cVGraphic graphic{page};
};

TEST_F(PreviewGraphic, KnowsInchesAndPointsAndTakesAllElseAsTwips) {
    // One page width in four units: 12240 twips are 8.5 inches of 1440 twips or 612 points of 20.
    // The last two units count as twips.
    const std::pair<DeviceUnit, float> widths[] = {
        {DeviceUnit::inches, 8.5},
        {DeviceUnit::points, 612},
        {DeviceUnit::pixels, 12240},
        {DeviceUnit::centimetres, 12240},
    };
    for (const auto& [unit, width] : widths) {
        graphic.ScaleMode(unit);
        EXPECT_EQ(graphic.X2(), width);
    }
}

TEST_F(PreviewGraphic, PlacesAreExactToTheTwip) {
    graphic.MoveTo(1, 1);
    graphic.LineTo(2, 1);
    EXPECT_EQ(lastStep(), between({1440, 14400}, {2880, 14400}));
    // The circle is recorded as the box around it: the centre (2880, 14400) less and plus a radius
    // of 720. The pen stays at the centre, where the next line starts.
    graphic.CircleTo(0.5);
    EXPECT_EQ(lastStep(), between({2160, 13680}, {3600, 15120}));
    // 2.005 inches are 2887.2 twips, placed at 2887; the height comes to 15840 - 1447.2 = 14392.8,
    // placed at 14393.
    graphic.LineTo(2.005f, 1.005f);  // less than half a pixel of a screen
    EXPECT_EQ(lastStep(), between({2880, 14400}, {2887, 14393}));
    // The unit handed in is ignored: the picture is 2 by 0.5 inches, so its top is at 15840 - 1.5
    // * 1440 = 13680.
    graphic.PaintPicture("logo.png", 1, 1, 2, 0.5, DeviceUnit::twips);
    EXPECT_EQ(lastStep(), between({1440, 13680}, {4320, 14400}));

    graphic.Text("12345");  // of 96 by 192 twips each
    EXPECT_FLOAT_EQ(graphic.TextWidth(), 480 / 1440.f);
    EXPECT_FLOAT_EQ(graphic.TextHeight(), 192 / 1440.f);
}

TEST_F(PreviewGraphic, AnInvertingPenDrawsPlainly) {
    graphic.DrawMode(MixMode::exclusiveOr);
    EXPECT_EQ(graphic.DrawMode(), MixMode::none);
    graphic.BoxTo(1, 1);
    EXPECT_EQ(page.steps.size(), 1u);
}

TEST_F(PreviewGraphic, DrawsOnPreviewsOnly) {
    RecordingCanvas printer{{12240, 15840}, Surface::printer};
    EXPECT_EQ(platform::errorOf([&] { graphic.Device(printer); }), -2147221403);
    // A refused canvas must leave the earlier one in use.
    EXPECT_EQ(&graphic.Device(), &page);
    EXPECT_EQ(graphicOn(page)->DrawMode(), MixMode::none);
    EXPECT_EQ(graphicOn(printer)->DrawMode(), MixMode::copy);
}

}  // namespace
}  // namespace trelvapi
