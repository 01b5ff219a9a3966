#include "Marks.h"

#include <numbers>

namespace trelvapi {
namespace {

void takeColours(CGraphic& graphic, MarkFill fill, Colour colour) {
    graphic.ForeColor(colour);
    graphic.FillStyle(Filling::solid);
    graphic.FillColor(fill == MarkFill::filled ? colour : graphic.BackColor());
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
    const double height = 2 * size, halfBase = height / std::numbers::sqrt3;
    graphic.MoveTo(x, y);
    graphic.PolyTo(x + halfBase, y - height);
    graphic.PolyTo(x - halfBase, y - height);
    graphic.PolyDraw();
}

void drawSquareMark(CGraphic& graphic, double x, double y, double halfSide, MarkFill fill, Colour colour) {
    const KeptStyle kept(graphic);
    takeColours(graphic, fill, colour);
    graphic.MoveTo(x - halfSide, y + halfSide);
    graphic.BoxTo(x + halfSide, y - halfSide);
}

}  // namespace trelvapi
