// A surface to draw on: a picture, a printed page or a page of the preview. Positions and sizes are twips
// (1/1440 in) from the top left corner, y grows down. Colours are 0x00BBGGRR.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Value.h"

namespace platform {

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Font {
    std::string name = "Arial";
    double size = 8;  // points
    bool bold = false, italic = false, underline = false;
    bool operator==(const Font&) const = default;
};

constexpr std::int32_t paperWhite = 0xFFFFFF;

enum class PenStyle { solid, dashed, dotted, dashDot, dashDotDot, none };

struct Pen {
    std::int32_t colour = 0;
    int width = 1;  // device pixels
    PenStyle style = PenStyle::solid;
    // Shapes turn over the bits of their colours in what lies beneath, so a second drawing takes the first
    // away. Paper cannot do that: there they are left out.
    bool inverts = false;
    bool operator==(const Pen&) const = default;
};

struct Brush {
    std::int32_t colour = 0;
    bool solid = false;  // else only outlines are drawn
    bool operator==(const Brush&) const = default;
};

enum class Surface { picture, printer, preview };

class Canvas {
public:
    virtual ~Canvas() = default;

    // The drawing state. Every call below uses it; texts are written in the colour of the pen.
    Font font;
    Pen pen;
    Brush brush;
    Point at;                              // the current point
    std::int32_t background = paperWhite;  // what clear() leaves

    virtual Surface kind() const = 0;
    virtual Point area() const = 0;   // the size that can be drawn on
    virtual Point pixel() const = 0;  // the size of one device pixel
    Point extent(Text text) const;    // the size of a text in the current font, as wide as its widest line

    // Writes a text with its top left corner at the current point, which moves to the text's right end. A
    // line end in the text leads to the left edge of the next line, and on paper to the next page when
    // this one is full.
    void print(Text text);
    void printLine(Text text = {});  // the same, with a line end behind it

    void line(Point from, Point to);  // the current point moves to the end
    void lineTo(Point to) { line(at, to); }
    void box(Point corner, Point opposite);  // the current point moves to the opposite corner
    void fill(Point corner, Point opposite, std::int32_t colour);  // a box all in this colour
    void ellipse(Point corner, Point opposite);
    void polygon(const std::vector<Point>& corners);  // closed; nothing for fewer than two corners
    void dot(Point place);                            // the pixel right of and below it, in the pen's colour
    // Spreads the brush from a place up to the pixels of the border's colour. Error 5 on paper.
    void floodFill(Point start, std::int32_t border);
    // A picture has its own size when none is given.
    virtual void picture(const Path& file, Point topLeft, std::optional<Point> size = {}) = 0;

    // The place that these steps would lead to on a page without end. They draw nothing.
    Point measure(const std::function<void()>& steps);
    bool isMeasuring() const { return measuring; }

    void newPage();  // begins at the top left corner again
    void clear();    // the same, and takes away what was drawn on this page

    // Ends the print job, or shows the picture; Error 482 when that fails. Pages without anything on them are
    // left out.
    virtual void finish() = 0;
    virtual void abort() = 0;  // drops the print job, which is all that was drawn since the last finish()

protected:
    virtual void beginPage() = 0;
    virtual void clearPage() = 0;
    virtual Point lineExtent(Text line) const = 0;
    virtual void drawText(Point topLeft, Text line) = 0;
    virtual void drawLine(Point from, Point to) = 0;
    virtual void drawBox(Point corner, Point opposite) = 0;
    virtual void drawEllipse(Point corner, Point opposite) = 0;
    virtual void drawPolygon(const std::vector<Point>& corners) = 0;
    virtual void drawDot(Point place) = 0;
    virtual void drawFlood(Point start, std::int32_t border) = 0;

private:
    bool drawsShapes() const;
    void endLine();

    bool measuring = false;
};

}  // namespace platform
