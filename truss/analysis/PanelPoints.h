// The pins between the panels of a chord: what the frame does there, and how the checks see it.
#pragma once
#include <algorithm>
#include <cmath>
#include <vector>

#include "LoadCaseSteps.h"

namespace trelvapi {

inline void addForce(ForceAtEnd& sum, const ForceAtEnd& force, double factor) {
    sum.x += force.x * factor;
    sum.y += force.y * factor;
    sum.moment += force.moment * factor;
}

// The direction of a member from its start to its end.
struct Direction {
    double cosine = 1;
    double sine = 0;

    // The parts of a force along the member, and across it: a quarter turn counter-clockwise from there.
    double along(const ForceAtEnd& force) const { return force.x * cosine + force.y * sine; }
    double across(const ForceAtEnd& force) const { return force.y * cosine - force.x * sine; }
};
inline Direction directionOf(const TrussModel& model, int member) {
    return {model.MemberCos[member], model.MemberSin[member]};
}

// What acts at a panel point. The forces of several analysis cases add up.
struct PanelPointForces {
    ForceAtEnd onLeft;   // on the end of the left panel
    ForceAtEnd onRight;  // on the start of the right one
};

// A node with a panel on both sides, or the tip of a chord that overhangs its support alone.
struct PanelPoint {
    int node;
    ByEnd<int> panels;
    ByEnd<bool> isChordEnd;  // the member on that side runs out to the end of the chord
    bool atRidge;
    bool isTip = false;  // which only moves
    ByEnd<Direction> directions{};

    // The tension in the panels on both sides.
    ByEnd<double> chordForces(const PanelPointForces& forces) const {
        return {directions[End::left].along(forces.onLeft), -directions[End::right].along(forces.onRight)};
    }

    // The result for the checks, without the loads that stand on the pin itself, and without its deflection.
    PanelPointResult resultUnder(const PanelPointForces& forces) const;

    // The chord force that the pin is checked for.
    double governingChordForce(const ByEnd<double>& forces) const;

private:
    double forceDifference(const ByEnd<double>& forces) const;
};

std::vector<PanelPoint> panelPoints(const LoadContext& context, const LoadCaseTables& cases);

// The tension beside the pin's hole, or the least compression. The pin presses on the wood away from the
// panel that pulls more, so that panel's force passes the hole.
inline double tensionAtHole(const ByEnd<double>& forces) {
    return std::max(forces[End::left], forces[End::right]);
}

// These three are inline, as they are asked for every place of every load.

// Between two compressed panels the pin holds only the smaller force: the rest has left by the webs.
inline double PanelPoint::governingChordForce(const ByEnd<double>& forces) const {
    constexpr double leastCompression = -0.5;  // lb: a panel with less may be taken for one in tension
    const auto& [left, right] = forces.entries;
    // A load on a sloped end piece pulls or presses along it.
    if (isChordEnd[End::left] || isChordEnd[End::right])
        return std::abs(left) > std::abs(right) ? left : right;
    if (left > leastCompression || right > leastCompression)
        return std::abs(left) < std::abs(right) ? right : left;
    return std::abs(left) > std::abs(right) ? right : left;
}

inline double PanelPoint::forceDifference(const ByEnd<double>& forces) const {
    const auto& [left, right] = forces.entries;
    if (isChordEnd[End::left]) return right - left;
    if (isChordEnd[End::right]) return left - right;
    return left != 0 ? left - right : right;
}

inline PanelPointResult PanelPoint::resultUnder(const PanelPointForces& forces) const {
    const auto& [onLeft, onRight] = forces;
    const ByEnd<double> inPanels = chordForces(forces);
    const bool passesOver = atRidge && !isChordEnd[End::left] && !isChordEnd[End::right];

    PanelPointResult result;
    result.ChordForce = governingChordForce(inPanels);
    if (result.ChordForce < 0) result.TensionBeside = std::max(tensionAtHole(inPanels), 0.0);
    result.ChordMoment = onRight.moment;
    result.ForceDifference = passesOver ? onLeft.x + onRight.x : forceDifference(inPanels);
    result.ShearSum = atRidge ? onLeft.y + onRight.y
                              : directions[End::left].across(onLeft) + directions[End::right].across(onRight);
    return result;
}

}  // namespace trelvapi
