// The pins between the panels of a chord: what the frame does there, and how the checks see it.
#pragma once
#include <algorithm>
#include <vector>

#include "LoadCaseSteps.h"

namespace trelvapi {

inline void addForce(ForceAtEnd& sum, const ForceAtEnd& force, double factor) {
    sum.x += force.x * factor;
    sum.y += force.y * factor;
    sum.moment += force.moment * factor;
}

// The parts of a force along the member from its start to its end, and across it: a quarter turn
// counter-clockwise from there.
inline double along(const TrussModel& model, int member, const ForceAtEnd& force) {
    return force.x * model.MemberCos[member] + force.y * model.MemberSin[member];
}
inline double across(const TrussModel& model, int member, const ForceAtEnd& force) {
    return force.y * model.MemberCos[member] - force.x * model.MemberSin[member];
}

// A node with a panel on both sides, or the tip of a chord that overhangs its support alone.
struct PanelPoint {
    int node;
    ByEnd<int> panels;
    ByEnd<bool> isChordEnd;  // the member on that side runs out to the end of the chord
    bool atRidge;
    bool isTip = false;  // which only moves
};

std::vector<PanelPoint> panelPoints(const LoadContext& context, const LoadCaseTables& cases);

// What acts at a panel point. The forces of several analysis cases add up.
struct PanelPointForces {
    ForceAtEnd onLeft;      // on the end of the left panel
    ForceAtEnd onRight;     // on the start of the right one
    double deflection = 0;  // without the help of the deck

    void add(const PanelPointForces& more, double factored, double unfactored);
};

PanelPointForces forcesAt(const TrussModel& model, const AnalysisResults& results, const PanelPoint& point,
                          const std::vector<CaseMultiplier>& multipliers);

// The tension in the panels on both sides.
ByEnd<double> chordForces(const TrussModel& model, const PanelPoint& point, const PanelPointForces& forces);

// The chord force that the pin is checked for.
double governingChordForce(const PanelPoint& point, const ByEnd<double>& forces);

// The tension beside the pin's hole, or the least compression. The pin presses on the wood away from the
// panel that pulls more, so that panel's force passes the hole.
inline double tensionAtHole(const ByEnd<double>& forces) {
    return std::max(forces[End::left], forces[End::right]);
}

// The result for the checks, without the loads that stand on the pin itself.
PanelPointResult resultAt(const TrussModel& model, const PanelPoint& point, const PanelPointForces& forces,
                          double compositeFactor);

}  // namespace trelvapi
