/*
 * Records drawing calls as closures that count in twips, and replays them through a painter scaled
 * to the target. Each closure holds the pen, brush or font as it was at the call, so later changes
 * to these leave earlier steps alone. Steps join the last page, and image() replays that page in
 * order on white. A flood depends on pixels, so it first renders the steps so far and then records
 * its result as one more picture.
 */
#include "Drawing.h"

#include <QFontDatabase>
#include <QFontMetricsF>
#include <QImage>
#include <QPainter>
#include <cmath>
#include <iostream>
#include <mutex>

#include "QtText.h"
#include "platform/Error.h"
#include "platform/Files.h"

namespace platform {
namespace {

constexpr double dotLength = 45;  // of dotted lines, and of the gaps of all broken ones
constexpr double dashLength = 180;

QColor qtColour(std::int32_t colour) {
    // The lowest byte is red: 255 gives pure red and 255 << 16 pure blue. Bits above the third
    // byte are ignored.
    return {colour & 255, colour >> 8 & 255, colour >> 16 & 255};
}

// Other fonts have other widths than the sheets count on.
void tellMissingFont() {
    if (!QFontDatabase::hasFamily("Liberation Sans"))
        std::cerr << "The font Liberation Sans is missing, so printed texts may overlap or be cut off. "
                     "Install the package fonts-liberation.\n";
}

// The installed fonts with the same metrics as the ones that the system names.
QFont qtFont(const Font& font) {
    static std::once_flag told;
    std::call_once(told, tellMissingFont);
    QFont made(font.name == "Courier New" ? "Liberation Mono" : "Liberation Sans");
    // One pixel of the font stands for one twip, and the painter's scale does the rest. A size of
    // 8.25 points gives 165.
    made.setPixelSize(std::lround(font.size * twipsPerPoint));
    made.setHintingPreference(QFont::PreferNoHinting);
    made.setKerning(false);  // a text is as wide as its parts
    made.setBold(font.bold);
    made.setItalic(font.italic);
    made.setUnderline(font.underline);
    return made;
}

// The lengths of strokes and gaps in turn; none for a solid line.
QList<qreal> strokesOf(PenStyle style) {
    switch (style) {
        case PenStyle::dashed:
            return {dashLength, dotLength};
        case PenStyle::dotted:
            return {dotLength, dotLength};
        case PenStyle::dashDot:
            return {dashLength, dotLength, dotLength, dotLength};
        case PenStyle::dashDotDot:
            return {dashLength, dotLength, dotLength, dotLength, dotLength, dotLength};
        default:
            return {};
    }
}

QPen qtPen(const Pen& pen, double pixel) {
    if (pen.style == PenStyle::none) return Qt::NoPen;
    // The width counts dots, and pixel is the twips in one: at 96 dots per inch a width of 2
    // becomes 30.
    QPen made(qtColour(pen.colour), pen.width * pixel, Qt::SolidLine, Qt::RoundCap, Qt::MiterJoin);
    if (QList<qreal> strokes = strokesOf(pen.style); !strokes.empty()) {
        // Qt measures dash patterns in pen widths. For a pen of 30 twips, 180 and 45 become 6 and
        // 1.5, so the strokes keep their length whatever the width.
        for (qreal& length : strokes) length /= made.widthF();
        // Round caps would lengthen each stroke by half the width at both ends and eat up the
        // gaps.
        made.setCapStyle(Qt::FlatCap);
        made.setDashPattern(strokes);
    }
    return made;
}

QBrush qtBrush(const Brush& brush) {
    return brush.solid ? QBrush(qtColour(brush.colour)) : QBrush();
}

QRectF between(Point a, Point b) {
    return QRectF(QPointF(a.x, a.y), QPointF(b.x, b.y)).normalized();
}

// The pixels that are reached from the start without a step on the border, in the colour; the rest is clear.
QImage flooded(const QImage& picture, QPoint start, QRgb border, QRgb colour) {
    QImage flood(picture.size(), QImage::Format_ARGB32);
    flood.fill(Qt::transparent);
    // A list of its own instead of recursion, so a large area can't exhaust the call stack.
    std::vector<QPoint> waiting{start};
    while (!waiting.empty()) {
        const QPoint place = waiting.back();
        waiting.pop_back();
        // The bounds come first, as neighbours may lie outside. A pixel that already has the
        // colour was visited, which ends the loop; this needs an opaque colour, since the flood
        // starts transparent. A start on the border floods nothing.
        if (!picture.valid(place) || picture.pixel(place) == border || flood.pixel(place) == colour) continue;
        flood.setPixel(place, colour);
        for (const QPoint step : {QPoint(1, 0), QPoint(-1, 0), QPoint(0, 1), QPoint(0, -1)})
            waiting.push_back(place + step);
    }
    return flood;
}

}  // namespace

void Drawing::add(QRectF place, Edges edges, std::function<void(QPainter&)> draw) {
    pages.back().push_back({place, edges, std::move(draw)});
}

void Drawing::paint(const Page& page, QPainter& painter, Edges edges) {
    for (const Step& step : page) {
        // Set anew for each step, so that none inherits the smoothing of the one before. A caller
        // that asks for sharp edges overrules the steps.
        painter.setRenderHint(QPainter::Antialiasing, edges == Edges::smooth && step.edges == Edges::smooth);
        step.draw(painter);
    }
}

QImage Drawing::image(Edges edges) const {
    // Rounded up to keep a dot that is partly covered: 1000 twips at 15 per dot make 67 pixels.
    QImage made(std::ceil(area().x / dotSize), std::ceil(area().y / dotSize), QImage::Format_RGB32);
    made.fill(Qt::white);
    QPainter painter(&made);
    painter.scale(1 / dotSize, 1 / dotSize);
    paint(pages.back(), painter, edges);
    painter.end();
    return made;
}

void Drawing::beginPage() {
    throw Error(errInvalidArgument, "A picture has only one page.");
}

void Drawing::picture(const Path& file, Point topLeft, std::optional<Point> size) {
    const std::string content = readFile(file);
    QImage image;
    if (!image.loadFromData(QByteArray::fromStdString(content)))
        throw Error(errInvalidArgument, file.string() + " is no picture.");
    const double twipsPerMetre = twipsPerInch / 0.0254;
    // Without a given size, the file's own resolution decides: 300 pixels at 96 per inch are about
    // 4500 twips wide.
    const Point shown = size.value_or(Point{image.width() * twipsPerMetre / image.dotsPerMeterX(),
                                            image.height() * twipsPerMetre / image.dotsPerMeterY()});
    const QRectF place(topLeft.x, topLeft.y, shown.x, shown.y);
    add(place, Edges::sharp, [=](QPainter& painter) {
        painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::LosslessImageRendering);
        painter.drawImage(place, image);
    });
}

