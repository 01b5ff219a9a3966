/*
 * Draws circles, triangles, squares and slanted outlines on a CGraphic by moving its pen from
 * corner to corner. The public functions that set a style hold a KeptStyle while they draw, and
 * the helpers change the pen and fill without restoring them, so a helper must be called under
 * one.
 */
#include "Marks.h"

#include <cmath>
#include <numbers>

namespace trelvapi {
namespace {

void takeColours(CGraphic& graphic, MarkFill fill, Colour colour) {
    graphic.ForeColor(colour);
    // Solid for a hollow mark as well: filled with the background colour, it covers what was drawn
    // before.
    graphic.FillStyle(Filling::solid);
    graphic.FillColor(fill == MarkFill::filled ? colour : graphic.BackColor());
}

void begin(CGraphic& graphic, const Stroke& stroke) {
    graphic.ForeColor(stroke.colour);
    graphic.DrawWidth(stroke.penWidth);
    graphic.MoveTo(stroke.x, stroke.y);
}

// Turns a place given along and across the base into world units, counted from the stroke's start
// and not from the pen. At an angle of 90 degrees, 10 along and 4 across lead to x - 4, y + 10. A
// hidden side still moves the pen, so the next one begins at the right corner.
void goTo(CGraphic& graphic, const Stroke& stroke, double along, double across, bool hidden = false) {
    const double cosine = std::cos(stroke.angle), sine = std::sin(stroke.angle);
    const double x = stroke.x + along * cosine - across * sine, y = stroke.y + along * sine + across * cosine;
    hidden ? graphic.MoveTo(x, y) : graphic.LineTo(x, y);
}

}  // namespace

void DrawCircleMark(CGraphic& graphic, double x, double y, double radius, MarkFill fill, Colour colour) {
    const KeptStyle kept(graphic);
    takeColours(graphic, fill, colour);
    graphic.MoveTo(x, y);
    graphic.CircleTo(radius);
}

void DrawTriangleMark(CGraphic& graphic, double x, double y, double size, MarkFill fill, Colour colour) {
    const KeptStyle kept(graphic);
    takeColours(graphic, fill, colour);
    // A size of 3 gives a height of 6 and half a base of 3.46. A negative size turns both signs,
    // which puts the triangle above its apex.
    const double height = 2 * size, halfBase = height / std::numbers::sqrt3;
    graphic.MoveTo(x, y);
    graphic.PolyTo(x + halfBase, y - height);
    graphic.PolyTo(x - halfBase, y - height);
    graphic.PolyDraw();
}

void DrawPinMark(CGraphic& graphic, MarkFill fill, double x, double y, Colour colour) {
    DrawCircleMark(graphic, x, y, fill == MarkFill::hollow ? 1 : 1.5, fill, colour);
}

void drawSquareMark(CGraphic& graphic, double x, double y, double halfSide, MarkFill fill, Colour colour) {
    const KeptStyle kept(graphic);
    takeColours(graphic, fill, colour);
    graphic.MoveTo(x - halfSide, y + halfSide);
    graphic.BoxTo(x + halfSide, y - halfSide);
}

void DrawLineAtAngle(CGraphic& graphic, double length, const Stroke& stroke) {
    const KeptStyle kept(graphic);
    begin(graphic, stroke);
    goTo(graphic, stroke, length, 0);
}

void DrawTrapezoid(CGraphic& graphic, double length, double startWidth, double endWidth, const Stroke& stroke,
                   HiddenSides hidden) {
    const KeptStyle kept(graphic);
    // The pen goes round by the start side, the far side, the end side and back along the base.
    // HiddenSides names them in another order.
    begin(graphic, stroke);
    goTo(graphic, stroke, 0, startWidth, hidden.start);
    goTo(graphic, stroke, length, endWidth, hidden.far);
    goTo(graphic, stroke, length, 0, hidden.end);
    goTo(graphic, stroke, 0, 0, hidden.base);
}

void DrawRectangle(CGraphic& graphic, double length, double width, const Stroke& stroke, HiddenSides hidden) {
    DrawTrapezoid(graphic, length, width, width, stroke, hidden);
}

}  // namespace trelvapi
