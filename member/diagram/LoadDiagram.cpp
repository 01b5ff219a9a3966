// Draws a member as a bar with its supports, span lengths, holes and loads.
#include <algorithm>
#include <cmath>

#include "GraphDrawing.h"
#include "clsGraph.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"

namespace selvara {

using platform::Canvas;
using platform::Point;

namespace {

constexpr std::int32_t barColour = 0x0B00C5;
constexpr double gap = 20, arrowRoom = 320, arrowHead = 100, arrowHalfWidth = 32;  // twips

std::string nameOf(const GraphLoad& load) {
    // Rounded as a float to two decimals, so the small remainder of the subtraction doesn't show
    // in the name.
    const float length = platform::roundEven(load.EndLocation - load.StartLocation, 2);
    return load.Label + "(" + platform::plain(length) + "') ";  // parted from the next
}

// The sum of both ends decides, which is the sign of the mean. A piece from -100 to 100 sums to 0
// and counts as downward.
bool isUpward(const GraphLoad& segment) {
    return segment.StartLoad + segment.EndLoad < 0;
}

// "750 lb", "73 plf", or "55 to 205 plf".
std::string valueOf(const GraphLoad& load) {
    const auto whole = [](float value) { return platform::plain(platform::roundEven(value)); };
    // The ends are compared as rounded text, so a load from 72.8 to 73.1 reads "73 plf" and not
    // "73 to 73 plf".
    const std::string start = whole(load.StartLoad), end = whole(load.EndLoad);
    if (load.PointLoad) return start + " lb";
    return (start == end ? start : start + " to " + end) + " plf";
}

enum ArrowDirection : int { supportMark, downwardLoad };

// The whole arrow lies above the foot, whichever way it points, because y grows downward. With the
// foot at 1000 the shaft runs between 980 and 680. A downward arrow has its tip at 980 and its
// neck at 880, an upward one its tip at 680 and its neck at 780.
void drawArrow(Canvas& canvas, Point foot, bool upward) {
    const double low = foot.y - gap, high = foot.y - arrowRoom;
    const double tip = upward ? high : low, neck = upward ? high + arrowHead : low - arrowHead;
    canvas.line({foot.x, upward ? low : high}, {foot.x, tip});
    canvas.lineTo({foot.x - arrowHalfWidth, neck});
    canvas.lineTo({foot.x + arrowHalfWidth, neck});
    canvas.lineTo({foot.x, tip});
}

// These are parts of the frame's height, from the top.
struct Proportions {
    // In a frame 3000 high, overOtherDiagrams puts the top of the bar at 1650, gives the loads up
    // to 900, the bar 450 and the supports 300. That ends at 2400 and leaves 600 for the span
    // lengths.
    double zeroLine;  // the top of the bar, on which the loads stand
    double loads;     // the height of the largest one
    double bar, support;
};
constexpr Proportions alone = {2 / 3.0, 2 / 3.0, 0.2, 0.07};
constexpr Proportions overOtherDiagrams = {0.55, 0.3, 0.15, 0.1};

class LoadDiagram {
public:
    LoadDiagram(GraphDrawing& drawing, LoadStyle style);

    void drawBar();
    void drawHoles();
    void drawSupports();
    void shadeSegments();
    void drawSegments();
    void drawPointLoads();
    void writeLabels();
    void writeValues();

private:
    double x(double location) const { return drawing.frame.left + location * perFoot; }
    // Downward loads stand on top of the bar, upward ones hang from its lower edge. Taking load *
    // perLoad from the foot serves both, since a negative load then leads downward.
    double footOf(const GraphLoad& segment) const { return zeroLine + (isUpward(segment) ? barHeight : 0); }
    double topOfLoads(double from, double to) const;
    double roomAboveLoads() const;
    void writeName(platform::Text name, double begin);
    void writeSpan(double from, double to);
    void writeValue(const std::string& text, Point centre, double step);

