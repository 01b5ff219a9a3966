// The check of a floor truss for one concentrated load anywhere on its top chord.
#pragma once
#include "AnalysedLayout.h"
#include "truss/loads/LoadContext.h"

namespace trelvapi {

// Appends the load group and the design case of the check, if it applies. Every pin and panel has the load on
// itself.
void AddSafeLoadCase(const LoadContext& context, AnalysedLayout& layout);

}  // namespace trelvapi
