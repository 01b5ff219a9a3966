/*
 * Gathers the loads of one design case by member, so that a chord panel can be taken out with its
 * loads and the forces at its first node. The constructor sorts by counting: it visits the loads
 * twice in the same order, first to count and then to place them.
 */
#include "FreePanels.h"

#include <numeric>

#include "PanelPoints.h"

namespace trelvapi {

FreePanels::FreePanels(const LoadContext& context, const AnalysedLayout& layout, int designCase,
                       const std::vector<CaseMultiplier>& multipliers)
    : model(context.model),
      ceiling(ceilingLoad(context, layout, designCase)),
      loadsBefore(Table<int>::withRows(model.MemberCount + 1)) {
    const auto visitLoads = [&](const auto& visit) {
        for (const CaseMultiplier& each : multipliers) {
            if (each.factored == 0) continue;
            for (const MemberLoad& load : layout.loads.loadsOf(each.analysisCase))
                visit(load.LoadMember, FactoredLoad{&load, each.factored});
        }
    };
    // Counting one row further on makes the running sum the number of loads before each member.
    // Loads of 2, 0 and 1 on three members give 0, 2, 2, 3.
    visitLoads([&](int member, const FactoredLoad&) { ++loadsBefore[member + 1]; });
    std::partial_sum(loadsBefore.begin(), loadsBefore.end(), loadsBefore.begin());
    loads.resize(static_cast<std::size_t>(loadsBefore[loadsBefore.last()]));
    Table<int> next = loadsBefore;
    visitLoads([&](int member, const FactoredLoad& load) {
        loads[static_cast<std::size_t>(next[member]++)] = load;
    });
}

FreePanel FreePanels::of(int member, const ForceAtEnd& atStart) const {
    const Direction direction = directionOf(model, member);
    // A push along the member compresses it, hence the minus sign.
    return {.length = model.MemberLength[member],
            .atStart = {-direction.along(atStart), direction.across(atStart), atStart.moment},
            .loads = {loads.data() + loadsBefore[member], loads.data() + loadsBefore[member + 1]},
            .ceiling = chordOfMember(model, member) == Chord::bottom ? ceiling : 0};
}

}  // namespace trelvapi
