// The webs at the bearings: those that a flush clip fixes are placed, the others checked.
#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "StarterWebLimits.h"
#include "WebAngleChecks.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Stands in for a measured angle, so that a web running back over its own start falls short in the
// comparisons below.
constexpr double leaningBackward = -90;  // degrees, which no limit allows

// Inches
constexpr double firstFailureMark = 0.1;
constexpr double matchAdjustmentMargin = 1;
constexpr double leastMatchAdjustment = 3;

// Slides the web's foot along the bottom chord.
void PlaceStarterWeb(const MeshContext& context, End end, int head, int foot) {
    TrussModel& model = context.mesh.model;
    const BearingState& bearings = context.mesh.bearings;
    // Slopes and x steps are multiplied by this sign, so that one set of formulas serves both
    // ends.
    const int sign = inward(end);
    const double bottomSlope = endSlope(context.chords, Chord::bottom, end);
    // The fixed angle is counted from the square to the top chord. Adding that chord's inward
    // slope turns it into an angle from the vertical.
    const double fromVertical =
        sign * degreesOf(endSlope(context.chords, Chord::top, end)) + *bearings.FixedStarterAngle[end];
    const double atFoot = 90 - fromVertical + sign * degreesOf(bottomSlope);
    // Law of sines in the triangle of the web, the vertical below the head and the bottom chord.
    // With a level chord, a depth of 20 and 30 degrees, the angle at the foot is 60 and the run is
    // 20 * 0.5 / 0.866 = 11.55.
    const double alongChord =
        bearings.BearingPinDepth[end] * std::sin(radiansOf(fromVertical)) / std::sin(radiansOf(atFoot));

    const double x = model.NodeX[head] + sign * std::cos(bottomSlope) * alongChord;
    // Y moves first, because its step is measured from the foot's old X. In the other order the
    // step would be zero and the foot would leave a sloping chord.
    model.NodeY[foot] += (x - model.NodeX[foot]) * std::tan(bottomSlope);
    model.NodeX[foot] = x;
}

// Sets the web that the clip fixes. Answers false when the bottom chord's next panel is then out of range.
bool setStarterWeb(const MeshContext& context, End end) {
    TrussModel& model = context.mesh.model;
    const int sign = inward(end);
    // Neighbouring nodes lie on opposite chords, so a step of two stays on one chord. With head 3
    // at the left end, the foot is 4, the chord's end 2 and the next bottom pin 6.
    const int head = nodeFromEnd(model, end, 3);
    const int foot = head + sign;
    const int chordEnd = foot - 2 * sign;
    PlaceStarterWeb(context, end, head, foot);

    // A chord cut to its minimum follows the foot, with its end kept one cutoff behind it along
    // the slope. Otherwise the end stays where it was.
    if (context.input[end].IsBtmChordMinimum) {
        const double slope = endSlope(context.chords, Chord::bottom, end);
        const double cutoff = context.chords.ChordCutoff[EndChordToCode(Chord::bottom, end)];
        model.NodeX[chordEnd] = model.NodeX[foot] - sign * cutoff * std::cos(slope);
        model.NodeY[chordEnd] = model.NodeY[foot] - sign * cutoff * std::sin(slope);
    }

    // The next pin has not moved, so this panel takes up the whole slide of the foot and has to be
    // measured after it.
    const double panel = NodeDistance(model, foot, foot + 2 * sign);
    if (context.control.FixedLayoutDesigned && IsMeshValid(model, context.input)) {
        // The members of a finished layout already have lengths, so the two on either side of the
        // moved foot are measured again.
        const int endPiece = EndMember(model, Chord::bottom, end);
        model.MemberLength[endPiece] = NodeDistance(model, foot, chordEnd);
        model.MemberLength[endPiece + sign] = panel;
    }
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    return panel >= sizes.MinimumSpecialPanelSize && panel <= sizes.MaxTopPanelLength;
}

// The angle of the web from a node to the next.
double starterAngle(const TrussModel& model, int from) {
    return model.NodeX[from] > model.NodeX[from + 1] ? leaningBackward : MemberAngle(model, from, from + 1);
}

// The clip's limit; with a matched end, less the slope by which the free end's clip leans outward.
double clipLimit(const MeshContext& context, double limit) {
    if (const std::optional<End> matched = matchedEnd(context.input.Matching)) {
        const End free = other(*matched);
        const double intoSpan = inward(free) * degreesOf(endSlope(context.chords, Chord::top, free));
        // Only a top chord that falls into the span counts: at -3 degrees a limit of 40 becomes
        // 37, while at +3 it stays 40. The floor below applies in either case.
        if (context.input.BearingClipRecords[free].StAnglePerpToChord) limit += std::min(intoSpan, 0.0);
    }
    return std::max(limit, leastStarterWebAngle);
}

