// How drawing moves the current point; the same on every surface.
#include "Canvas.h"

#include <algorithm>

#include "Texts.h"

namespace platform {
namespace {

std::vector<std::string> linesOf(Text text) {
    return split(replaceAll(text, "\r\n", "\n"), "\n");
}

}  // namespace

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
        if (!isFirst) endLine();
        isFirst = false;
        if (line.empty()) continue;
        drawText(at, line);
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
    if (kind() == Surface::printer && at.y + height > area().y) newPage();
}

void Canvas::line(Point from, Point to) {
    drawLine(from, to);
    at = to;
}

void Canvas::box(Point corner, Point opposite) {
    drawBox(corner, opposite);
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
    drawEllipse(corner, opposite);
}

void Canvas::newPage() {
    beginPage();
    at = {};
}

void Canvas::clear() {
    clearPage();
    at = {};
}

}  // namespace platform
