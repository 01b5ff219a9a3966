// The design of the layout that a search has chosen, or the user has fixed.
#pragma once
#include <string>

#include "Camber.h"
#include "DesignContext.h"

namespace trelvapi {

// Meshes what the run's MeshRequest asks for, and designs that. Answers a stop text when there is no such
// mesh.
std::string designFinalLayout(const DesignContext& context);

// Gives the valid mesh in hand its materials, camber and bridging, shows it in the Panels form, and wraps it
// up. Unless the run has failed or the camber is refused, the run isFinished afterwards.
void designFinalMesh(const DesignContext& context, const PanelFeedback& feedback = {});

}  // namespace trelvapi
