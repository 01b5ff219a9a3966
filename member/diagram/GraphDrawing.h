// One drawing of a member's diagrams, and the steps that draw them.
#pragma once
#include <map>
#include <utility>
#include <vector>

#include "GraphData.h"
#include "platform/Canvas.h"

namespace selvara {

enum GraphColour : std::int32_t { black = 0, red = 0x0000FF, blue = 0xFF0000, white = 0xFFFFFF };

// The place of one diagram; the member takes the whole width.
struct GraphFrame {
    double left = 0, top = 0, width = 0, height = 0;
    double bottom() const { return top + height; }
};

class GraphDrawing {
public:
    GraphDrawing(platform::Canvas& canvas, const GraphData& data) : canvas(canvas), data(data) {}

    platform::Canvas& canvas;
    const GraphData& data;
    GraphFrame frame;
    bool shaded = false;  // what lies between a line and its axis, in the picture of the Loads page

    void shade(const std::vector<platform::Point>& area);  // if the drawing is shaded
    // Writes in black with the top left corner there. False when that would cover another text.
    bool write(platform::Text text, platform::Point place);
    bool isFree(platform::Point topLeft, platform::Point size) const;
    void keepFree(platform::Point topLeft, platform::Point size);

private:
    struct Box {
        platform::Point topLeft, size;
    };
    std::map<std::pair<int, int>, std::vector<Box>> taken;  // by the cells of a coarse grid that they touch
};

enum class LoadStyle {
    overOtherDiagrams,
    alone,    // takes the whole frame, and tells the values of the loads
    outlines  // black on white, for the report page
};
void drawLoads(GraphDrawing& drawing, LoadStyle style);
void drawShears(GraphDrawing& drawing);
void drawMoments(GraphDrawing& drawing);

}  // namespace selvara
