// Whether the plant can drill the pin holes of a layout.
#pragma once
#include "LayoutContext.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

// True when it can NOT: the drill has no room for the special lengths, and the user has not waived that. Such
// a layout also gets MeshFailed, as does one whose panels are too long or short, even where the answer is
// false. The reasons for a final or the user's own layout go to the warnings.
bool CheckDrillability(const LayoutContext& context, const MessageLists& lists,
                       quenmar::cCheckBox& chkRelaxDrillConstraints);

}  // namespace trelvapi
