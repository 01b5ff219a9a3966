// The canvases that end up in a file.
#include "QtCanvas.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>
#include <algorithm>
#include <cmath>

#include "Drawing.h"
#include "Error.h"

namespace platform {
namespace {

constexpr double printerDotsPerInch = 300;
constexpr double printerMargin = 360;  // printers leave a quarter inch free

class FileCanvas : public Drawing {
public:
    FileCanvas(const Path& file, Point size, double dotsPerInch)
        : Drawing(dotsPerInch), file(file), size(size) {}

    Point area() const override { return size; }

protected:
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
};

// The same drawing gives the same file, whenever it is made.
void blankCreationDate(QByteArray& pdf) {
    const auto start = pdf.indexOf("/CreationDate");
    if (start >= 0) std::fill(pdf.begin() + start, pdf.begin() + pdf.indexOf('\n', start), ' ');
}

class PdfCanvas : public FileCanvas {
public:
    PdfCanvas(const Path& file, Point page)
        : FileCanvas(file, {page.x - 2 * printerMargin, page.y - 2 * printerMargin}, printerDotsPerInch),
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

class ImageCanvas : public FileCanvas {
public:
    using FileCanvas::FileCanvas;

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
};

}  // namespace

std::unique_ptr<Canvas> pdfCanvas(const Path& file, Point page) {
    return std::make_unique<PdfCanvas>(file, page);
}

std::unique_ptr<Canvas> imageCanvas(const Path& file, Point size, int pixelsPerInch) {
    return std::make_unique<ImageCanvas>(file, size, pixelsPerInch);
}

}  // namespace platform
