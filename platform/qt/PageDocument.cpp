/*
 * Keeps drawn pages in memory and replays them on a printer, into a PDF or in a scrolling preview.
 * Drawing adds to the open pages; finish() moves the count of finished ones forward and abort()
 * cuts back to it, and the outputs go by that count alone. Each output scales its painter to twips
 * and then calls paintPage(), which adds the margin. The PDF is made in memory by the same
 * printOn() that serves printers, and is written to disk only when complete. The preview refers to
 * the document without owning it, so the document must outlive it.
 */
#include "PageDocument.h"

#include <QBuffer>
#include <QPaintEvent>
#include <QPainter>
#include <QPdfWriter>
#include <algorithm>

#include "platform/Error.h"
#include "platform/Files.h"

namespace platform {
namespace {

constexpr double printerDotsPerInch = 300;

// The same drawing gives the same file, whenever it is made. So the lines go that hold its time and, since
// Qt 6.8, a number of its own.
void blankOrigin(QByteArray& pdf) {
    // The text is overwritten with spaces and not removed, because a PDF finds its objects by byte
    // offsets, which must stay valid.
    for (const char* mark : {"/CreationDate", "/ModDate", "<rdf:Description rdf:about=\"\" xmp", "/ID ["}) {
        for (auto start = pdf.indexOf(mark); start >= 0; start = pdf.indexOf(mark, start))
            std::fill(pdf.begin() + start, pdf.begin() + pdf.indexOf('\n', start), ' ');
    }
}

}  // namespace

PageDocument::PageDocument(Surface surface, Point paper)
    : Drawing(printerDotsPerInch), surface(surface), size(paper) {}

void PageDocument::finish() {
    // Blank pages are dropped before counting: of three pages with an empty second one, two are
    // finished. The count is taken before newPage(), so that a page opened there is not included.
    std::erase_if(pages, [](const Page& page) { return page.empty(); });
    finished = pages.size();
    newPage();
}

void PageDocument::abort() {
    pages.resize(finished);
    newPage();
}

void PageDocument::clearDocument() {
    // With no page counted as finished, abort() discards them all.
    finished = 0;
    abort();
}

void PageDocument::paintPage(int page, QPainter& painter) const {
    painter.save();
    painter.translate(margin, margin);
    paint(pages.at(page), painter);
    painter.restore();
}

void PageDocument::printOn(QPagedPaintDevice& device) const {
    const auto check = [](bool worked) {
        if (!worked) throw Error(errPrinter, "The printer did not take the pages.");
    };
    QPainter painter;
    check(painter.begin(&device));
    const QSizeF sheet = device.pageLayout().fullRect(QPageLayout::Point).size() * twipsPerPoint;
    // Paper 12240 twips wide on A4 of about 11900 gives 0.97 for both directions, so nothing is
    // distorted. The 1.0 keeps larger paper from enlarging the page.
    const double fit = std::min({1.0, sheet.width() / size.x, sheet.height() / size.y});
    painter.scale(fit * device.logicalDpiX() / twipsPerInch, fit * device.logicalDpiY() / twipsPerInch);
    for (int page = 0; page < pageCount(); ++page) {
        // After begin() the device already stands on its first page; asking for one there would
        // leave a blank sheet.
        if (page > 0) check(device.newPage());
        paintPage(page, painter);
    }
    // Ended explicitly, since the painter's destructor could not report a failure.
    check(painter.end());
}

void PageDocument::savePdf(const Path& file) const {
    QHashSeed::setDeterministicGlobalSeed();  // else the fonts stand in another order each time
    QBuffer content;
    content.open(QIODevice::WriteOnly);
    QPdfWriter writer(&content);
    // One dot of the writer is one twip, and the sheet has the size of the paper, so printOn()
    // scales by about 1.
    writer.setResolution(twipsPerInch);
    writer.setPageSize(QPageSize(QSizeF(size.x, size.y) / twipsPerPoint, QPageSize::Point));
    writer.setPageMargins({});
    printOn(writer);
    blankOrigin(content.buffer());
    try {
        writeFile(file, Text(content.data().data(), content.size()));
    } catch (const Error& problem) {
        // A disk error while writing is reported as errPrinter, any other Error as
        // errOutputNotOpened.
        throw Error(problem.number == errDisk ? errPrinter : errOutputNotOpened,
                    std::string("The drawing could not be saved. ") + problem.what());
    }
}

class PagePreview::Desk : public QWidget {
public:
    explicit Desk(const PageDocument& document) : document(document) {}

    void fit(int room) {
        // This limits the page to 130 dots an inch: 12240 twips are 8.5 inches, thus 1105 dots.
        const double widest = 130 * document.paper().x / twipsPerInch;  // dots; larger reads no better
        // The lower bound keeps the scale above zero when the view is narrower than its two gaps.
        scale = std::clamp<double>(room - 2 * gap, gap, widest) / document.paper().x;
        resize(room, gap + document.pageCount() * pitch());
        update();
    }

protected:
    void paintEvent(QPaintEvent* event) override {
        QPainter painter(this);
        const QSize sheet(document.paper().x * scale, document.paper().y * scale);
        for (int page = 0; page < document.pageCount(); ++page) {
            const QRect place({(width() - sheet.width()) / 2, gap + page * pitch()}, sheet);
            // The two extra dots are the shadow, which may need painting even when the page itself
            // does not.
            if (!place.adjusted(0, 0, 2, 2).intersects(event->rect())) continue;
            // The page before has left its shift and scale behind, while the rectangles below are
            // in dots of the widget.
            painter.resetTransform();
            painter.fillRect(place.translated(2, 2), QColor(0, 0, 0, 60));
            painter.fillRect(place, Qt::white);
            painter.translate(place.topLeft());
            painter.scale(scale, scale);
            document.paintPage(page, painter);
        }
    }

private:
    static constexpr int gap = 16;  // dots around a page
    int pitch() const { return static_cast<int>(document.paper().y * scale) + gap; }

    const PageDocument& document;
    double scale = 1;  // dots a twip
};

PagePreview::PagePreview(const QString& name, const PageDocument& document) : desk(new Desk(document)) {
    setObjectName(name);
    setBackgroundRole(QPalette::Dark);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);  // else the width would depend on itself
    setWidget(desk);
    desk->setAutoFillBackground(false);
}

void PagePreview::display() {
    desk->fit(viewport()->width());
}

void PagePreview::resizeEvent(QResizeEvent* event) {
    QScrollArea::resizeEvent(event);
    display();
}

}  // namespace platform
