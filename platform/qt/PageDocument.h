// Pages of paper, kept as they were drawn, for the screen, a printer or a PDF file.
#pragma once
#include <QScrollArea>

#include "Drawing.h"

class QPagedPaintDevice;

namespace platform {

// Like a printer it leaves a quarter inch free at each edge of the paper: area() and all positions lie
// inside. Only finished pages count; what is drawn after finish() goes to further ones.
class PageDocument : public Drawing {
public:
    static constexpr double margin = 360;

    explicit PageDocument(Surface surface = Surface::preview, Point paper = {12240, 15840});

    Surface kind() const override { return surface; }
    Point area() const override { return {size.x - 2 * margin, size.y - 2 * margin}; }
    void finish() override;
    void abort() override;
    void clearDocument();

    Point paper() const { return size; }
    int pageCount() const { return static_cast<int>(finished); }
    void paintPage(int page, QPainter& painter) const;  // from 0; in twips from the corner of the paper

    // Replaces the file as a whole, or leaves it as it was: errOutputNotOpened when it may not be written,
    // else Error 482.
    void savePdf(const Path& file) const;
    // The pages shrink to a device with smaller paper. Error 482 when the device fails.
    void printOn(QPagedPaintDevice& device) const;

protected:
    void beginPage() override { pages.emplace_back(); }

private:
    const Surface surface;
    const Point size;
    std::size_t finished = 0;
};

// Shows the pages one below the other on grey, as wide as there is room.
class PagePreview : public QScrollArea {
public:
    PagePreview(const QString& name, const PageDocument& document);  // its objectName

    void display();  // after the document has changed

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    class Desk;
    Desk* desk;
};

}  // namespace platform
