// A canvas for tests: keeps every drawing call. A character is 12 twips wide and a line 24 high for each
// point of the font size; bold characters are 13.2 wide.
#pragma once
#include <vector>

#include "platform/Canvas.h"

namespace platform {

class RecordingCanvas : public Canvas {
public:
    struct Step {
        enum Kind { text, line, box, ellipse, polygon, dot, flood, picture, newPage } kind;
        Point from, to;     // a text has its top left corner and its bottom right one
        std::string words;  // of a picture its file
        Font font;
        Pen pen;
        Brush brush;                      // a flood has the colour of its border as that of the pen
        std::vector<Point> corners = {};  // of a polygon
    };

    explicit RecordingCanvas(Point size = {12240, 15840}, Surface kind = Surface::picture)
        : size(size), surface(kind) {}

    std::vector<Step> steps;
    bool finished = false, aborted = false;

    // The texts of all pages in the order they were written, one a line.
    std::string words() const;

    Surface kind() const override { return surface; }
    Point area() const override { return size; }
    Point pixel() const override { return {15, 15}; }
    void picture(const Path& file, Point topLeft, std::optional<Point> size = {}) override;
    void finish() override { finished = true; }
    void abort() override { aborted = true; }

protected:
    void beginPage() override;
    void clearPage() override;
    Point lineExtent(Text line) const override;
    void drawText(Point topLeft, Text line) override;
    void drawLine(Point from, Point to) override;
    void drawBox(Point corner, Point opposite) override;
    void drawEllipse(Point corner, Point opposite) override;
    void drawPolygon(const std::vector<Point>& corners) override;
    void drawDot(Point place) override;
    void drawFlood(Point start, std::int32_t border) override;

private:
    Point size;
    Surface surface;
};

}  // namespace platform
