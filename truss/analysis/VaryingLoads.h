// The loads of the design cases that may stand at several places, or be absent while the others act.
#pragma once
#include <map>
#include <memory>

#include "LoadCaseSteps.h"
#include "MovingLoad.h"

namespace trelvapi {

struct VaryingLoad {
    std::shared_ptr<const std::vector<LoadPlace>> places;
    double factored = 1, unfactored = 0;
    bool moves = true;  // else its places are ways of being absent
};

// The loads of one design case. Those of a support's face are left out: its push depends on all others.
struct VaryingCase {
    int designCase = 0;
    std::vector<CaseMultiplier> fixed;
    std::vector<VaryingLoad> loads;
    Table<double> deflections{};  // of the nodes, without what moves
};

// The design cases that have such loads. Their results still lack what moves.
std::vector<VaryingCase> varyingCases(const LoadContext& context, const AnalysedLayout& layout,
                                      const CaseMultipliers& multipliers);

// The same for the concentrated load that may stand anywhere on the top chord of a floor. It comes with the
// dead load alone: that of each load group in turn.
std::vector<VaryingCase> safeLoadCases(const LoadContext& context, const AnalysedLayout& layout);

}  // namespace trelvapi
