/*
 * Rounds the kink at the ridge by moving three top chord pins, and tells whether a series allows
 * such a bend. The old coordinates wait in the model, and RadiusRidgeShiftApplied tells which
 * state holds, so a repeated call does not move the pins twice. Webs at these pins are measured
 * anew, while the top chord panels only take a new direction. RoundedRidge ties shift and restore
 * to a scope.
 */
#include "RadiusRidge.h"

#include <cmath>

#include "Members.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// The top chord keeps its lengths: it is bent, not cut.
void followRidgePins(TrussModel& model) {
    for (int node = model.RidgeNode - 2; node <= model.RidgeNode + 2; node += 2) {
        for (const auto& web : {model.NodeWebMembers[node].ending, model.NodeWebMembers[node].starting}) {
            if (web) measureMember(model, *web);
        }
        for (const auto& panel :
             {model.NodeChordMembers[node].ending, model.NodeChordMembers[node].starting}) {
            if (panel) setMemberDirection(model, *panel);
        }
    }
}

}  // namespace

void ShiftRadiusRidgeNodes(TrussModel& model, const ChordGeometry& chords) {
    if (!model.RadiusRidgeShiftEnabled || model.RadiusRidgeShiftApplied) return;
    constexpr double sideShare = 0.25;
    const int ridge = model.RidgeNode;
    const double bottomSlope = chords.TrussChordSlope[Segment::bottomLeft];
    const auto riseFrom = [&](int node, Segment segment) {
        return std::abs(NodeDistance(model, node, ridge) *
                        std::sin(chords.TrussChordSlope[segment] - bottomSlope));
    };
    const double left = riseFrom(ridge - 2, Segment::topLeft);
    const double right = riseFrom(ridge + 2, Segment::topRight);
    model.RidgeShift = (left + right) / 2;

    // With a rise of 4 on both sides the side pins drop by 1 and the ridge by 4. Above the pins
    // two panels away the three then stand 3, 4 and 3 high: a parabola that meets the straight
    // chord at those outer pins without a kink.
    const FixedTable<double, -1, 1> shifts{sideShare * left, model.RidgeShift, sideShare * right};
    for (int side = -1; side <= 1; ++side) {
        const int node = ridge + 2 * side;
        model.SavedRidgeNodeX[side] = model.NodeX[node];
        model.SavedRidgeNodeY[side] = model.NodeY[node];
        // The move is square to the bottom chord and toward it; over a level one the pins go
        // straight down.
        model.NodeX[node] += shifts[side] * std::sin(bottomSlope);
        model.NodeY[node] -= shifts[side] * std::cos(bottomSlope);
    }
    followRidgePins(model);
    model.RadiusRidgeShiftApplied = true;
}

void RestoreRadiusRidgeNodes(TrussModel& model) {
    if (!model.RadiusRidgeShiftEnabled || !model.RadiusRidgeShiftApplied) return;
    for (int side = -1; side <= 1; ++side) {
        model.NodeX[model.RidgeNode + 2 * side] = model.SavedRidgeNodeX[side];
        model.NodeY[model.RidgeNode + 2 * side] = model.SavedRidgeNodeY[side];
    }
    followRidgePins(model);
    model.RadiusRidgeShiftApplied = false;
}

RoundedRidge::RoundedRidge(TrussModel& model, const ChordGeometry& chords)
    : model(model), wasRounded(model.RadiusRidgeShiftApplied) {
    ShiftRadiusRidgeNodes(model, chords);
}

RoundedRidge::~RoundedRidge() {
    // Of nested objects only the outermost, which found the pins on the kink, puts them back.
    if (!wasRounded) RestoreRadiusRidgeNodes(model);
}

RadiusPitchSlopes CheckRadiusPitchSlopes(int series, const BySegment<double>& slopes) {
    const std::optional<double> steepest = seriesRules(series).frame.steepestRadiusPitch;
    if (!steepest) return RadiusPitchSlopes::notInSeries;
    for (End end : bothEnds) {
        const double between =
            slopes[EndChordToCode(Chord::top, end)] - slopes[EndChordToCode(Chord::bottom, end)];
        if (std::abs(between) > *steepest) return RadiusPitchSlopes::tooSteep;
    }
    return RadiusPitchSlopes::acceptable;
}

bool CheckRadiusPitchCurvature(const BySegment<double>& slopes, double minimumRadius, double fromX,
                               double toX) {
    const double turn = std::abs(slopes[Segment::topLeft] - slopes[Segment::topRight]);
    const double width = std::abs(toX - fromX);
    const double rise = width / 2 * std::tan(turn / 4);
    // A chord without a turn has no rise and fails here, before a division by zero. For a turn of
    // 0.2 and a width of 100 the rise is 2.502 and the radius (10000 + 25) / 20.02, about 501.
    return rise > 0 && (width * width + 4 * rise * rise) / (8 * rise) >= minimumRadius;
}

}  // namespace trelvapi