// The first failure only leaves a small mark. A later one finds the mark and replaces it with a
// depth in inches, provided that the matching mode couples the ends and the web was measured as
// leaning forward.
void RecordMatchAdjustment(const MeshContext& context, End end, double measured, double limit) {
    double& adjustment = context.mesh.webAngles.MatchAdjustment[end];
    if (adjustment <= 0) {
        adjustment += firstFailureMark;
        return;
    }
    const MatchingMode mode = context.input.Matching;
    if (mode == MatchingMode::independent || mode == MatchingMode::camber || measured <= 0) return;
    // Depth times tangent is the web's horizontal run, so this is the run that is lacking. A depth
    // of 40 with 30 degrees measured against 35 lacks 4.9 and records 5.9; a depth of 10 lacks 1.2
    // and is raised to the least, 3.
    const double shortfall = context.mesh.bearings.BearingPinDepth[end] *
                             (std::tan(radiansOf(limit)) - std::tan(radiansOf(measured)));
    adjustment = std::max(shortfall + matchAdjustmentMargin, leastMatchAdjustment);
}

// Checks the web that runs from the bearing into the span.
void CheckEndWebAngle(const MeshContext& context, End end, double measured) {
    double limit = context.mesh.bearings.StarterWebAngleLimit[innerSlot(end)];
    const double asked = context.chords.FirstWebOfEnd[end];
    // An angle asked for the first web rules once it comes within the allowance of the limit. At
    // or below the limit it passes whatever was measured; above it, the web must reach the asked
    // angle. With a limit of 40, asking 45 rejects 43, while asking 30 leaves the clip's limit in
    // force.
    if (context.chords.FirstWebIsAngle[end] && limit - angleAllowance < asked) {
        if (asked <= limit || !fallsShort(measured, asked)) return;
    } else {
        limit = clipLimit(context, limit);
        if (!fallsShort(measured, limit)) return;
    }
    context.mesh.webAngles.EndWebAngleFlag = true;
    RecordMatchAdjustment(context, end, measured, limit);
}

void checkWebsOfEnd(const MeshContext& context, End end) {
    const TrussModel& model = context.mesh.model;
    const int inner = innerSupportNode(model, end);
    // Webs are named by their lower node, so at the right end the web on the span's side starts
    // one node before the support.
    CheckEndWebAngle(context, end, starterAngle(model, end == End::left ? inner : inner - 1));

    const SupportPins& pins = model.SupportNodes[end];
    if (!pins.secondPin) return;
    const double outer = starterAngle(model, end == End::left ? pins.pin - 1 : *pins.secondPin);
    // The web outside a double support only raises the flag. It records no match adjustment, which
    // belongs to the web into the span.
    if (fallsShort(outer, context.mesh.bearings.StarterWebAngleLimit[outerSlot(end)])) {
        context.mesh.webAngles.EndWebAngleFlag = true;
    }
}

void fitLimitsToTubes(const MeshContext& context, End end) {
    MeshRecords& mesh = context.mesh;
    const StarterWebCheck check = CheckStarterWebAngleLimits(
        context.input, context.chords, context.properties, mesh.model, context.designed.Webs, end);
    for (WebSlot slot : allWebSlots) {
        // A slot without a new limit keeps the one it had.
        if (check.limits[slot]) mesh.bearings.StarterWebAngleLimit[slot] = *check.limits[slot];
    }
}

}  // namespace

std::optional<MeshObstacle> SetStarterWebs(const MeshContext& context) {
    const ByEnd<std::optional<double>>& fixed = context.mesh.bearings.FixedStarterAngle;
    // CheckEndWebs only ever sets this flag, so it has to run after this reset.
    context.mesh.webAngles.EndWebAngleFlag = false;
    bool panelsFit = true;
    for (End end : bothEnds) {
        // The other end is still placed after one has failed, so both are set when the obstacle is
        // reported.
        if (fixed[end] && !setStarterWeb(context, end)) panelsFit = false;
    }
    return unless(panelsFit, MeshObstacle::bearingPanel);
}

void CheckEndWebs(const MeshContext& context, WebChecks checks) {
    for (End end : bothEnds) {
        // A web placed by SetStarterWebs has its angle from the clip and is not measured against a
        // limit.
        if (!context.input[end].IsTopChordBearing || context.mesh.bearings.FixedStarterAngle[end]) continue;
        if (checks == WebChecks::all) fitLimitsToTubes(context, end);
        // In a partial check the matched end is passed over and the limits stay as they were last
        // fitted.
        if (checks == WebChecks::all || matchedEnd(context.input.Matching) != end)
            checkWebsOfEnd(context, end);
    }
}

}  // namespace trelvapi
