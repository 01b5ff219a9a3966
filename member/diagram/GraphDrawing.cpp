// Keeps the texts of a drawing apart.
#include "GraphDrawing.h"

#include <algorithm>
#include <cmath>

namespace selvara {

using platform::Point;

namespace {

// The outermost cells take all that lies beyond them.
int cellOf(double twips) {
    // Example: 600 twips lie in cell 2, -50 in cell 0 and 70000 in cell 255. The bounds hold
    // before the cast, so the result is an index from 0 to 255.
    constexpr double cellSize = 256, lastCell = 255;
    return static_cast<int>(std::fmin(std::fmax(twips / cellSize, 0), lastCell));
}

// Stops at the first cell of a box for which the step answers false.
bool everyCell(Point topLeft, Point size, const auto& step) {
    // Both ends count, so a box that only reaches a cell's border is also entered there. Two boxes
    // that overlap therefore share at least one cell.
    for (int column = cellOf(topLeft.x); column <= cellOf(topLeft.x + size.x); ++column)
        for (int row = cellOf(topLeft.y); row <= cellOf(topLeft.y + size.y); ++row)
            if (!step(std::pair{column, row})) return false;
    return true;
}

}  // namespace

void GraphDrawing::shade(const std::vector<Point>& area) {
    constexpr std::int32_t paleBlue = 0xF8E9DB;
    if (!shaded) return;
    // Pen and brush are swapped for the polygon alone; the caller gets its own back below.
    const platform::Pen pen = std::exchange(canvas.pen, {.colour = paleBlue});
    const platform::Brush brush = std::exchange(canvas.brush, {paleBlue, true});
    canvas.polygon(area);
    canvas.pen = pen;
    canvas.brush = brush;
}

bool GraphDrawing::isFree(Point place, Point size) const {
    const auto overlaps = [&](const Box& box) {
        // The comparisons are strict: boxes that only share an edge don't overlap, so lines of
        // text can stand directly below each other.
        return place.x < box.topLeft.x + box.size.x && box.topLeft.x < place.x + size.x &&
               place.y < box.topLeft.y + box.size.y && box.topLeft.y < place.y + size.y;
    };
    return everyCell(place, size, [&](std::pair<int, int> cell) {
        const auto boxes = taken.find(cell);
        return boxes == taken.end() || std::ranges::none_of(boxes->second, overlaps);
    });
}

void GraphDrawing::keepFree(Point topLeft, Point size) {
    everyCell(topLeft, size, [&](std::pair<int, int> cell) {
        taken[cell].push_back({topLeft, size});
        return true;
    });
}

// The box is reserved only when the text is printed, so a caller can try one place after another.
// The pen stays black afterwards.
bool GraphDrawing::write(platform::Text text, Point place) {
    const Point size = canvas.extent(text);
    if (!isFree(place, size)) return false;
    keepFree(place, size);
    canvas.pen.colour = black;
    canvas.at = place;
    canvas.print(text);
    return true;
}

}  // namespace selvara
