#include "PanelPoints.h"

#include <algorithm>
#include <cmath>

#include "truss/loads/MemberLoads.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

constexpr double leastCompression = -0.5;  // lb: a panel with less may be taken for one in tension

double forceDifference(const PanelPoint& point, const ByEnd<double>& forces) {
    const auto& [left, right] = forces.entries;
    if (point.isChordEnd[End::left]) return right - left;
    if (point.isChordEnd[End::right]) return left - right;
    return left != 0 ? left - right : right;
}

}  // namespace

std::vector<PanelPoint> panelPoints(const LoadContext& context, const LoadCaseTables& cases) {
    const TrussModel& model = context.model;
    std::vector<PanelPoint> points;
    for (const End end : bothEnds) {
        if (!context.index.OverhangingEnd[end]) continue;
        const int piece = context.index.ChordMembers[Chord::top][end];
        points.push_back({.node = context.index.ChordEndNodes[Chord::top][end],
                          .panels = {piece, piece},
                          .isChordEnd = {true, true},
                          .atRidge = false,
                          .isTip = true});
    }
    for (int node = 1; node <= model.NodeCount; ++node) {
        const auto [ending, starting] = model.NodeChordMembers[node];
        if (!ending || !starting) continue;
        const int left = *ending - (ending == model.ScissorsApexMember);
        const int right = *starting + (starting == model.ScissorsApexMember);
        const Chord chord = chordOfMember(model, left);
        points.push_back({node,
                          {left, right},
                          {left == model.firstMember(chord), right == model.lastMember(chord)},
                          cases.NodeKind[node] == PanelPointCheckKind::ridge});
    }
    return points;
}

void PanelPointForces::add(const PanelPointForces& more, double factored, double unfactored) {
    addForce(onLeft, more.onLeft, factored);
    addForce(onRight, more.onRight, factored);
    deflection += more.deflection * unfactored;
}

PanelPointForces forcesAt(const TrussModel& model, const AnalysisResults& results, const PanelPoint& point,
                          const std::vector<CaseMultiplier>& multipliers) {
    PanelPointForces sum;
    for (const auto& [analysed, factored, unfactored, entered] : multipliers) {
        const Table<EndForces>& ends = results.EndForce[analysed];
        PanelPointForces one;
        one.deflection = results.displacementOf(model, analysed, point.node, Freedom::y);
        if (!point.isTip) {
            one.onLeft = ends[point.panels[End::left]].end;
            one.onRight = ends[point.panels[End::right]].start;
        }
        sum.add(one, factored, unfactored);
    }
    return sum;
}

ByEnd<double> chordForces(const TrussModel& model, const PanelPoint& point, const PanelPointForces& forces) {
    return {along(model, point.panels[End::left], forces.onLeft),
            -along(model, point.panels[End::right], forces.onRight)};
}

// Between two compressed panels the pin holds only the smaller force: the rest has left by the webs.
double governingChordForce(const PanelPoint& point, const ByEnd<double>& forces) {
    const auto& [left, right] = forces.entries;
    // A load on a sloped end piece pulls or presses along it.
    if (point.isChordEnd[End::left] || point.isChordEnd[End::right])
        return std::abs(left) > std::abs(right) ? left : right;
    if (left > leastCompression || right > leastCompression)
        return std::abs(left) < std::abs(right) ? right : left;
    return std::abs(left) > std::abs(right) ? right : left;
}

PanelPointResult resultAt(const TrussModel& model, const PanelPoint& point, const PanelPointForces& forces,
                          double compositeFactor) {
    const int left = point.panels[End::left], right = point.panels[End::right];
    const ByEnd<double> inPanels = chordForces(model, point, forces);
    const bool passesOver = point.atRidge && !point.isChordEnd[End::left] && !point.isChordEnd[End::right];

    PanelPointResult result;
    result.ChordForce = governingChordForce(point, inPanels);
    if (result.ChordForce < 0) result.TensionBeside = std::max(tensionAtHole(inPanels), 0.0);
    result.ChordMoment = forces.onRight.moment;
    result.ForceDifference =
        passesOver ? forces.onLeft.x + forces.onRight.x : forceDifference(point, inPanels);
    result.ShearSum = point.atRidge
                          ? forces.onLeft.y + forces.onRight.y
                          : across(model, left, forces.onLeft) + across(model, right, forces.onRight);
    result.Deflection = forces.deflection / compositeFactor;
    return result;
}

}  // namespace trelvapi
