// The model of one layout around the panels that are carried over.
#pragma once
#include "MatchedEndPanels.h"

namespace trelvapi {

// With the run's current template, whose panels it fits. A layout that breaks a rule is no error: the answer
// is false, and the model has no nodes.
bool MeshMatchedLayout(const DesignContext& context, const MatchedLayout& layout, const MatchedPass& pass,
                       FixedLayoutState& state);

}  // namespace trelvapi
