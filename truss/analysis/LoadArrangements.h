// Which arrangements of the loads govern, where some may stand at many places or be absent.
#pragma once
#include "LoadCaseSteps.h"

namespace trelvapi {

// Lets the panel points sink and rise as far as a load anywhere moves them.
void widenDeflections(const LoadContext& context, const std::vector<VaryingCase>& varying,
                      AnalysedLayout& layout);

}  // namespace trelvapi
