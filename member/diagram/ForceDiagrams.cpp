// Draws the shears and the moments along a member, with their values.
#include <algorithm>
#include <cmath>

#include "GraphDrawing.h"
#include "platform/Numbers.h"

namespace selvara {

using platform::Canvas;
using platform::Point;

namespace {

constexpr double leastForce = 0.5;  // smaller ones are told as 0

// Turns places and forces into points of the frame. The values stand above and below the curve.
class ForceScale {
public:
    ForceScale(const GraphDrawing& drawing, double smallest, double largest) : frame(drawing.frame) {
        constexpr double curveShare = 1 / 1.5;
        perFoot = frame.width / drawing.data.OverallVMLength;
        perForce = curveShare * frame.height / std::max(largest - smallest, leastForce);
        axis = frame.top + frame.height / 2 + (largest + smallest) / 2 * perForce;
    }
    Point at(double location, double force) const {
        return {frame.left + location * perFoot, axis - force * perForce};
    }
    void drawAxis(GraphDrawing& drawing) const {
        drawing.canvas.pen.colour = black;
        drawing.canvas.line({frame.left + frame.width, axis}, {frame.left, axis});
        drawing.keepFree({frame.left, axis}, {frame.width, 0});
    }

private:
    const GraphFrame& frame;
    double perFoot, perForce, axis;
};

std::string value(double force, platform::Text unit) {
    return platform::plain(platform::roundEven(force)).append(unit);
}

// Goes on with the curve, which no text may cover.
void drawCurveTo(GraphDrawing& drawing, Point to) {
    constexpr int pieces = 10;
    const Point from = drawing.canvas.at;
    if (from == to) return;
    const Point step = {(to.x - from.x) / pieces, (to.y - from.y) / pieces};
    for (int i = 0; i < pieces; ++i)
        drawing.keepFree({from.x + i * step.x, from.y + i * step.y + std::min(step.y, 0.0)},
                         {step.x, std::abs(step.y)});
    drawing.canvas.lineTo(to);
}

void drawCurve(GraphDrawing& drawing, const ForceScale& scale, const std::vector<Point>& curve) {
    std::vector<Point> area = curve;
    area.insert(area.end(), {scale.at(drawing.data.OverallVMLength, 0), scale.at(0, 0)});
    drawing.shade(area);
    scale.drawAxis(drawing);
    for (const Point& point : curve) drawCurveTo(drawing, point);
}

// Writes at the first of two places, or at the other one: as near as no line and no other text is covered.
// More than a line away, the value would seem to be that of another point: it is left out, and the answer is
// False.
bool writeValue(GraphDrawing& drawing, const std::string& text, Point above, Point below, bool aboveFirst) {
    const Point size = drawing.canvas.extent(text);
    constexpr int steps = 8;
    const double step = size.y / steps, top = drawing.frame.top - size.y, bottom = drawing.frame.bottom();
    const Point &first = aboveFirst ? above : below, &second = aboveFirst ? below : above;
    const auto write = [&](Point place) {
        return place.y >= top && place.y <= bottom && drawing.isFree(place, size) &&
               drawing.write(text, place);
    };
    for (int moved = 0; moved <= steps; ++moved, above.y -= step, below.y += step)
        if (write(first) || write(second)) return true;
    return false;
}

// A shear falls along the member, so its line leaves room to the right above a point and to the left below.
void writeShear(GraphDrawing& drawing, Point point, double shear) {
    if (std::abs(shear) <= leastForce) return;
    const std::string text = value(shear, "#");
    const Point size = drawing.canvas.extent(text);
    const double gap = drawing.canvas.extent(" ").x;
    writeValue(drawing, text, {point.x + gap, point.y - size.y}, {point.x - gap - size.x, point.y},
               shear > 0);
}

// The moment between two stations: a cubic, which is exact for even and for tapered loads. The shears are its
// slopes. "part" runs from 0 to 1.
double momentBetween(const VMStation& from, const VMStation& to, double part) {
    const double length = to.Location - from.Location, rest = 1 - part;
    return rest * rest * ((1 + 2 * part) * from.Moment + part * length * from.ShearRight) +
           part * part * ((1 + 2 * rest) * to.Moment - rest * length * to.ShearLeft);
}

bool isPeak(const VMStation& station) {
    return station.ShearLeft >= -leastForce && station.ShearRight <= leastForce;
}
bool isValley(const VMStation& station) {
    return station.ShearLeft <= leastForce && station.ShearRight >= -leastForce;
}
bool nearlyEqual(double a, double b) {
    return std::abs(a - b) < 0.01 * std::abs(b);
}

// The forces are worked out along the slope and between bearings, so a support's station is the nearest one.
std::vector<const VMStation*> stationsAtSupports(const GraphData& data) {
    std::vector<const VMStation*> found;
    if (data.Stations.empty()) return found;
    for (const double support : data.Supports) {
        const double location = support / data.MemberLength * data.OverallVMLength;
        const auto distance = [&](const VMStation& station) {
            const bool hasReaction = station.ShearLeft != station.ShearRight;
            return std::pair(!hasReaction, std::abs(station.Location - location));
        };
        found.push_back(&*std::ranges::min_element(data.Stations, {}, distance));
    }
    return found;
}

void writeMoment(GraphDrawing& drawing, Point point, double moment, bool above) {
    const std::string text = value(moment, "'#");
    const Point size = drawing.canvas.extent(text);
    // Beside another value there is often room for one that begins or ends at its point.
    for (const double left : {point.x - size.x / 2, point.x, point.x - size.x})
        if (writeValue(drawing, text, {left, point.y - size.y}, {left, point.y}, above)) return;
}

}  // namespace

void drawShears(GraphDrawing& drawing) {
    double smallest = 0, largest = 0;
    for (const VMStation& station : drawing.data.Stations) {
        smallest = std::min({smallest, station.ShearLeft, station.ShearRight});
        largest = std::max({largest, station.ShearLeft, station.ShearRight});
    }
    const ForceScale scale(drawing, smallest, largest);
    std::vector<Point> curve;
    for (const VMStation& station : drawing.data.Stations)
        for (const double shear : {station.ShearLeft, station.ShearRight})
            curve.push_back(scale.at(station.Location, shear));
    drawCurve(drawing, scale, curve);
    // The largest ones come first, as there may not be room for all.
    for (const bool extremes : {true, false})
        for (const VMStation& station : drawing.data.Stations) {
            if (station.ShearLeft == station.ShearRight) continue;
            for (const double shear : {station.ShearLeft, station.ShearRight})
                if ((shear == smallest || shear == largest) == extremes)
                    writeShear(drawing, scale.at(station.Location, shear), shear);
        }
}

void drawMoments(GraphDrawing& drawing) {
    constexpr int steps = 10;
    const std::vector<VMStation>& stations = drawing.data.Stations;
    double smallest = 0, largest = 0;
    for (const VMStation& station : stations) {
        smallest = std::min(smallest, station.Moment);
        largest = std::max(largest, station.Moment);
    }
    const ForceScale scale(drawing, smallest, largest);
    std::vector<Point> curve;
    for (std::size_t i = 1; i < stations.size(); ++i) {
        const VMStation &from = stations[i - 1], &to = stations[i];
        for (int step = 1; step <= steps; ++step) {
            const double part = static_cast<double>(step) / steps;
            curve.push_back(
                scale.at(std::lerp(from.Location, to.Location, part), momentBetween(from, to, part)));
        }
    }
    drawCurve(drawing, scale, curve);

    const std::vector<const VMStation*> supports = stationsAtSupports(drawing.data);
    // The largest ones come first, as there may not be room for all.
    for (const bool extremes : {true, false}) {
        double before = 0;
        for (const VMStation& station : stations) {
            const bool peak = isPeak(station);
            if (std::abs(station.Moment) <= leastForce || nearlyEqual(station.Moment, before)) continue;
            const bool turns = peak || isValley(station);
            if (!turns && std::ranges::count(supports, &station) == 0) continue;
            if ((station.Moment == smallest || station.Moment == largest) == extremes)
                writeMoment(drawing, scale.at(station.Location, station.Moment), station.Moment,
                            turns ? peak : station.Moment > 0);
            before = station.Moment;
        }
    }
}

}  // namespace selvara
