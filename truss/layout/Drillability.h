// Whether the plant can drill the pin holes of a layout.
#pragma once
#include "LayoutContext.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

// There is an obstacle when the drill has no room for the special lengths, which also sets NotDrillable
// unless the user has waived that, or when a panel is too long or short. The reasons for a final or the
// user's own layout go to the warnings.
std::optional<MeshObstacle> CheckDrillability(const LayoutContext& context, const MessageLists& lists,
                                              quenmar::cCheckBox& chkRelaxDrillConstraints);

}  // namespace trelvapi
