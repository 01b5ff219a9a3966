// The small symbols of the pictures, in world units. Each leaves the device's pen and fill as they were.
#pragma once
#include "CGraphic.h"

namespace trelvapi {

constexpr Colour black = 0, red = 0x0000FF, green = 0x00FF00, blue = 0xFF0000;

// A hollow mark hides what lies beneath it, too.
enum class MarkFill { hollow, filled };

void DrawCircleMark(CGraphic& graphic, double x, double y, double radius, MarkFill fill, Colour colour);

// Draws a triangle with equal sides that is twice the size high: below its apex, or above it for a negative
// size.
void DrawTriangleMark(CGraphic& graphic, double x, double y, double size, MarkFill fill, Colour colour);

// Draws a circle. The hollow one has a radius of 1, the filled one of 1.5.
void DrawPinMark(CGraphic& graphic, MarkFill fill, double x, double y, Colour colour);

void drawSquareMark(CGraphic& graphic, double x, double y, double halfSide, MarkFill fill, Colour colour);

// Where an outline begins, the direction of its base in radians, and its pen.
struct Stroke {
    double x = 0, y = 0;
    double angle = 0;
    Colour colour = black;
    int penWidth = 1;
};

struct HiddenSides {
    bool start = false, end = false, far = false, base = false;
};

void DrawLineAtAngle(CGraphic& graphic, double length, const Stroke& stroke);

// Draws a trapezoid whose widths lie to the left of its base: above one that runs to the right.
void DrawTrapezoid(CGraphic& graphic, double length, double startWidth, double endWidth, const Stroke& stroke,
                   HiddenSides hidden = {});
void DrawRectangle(CGraphic& graphic, double length, double width, const Stroke& stroke,
                   HiddenSides hidden = {});

}  // namespace trelvapi
