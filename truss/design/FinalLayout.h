// The design of the layout that a search has chosen, or the user has fixed.
#pragma once
#include <optional>

#include "DesignContext.h"
#include "RunStop.h"
#include "SetUpDesign.h"
#include "truss/layout/Camber.h"

namespace trelvapi {

// Meshes what the run's MeshRequest asks for, and designs that. Answers a stop when there is no such mesh.
std::optional<RunStop> designFinalLayout(const DesignContext& context, SetUp setUp);

// Gives the valid mesh in hand its materials, camber and bridging, shows it in the Panels form, and wraps it
// up. Unless the run has failed or the camber is refused, the run isFinished afterwards.
void designFinalMesh(const DesignContext& context, const PanelFeedback& feedback = {},
                     SetUp setUp = SetUp::whole);

}  // namespace trelvapi
