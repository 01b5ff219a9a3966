// The model of one layout around the panels that are carried over.
#pragma once
#include "MatchedEndPanels.h"

namespace trelvapi {

// Meshes the run's current template, whose panels are fitted on the way. After an obstacle the model has no
// nodes. A layout whose pitched chord has a panel too long has a model, and is refused by the run's
// MeshRecords alone.
std::optional<MeshObstacle> MeshMatchedLayout(const DesignContext& context, const MatchedLayout& layout,
                                              const MatchedPass& pass, FixedLayoutState& state);

}  // namespace trelvapi
