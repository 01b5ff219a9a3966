/*
 * Drives a RecordingCanvas through the public calls of Canvas and compares the current point and
 * the recorded steps with worked numbers. The tests lean on its plain metrics: at 10 points a
 * character is 120 twips wide, or 132 in bold, and a line is 240 high. Each test builds its own
 * canvas, so no state passes between them.
 */
#include <gtest/gtest.h>

#include "platform/testing/RecordingCanvas.h"

namespace platform {
namespace {

TEST(Canvas, DrawingMovesTheCurrentPoint) {
    RecordingCanvas canvas;
    canvas.font.size = 10;
    canvas.at = {100, 50};
    canvas.print("ab\u2022");  // three characters
    // The bullet is three bytes in UTF-8 but one character: 100 + 3 * 120 = 460.
    EXPECT_EQ(canvas.at, (Point{460, 50}));
    canvas.font.bold = true;
    canvas.print("c");
    EXPECT_EQ(canvas.at, (Point{592, 50}));
    canvas.font.size = 20;
    canvas.printLine();
    // Even an empty line has the height of the current font: 50 + 480 at 20 points.
    EXPECT_EQ(canvas.at, (Point{0, 530}));
    canvas.lineTo({300, 600});
    EXPECT_EQ(canvas.steps.back().from, (Point{0, 530}));
    EXPECT_EQ(canvas.at, (Point{300, 600}));
    canvas.box({10, 10}, {20, 30});
    EXPECT_EQ(canvas.at, (Point{20, 30}));
    canvas.newPage();
    EXPECT_EQ(canvas.at, (Point{0, 0}));
}

TEST(Canvas, ALineEndInATextLeadsToTheLeftEdge) {
    RecordingCanvas canvas;
    canvas.font.size = 10;
    canvas.at = {500, 100};
    // "\r\n" counts as one line end, so this is three lines: 5 * 120 wide and 3 * 240 high.
    EXPECT_EQ(canvas.extent("one\r\nthree\nsix"), (Point{600, 720}));
    canvas.print("one\r\nthree");
    EXPECT_EQ(canvas.steps.back().from, (Point{0, 340}));
    EXPECT_EQ(canvas.at, (Point{600, 340}));
}

TEST(Canvas, ALongTextGoesOnOnTheNextPage) {
    for (const Surface kind : {Surface::printer, Surface::picture}) {
        RecordingCanvas canvas({5000, 1000}, kind);
        canvas.font.size = 10;  // four lines of 240 fit
        for (const char* line : {"1", "2", "3", "4", "5"}) canvas.printLine(line);
        const bool isPrinter = kind == Surface::printer;
        // The fifth line would reach from 960 to 1200, past the height of 1000. Paper begins a new
        // page for it, which is the sixth step; a picture lets it run over the edge.
        EXPECT_EQ(canvas.steps.back().from, (Point{0, isPrinter ? 0.0 : 960.0}));
        EXPECT_EQ(canvas.steps.size(), isPrinter ? 6u : 5u);
    }
}

TEST(Canvas, MeasuresWithoutDrawing) {
    RecordingCanvas canvas({5000, 1000}, Surface::printer);
    canvas.at = {30, 700};
    const Font font = canvas.font;
    const Point end = canvas.measure([&] {
        canvas.font.size = 10;
        for (const char* line : {"1", "2", "3"}) canvas.printLine(line);
    });
    // 1420 lies below the page's end at 1000, as measuring breaks no page.
    EXPECT_EQ(end, (Point{0, 700 + 3 * 240}));
    EXPECT_EQ(canvas.at, (Point{30, 700}));
    EXPECT_EQ(canvas.font, font);
    EXPECT_TRUE(canvas.steps.empty());
    // Steps that throw must end the measuring too, or the next print would leave nothing behind.
    EXPECT_ANY_THROW(canvas.measure([] { throw 1; }));
    canvas.print("drawn");
    EXPECT_EQ(canvas.words(), "drawn\n");
}

TEST(Canvas, AFilledBoxKeepsPenAndBrush) {
    RecordingCanvas canvas;
    canvas.fill({0, 0}, {10, 20}, 0xFF);
    EXPECT_EQ(canvas.steps.back().pen, (Pen{0xFF}));
    EXPECT_EQ(canvas.steps.back().brush, (Brush{0xFF, true}));
    EXPECT_EQ(canvas.pen, Pen());
    EXPECT_EQ(canvas.brush, Brush());
    EXPECT_EQ(canvas.at, (Point{10, 20}));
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
