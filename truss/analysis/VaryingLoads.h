// Finds the loads of the design cases that may stand at several places, or be absent while the others act.
#pragma once
#include "LoadCaseSteps.h"

namespace trelvapi {

// The design cases that have such loads. Their results still lack what moves.
std::vector<VaryingCase> varyingCases(const LoadContext& context, const AnalysedLayout& layout,
                                      const CaseMultipliers& multipliers);

// The same for the concentrated load that may stand anywhere on the top chord of a floor. It comes with the
// dead load alone: that of each load group in turn.
std::vector<VaryingCase> safeLoadCases(const LoadContext& context, const AnalysedLayout& layout);

}  // namespace trelvapi
