/*
 * Draws lines, filled shapes and texts through a CGraphic. Callers give places as for a left end;
 * line and fill send each x through worldX, which mirrors it for the right end, and leave y alone.
 * Both put the graphic's style back when they return.
 */
#include "DetailPen.h"

#include <span>

namespace trelvapi {

// Needs at least one point. The first one only places the pen.
void DetailPen::line(Points through, platform::PenStyle style) {
    const KeptStyle kept(graphic);
    graphic.DrawStyle(style);
    graphic.MoveTo(worldX(through.begin()->x), through.begin()->y);
    for (const auto [x, y] : std::span(through).subspan(1)) graphic.LineTo(worldX(x), y);
}

void DetailPen::fill(Points corners, Colour colour, platform::PenStyle outline) {
    const KeptStyle kept(graphic);
    graphic.DrawStyle(outline);
    graphic.FillStyle(Filling::solid);
    graphic.FillColor(colour);
    graphic.MoveTo(worldX(corners.begin()->x), corners.begin()->y);
    for (const auto [x, y] : std::span(corners).subspan(1)) graphic.PolyTo(worldX(x), y);
    graphic.PolyDraw();
}

void DetailPen::WhiteOutBox(float x1, float x2, float y1, float y2) {
    const KeptStyle kept(graphic);
    // The outline has to be white too, or a frame would stay visible around the cleared area.
    graphic.ForeColor(platform::paperWhite);
    fill({{x1, y1}, {x1, y2}, {x2, y2}, {x2, y1}}, platform::paperWhite);
}

CTextWin DetailPen::text(const std::string& words, std::optional<float> points) {
    CTextWin window(graphic);
    window.FontName("Arial");
    window.FontSize(points.value_or(layout.TextSizeBase + 1));
    window.FontBold(true);
    window.Border(false);
    window.Columns("L");
    window.AddLine({words});
    window.Refresh();
    return window;
}

}  // namespace trelvapi
