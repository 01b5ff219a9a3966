#include "CheckedForces.h"

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr double shortestPanel = 0.25;  // inches, for the moment of a ceiling
constexpr double panelPointMomentBoost = 1.3;

double PanelLengthAtNode(const TrussModel& model, int node) {
    const auto [ending, starting] = model.NodeChordMembers[node];
    return std::max(
        std::min(model.MemberLength[ending.value_or(0)], model.MemberLength[starting.value_or(0)]),
        shortestPanel);
}

}  // namespace

CheckedForces::CheckedForces(const LoadContext& context, const AnalysedLayout& layout, int designCase)
    : context(context),
      cases(layout.cases),
      designCase(designCase),
      ceiling(ceilingLoad(context, layout, designCase)) {}

ChordActions CheckedForces::inPanel(int member, double force, double largestMoment,
                                    double leastMoment) const {
    const bool isBottom = chordOfMember(context.model, member) == Chord::bottom;
    if (isBottom && cases.MemberCaseResults[designCase][member].CeilingFlag) return {force};
    const double camber = isBottom ? cases.CamberMoment : 0;
    return {force, std::max({largestMoment + camber, -(leastMoment + camber), 0.0})};
}

ChordActions CheckedForces::atPin(int node, double force, double moment) const {
    if (cases.PanelPointResults[designCase][node].CeilingFlag) return {force};
    const double boosted = std::abs(panelPointMomentBoost * moment + cases.CamberMoment);
    if (isTopChord(context.input, node)) return {force, std::abs(moment), boosted};

    // The camber bends the bottom chord up.
    const double panel = PanelLengthAtNode(context.model, node), cambered = moment + cases.CamberMoment;
    const double bending = cambered < 0 ? std::max(-cambered - ceiling * panel * panel / 12, 0.0) : cambered;
    return {force, bending, boosted};
}

}  // namespace trelvapi
