// Bows a truss upward: its top panels are drilled longer, its bottom panels shorter, or both.
#pragma once
#include <functional>

#include "PanelGroups.h"

namespace trelvapi {

// Hands the length of the panel that ends at a node back to the user's own layout; false when that has no
// such node.
using PanelFeedback = std::function<bool(int node, double length, double cosine, PanelLengths kind)>;

// Applies the camber, which is in inches at the middle of the span. Writes the camber results, both sets of
// panel groups and the CamberEndShift of the next mesh, and leaves a rounded ridge on its curve. Answers
// False, and changes nothing, for a model that is not valid.
bool ApplyCamber(const LayoutContext& context, double CamberComputed, const PanelFeedback& feedback = {});

}  // namespace trelvapi
