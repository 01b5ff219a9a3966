// How drawing moves the current point; the same on every surface.
#include "Canvas.h"

namespace platform {

void Canvas::print(Text text) {
    if (text.empty()) return;
    drawText(at, text);
    at.x += extent(text).x;
}

void Canvas::printLine(Text text) {
    print(text);
    at = {0, at.y + extent(text).y};
}

void Canvas::line(Point from, Point to) {
    drawLine(from, to);
    at = to;
}

void Canvas::box(Point corner, Point opposite) {
    drawBox(corner, opposite);
    at = opposite;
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
