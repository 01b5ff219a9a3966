#include <gtest/gtest.h>

#include "RecordingCanvas.h"

namespace platform {
namespace {

TEST(Canvas, DrawingMovesTheCurrentPoint) {
    RecordingCanvas canvas;
    canvas.font.size = 10;
    canvas.at = {100, 50};
    canvas.print("ab\u2022");  // three characters
    EXPECT_EQ(canvas.at, (Point{460, 50}));
    canvas.font.bold = true;
    canvas.print("c");
    EXPECT_EQ(canvas.at, (Point{592, 50}));
    canvas.font.size = 20;
    canvas.printLine();
    EXPECT_EQ(canvas.at, (Point{0, 530}));
    canvas.lineTo({300, 600});
    EXPECT_EQ(canvas.steps.back().from, (Point{0, 530}));
    EXPECT_EQ(canvas.at, (Point{300, 600}));
    canvas.box({10, 10}, {20, 30});
    EXPECT_EQ(canvas.at, (Point{20, 30}));
    canvas.newPage();
    EXPECT_EQ(canvas.at, (Point{0, 0}));
}

TEST(Canvas, ClearTakesOnlyThisPageAway) {
    RecordingCanvas canvas;
    canvas.print("first");
    canvas.newPage();
    canvas.print("wrong");
    canvas.clear();
    canvas.print("second");
    EXPECT_EQ(canvas.words(), "first\nsecond\n");
    EXPECT_EQ(canvas.steps.back().from, (Point{0, 0}));
}

}  // namespace
}  // namespace platform
