// Bends the straight chords at the ridge: the top chord of a pitched truss, both chords of a scissors truss.
#include <algorithm>

#include "MeshPass.h"
#include "NodeCoordinates.h"
#include "Point.h"
#include "QWVirtualForms/cListBox.h"
#include "RadiusRidge.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// One chord from a bearing to the ridge. Its pins keep their share of its length.
struct ChordHalf {
    // Where the chord's line passes the x of the inner support. The old and the new half both
    // start here, so bending turns the half about this point.
    Point atBearing;
    Point oldTip;
    Point newTip;

    Point towardRidge() const { return (newTip - atBearing).unit(); }

    // A pin halfway to the old tip lands halfway to the new one. An old half without length
    // divides by zero here, which bendChords notices by the coordinates.
    Point stretched(Point pin) const {
        return atBearing +
               (newTip - atBearing) * ((pin - atBearing).length() / (oldTip - atBearing).length());
    }

    // The new place of a node beyond the bearing, which keeps its x.
    Point extended(Point node) const {
        // In the right half this is negative, as the unit points left; towardRidge().x is then
        // negative too, and their quotient is the positive length to go back. With a run of 4 and
        // a new direction of (0.8, 0.6) that length is 5, and the node ends 4 outside and 3 below
        // the bearing.
        const double run = (node - atBearing).length() * (oldTip - atBearing).unit().x;
        return atBearing - towardRidge() * (run / towardRidge().x);
    }
};

using ChordHalves = BySegment<ChordHalf>;

// The point at which the straight chord passes an x.
Point onChord(const MeshContext& context, Chord chord, double x) {
    const TrussModel& model = context.mesh.model;
    // The chord is still straight, so the slope of its left segment and a single pin describe it
    // over the whole span.
    const Segment segment = EndChordToCode(chord, End::left);
    const Point pin = pointOf(model, chord == Chord::top ? model.RidgeNode : model.RidgeNode - 1);
    return pin.along(context.chords.ChordSlopeSin[segment] / context.chords.ChordSlopeCos[segment], x);
}

// Both halves of both chords, with the bearings, and the ridge node as the old tip of the top chord.
ChordHalves straightHalves(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    ChordHalves halves;
    for (Segment segment : allSegments) {
        const double bearingX = model.NodeX[innerSupportNode(model, endOf(segment))];
        halves[segment].atBearing = onChord(context, chordOf(segment), bearingX);
        halves[segment].oldTip = onChord(context, chordOf(segment), model.NodeX[model.RidgeNode]);
    }
    return halves;
}

void setNewTips(ChordHalves& halves, Point top, Point bottom) {
    for (Segment segment : allSegments)
        halves[segment].newTip = chordOf(segment) == Chord::top ? top : bottom;
}

double ridgeX(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    return model.NodeX[innerSupportNode(model, End::left)] - context.mesh.bearings.BearingOffset[End::left] +
           context.input.RidgeDistance;
}

void bendHalf(const MeshContext& context, Segment segment, const ChordHalf& half) {
    TrussModel& model = context.mesh.model;
    const End end = endOf(segment);
    const int step = 2 * inward(end);
    const int bearing = innerSupportNode(model, end);
    // The ridge node belongs to the left half alone. The right half stops at RidgeNode + 2 on the
    // top chord and at RidgeNode + 1 on the bottom chord; a second move would stretch a pin that
    // has already been bent.
    const int last = end == End::left ? model.RidgeNode : model.RidgeNode + 1;
    const int endNode = chordEndNode(model, context.input, chordOf(segment), end);

    for (int node = endNode; (last - node) * inward(end) >= 0; node += step) {
        if (node == bearing) continue;
        const bool isInSpan = (node - bearing) * inward(end) > 0;
        moveNode(model, node,
                 isInSpan ? half.stretched(pointOf(model, node)) : half.extended(pointOf(model, node)));
    }
    if (context.input[end].EndIsCantilevered()) return;
    // Done after the loop, because the next pin has to be in its new place. The end gets its
    // cutoff along the new direction, which replaces the position at its old x.
    moveNode(model, endNode,
             pointOf(model, endNode + step) - half.towardRidge() * context.chords.ChordCutoffLength[segment]);
}

