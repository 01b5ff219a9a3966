// The model of one layout around the panels that are carried over.
#pragma once
#include "MatchedEndPanels.h"

namespace trelvapi {

// With the run's current template, whose panels it fits. After an obstacle the model has no nodes. One whose
// pitched chord has a panel too long is only refused by the run's MeshRecords.
std::optional<MeshObstacle> MeshMatchedLayout(const DesignContext& context, const MatchedLayout& layout,
                                              const MatchedPass& pass, FixedLayoutState& state);

}  // namespace trelvapi