Point Drawing::lineExtent(Text line) const {
    const QFontMetricsF metrics(qtFont(font));
    return {metrics.horizontalAdvance(qtText(line)), metrics.height()};
}

void Drawing::drawText(Point topLeft, Text text) {
    const Point size = lineExtent(text);
    add({topLeft.x, topLeft.y, size.x, size.y}, Edges::smooth,
        [=, words = qtText(text), face = qtFont(font), colour = qtColour(pen.colour)](QPainter& painter) {
            painter.setFont(face);
            painter.setPen(colour);
            // Qt places text by its baseline, so the ascent is added to the top.
            painter.drawText(QPointF(topLeft.x, topLeft.y + QFontMetricsF(face).ascent()), words);
        });
}

// Level and upright edges stay sharp; others are smoothed.
template <class Draw>
void Drawing::drawShape(QRectF place, Edges edges, Draw draw) {
    const bool inverts = pen.inverts;
    // Inverting twice must restore what was there, which blended edge pixels would prevent.
    add(place, inverts ? Edges::sharp : edges,
        [=, pen = qtPen(pen, dotSize), brush = qtBrush(brush)](QPainter& painter) {
            painter.setPen(pen);
            painter.setBrush(brush);
            if (inverts) painter.setCompositionMode(QPainter::RasterOp_SourceXorDestination);
            draw(painter);
            // Later steps, such as texts, set no mode themselves and would otherwise be inverted
            // too.
            if (inverts) painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        });
}

void Drawing::drawLine(Point from, Point to) {
    const bool slanted = from.x != to.x && from.y != to.y;
    drawShape(between(from, to), slanted ? Edges::smooth : Edges::sharp,
              [=](QPainter& painter) { painter.drawLine(QPointF(from.x, from.y), QPointF(to.x, to.y)); });
}

void Drawing::drawBox(Point corner, Point opposite) {
    const QRectF place = between(corner, opposite);
    drawShape(place, Edges::sharp, [=](QPainter& painter) { painter.drawRect(place); });
}

void Drawing::drawEllipse(Point corner, Point opposite) {
    const QRectF place = between(corner, opposite);
    drawShape(place, Edges::smooth, [=](QPainter& painter) { painter.drawEllipse(place); });
}

void Drawing::drawPolygon(const std::vector<Point>& corners) {
    QPolygonF outline;
    for (const Point corner : corners) outline << QPointF(corner.x, corner.y);
    drawShape(outline.boundingRect(), Edges::smooth,
              [=](QPainter& painter) { painter.drawPolygon(outline); });
}

void Drawing::drawDot(Point place) {
    const QRectF dot(place.x, place.y, dotSize, dotSize);
    // Filling uses neither pen nor brush, hence the colour of its own; drawShape still makes an
    // inverting pen invert the dot.
    drawShape(dot, Edges::sharp,
              [=, colour = qtColour(pen.colour)](QPainter& painter) { painter.fillRect(dot, colour); });
}

// Smoothed edges have no pixel in the border's colour, so the flood runs in a picture without them.
void Drawing::drawFlood(Point start, std::int32_t border) {
    // Rounding down keeps a start just left of or above the picture outside it: -5 twips become
    // pixel -1, not 0, and nothing is flooded.
    const QPoint first(std::floor(start.x / dotSize), std::floor(start.y / dotSize));
    const QImage flood =
        flooded(image(Edges::sharp), first, qtColour(border).rgb(), qtColour(brush.colour).rgb());
    // Covers the whole picture, so that each pixel lands where it was read; the clear ones leave
    // the drawing as it is.
    const QRectF place(0, 0, flood.width() * dotSize, flood.height() * dotSize);
    drawShape(place, Edges::sharp, [=](QPainter& painter) { painter.drawImage(place, flood); });
}

}  // namespace platform
