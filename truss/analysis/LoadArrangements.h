// Which arrangements of the loads govern, where some may stand at many places or be absent.
#pragma once
#include "VaryingLoads.h"

namespace trelvapi {

// Lets the panel points sink and rise as far as a load anywhere moves them.
void widenDeflections(const LoadContext& context, const std::vector<VaryingCase>& varying,
                      AnalysedLayout& layout);

// Looks at every part for the arrangements that may govern it, as if each were a design case of its own, with
// forces that act together. As forces are linear, the frame needs no further analysis for them.
void addArrangements(const LoadContext& context, const std::vector<VaryingCase>& varying,
                     AnalysedLayout& layout);

}  // namespace trelvapi
