#include "FreePanels.h"

#include "PanelPoints.h"

namespace trelvapi {

FreePanels::FreePanels(const LoadContext& context, const AnalysedLayout& layout, int designCase,
                       const std::vector<CaseMultiplier>& multipliers)
    : model(context.model),
      layout(layout),
      multipliers(multipliers),
      ceiling(ceilingLoad(context, layout, designCase)),
      loads(Table<std::vector<FactoredLoad>>::withRows(model.MemberCount)) {
    for (const CaseMultiplier& each : multipliers) {
        if (each.factored == 0) continue;
        for (const MemberLoad& load : layout.loads.loadsOf(each.analysisCase))
            loads[load.LoadMember].push_back({&load, each.factored});
    }
}

ForceAtEnd FreePanels::forceAtStart(int member) const {
    ForceAtEnd sum;
    for (const CaseMultiplier& multiplier : multipliers)
        addForce(sum, layout.results.EndForce[multiplier.analysisCase][member].start, multiplier.factored);
    return sum;
}

FreePanel FreePanels::of(int member) const {
    const ForceAtEnd start = forceAtStart(member);
    return {.length = model.MemberLength[member],
            .atStart = {-along(model, member, start), across(model, member, start), start.moment},
            .loads = loads[member],
            .ceiling = chordOfMember(model, member) == Chord::bottom ? ceiling : 0};
}

}  // namespace trelvapi
