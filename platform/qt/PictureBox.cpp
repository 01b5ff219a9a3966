/*
 * Shows a drawing in a window that can scroll. What is drawn through canvas() is kept as steps in
 * a Picture; finish() gives the paper widget the room they need and asks for a repaint, and the
 * paint event draws the steps of the last page again. Picture reads zoom and viewport from the box
 * at each use, so a new zoom counts from the next measurement or paint.
 */
#include "PictureBox.h"

#include <QPainter>
#include <QScrollBar>
#include <cmath>

#include "Drawing.h"

namespace platform {

constexpr double screenDotsPerInch = 96;  // Qt enlarges them on finer screens
constexpr int margin = 8;                 // dots around the drawing

class PictureBox::Picture : public Drawing {
public:
    explicit Picture(PictureBox& box) : Drawing(screenDotsPerInch), box(box) {}

    // Leaves room for the scroll bar of a long drawing.
    Point area() const override {
        const QSize size = box.maximumViewportSize() - QSize(2 * margin, 2 * margin);
        return {(size.width() - box.verticalScrollBar()->sizeHint().width()) * twipsPerDot(),
                size.height() * twipsPerDot()};
    }

    void finish() override {
        // Without steps this stays null, so an emptied drawing asks for just 16 by 16 dots, the
        // two margins.
        QRectF drawn;
        for (const Step& step : pages.back()) drawn |= step.place;
        box.widget()->setMinimumSize(std::ceil(drawn.right() / twipsPerDot()) + 2 * margin,
                                     std::ceil(drawn.bottom() / twipsPerDot()) + 2 * margin);
        box.widget()->update();
    }

    void abort() override {
        clear();
        finish();
    }

    void paintOn(QWidget& paper) const {
        QPainter painter(&paper);
        painter.fillRect(paper.rect(), Qt::white);  // some styles fill no ground here, whatever its palette
        // Comes before the scaling, so that the margin is 8 dots at any zoom.
        painter.translate(margin, margin);
        painter.scale(1 / twipsPerDot(), 1 / twipsPerDot());
        paint(pages.back(), painter);
    }

private:
    // Zoom 2 halves this: area() gets half as wide and high, and paintOn() draws twice as large.
    double twipsPerDot() const { return dotSize / box.zoom; }

    PictureBox& box;
};

class PictureBox::Paper : public QWidget {
public:
    explicit Paper(const Picture& picture) : picture(picture) {}

protected:
    void paintEvent(QPaintEvent*) override { picture.paintOn(*this); }

private:
    const Picture& picture;
};

PictureBox::PictureBox(QWidget* parent) : QScrollArea(parent), picture(std::make_unique<Picture>(*this)) {
    setFrameShape(NoFrame);
    setWidgetResizable(true);  // the paper fills the box
    setWidget(new Paper(*picture));
}

// Picture is a complete type here, which unique_ptr needs to delete it.
PictureBox::~PictureBox() = default;

Canvas& PictureBox::canvas() {
    return *picture;
}

}  // namespace platform
