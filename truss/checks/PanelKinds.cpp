/*
 * Sorts chord panels by their place in the truss and measures the geometry that their checks
 * depend on. A panel's kind follows from its position in the chord, then from the bearing pins and
 * the ridge hinge; its depth follows from the lengths of the panel and two webs. The scissors code
 * compares the web angles on the two sides of the apex. Everything is computed from the arguments,
 * and nothing is stored.
 */
#include "PanelKinds.h"

#include <cmath>

#include "Ratios.h"
#include "truss/geometry/Angles.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

constexpr double angleAllowance = 0.1;  // degrees

// Whether the member joins two bearing pins: the other chord then has a virtual node across from it.
bool joinsBearingPins(const TrussModel& model, const TrussInput& input, const MemberEnds& nodes) {
    for (End end : bothEnds) {
        // An end without a centre pin holds an empty optional, which equals no node number. A
        // centre of 7 matches the member from 6 to 8.
        const std::optional<int> centre =
            model.CentrePinTable[EndChordToCode(other(input[end].bearingChord()), end)];
        if (centre == nodes.start + 1 && centre == nodes.end - 1) return true;
    }
    return false;
}

bool isAtRidge(const TrussModel& model, Chord chord, const MemberEnds& nodes) {
    if (!model.RidgeHinge) return false;
    const int ridge = *model.RidgeHinge;
    // With the ridge at 12, the top chord has a panel on either side of it, ending or starting at
    // 12, while the bottom chord has only the one that starts at 13.
    return chord == Chord::top ? nodes.start == ridge || nodes.end == ridge : nodes.start == ridge + 1;
}

// The angle of the web that leaves the apex toward an end, against the bottom chord beyond the apex, in
// degrees.
double RidgeSideAngle(const CheckContext& context, End toward) {
    const TrussModel& model = context.model;
    const int apex = model.RidgeNode - inward(toward);
    const int next = apex - inward(toward);
    // Both differences change sign together, so the slope is the same whichever way the web is
    // followed.
    const double slope =
        std::atan((model.NodeY[next] - model.NodeY[apex]) / (model.NodeX[next] - model.NodeX[apex]));
    return degreesOf(slope - endSlope(context.job.chords, Chord::bottom, other(toward)));
}

}  // namespace

PanelKind panelKind(const TrussModel& model, const TrussInput& input, Chord chord, int member) {
    // Counts from the nearer end: in a chord of members 10 to 18, both 11 and 17 give 1. These
    // tests come first, so an end panel stays one even between bearing pins.
    const int fromEnd = std::min(member - model.firstMember(chord), model.lastMember(chord) - member);
    if (fromEnd == 0) return PanelKind::endPiece;
    if (fromEnd == 1) return PanelKind::endPanel;
    const MemberEnds& nodes = model.MemberNodes[member];
    if (joinsBearingPins(model, input, nodes)) return PanelKind::betweenBearingPins;
    return isAtRidge(model, chord, nodes) ? PanelKind::endPanel : PanelKind::innerPanel;
}

double panelDepth(const TrussModel& model, int member) {
    const int web = model.NodeWebMembers[model.MemberNodes[member].start].starting.value();
    const double base = model.MemberLength[member];
    const double side = model.MemberLength[web];
    // The law of cosines gives how far the first web reaches along the panel. For a base of 24 and
    // webs of 20 and 20 that is 12, and the depth is 16. It relies on web + 1 closing the
    // triangle.
    const double along = (squared(base) + squared(side) - squared(model.MemberLength[web + 1])) / (2 * base);
    return std::abs(along) < side ? std::sqrt(squared(side) - squared(along)) : 0;
}

int scissorsPanelCode(const CheckContext& context) {
    if (context.input.Profile != TrussProfile::scissors || !isRoutedSeries(context.input.Series)) return 0;
    const double right = RidgeSideAngle(context, End::right);
    if (right >= context.properties.WebAngles.SeriesWebAngle - angleAllowance) return 1;
    // The allowance keeps nearly equal sides at 1: with 40 degrees on the right, 40.05 on the left
    // gives 1 and 42 gives 2.
    return std::abs(RidgeSideAngle(context, End::left)) - angleAllowance > std::abs(right) ? 2 : 1;
}

}  // namespace trelvapi
