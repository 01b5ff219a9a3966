// The chord members as one design case loads them, each cut free of its nodes.
#pragma once
#include <vector>

#include "LoadCaseSteps.h"
#include "PanelBending.h"

namespace trelvapi {

class FreePanels {
public:
    FreePanels(const LoadContext& context, const AnalysedLayout& layout, int designCase,
               const std::vector<CaseMultiplier>& multipliers);

    // A member with what its first node exerts on it. Its loads live as long as this.
    FreePanel of(int member, const ForceAtEnd& atStart) const;

private:
    const TrussModel& model;
    const double ceiling;
    std::vector<FactoredLoad> loads;  // in the order of their members
    Table<int> loadsBefore;           // those of the members before each, and in a last row all
};

}  // namespace trelvapi
