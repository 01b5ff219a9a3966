// The canvases that end up in a file.
#include "QtCanvas.h"

#include <QBuffer>
#include <QImage>

#include "PageDocument.h"
#include "platform/Error.h"

namespace platform {
namespace {

class PdfCanvas : public PageDocument {
public:
    PdfCanvas(const Path& file, Point page) : PageDocument(Surface::printer, page), file(file) {}

    void finish() override {
        // Must come first: the pages are completed before savePdf() writes them.
        PageDocument::finish();
        savePdf(file);
    }

private:
    const Path file;
};

class ImageCanvas : public Drawing {
public:
    ImageCanvas(const Path& file, Point size, double dotsPerInch)
        : Drawing(dotsPerInch), file(file), size(size) {}

    // Stays as given whatever the resolution, which only decides how many pixels the area gets.
    Point area() const override { return size; }

    void finish() override {
        // The PNG is made in memory first, so a failure to encode it does not touch the file.
        QBuffer content;
        if (!image().save(&content, "PNG"))
            throw Error(errPrinter, "The picture " + file.string() + " could not be made.");
        try {
            writeFile(file, Text(content.data().data(), content.size()));
        } catch (const Error& problem) {
            // Gives any failure to write the number of a printer error and keeps the cause in the
            // text. PdfCanvas lets the errors of savePdf() through as they are.
            throw Error(errPrinter, std::string("The picture could not be saved. ") + problem.what());
        }
    }

private:
    const Path file;
    const Point size;
};

}  // namespace

std::unique_ptr<Canvas> pdfCanvas(const Path& file, Point page) {
    return std::make_unique<PdfCanvas>(file, page);
}

std::unique_ptr<Canvas> imageCanvas(const Path& file, Point size, int pixelsPerInch) {
    return std::make_unique<ImageCanvas>(file, size, pixelsPerInch);
}

}  // namespace platform
