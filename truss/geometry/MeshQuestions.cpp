/*
 * Reads lengths, depths and clearances off the pins and members of a model, together with the
 * input and the bearing state, and changes none of them. The measures that take a model need its
 * nodes and members to be in place. The depths rest on the node numbering, in which neighbouring
 * numbers lie on opposite chords, so a pin and its two neighbours form a triangle.
 */
#include "MeshQuestions.h"

#include <cmath>

#include "platform/Error.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

double LayoutDesignSpan(const TrussModel& model, const TrussInput& input, const BearingState& bearings) {
    const double betweenPins =
        model.NodeX[innerSupportNode(model, End::right)] - model.NodeX[innerSupportNode(model, End::left)];
    return betweenPins + bearings.BearingOffset[End::left] + bearings.BearingOffset[End::right] +
           flushClipClearance(input);
}

// The clearance counts once for the whole truss, not once for each end.
double flushClipClearance(const TrussInput& input) {
    constexpr double clearance = 0.25;
    return hasFlushClip(input) && !hasRidge(input.Profile) ? clearance : 0;
}

double LeftBearingSpan(const TrussInput& input, const ChordGeometry& chords, const BearingState& bearings) {
    const TrussEndInput& left = input.LeftEnd;
    // The run is horizontal, so dividing it by the cosine of the slope turns it into a length
    // along the chord; on a level chord the two are equal.
    const double run = BearingEndDistance(input, End::left, left.SupportWidth + left.TopChordAdjustment,
                                          bearings.BearingOffset[End::left]);
    return run / std::cos(chords.TrussChordSlope[Segment::topLeft]);
}

double leftBearingMiss(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords,
                       const BearingState& bearings) {
    const double built = model.MemberLength[model.firstMember(Chord::top)];
    if (!input.LeftEnd.IsTopChordBearing || input.LeftEnd.EndIsCantilevered() || built <= 0) return 0;
    return built - LeftBearingSpan(input, chords, bearings);
}

// The node needs a neighbour on both sides. The law of cosines gives the foot of the perpendicular
// on the line between them: webs of 13 and 13 over a panel of 10 give along = 5 and a depth of 12.
double DepthAtNode(const TrussModel& model, int node) {
    const double toLeft = NodeDistance(model, node, node - 1);
    const double toRight = NodeDistance(model, node, node + 1);
    const double across = NodeDistance(model, node - 1, node + 1);
    if (across == 0) throw platform::Error(platform::errDivisionByZero, "Division by zero", "DepthAtNode");
    const double along = (across * across + toLeft * toLeft - toRight * toRight) / (2 * across);
    return std::sqrt(toLeft * toLeft - along * along);
}

double EffectiveDepth(const TrussModel& model, const TrussInput& input, const SeriesProperties& series) {
    if (input.Profile == TrussProfile::parallel) return input.LeftEnd.TrussDepth - 2 * series.PinDepth;

    // The outermost top pins lack a full triangle, so the depth is taken at the next top pin
    // inward, two numbers on.
    const double atEnds = DepthAtNode(model, chordEndNode(model, input, Chord::top, End::left) + 2) +
                          DepthAtNode(model, chordEndNode(model, input, Chord::top, End::right) - 2);
    if (input.Profile == TrussProfile::tapered) return atEnds / 2;
    if (input.Profile == TrussProfile::scissors)
        return (atEnds + DepthAtNode(model, model.RidgeNode - 1)) / 3;
    // The ridge weighs as much as both ends together: ends of 12 and 12 with 20 at the ridge, all
    // between pin lines, give (24 + 40) / 4 = 16.
    return (atEnds + 2 * (input.RidgeDepth - 2 * series.PinDepth)) / 4;
}

double WebClearLength(const TrussModel& model, const TrussInput& input, const SeriesProperties& series,
                      int web) {
    for (End end : bothEnds) {
        // Only web 1 at the left and the last web at the right can reach a clip; other webs keep
        // their full length.
        if (web != (end == End::left ? 1 : model.WebMemberCount) || !bIsClipEndConfiguration(input, end))
            continue;
        const ClipDesignRecord& clip = input.ClipDesignRecords[end];
        return model.MemberLength[web] -
               std::hypot(clip.HorizontalSupportPinToLinkHole, clip.TopChordToLinkHole - series.PinDepth);
    }
    return model.MemberLength[web];
}

// Each web leans half the angle from the vertical. A height of 20 and an angle of 90 degrees need
// 2 x 20 x tan 45 = 40.
double RidgePanelMinimum(const TrussInput& input, const Properties& properties) {
    return 2 * (input.RidgeDepth - properties.Series.ChordDepth) *
           std::tan(properties.WebAngles.SeriesWebAngle / 2 * radiansPerDegree);
}

std::optional<ByEnd<int>> RidgeNodeRange(const TrussModel& model) {
    if (!model.RidgeHinge) return std::nullopt;
    const auto& [left, right] = model.NodeChordMembers[*model.RidgeHinge];
    // A hinge that lacks a chord member on either side gives no range, so callers get both members
    // or nothing.
    if (!left || !right) return std::nullopt;
    return ByEnd<int>{*left, *right};
}

std::optional<int> RidgeBottomNode(const TrussModel& model) {
    if (!model.RidgeHinge) return std::nullopt;
    // The pin numbered just before the hinge is on the bottom chord, and the member that starts
    // there passes under the ridge.
    return model.NodeChordMembers[*model.RidgeHinge - 1].starting;
}

}  // namespace trelvapi
