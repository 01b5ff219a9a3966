// How drawing moves the current point; the same on every surface.
#include "Canvas.h"

#include <algorithm>
#include <tuple>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

std::vector<std::string> linesOf(Text text) {
    return split(replaceAll(text, "\r\n", "\n"), "\n");
}

}  // namespace

// As wide as the widest line and as high as all lines together: 30 by 10 above 50 by 10 gives 50
// by 20.
Point Canvas::extent(Text text) const {
    Point size;
    for (const std::string& line : linesOf(text)) {
        const Point one = lineExtent(line);
        size = {std::max(size.x, one.x), size.y + one.y};
    }
    return size;
}

void Canvas::print(Text text) {
    bool isFirst = true;
    for (const std::string& line : linesOf(text)) {
        // Ends a line only before the next one, so that the point stays behind the last text and
        // another print goes on there.
        if (!isFirst) endLine();
        isFirst = false;
        if (line.empty()) continue;
        if (!measuring) drawText(at, line);
        at.x += lineExtent(line).x;
    }
}

void Canvas::printLine(Text text) {
    print(text);
    endLine();
}

void Canvas::endLine() {
    const double height = lineExtent({}).y;
    at = {0, at.y + height};
    // Breaks as soon as another line would not fit: with lines of 10 on an area of 100, y = 90
    // stays and 91 starts a page. Measuring goes on past the end, so that heights add up.
    if (!measuring && kind() != Surface::picture && at.y + height > area().y) newPage();
}

bool Canvas::drawsShapes() const {
    return !measuring && (!pen.inverts || kind() == Surface::picture);
}

void Canvas::line(Point from, Point to) {
    if (drawsShapes()) drawLine(from, to);
    // Moves even if nothing is drawn, so that measuring ends at the same point as drawing.
    at = to;
}

void Canvas::box(Point corner, Point opposite) {
    if (drawsShapes()) drawBox(corner, opposite);
    at = opposite;
}

void Canvas::fill(Point corner, Point opposite, std::int32_t colour) {
    const Pen penBefore = pen;
    const Brush brushBefore = brush;
    pen = {colour};
    brush = {colour, true};
    box(corner, opposite);
    pen = penBefore;
    brush = brushBefore;
}

void Canvas::ellipse(Point corner, Point opposite) {
    if (drawsShapes()) drawEllipse(corner, opposite);
}

void Canvas::polygon(const std::vector<Point>& corners) {
    if (drawsShapes() && corners.size() > 1) drawPolygon(corners);
}

void Canvas::dot(Point place) {
    if (drawsShapes()) drawDot(place);
}

void Canvas::floodFill(Point start, std::int32_t border) {
    if (kind() != Surface::picture) throw Error(errInvalidArgument, "Only a picture can be flooded.");
    if (drawsShapes() && brush.solid) drawFlood(start, border);
}

Point Canvas::measure(const std::function<void()>& steps) {
    const auto state = std::tuple{font, pen, brush, at};
    const auto restore = [&] {
        std::tie(font, pen, brush, at) = state;
        measuring = false;
    };
    measuring = true;
    try {
        steps();
    } catch (...) {
        // Without this a failing step would leave the canvas measuring, and later drawing would
        // not appear.
        restore();
        throw;
    }
    const Point end = at;
    restore();
    return end;
}

void Canvas::newPage() {
    beginPage();
    at = {};
}

void Canvas::clear() {
    clearPage();
    if (background != paperWhite) fill({}, area(), background);
    // Comes last, since fill has moved the point to the far corner.
    at = {};
}

}  // namespace platform
