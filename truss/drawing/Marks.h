// The small symbols of the pictures, in world units. Each leaves the device's pen and fill as they were.
#pragma once
#include "CGraphic.h"

namespace trelvapi {

constexpr Colour black = 0, red = 0x0000FF, green = 0x00FF00, blue = 0xFF0000;

// A hollow mark hides what lies beneath it, too.
enum class MarkFill { hollow, filled };

void DrawCircleMark(CGraphic& graphic, double x, double y, double radius, MarkFill fill, Colour colour);

// With equal sides, and twice the size high: below its apex, or above it for a negative size.
void DrawTriangleMark(CGraphic& graphic, double x, double y, double size, MarkFill fill, Colour colour);

void drawSquareMark(CGraphic& graphic, double x, double y, double halfSide, MarkFill fill, Colour colour);

}  // namespace trelvapi
