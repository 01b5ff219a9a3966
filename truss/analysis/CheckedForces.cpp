/*
 * Prepares, for one design case, the small objects that turn analysed chord forces and moments
 * into the values to check. The ceiling load is worked out once on construction, while the camber
 * moment is read from the case tables at each call. The caller then passes forces to the returned
 * panel or pin, which applies these corrections.
 */
#include "CheckedForces.h"

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr double shortestPanel = 0.25;  // inches, for the moment of a ceiling

double PanelLengthAtNode(const TrussModel& model, int node) {
    const auto [ending, starting] = model.NodeChordMembers[node];
    // Takes the shorter neighbour. Where the chord has no member on one side, row 0 of
    // MemberLength stands in, and the lower limit still holds.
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

CheckedPanel CheckedForces::panel(int member) const {
    // Only a bottom chord panel can lose its bending to the ceiling flag or be relieved by the
    // camber.
    const bool isBottom = chordOfMember(context.model, member) == Chord::bottom;
    return {.bends = !isBottom || !cases.MemberCaseResults[designCase][member].CeilingFlag,
            .camber = isBottom ? cases.CamberMoment : 0};
}

CheckedPin CheckedForces::pin(int node) const {
    CheckedPin pin{.bends = !cases.PanelPointResults[designCase][node].CeilingFlag,
                   .isOnTopChord = isTopChord(context.input, node),
                   .camber = cases.CamberMoment};
    if (pin.isOnTopChord) return pin;
    const double panel = PanelLengthAtNode(context.model, node);
    // The end moment w * L * L / 12 of a fixed beam: a ceiling load of 1 per inch on a 24 inch
    // panel gives 48. Pins of the top chord have returned by now and keep a ceiling moment of 0.
    pin.ceiling = ceiling * panel * panel / 12;
    return pin;
}

}  // namespace trelvapi
