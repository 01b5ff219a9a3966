// Draws the bars and the scale that show at a glance how good a member is.
#include <algorithm>

#include "SheetText.h"
#include "member/products/clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {

using platform::Canvas;
using platform::Point;
using platform::roundEven;

namespace {

// Red sits in the lowest byte and blue in the highest, the reverse of the usual web notation.
enum BarColour : std::int32_t { black = 0, red = 0x0000FF, green = 0x00FF00, white = 0xFFFFFF };

}  // namespace

// Draws beside the current line of text. The share is load over limit, so 1 means fully used.
void DrawRatingBar(Canvas& canvas, float share, double left) {
    constexpr double limitShare = 1.5, fullLength = 1000, frameLength = 668, gap = 165;  // twips
    const double lineTop = canvas.at.y;
    const double x = roundEven(left + gap), y = roundEven(lineTop + 15);
    // The length is capped at a share of 1.5, which is 1000 twips: 0.9 gives 600, and 2 gives the
    // same 1000 as 1.5.
    const double end = x + roundEven(std::min<double>(share, limitShare) / limitShare * fullLength);

    // A share equal to passLimit already fails. Only a passing bar has its unused rest painted
    // white.
    const bool fails = share >= passLimit;
    canvas.fill({x + 15, y + 15}, {end, y + 135}, fails ? red : green);
    if (!fails) canvas.fill({end, y + 15}, {x + frameLength, y + 135}, white);

    // The mark for a share of 1, at 1000 / 1.5 or about 667 twips, close to the end of the frame.
    const double limit = x + fullLength / limitShare;
    canvas.line({x, y}, {x, y + 150});
    canvas.line({limit, y}, {limit, y + 150});
    canvas.line({x, y}, {x + frameLength, y});
    canvas.line({x, y + 150}, {x + frameLength, y + 150});
    // Goes back to the top of the line, so that text can go on beside the bar.
    canvas.at.y = lineTop;
}

// Prints the rating as a number, then a scale from 0 to 10 with a pointer above it. The pointer is
// not held to the ends of the scale.
void PrintPerformanceRating(Canvas& canvas, float rating) {
    canvas.printLine();
    canvas.font.bold = true;
    canvas.printLine("Pavimo™ Rating:    " + platform::format(rating, "0.0"));
    canvas.font.bold = false;
    canvas.printLine();

    constexpr double left = 250, perPoint = 250;  // twips
    const double y = roundEven(canvas.at.y), top = y + 250, bottom = y + 400;
    // Uses the same origin and step as the scale below: a rating of 7.5 lies at 2125, between the
    // ticks for 7 at 2000 and 8 at 2250.
    const double marker = roundEven(rating * perPoint + left);
    // The pointer's tip ends 15 twips above the scale.
    const Point tip = {marker, y + 235};
    canvas.line({marker - 75, y + 60}, {marker + 75, y + 60});
    canvas.line(tip, {marker - 75, y + 60});
    canvas.line(tip, {marker + 75, y + 60});

    const double right = left + 10 * perPoint;
    for (double x = left; x <= right; x += perPoint) canvas.line({x, top}, {x, bottom});
    canvas.line({left, top}, {right, top});
    canvas.line({left, bottom}, {right + 15, bottom});

    // A wedge that shrinks with the rating; from 8 on the floor is a good one.
    const struct {
        int from, to;
        double height;
    } steps[] = {
        // clang-format off
        {0, 2, 150},
        {2, 3, 115},
        {3, 4, 100},
        {4, 5, 85 },
        {5, 6, 70 },
        {6, 7, 55 },
        {7, 8, 40 },
        // clang-format on
    };
    // Each step hangs from the top line and begins where the one before ended. The first is 150
    // high and fills the whole height of the scale.
    for (const auto& step : steps)
        canvas.fill({left + step.from * perPoint, top}, {left + step.to * perPoint, top + step.height},
                    black);
    canvas.at = {0, bottom + 60};
}

}  // namespace selvara
