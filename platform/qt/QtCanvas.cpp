// Canvases on Qt. Each keeps its drawing as a list of steps in twips and paints it when it is finished, with
// fonts sized in twips: so widths and places don't depend on the device.
#include "QtCanvas.h"

#include <QBuffer>
#include <QFontDatabase>
#include <QFontMetricsF>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>
#include <algorithm>
#include <cmath>
#include <functional>
#include <iostream>
#include <mutex>
#include <vector>

#include "Error.h"

namespace platform {
namespace {

constexpr double twipsPerInch = 1440, twipsPerPoint = 20;
constexpr double printerDotsPerInch = 300;
constexpr double printerMargin = 360;  // printers leave a quarter inch free
constexpr double dotLength = 45;       // of dotted lines, and of their gaps

QString qtText(Text text) {
    return QString::fromUtf8(text.data(), text.size());
}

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

class QtCanvas : public Canvas {
public:
    QtCanvas(const Path& file, Point size, double dotsPerInch)
        : file(file), size(size), dotSize(twipsPerInch / dotsPerInch) {}

    Point area() const override { return size; }
    Point pixel() const override { return {dotSize, dotSize}; }

    void picture(const Path& source, Point topLeft) override {
        const std::string content = readFile(source);
        QImage image;
        if (!image.loadFromData(QByteArray::fromStdString(content)))
            throw Error(errInvalidArgument, source.string() + " is no picture.");
        const double twipsPerMetre = twipsPerInch / 0.0254;
        const QRectF place(topLeft.x, topLeft.y, image.width() * twipsPerMetre / image.dotsPerMeterX(),
                           image.height() * twipsPerMetre / image.dotsPerMeterY());
        pages.back().push_back([=](QPainter& painter) {
            painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::LosslessImageRendering);
            painter.drawImage(place, image);
        });
    }

protected:
    using Page = std::vector<std::function<void(QPainter&)>>;

    void clearPage() override { pages.back().clear(); }

    Point lineExtent(Text line) const override {
        const QFontMetricsF metrics(qtFont(font));
        return {metrics.horizontalAdvance(qtText(line)), metrics.height()};
    }

    void drawText(Point topLeft, Text text) override {
        pages.back().push_back(
            [=, words = qtText(text), face = qtFont(font), colour = qtColour(pen.colour)](QPainter& painter) {
                painter.setFont(face);
                painter.setPen(colour);
                painter.drawText(QPointF(topLeft.x, topLeft.y + QFontMetricsF(face).ascent()), words);
            });
    }

    void drawLine(Point from, Point to) override {
        const bool slanted = from.x != to.x && from.y != to.y;
        drawShape(slanted,
                  [=](QPainter& painter) { painter.drawLine(QPointF(from.x, from.y), QPointF(to.x, to.y)); });
    }

    void drawBox(Point corner, Point opposite) override {
        drawShape(false, [=](QPainter& painter) { painter.drawRect(between(corner, opposite)); });
    }

    void drawEllipse(Point corner, Point opposite) override {
        drawShape(true, [=](QPainter& painter) { painter.drawEllipse(between(corner, opposite)); });
    }

    void paint(const Page& page, QPainter& painter) const {
        for (const auto& step : page) step(painter);
    }

    // Replaces the file as a whole, or leaves it as it was.
    void save(const QByteArray& content) const {
        try {
            writeFile(file, Text(content.data(), content.size()));
        } catch (const std::exception& problem) {
            throw Error(errPrinter, std::string("The drawing could not be saved. ") + problem.what());
        }
    }

    const Path file;
    const Point size;
    const double dotSize;
    std::vector<Page> pages{1};

private:
    // Level and upright edges stay sharp; others are smoothed.
    template <class Draw>
    void drawShape(bool smooth, Draw draw) {
        pages.back().push_back([=, pen = qtPen(pen, dotSize), brush = qtBrush(brush)](QPainter& painter) {
            painter.setRenderHint(QPainter::Antialiasing, smooth);
            painter.setPen(pen);
            painter.setBrush(brush);
            draw(painter);
        });
    }
};

// The same drawing gives the same file, whenever it is made.
void blankCreationDate(QByteArray& pdf) {
    const auto start = pdf.indexOf("/CreationDate");
    if (start >= 0) std::fill(pdf.begin() + start, pdf.begin() + pdf.indexOf('\n', start), ' ');
}

class PdfCanvas : public QtCanvas {
public:
    PdfCanvas(const Path& file, Point page)
        : QtCanvas(file, {page.x - 2 * printerMargin, page.y - 2 * printerMargin}, printerDotsPerInch),
          paper(page) {}

    Surface kind() const override { return Surface::printer; }

    // What is drawn later goes to further pages of the same file, once finish() is called again.
    void finish() override {
        std::erase_if(pages, [](const Page& page) { return page.empty(); });

        QHashSeed::setDeterministicGlobalSeed();  // else the fonts stand in another order each time
        QBuffer content;
        content.open(QIODevice::WriteOnly);
        QPdfWriter writer(&content);
        writer.setResolution(twipsPerInch);
        writer.setPageSize(QPageSize(QSizeF(paper.x, paper.y) / twipsPerPoint, QPageSize::Point));
        const double margin = printerMargin / twipsPerPoint;
        writer.setPageMargins(QMarginsF(margin, margin, margin, margin), QPageLayout::Point);
        QPainter painter(&writer);
        for (const Page& page : pages) {
            if (&page != &pages.front()) writer.newPage();
            paint(page, painter);
        }
        painter.end();
        blankCreationDate(content.buffer());
        save(content.data());
        finished = pages.size();
        newPage();
    }

    void abort() override {
        pages.resize(finished);
        newPage();
    }

protected:
    void beginPage() override { pages.emplace_back(); }

private:
    const Point paper;
    std::size_t finished = 0;  // pages
};

class ImageCanvas : public QtCanvas {
public:
    using QtCanvas::QtCanvas;

    Surface kind() const override { return Surface::picture; }

    void finish() override {
        QImage image(std::ceil(size.x / dotSize), std::ceil(size.y / dotSize), QImage::Format_RGB32);
        image.fill(Qt::white);
        QPainter painter(&image);
        painter.scale(1 / dotSize, 1 / dotSize);
        paint(pages.back(), painter);
        painter.end();

        QBuffer content;
        if (!image.save(&content, "PNG"))
            throw Error(errPrinter, "The picture " + file.string() + " could not be made.");
        save(content.data());
    }

    void abort() override { clear(); }

protected:
    void beginPage() override { throw Error(errInvalidArgument, "A picture has only one page."); }
};

}  // namespace

std::unique_ptr<Canvas> pdfCanvas(const Path& file, Point page) {
    return std::make_unique<PdfCanvas>(file, page);
}

std::unique_ptr<Canvas> imageCanvas(const Path& file, Point size, int pixelsPerInch) {
    return std::make_unique<ImageCanvas>(file, size, pixelsPerInch);
}

}  // namespace platform
