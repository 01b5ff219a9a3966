#include "Drawing.h"

#include <QFontDatabase>
#include <QFontMetricsF>
#include <QImage>
#include <QPainter>
#include <cmath>
#include <iostream>
#include <mutex>

#include "Error.h"
#include "QtText.h"

namespace platform {
namespace {

constexpr double dotLength = 45;  // of dotted lines, and of their gaps

QColor qtColour(std::int32_t colour) {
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
    made.setPixelSize(std::lround(font.size * twipsPerPoint));
    made.setHintingPreference(QFont::PreferNoHinting);
    made.setKerning(false);  // a text is as wide as its parts
    made.setBold(font.bold);
    made.setItalic(font.italic);
    made.setUnderline(font.underline);
    return made;
}

QPen qtPen(const Pen& pen, double pixel) {
    QPen made(qtColour(pen.colour), pen.width * pixel, Qt::SolidLine, Qt::RoundCap, Qt::MiterJoin);
    if (pen.dotted) {
        made.setCapStyle(Qt::FlatCap);
        made.setDashPattern({dotLength / made.widthF(), dotLength / made.widthF()});
    }
    return made;
}

QBrush qtBrush(const Brush& brush) {
    return brush.solid ? QBrush(qtColour(brush.colour)) : QBrush();
}

QRectF between(Point a, Point b) {
    return QRectF(QPointF(a.x, a.y), QPointF(b.x, b.y)).normalized();
}

}  // namespace

void Drawing::add(QRectF place, std::function<void(QPainter&)> draw) {
    pages.back().push_back({place, std::move(draw)});
}

void Drawing::paint(const Page& page, QPainter& painter) {
    for (const Step& step : page) step.draw(painter);
}

void Drawing::beginPage() {
    throw Error(errInvalidArgument, "A picture has only one page.");
}

void Drawing::picture(const Path& file, Point topLeft) {
    const std::string content = readFile(file);
    QImage image;
    if (!image.loadFromData(QByteArray::fromStdString(content)))
        throw Error(errInvalidArgument, file.string() + " is no picture.");
    const double twipsPerMetre = twipsPerInch / 0.0254;
    const QRectF place(topLeft.x, topLeft.y, image.width() * twipsPerMetre / image.dotsPerMeterX(),
                       image.height() * twipsPerMetre / image.dotsPerMeterY());
    add(place, [=](QPainter& painter) {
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
    add({topLeft.x, topLeft.y, size.x, size.y},
        [=, words = qtText(text), face = qtFont(font), colour = qtColour(pen.colour)](QPainter& painter) {
            painter.setFont(face);
            painter.setPen(colour);
            painter.drawText(QPointF(topLeft.x, topLeft.y + QFontMetricsF(face).ascent()), words);
        });
}

// Level and upright edges stay sharp; others are smoothed.
template <class Draw>
void Drawing::drawShape(QRectF place, bool smooth, Draw draw) {
    add(place, [=, pen = qtPen(pen, dotSize), brush = qtBrush(brush)](QPainter& painter) {
        painter.setRenderHint(QPainter::Antialiasing, smooth);
        painter.setPen(pen);
        painter.setBrush(brush);
        draw(painter);
    });
}

void Drawing::drawLine(Point from, Point to) {
    const bool slanted = from.x != to.x && from.y != to.y;
    drawShape(between(from, to), slanted,
              [=](QPainter& painter) { painter.drawLine(QPointF(from.x, from.y), QPointF(to.x, to.y)); });
}

void Drawing::drawBox(Point corner, Point opposite) {
    const QRectF place = between(corner, opposite);
    drawShape(place, false, [=](QPainter& painter) { painter.drawRect(place); });
}

void Drawing::drawEllipse(Point corner, Point opposite) {
    const QRectF place = between(corner, opposite);
    drawShape(place, true, [=](QPainter& painter) { painter.drawEllipse(place); });
}

}  // namespace platform