    GraphDrawing& drawing;
    Canvas& canvas;
    const GraphData& data;
    const bool filled, withValues;
    const std::vector<GraphLoad> segments;
    // Twips per foot of member and twips per pound per foot, followed by heights and places in
    // twips. The constructor sets them all, and the drawing steps only read them.
    double perFoot, perLoad, zeroLine, barHeight, supportHeight, spanLabels;
};

LoadDiagram::LoadDiagram(GraphDrawing& drawing, LoadStyle style)
    : drawing(drawing),
      canvas(drawing.canvas),
      data(drawing.data),
      filled(style != LoadStyle::outlines),
      withValues(style == LoadStyle::alone),
      segments(LoadSegments(drawing.data.Loads)) {
    const GraphFrame& frame = drawing.frame;
    const Proportions& part = style == LoadStyle::alone ? alone : overOtherDiagrams;
    // A member without length is drawn as if one foot filled the frame, which keeps the division
    // finite.
    perFoot = frame.width / (data.MemberLength > 0 ? data.MemberLength : 1);
    barHeight = part.bar * frame.height;

    // Both start at 0, so the range reaches from the bar to the largest load even when all loads
    // act the same way. Loads of 200 and -50 give a range of 250.
    float largest = 0, smallest = 0;
    for (const GraphLoad& segment : segments) {
        largest = std::max({largest, segment.StartLoad, segment.EndLoad});
        smallest = std::min({smallest, segment.StartLoad, segment.EndLoad});
    }
    // When names and arrows take up all the height, the room is 0 and the loads become flat rather
    // than turning over.
    const double room = std::max(0.0, part.zeroLine * frame.height - roomAboveLoads());
    const double range = largest > smallest ? largest - smallest : 1;
    perLoad = std::min(part.loads * frame.height, room) / range;
    // Upward loads lift the bar by their own depth, so the deepest one ends where the bar's lower
    // edge would otherwise be. For a frame 2000 high in overOtherDiagrams, with enough room and
    // loads of 200 and -50, perLoad is 600 / 250 = 2.4 and the bar rises by 120, from 1100 to 980.
    zeroLine = frame.top + part.zeroLine * frame.height + smallest * perLoad;

    supportHeight = part.support * frame.height;
    const double belowSupports = frame.top + part.zeroLine * frame.height + barHeight + supportHeight;
    // Span lengths stand below the supports as if the bar had not been lifted, but at the latest
    // on the last line of text that fits in the frame.
    spanLabels = std::min(belowSupports, frame.bottom() - canvas.extent("0").y);
}

// The arrows need room above the loads, and so do the lines that their names fill.
double LoadDiagram::roomAboveLoads() const {
    // The constructor calls this before it has set perLoad and zeroLine, so neither may be used
    // here.
    double names = 0, arrows = 0;
    for (const GraphLoad& load : data.Loads) {
        if (load.Labelled) names += canvas.extent(nameOf(load)).x;
        if (load.PointLoad) arrows = arrowRoom;
    }
    if (withValues) return arrows + canvas.extent("0").y + 2 * gap;
    // An estimate from the total width: names of 9000 twips beside 4000 twips of space need three
    // lines. Names and arrows may share the same height, hence the larger of the two below.
    const double lines = std::ceil(names / (canvas.area().x - drawing.frame.left));
    return std::max(arrows, lines * (canvas.extent("W").y + gap));
}

// The highest point of the outline between two places.
double LoadDiagram::topOfLoads(double from, double to) const {
    // Starting at 0 makes the top of the bar the answer where nothing acts, or where loads only
    // act upward.
    float largest = 0;
    for (const GraphLoad& segment : segments) {
        const float start = std::max<float>(from, segment.StartLocation);
        const float end = std::min<float>(to, segment.EndLocation);
        // Each piece is straight, so its highest point is at an end of the part looked at. The two
        // places may be equal; where two pieces meet, both are then asked and the higher one
        // counts.
        if (start <= end) largest = std::max({largest, LoadAt(segment, start), LoadAt(segment, end)});
    }
    return zeroLine - largest * perLoad;
}

void LoadDiagram::drawBar() {
    canvas.pen.colour = filled ? barColour : black;
    canvas.brush = {barColour, filled};
    canvas.box({x(0), zeroLine}, {x(data.MemberLength), zeroLine + barHeight});
}

// Marks of one height, whatever the hole's size; a rectangle keeps its proportions.
void LoadDiagram::drawHoles() {
    canvas.pen.colour = filled ? white : black;
    canvas.brush = {white, filled};
    // The mark is half as high as the bar. A rectangle 10 high and 20 wide becomes twice as wide
    // as the mark is high.
    const double middle = zeroLine + barHeight / 2, halfHeight = barHeight / 4;
    for (const GraphHole& hole : data.Holes) {
        const bool round = hole.Diameter != 0;
        // The height is a divisor below, so a rectangle without one gets no mark.
        if (!round && hole.Height <= 0) continue;
        const double halfWidth = round ? halfHeight : halfHeight * hole.Width / hole.Height;
        const Point from = {x(hole.Location) - halfWidth, middle - halfHeight};
        const Point to = {x(hole.Location) + halfWidth, middle + halfHeight};
        round ? canvas.ellipse(from, to) : canvas.box(from, to);
    }
}

void LoadDiagram::drawSupports() {
    double previous = 0;
    for (const double support : data.Supports) {
        // VSDrawArrow takes its x from the canvas position and its y from the argument.
        canvas.at.x = x(support);
        // The size is half the base of an equilateral triangle, whose height is the size times the
        // root of 3. Dividing by that root makes the mark exactly supportHeight high.
        clsGraph::VSDrawArrow(canvas, supportMark, supportHeight / std::sqrt(3), zeroLine + barHeight,
                              filled ? blue : black);
        writeSpan(previous, support);
        previous = support;
    }
    // The rest after the last support is an overhang. Where that support stands at the member's
    // end the length is 0, and writeSpan writes nothing.
    writeSpan(previous, data.MemberLength);
}

void LoadDiagram::writeSpan(double from, double to) {
    if (to <= from) return;
    const std::string text = FormatLength(static_cast<float>(to - from));
    const Point size = canvas.extent(text);
    // Centred between the two places. If a text is in the way, the length moves down line by line
    // until it can be written.
    Point place = {x((from + to) / 2) - size.x / 2, spanLabels};
    while (!drawing.write(text, place)) place.y += size.y;
}

void LoadDiagram::shadeSegments() {
    for (const GraphLoad& segment : segments) {
        const double foot = footOf(segment), from = x(segment.StartLocation), to = x(segment.EndLocation);
        drawing.shade({{from, foot},
                       {from, foot - segment.StartLoad * perLoad},
                       {to, foot - segment.EndLoad * perLoad},
                       {to, foot}});
    }
}

void LoadDiagram::drawSegments() {
    for (std::size_t i = 0; i < segments.size(); ++i) {
        const GraphLoad& segment = segments[i];
        const bool upward = isUpward(segment);
        const double foot = footOf(segment);
        const auto height = [&](float load) { return foot - load * perLoad; };
        // Where a neighbour goes on in the same direction, the edge between them ends at its load.
        const float before = i > 0 ? segments[i - 1].EndLoad : 0;
        // The pieces have no gaps between them, so the neighbour in the list is also the neighbour
        // on the member. With 100 followed by 150, the first piece draws no closing edge and the
        // second begins with a line from 100 up to 150. With 100 followed by -50, each draws its
        // edge to its own foot.
        const float after = i + 1 < segments.size() ? segments[i + 1].StartLoad : 0;
        canvas.pen.colour = upward ? red : black;
        canvas.pen.style = upward ? platform::PenStyle::dotted : platform::PenStyle::solid;
        const Point start = {x(segment.StartLocation), height(segment.StartLoad)};
        canvas.at = {start.x, before * segment.StartLoad > 0 ? height(before) : foot};
        if (canvas.at != start) canvas.lineTo(start);
        canvas.lineTo({x(segment.EndLocation), height(segment.EndLoad)});
        if (after * segment.EndLoad <= 0) canvas.lineTo({x(segment.EndLocation), foot});
    }
    // The dotted style would otherwise carry over to whatever is drawn next.
    canvas.pen.style = platform::PenStyle::solid;
}

// Arrows stand on the outline of the distributed loads.
void LoadDiagram::drawPointLoads() {
    for (const GraphLoad& load : data.Loads) {
        // A load of 0 keeps its arrow where values are told, because writeValues writes a value
        // for every point load.
        if (!load.PointLoad || (load.StartLoad == 0 && !withValues)) continue;
        const Point foot = {x(load.StartLocation), topOfLoads(load.StartLocation, load.StartLocation)};
        canvas.at = foot;
        canvas.pen.colour = red;
        if (load.StartLoad < 0)
            drawArrow(canvas, foot, true);
        else
            clsGraph::VSDrawArrow(canvas, downwardLoad, 0, foot.y, black);
        // Names and values are written later and keep clear of this box. It is wider than the
        // arrow head, 100 twips to each side instead of 32.
        drawing.keepFree({foot.x - arrowHead, foot.y - arrowRoom}, {2 * arrowHead, arrowRoom});
    }
}

void LoadDiagram::writeLabels() {
    for (const GraphLoad& load : data.Loads)
        if (load.Labelled) writeName(nameOf(load), x(load.StartLocation));
}

// The value of a distributed load is the sum of what acts there. It is left out where its piece is too
// narrow.
void LoadDiagram::writeValues() {
    const double line = canvas.extent("0").y;
    for (const GraphLoad& load : data.Loads) {
        if (!load.PointLoad) continue;
        const double place = load.StartLocation, tail = topOfLoads(place, place) - arrowRoom;
        // Half the width of the text, in feet, as topOfLoads takes places along the member.
        const double reach = canvas.extent(valueOf(load)).x / 2 / perFoot;
        const bool higherLeft = topOfLoads(place - reach, place) < tail;
        const bool higherRight = topOfLoads(place, place + reach) < tail;
        // If the outline rises above the arrow's tail on the left only, the text moves right by
        // half its width and begins at the arrow; on the right only, it moves left. If it does so
        // on both sides or neither, the difference is 0 and the text stays centred.
        const double centre = place + (higherLeft - higherRight) * reach;
        // The smaller y is the higher one, so the text clears both the arrow and the outline
        // beneath its whole width.
        const double foot = std::min(tail, topOfLoads(centre - reach, centre + reach));
        writeValue(valueOf(load), {x(centre), foot - gap - line / 2}, -line);
    }
    for (const GraphLoad& segment : segments) {
        const double from = x(segment.StartLocation), to = x(segment.EndLocation);
        if (segment.StartLoad + segment.EndLoad == 0 || canvas.extent(valueOf(segment)).x > to - from)
            continue;
        const double middle = std::abs(segment.StartLoad + segment.EndLoad) / 2 * perLoad;
        const double peak = std::max(std::abs(segment.StartLoad), std::abs(segment.EndLoad)) * perLoad;
        // The value goes inside the shape when the middle is higher than one and a half lines,
        // otherwise beyond the peak. With lines of 200, a middle of 500 gives an offset of 200 and
        // one of 320 gives 160. An even load 250 high gives 250 + 20 + 100 = 370.
        const double offset = middle > 1.5 * line ? std::min(middle / 2, line) : peak + gap + line / 2;
        const double outwards = isUpward(segment) ? 1 : -1;
        writeValue(valueOf(segment), {(from + to) / 2, footOf(segment) + outwards * offset}, outwards * line);
    }
}

// Moves on by steps until it covers no other text, as far as the surface goes.
void LoadDiagram::writeValue(const std::string& text, Point centre, double step) {
    const Point size = canvas.extent(text);
    Point place = {centre.x - size.x / 2, centre.y - size.y / 2};
    // A value that finds no free place before it leaves the surface is not written.
    while (place.y >= 0 && place.y + size.y <= canvas.area().y && !drawing.write(text, place))
        place.y += step;
}

// A name stands above the outline where its load begins, or not far from there: to the right, to the left, or
// some lines higher. It leaves the diagram only when that is full.
void LoadDiagram::writeName(platform::Text name, double begin) {
    const Point size = canvas.extent(name);
    const double step = size.x / 8, right = canvas.area().x - size.x;
    // The search widens in rounds of 3, 6, 12 and more name widths and as many lines. Within a
    // round the lowest line is tried first, to the right and then to the left. A name 600 wide on
    // a surface of 10000 counts the diagram as full at a reach of 24, and only then may it stand
    // above the frame.
    for (int reach = 3;; reach *= 2) {
        const double distance = reach * size.x;
        const bool isFull = distance > canvas.area().x;
        const auto write = [&](double start, int line) {
            const double from = (start - x(0)) / perFoot;
            const double outline = topOfLoads(from, from + size.x / perFoot);
            const double top = outline - gap - line * size.y;
            return (isFull || top >= drawing.frame.top) && drawing.write(name, {start, top});
        };
        for (int line = 1; line <= reach; ++line) {
            // The first try is an eighth of the name's width past the beginning; the beginning
            // itself comes first in the leftward search. Names end within the surface on the right
            // and don't start before the member's left end.
            for (double start = begin + step; start <= std::min(begin + distance, right); start += step)
                if (write(start, line)) return;
            for (double start = begin; start >= std::max(begin - distance, x(0)); start -= step)
                if (write(start, line)) return;
        }
    }
}

}  // namespace

void clsGraph::VSDrawArrow(Canvas& canvas, int direction, double size, double zeroHeight,
                           std::int32_t colour) {
    // Pen and position are put back at the end, so a caller can draw a mark in the midst of its
    // own lines.
    const platform::Pen pen = canvas.pen;
    const Point at = canvas.at, point = {at.x, zeroHeight};
    canvas.pen.colour = colour;
    if (direction == supportMark) {
        const double bottom = zeroHeight + size * std::sqrt(3);
        canvas.line(point, {point.x - size, bottom});
        canvas.lineTo({point.x + size, bottom});
        canvas.lineTo(point);
    } else {
        drawArrow(canvas, point, false);
    }
    canvas.pen = pen;
    canvas.at = at;
}

void drawLoads(GraphDrawing& drawing, LoadStyle style) {
    // The order matters. Shading comes first so that bar and outlines cover it, and the arrows
    // reserve their boxes before names or values look for a place.
    LoadDiagram diagram(drawing, style);
    diagram.shadeSegments();
    diagram.drawBar();
    diagram.drawHoles();
    diagram.drawSupports();
    diagram.drawSegments();
    diagram.drawPointLoads();
    style == LoadStyle::alone ? diagram.writeValues() : diagram.writeLabels();
}

}  // namespace selvara