// A half without length leaves coordinates that are no numbers.
bool bendChords(const MeshContext& context, const ChordHalves& halves) {
    for (Segment segment : allSegments) bendHalf(context, segment, halves[segment]);
    const auto isFinite = [](double value) { return std::isfinite(value); };
    return std::ranges::all_of(context.mesh.model.NodeX, isFinite) &&
           std::ranges::all_of(context.mesh.model.NodeY, isFinite);
}

// Whether two panels of the top chord lie on either side, and no bearing at the ridge itself.
bool hasRoomAroundRidge(const TrussModel& model) {
    // The bounds also keep RidgeNode - 4 and RidgeNode + 4, which the panel checks read, inside
    // the truss: with 25 nodes and bearings at 3 and 23 the ridge may be node 5 to 21.
    return model.RidgeNode > std::max(4, innerSupportNode(model, End::left)) &&
           model.RidgeNode < std::min(model.NodeCount - 3, innerSupportNode(model, End::right));
}

// The two halves of the top chord meet in a connector, which takes no moment.
void makeRidgeHinge(TrussModel& model) {
    // The hinge has to be known before the numbering, which then leaves out the rotation there: 72
    // freedoms become 71.
    model.RidgeHinge = model.RidgeNode;
    NumberDegreesOfFreedom(model);
}

Point pitchedRidgePoint(const MeshContext& context, const ChordHalves& halves) {
    const ByEnd<double>& depths = context.mesh.bearings.BearingDepth;
    const double leftY = halves[Segment::topLeft].atBearing.y, rightY = halves[Segment::topRight].atBearing.y;
    // How far the bottom chord climbs from left to right. If it is level, a left depth of 16 and a
    // RidgeDepth of 28 put the ridge 12 above the left bearing point. If it climbs by 6, a ridge
    // at half the span gets 3 more.
    const double bottomRise = (rightY - leftY) - (depths[End::right] - depths[End::left]);
    return {ridgeX(context), leftY + context.input.RidgeDepth - depths[End::left] +
                                 context.input.RidgeDistance / context.chords.DesignSpan * bottomRise};
}

bool PitchedRidgePanelsMatch(const TrussModel& model, const BySegment<double>& slopes) {
    constexpr double tolerance = 0.001;
    const int ridge = model.RidgeNode;
    // The bottom panel under the ridge sets the measure for the level run of a top panel on each
    // side: at a cosine of 0.8 a panel of 30 needs 24 below.
    const double under = NodeDistance(model, ridge - 1, ridge + 1);
    return std::abs(std::cos(slopes[Segment::topLeft]) * NodeDistance(model, ridge - 4, ridge - 2) - under) <=
               tolerance &&
           std::abs(std::cos(slopes[Segment::topRight]) * NodeDistance(model, ridge, ridge + 2) - under) <=
               tolerance;
}

bool RadiusCentrePanelsEqual(const TrussModel& model) {
    constexpr double tolerance = 0.02;
    // This panel is compared with the three that follow, so the four panels around the ridge are
    // covered.
    const double first = NodeDistance(model, model.RidgeNode - 4, model.RidgeNode - 2);
    for (int node = model.RidgeNode - 2; node <= model.RidgeNode + 2; node += 2) {
        if (std::abs(first - NodeDistance(model, node, node + 2)) > tolerance) return false;
    }
    return true;
}

// The fault of a ridge that cannot be built; null for one that can.
const char* faultOfRadiusRidge(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    const BySegment<double>& slopes = context.chords.TrussChordSlope;
    if (CheckRadiusPitchSlopes(context.input.Series, slopes) != RadiusPitchSlopes::acceptable) {
        return "Unacceptable Radius Pitch Slopes.";
    }
    if (!RadiusCentrePanelsEqual(model)) return "Unacceptable Radius Pitch Center Panel Lengths.";
    if (!CheckRadiusPitchCurvature(slopes, context.properties.Series.MinimumRadiusOfCurvature,
                                   model.NodeX[model.RidgeNode - 4], model.NodeX[model.RidgeNode + 4])) {
        return "Unacceptable Radius Pitch Curvature.";
    }
    return nullptr;
}

