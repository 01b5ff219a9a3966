// What is drawn with Qt, kept as a list of steps in twips with fonts sized in twips: so widths and places
// don't depend on what shows it. A picture, unless a kind of canvas says otherwise.
#pragma once
#include <QRectF>
#include <functional>
#include <vector>

#include "platform/Canvas.h"

class QImage;
class QPainter;

namespace platform {

constexpr double twipsPerInch = 1440, twipsPerPoint = 20;

class Drawing : public Canvas {
public:
    explicit Drawing(double dotsPerInch) : dotSize(twipsPerInch / dotsPerInch) {}

    Surface kind() const override { return Surface::picture; }
    Point pixel() const override { return {dotSize, dotSize}; }
    void picture(const Path& file, Point topLeft, std::optional<Point> size = {}) override;
    void abort() override { clear(); }

protected:
    enum class Edges { sharp, smooth };
    struct Step {
        QRectF place;
        Edges edges;
        std::function<void(QPainter&)> draw;
    };
    using Page = std::vector<Step>;

    static void paint(const Page& page, QPainter& painter,
                      Edges edges = Edges::smooth);   // one that counts in twips
    QImage image(Edges edges = Edges::smooth) const;  // of the last page, on white

    void beginPage() override;
    void clearPage() override { pages.back().clear(); }
    Point lineExtent(Text line) const override;
    void drawText(Point topLeft, Text text) override;
    void drawLine(Point from, Point to) override;
    void drawBox(Point corner, Point opposite) override;
    void drawEllipse(Point corner, Point opposite) override;
    void drawPolygon(const std::vector<Point>& corners) override;
    void drawDot(Point place) override;
    void drawFlood(Point start, std::int32_t border) override;

    const double dotSize;
    std::vector<Page> pages{1};

private:
    void add(QRectF place, Edges edges, std::function<void(QPainter&)> draw);
    template <class Draw>
    void drawShape(QRectF place, Edges edges, Draw draw);
};

}  // namespace platform
