// Lays the diagrams of a member out on a surface.
#include <cmath>

#include "GraphDrawing.h"
#include "clsGraph.h"
#include "platform/Error.h"

namespace selvara {

using platform::Canvas;
using platform::Point;
using platform::Surface;
using platform::Text;

namespace {

// All titles are fitted by this one, so they come out in the same size.
constexpr Text widestTitle = "MOMENT";

void shrinkToFit(Canvas& canvas, Text text, double room) {
    const double needed = canvas.extent(text).x;
    // Fonts only shrink, in proportion and down to a whole size: 18 for a text of 1200 in a room
    // of 900 gives 13.5, thus 13.
    if (needed > room) canvas.font.size = std::floor(canvas.font.size * room / needed);
}

// A title stands in the margin, halfway up its diagram. In a small window all three are smaller.
void writeTitle(GraphDrawing& drawing, Text title, Text explanation = {}) {
    Canvas& canvas = drawing.canvas;
    const platform::Font font = canvas.font;
    canvas.font.size = canvas.kind() == Surface::printer ? 12 : 18;
    canvas.font.bold = true;
    const GraphFrame& frame = drawing.frame;
    // The title begins a third into the margin, and the remaining two thirds are its room, so it
    // ends before the diagram begins.
    const double room = frame.left * 2 / 3;
    shrinkToFit(canvas, widestTitle, room);
    const Point size = canvas.extent(title);
    const Point place = {frame.left / 3, frame.top + (frame.height - size.y) / 2};
    drawing.write(title, place);
    canvas.font = font;
    if (explanation.empty()) return;
    shrinkToFit(canvas, explanation, room);
    drawing.write(explanation, {place.x, place.y + size.y});
    canvas.font = font;
}

// The caption stands in the middle below the last diagram, whose frame grows by it.
void writeCaption(GraphDrawing& drawing) {
    const std::string& caption = drawing.data.Caption;
    if (caption.empty()) return;
    GraphFrame& frame = drawing.frame;
    const Point size = drawing.canvas.extent(caption);
    Point place = {frame.left + (frame.width - size.x) / 2, frame.bottom()};
    while (!drawing.write(caption, place)) place.y += size.y;
    // The frame now reaches to the caption's lower edge, which ShowGraphs uses as the end of the
    // whole drawing.
    frame.height = place.y + size.y - frame.top;
}

}  // namespace

void clsGraph::ShowGraphs(Canvas& canvas, const GraphPortion& portion, bool loadsOnly) const {
    // Each margin is the surface's width divided by this number, so 2 would leave a width of 0.
    // With 8, a surface 12000 wide has margins of 1500 and a diagram of 9000.
    if (portion.Margin <= 2)
        throw platform::Error(platform::errInvalidArgument, "The margins leave no room.",
                              "clsGraph.ShowGraphs");
    const bool reportPage = canvas.kind() == Surface::preview;
    const bool loadPicture = portion.Margin == loadPictureMargin;
    const bool sheet = !loadPicture && portion.Margin != graphViewMargin;
    const platform::Font font = canvas.font;
    const platform::Pen pen = canvas.pen;
    const platform::Brush brush = canvas.brush;
    canvas.font.size = reportPage ? 7 : sheet ? 8 : 10;
    canvas.font.bold = false;
    canvas.pen = {.width = canvas.kind() == Surface::picture ? 1 : 3};

    GraphDrawing drawing(canvas, data);
    drawing.shaded = !sheet;
    GraphFrame& frame = drawing.frame;
    const Point area = canvas.area();
    frame.left = area.x / portion.Margin;
    frame.width = area.x - 2 * frame.left;
    frame.height = area.y * portion.Height * (sheet ? 1.25 : 1);
    // In a picture the place is counted in diagram heights from the current position. Elsewhere
    // the drawing starts right at that position.
    frame.top = canvas.at.y + (canvas.kind() == Surface::picture ? portion.Top * frame.height : 0);

    const bool titled =
        portion.Margin < graphViewMargin && (canvas.kind() == Surface::printer || portion.InGraphWindow);
    if (titled) writeTitle(drawing, "LOADS", "bar = member");
    drawLoads(drawing, reportPage    ? LoadStyle::outlines
                       : loadPicture ? LoadStyle::alone
                                     : LoadStyle::overOtherDiagrams);
    if (!loadsOnly && !loadPicture && !reportPage && data.OverallVMLength > 0) {
        // The frame is shared by titles and diagrams, so it must move down before either is drawn.
        // Its size stays the same for all three.
        frame.top += frame.height;
        if (titled) writeTitle(drawing, "SHEAR");
        drawShears(drawing);
        frame.top += frame.height;
        if (titled) writeTitle(drawing, "MOMENT");
        drawMoments(drawing);
    }
    if (!loadPicture) writeCaption(drawing);
    // The caller gets back its font, pen and brush, but not its position: that is left below the
    // drawing, where a further call goes on.
    canvas.font = font;
    canvas.pen = pen;
    canvas.brush = brush;
    canvas.at = {0, frame.bottom()};
}

}  // namespace selvara