bool acceptRadiusRidge(const MeshContext& context) {
    if (const char* fault = faultOfRadiusRidge(context)) {
        context.display.lstOverLoaded.Clear();
        context.display.lstOverLoaded.AddItem(fault);
        return false;
    }
    // ShiftRadiusRidgeNodes does nothing until this is set, so a ridge with a fault does not
    // switch it on.
    context.mesh.model.RadiusRidgeShiftEnabled = true;
    return true;
}

}  // namespace

std::optional<MeshObstacle> findRidgeNode(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    const int left = innerSupportNode(model, End::left);
    const double target = model.NodeX[left] + context.input.RidgeDistance;
    // A pin has to be closer than the design span to count at all, so a RidgeDistance far beyond
    // the truss finds none. RidgeNode is written only on a hit and must come in as 0 for the last
    // line to notice that. Of two pins equally near, the left one stays.
    double nearest = context.chords.DesignSpan;
    for (int node = isTopChord(context.input, left) ? left : left + 1;
         node <= innerSupportNode(model, End::right); node += 2) {
        const double distance = std::abs(target - model.NodeX[node]);
        if (distance >= nearest) continue;
        nearest = distance;
        model.RidgeNode = node;
    }
    return unless(model.RidgeNode != 0, MeshObstacle::ridge);
}

std::optional<MeshObstacle> BuildRidge(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    if (!hasRoomAroundRidge(model)) return MeshObstacle::ridge;
    const bool isRounded = context.input.Profile == TrussProfile::radiusPitched;
    if (!isRounded) makeRidgeHinge(model);

    // Read before the bending, which moves the pins that these lines are taken from.
    ChordHalves halves = straightHalves(context);
    const Point ridge = pitchedRidgePoint(context, halves);
    setNewTips(halves, ridge, onChord(context, Chord::bottom, ridge.x));
    if (!bendChords(context, halves) || !RelayRidgePanels(context)) return MeshObstacle::ridge;
    return unless(isRounded ? acceptRadiusRidge(context)
                            : PitchedRidgePanelsMatch(model, context.chords.TrussChordSlope),
                  MeshObstacle::ridge);
}

std::optional<MeshObstacle> BuildScissors(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    if (!hasRoomAroundRidge(model)) return MeshObstacle::ridge;
    makeRidgeHinge(model);

    // The pins on both sides of the ridge come together in the apex.
    ChordHalves halves = straightHalves(context);
    // As old tips of the bottom halves these two pins have a share of 1, which takes both to the
    // new tip.
    halves[Segment::bottomLeft].oldTip = pointOf(model, model.RidgeNode - 1);
    halves[Segment::bottomRight].oldTip = pointOf(model, model.RidgeNode + 1);

    const double topSlope = context.chords.TrussChordSlope[Segment::topLeft];
    const double bottomSlope = context.chords.TrussChordSlope[Segment::bottomLeft];
    const double halfChord = context.properties.Series.ChordDepth / 2;
    // Half a chord comes off at the top and at the bottom, each measured upright rather than
    // square to the chord. With a ChordDepth of 1.5, cosines of 0.8 and a RidgeDepth of 24 that
    // leaves 24 - 2 * 0.9375 = 22.125 between the pins.
    const double depth =
        context.input.RidgeDepth - halfChord / std::cos(topSlope) - halfChord / std::cos(bottomSlope);
    const Point apex = halves[Segment::bottomLeft].atBearing.along(std::tan(bottomSlope), ridgeX(context));
    setNewTips(halves, apex + Point{0, depth}, apex);
    return unless(bendChords(context, halves), MeshObstacle::ridge);
}

}  // namespace trelvapi
