// A surface to draw on: a picture, a printed page or a page of the preview. Positions and sizes are twips
// (1/1440 in) from the top left corner, y grows down. Colours are 0x00BBGGRR.
#pragma once
#include <cstdint>
#include <string>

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

struct Pen {
    std::int32_t colour = 0;
    int width = 1;  // device pixels
    bool dotted = false;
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
    Point at;  // the current point

    virtual Surface kind() const = 0;
    virtual Point area() const = 0;             // the size that can be drawn on
    virtual Point pixel() const = 0;            // the size of one device pixel
    virtual Point extent(Text text) const = 0;  // the size of one line of text in the current font

    void print(Text text);           // its top left corner at the current point, which moves to its right end
    void printLine(Text text = {});  // the same, then on to the left edge of the next line
    void line(Point from, Point to);  // the current point moves to the end
    void lineTo(Point to) { line(at, to); }
    void box(Point corner, Point opposite);  // the current point moves to the opposite corner
    void ellipse(Point corner, Point opposite);

    void newPage();             // begins at the top left corner again
    void clear();               // the same, and takes away what was drawn on this page
    virtual void finish() = 0;  // ends the print job, or shows the picture; Error 482 when that fails

protected:
    virtual void beginPage() = 0;
    virtual void clearPage() = 0;
    virtual void drawText(Point topLeft, Text text) = 0;
    virtual void drawLine(Point from, Point to) = 0;
    virtual void drawBox(Point corner, Point opposite) = 0;
    virtual void drawEllipse(Point corner, Point opposite) = 0;
};

}  // namespace platform
