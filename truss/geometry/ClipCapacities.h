// The reactions that the two bearing clips may carry.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Fills ClipCapacity and InboardClipCapacity, for the clips as they were last placed. Throws the engine's
// error for a clip that lacks the equation of its capacity.
void SetClipCapacities(const MeshContext& context);

}  // namespace trelvapi
