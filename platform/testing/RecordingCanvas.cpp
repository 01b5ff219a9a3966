// Keeps the drawing calls of a test.
#include "RecordingCanvas.h"

#include <algorithm>

#include "platform/Files.h"

namespace platform {

std::string RecordingCanvas::words() const {
    std::string all;
    // A picture keeps its file in the same field, so only the kind tells texts from paths.
    for (const Step& step : steps)
        if (step.kind == Step::text) all += step.words + "\n";
    return all;
}

// Counts characters and not bytes: in UTF-8 the bytes after a character's first have 10 as their
// top two bits. "né" is three bytes but two characters, so at size 10 it is 240 twips wide and 240
// high, or 264 wide in bold.
Point RecordingCanvas::lineExtent(Text line) const {
    const auto startsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };  // of UTF-8
    const auto characters = std::count_if(line.begin(), line.end(), startsCharacter);
    return {characters * font.size * (font.bold ? 13.2 : 12), font.size * 24};
}

void RecordingCanvas::picture(const Path& file, Point topLeft, std::optional<Point> size) {
    const Point end = size ? Point{topLeft.x + size->x, topLeft.y + size->y} : topLeft;
    steps.push_back({Step::picture, topLeft, end, file.string(), font, pen, brush});
}

void RecordingCanvas::beginPage() {
    steps.push_back({Step::newPage, {}, {}, {}, font, pen, brush});
}

// Takes back the steps since the last newPage but leaves that mark, so earlier pages stay; with no
// mark in the list, everything goes.
void RecordingCanvas::clearPage() {
    while (!steps.empty() && steps.back().kind != Step::newPage) steps.pop_back();
}

void RecordingCanvas::drawText(Point topLeft, Text line) {
    const Point size = lineExtent(line);
    const Point end = {topLeft.x + size.x, topLeft.y + size.y};
    steps.push_back({Step::text, topLeft, end, std::string(line), font, pen, brush});
}

void RecordingCanvas::drawLine(Point from, Point to) {
    steps.push_back({Step::line, from, to, {}, font, pen, brush});
}

void RecordingCanvas::drawBox(Point corner, Point opposite) {
    steps.push_back({Step::box, corner, opposite, {}, font, pen, brush});
}

void RecordingCanvas::drawEllipse(Point corner, Point opposite) {
    steps.push_back({Step::ellipse, corner, opposite, {}, font, pen, brush});
}

// Needs at least one corner, as front() and back() of an empty list are undefined. `from` and `to`
// are the first and last corner, not the bounds.
void RecordingCanvas::drawPolygon(const std::vector<Point>& corners) {
    steps.push_back({Step::polygon, corners.front(), corners.back(), {}, font, pen, brush, corners});
}

void RecordingCanvas::drawDot(Point place) {
    steps.push_back({Step::dot, place, place, {}, font, pen, brush});
}

// The border takes the place of the pen in use, which is not kept.
void RecordingCanvas::drawFlood(Point start, std::int32_t border) {
    steps.push_back({Step::flood, start, start, {}, font, {border}, brush});
}

}  // namespace platform
