// The panel points of both chords: where they lie, which of them bear, and where their webs go.
#include <algorithm>

#include "FixedLayoutBuilder.h"
#include "FixedLayoutMesh.h"
#include "truss/geometry/MeshCounts.h"
#include "truss/layout/PanelInputs.h"

namespace trelvapi {

namespace {

using Kind = PanelPointKind;

// Inches
constexpr double beyondRidge = 2.5;  // a bottom point so far to the right of it is on the right half
constexpr double doublePinAllowance = 0.005;

constexpr ByEnd<Kind> onlyPin{Kind::leftOnlyPin, Kind::rightOnlyPin};
constexpr ByEnd<Kind> firstOfTwoPins{Kind::leftFirstPin, Kind::rightFirstPin};
constexpr ByEnd<Kind> secondOfTwoPins{Kind::leftSecondPin, Kind::rightSecondPin};
constexpr BySegment<Kind> chordEnd{Kind::topLeftEnd, Kind::bottomLeftEnd, Kind::topRightEnd,
                                   Kind::bottomRightEnd};

bool isFirstOfTwoPins(const PanelPoints& points, int place) {
    return points.has(place) && std::ranges::count(firstOfTwoPins, points[place].Kind) > 0;
}

Point placeOf(const FixedLayoutPoint& point) {
    return {point.x, point.y};
}

void move(FixedLayoutPoint& point, Point to) {
    point.x = to.x;
    point.y = to.y;
}

}  // namespace

// Gives the points their numbers and lengths, and places the two left ends.
void FixedLayoutBuilder::startChords() {
    for (Chord chord : bothChords) {
        Table<double>& lengths = state.panels.PanelLists[chord];
        lengths[1] = state.EndDistances[EndChordToCode(chord, End::left)];
        points[chord] = PanelPoints::withRows(1);
        for (int panel = 1; panel <= lengths.last(); ++panel) {
            FixedLayoutPoint point;
            point.PanelLength = point.SecondLength = lengths[panel];
            point.PointNumber = panel;
            point.Kind = BearingPinKind(chord, panel);
            points[chord].add(point);
        }
        points[chord][1].Kind = chordEnd[EndChordToCode(chord, End::left)];
        points[chord][points[chord].last()].Kind = chordEnd[EndChordToCode(chord, End::right)];
    }
    move(points[Chord::bottom][1], bottomChordEnd());
    state.RidgePoint = 0;
    state.RidgeX = std::nullopt;
}

// The left end of the bottom chord. A cantilever has it where the input says; any other end, where the first
// web puts it.
Point FixedLayoutBuilder::bottomChordEnd() const {
    const double top = slope(Chord::top, End::left), bottom = slope(Chord::bottom, End::left);
    const double depth = bearings.BearingPinDepth[End::left];
    if (overhangs(End::left)) {
        const double bearingX = chords.CantileverChordExtension[Segment::topLeft];
        return Point{bearingX, std::tan(top) * bearingX - depth}.along(
            std::tan(bottom), bearingX - chords.CantileverChordExtension[Segment::bottomLeft]);
    }
    const double toFoot = state.panels.FirstWeb + FixedLayoutEndRise(context, state.panels.FirstWeb);
    const Point topPin = direction(Chord::top, End::left) * state.EndDistances[Segment::topLeft];
    return topPin - Point{0, depthAtFirstTopPin(context, state.panels.FirstWeb)} +
           direction(Chord::bottom, End::left) * (toFoot - state.EndDistances[Segment::bottomLeft]);
}

PanelPointKind FixedLayoutBuilder::BearingPinKind(Chord chord, int pointNumber) const {
    for (End end : {End::right, End::left}) {
        if (input[end].bearingChord() != chord) continue;
        const int first = state.panels.BearingPins[firstPinPlace(end)];
        const int second = state.panels.BearingPins[firstPinPlace(end) + 1];
        if (pointNumber == first) return second > 0 ? firstOfTwoPins[end] : onlyPin[end];
        if (pointNumber == second) return secondOfTwoPins[end];
    }
    return Kind::plain;
}

// Lays the chord from its left end on. Until a ridge has been found, it is straight.
void FixedLayoutBuilder::layChord(Chord chord) {
    PanelPoints& row = points[chord];
    const bool hasApex = chord == Chord::bottom && input.Profile == TrussProfile::scissors;
    End half = End::left;
    for (int place = 2; place <= row.last(); ++place) {
        const auto reached = [&] {
            return placeOf(row[place - 1]) + direction(chord, half) * row[place].PanelLength;
        };
        if (half == End::left && state.RidgePoint > 0 &&
            (chord == Chord::top ? place > state.RidgePoint : reached().x >= *state.RidgeX + beyondRidge)) {
            half = End::right;
            if (hasApex) row[place - 1].Kind = Kind::bottomRidge;
        }
        move(row[place], reached() + Point{hasApex && half == End::right ? apexWidth : 0, 0});
        row[place].CentrePinMark = std::nullopt;
    }

    const Point along = direction(chord, End::right);
    const double run = along.x * state.EndDistances[EndChordToCode(chord, End::right)];
    move(row[row.last()], placeOf(row[row.last() - 1]) + Point{run, along.y * run});
}

bool FixedLayoutBuilder::LayOutPanelPoints() {
    if (!pinsFitSupport(End::left) || !pinsFitSupport(End::right)) return false;
    for (Chord chord : bothChords) layChord(chord);
    for (Chord chord : bothChords) linkWebs(chord);
    MarkCentrePins();
    return (DoublePinPanelFits(End::left) && DoublePinPanelFits(End::right)) || list(textDoublePinsTooClose);
}

// Whether the end has as many bearing pins as its clip has been placed for, with its capacity.
bool FixedLayoutBuilder::pinsFitSupport(End end) {
    const int first = state.panels.BearingPins[firstPinPlace(end)];
    const int second = state.panels.BearingPins[firstPinPlace(end) + 1];
    if (second <= 0 && overhangs(end) && input[end].IsTopChordBearing)
        return end == End::left || isUsers ? report(textCantileverNeedsTwoPins[end], 0) : false;

    const bool takesTwo = overhangs(end) && bearsOnTwoPins(input[end]);
    return (takesTwo ? second > 0 && second - 1 == first : second <= 0) || failWith(textPinsDoNotFitSupport);
}

// The webs zigzag from the left. Two bearing pins share the webs of one, and three webs meet at an apex.
void FixedLayoutBuilder::linkWebs(Chord chord) {
    PanelPoints& row = points[chord];
    const PanelPoints& across = points[other(chord)];
    const bool hasFirstPin = (chord == Chord::top) == (state.panels.NumberWebs == 1);
    row[2].WebTarget =
        hasFirstPin ? ByEnd<std::optional<int>>{std::nullopt, 2} : ByEnd<std::optional<int>>{2, 3};
    if (isFirstOfTwoPins(row, 2)) row[2].WebTarget[End::right] = std::nullopt;

    for (int place = 3; place < row.last(); ++place) {
        const auto [leftBefore, rightBefore] = row[place - 1].WebTarget.entries;
        auto& [left, right] = row[place].WebTarget.entries;
        left = rightBefore;
        if (left && isFirstOfTwoPins(across, *left)) ++*left;

        right = left ? left : leftBefore;
        const Kind kind = row[place].Kind;
        if (isFirstOfTwoPins(row, place) || !right) {
            right = std::nullopt;
        } else if (kind != Kind::topRidge || input.Profile != TrussProfile::scissors) {
            *right += kind == Kind::bottomRidge ? 2 : 1;
        }
    }
    std::optional<int>& last = row[row.last() - 1].WebTarget[End::right];
    if (last >= across.last()) last = std::nullopt;
}

// Where an end's bearing pin stands among the points of its chord; of two pins, the one on that side.
std::optional<int> FixedLayoutBuilder::bearingPoint(End end, End side) const {
    const PanelPoints& row = points[input[end].bearingChord()];
    const Kind ofTwo = side == End::left ? firstOfTwoPins[end] : secondOfTwoPins[end];
    for (int place = 1; place <= row.last(); ++place) {
        if (row[place].Kind == onlyPin[end] || row[place].Kind == ofTwo) return place;
    }
    return std::nullopt;
}

// How many panels lie beyond a bearing. There is no answer when the end has no bearing pin, or no web leaves
// that outward.
std::optional<CantileverPanels> FixedLayoutBuilder::CantileverPanelCounts(End end) const {
    const Chord chord = input[end].bearingChord();
    const std::optional<int> outerPin = bearingPoint(end, end);
    const std::optional<int> across = outerPin ? points[chord][*outerPin].WebTarget[end] : std::nullopt;
    if (!across) return std::nullopt;

    const auto panelsBeyond = [&](Chord on, int place) {
        return end == End::left ? place - 2 : points[on].last() - 1 - place;
    };
    return CantileverPanels{panelsBeyond(chord, *outerPin), panelsBeyond(other(chord), *across)};
}

bool FixedLayoutBuilder::endsOnOppositeChord(End end) const {
    const std::optional<CantileverPanels> panels = overhangs(end) ? CantileverPanelCounts(end) : std::nullopt;
    return panels && panels->endsOnOppositeChord();
}

// Wherever two pins of one chord follow each other, the other chord gets a node that keeps the numbers in
// step.
void FixedLayoutBuilder::MarkCentrePins() {
    for (End end : bothEnds) {
        PanelPoints& bearing = points[input[end].bearingChord()];
        PanelPoints& across = points[other(input[end].bearingChord())];
        if (endsOnOppositeChord(end)) bearing[end == End::left ? 1 : bearing.last() - 1].CentrePinMark = end;

        const std::optional<int> first = bearingPoint(end, End::left);
        if (!first || !isFirstOfTwoPins(bearing, *first)) continue;
        const std::optional<int> before = bearing[*first].WebTarget[End::left];
        if (before && across.has(*before)) across[*before].CentrePinMark = end;
    }
}

bool FixedLayoutBuilder::DoublePinPanelFits(End end) const {
    const std::optional<int> second = bearingPoint(end, End::right);
    return !second || second == bearingPoint(end, End::left) ||
           points[input[end].bearingChord()][*second].PanelLength + doublePinAllowance >=
               bearings.DoublePinSpacing[end];
}

}  // namespace trelvapi
