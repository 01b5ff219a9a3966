/*
 * Draws the panels and webs of one truss layout over a picture on the scale of a model. The entry
 * function sets the scale and then draws the two chords in turn, each with its own shift and with
 * the webs that go right from it. Panels between the carry-over marks can be lit, and bearing pins
 * are marked last at each point, over the lines that end there.
 */
#include "LayoutComparison.h"

#include <algorithm>
#include <cmath>

#include "truss/drawing/Marks.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/drawing/TrussStrokes.h"
#include "truss/geometry/Point.h"

namespace trelvapi {

namespace {

constexpr Colour cyan = 0xFFFF00;

// How far along its chords the layout is moved.
double shiftOf(const LayoutComparison& comparison) {
    if (comparison.mode != MatchingMode::rightEnd || comparison.referenceX <= 0) return 0;
    const auto& [top, bottom] = comparison.points.entries;
    // The larger x and the larger y of the two last points are taken separately, so this corner
    // need not be a point of either chord.
    const Point end{std::max(top[top.last()].x, bottom[bottom.last()].x),
                    std::max(top[top.last()].y, bottom[bottom.last()].y)};
    const Point toReference = Point{comparison.referenceX, comparison.referenceY} - end;
    // The distance gets the sign of its x part: a reference to the left of the end gives a
    // negative shift.
    return std::copysign(toReference.length(), toReference.x);
}

// One chord with its bearing pins, and the webs that leave it to the right.
void DrawLayoutOverlay(CGraphic& graphic, double scale, const LayoutComparison& comparison, Chord chord) {
    const PanelPoints &points = comparison.points[chord], &across = comparison.points[other(chord)];
    // Rounding can leave a cosine just above 1, for which acos gives NaN, and the whole chord
    // would be lost.
    const double cosine = std::min(points[points.last() - 1].DirectionCosine, 1.0);
    // The shift follows the slope of the chord's last panel, so the two chords can move in
    // different directions. The sine from acos is not negative.
    const Point shift = Point{cosine, std::sin(std::acos(cosine))} * shiftOf(comparison);
    const auto draw = [&](const FixedLayoutPoint& from, const FixedLayoutPoint& to, Colour colour,
                          bool isSolid) {
        graphic.ForeColor(colour);
        graphic.DrawStyle(isSolid ? platform::PenStyle::solid : platform::PenStyle::dotted);
        graphic.MoveTo(from.x + shift.x, from.y + shift.y);
        graphic.LineTo(to.x + shift.x, to.y + shift.y);
    };

    bool isInRun = false;
    for (int place = 2; place <= points.last(); ++place) {
        const FixedLayoutPoint &before = points[place - 1], &point = points[place];
        // The mark is read at the left point of a panel. With first at 3 and last at 6, the panels
        // 3-4, 4-5 and 5-6 are in the run, and 6-7 is not.
        isInRun = before.Carried == CarriedOver::first || (isInRun && before.Carried != CarriedOver::last);
        const bool isLit = comparison.highlight && isInRun;
        // Without highlighting all panels are solid black, while webs stay dotted.
        draw(before, point, isLit ? cyan : black, isLit || !comparison.highlight);
        if (const std::optional<int> target = point.WebTarget[End::right])
            draw(point, across[*target], black, false);
        if (!isBearingPin(point.Kind)) continue;

        // The last line may have left a dotted pen, which would break up the outline of the marks.
        graphic.DrawStyle(platform::PenStyle::solid);
        const Point pin = Point{point.x, point.y} + shift;
        drawSquareMark(graphic, pin.x, pin.y, scale * squareShare, MarkFill::filled, cyan);
        DrawCircleMark(graphic, pin.x, pin.y, scale * circleShare, MarkFill::hollow, black);
    }
}

}  // namespace

void DrawLayoutComparison(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                          const LayoutComparison& comparison) {
    CGraphic graphic(picture);
    const std::optional<double> scale = ScaleToTruss(graphic, model, input);
    if (!scale) return;
    const KeptStyle kept(graphic);
    graphic.DrawWidth(1);
    for (Chord chord : bothChords) DrawLayoutOverlay(graphic, *scale, comparison, chord);
    picture.finish();
}

}  // namespace trelvapi
