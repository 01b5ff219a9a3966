// The design of the layout that a search has chosen.
#pragma once
#include <string>

#include "DesignContext.h"

namespace trelvapi {

// Meshes what the run's MeshRequest asks for, gives it its materials, camber and bridging, and wraps it up.
// Answers a stop text when there is no such mesh.
std::string designFinalLayout(const DesignContext& context);

}  // namespace trelvapi
