// The order of a mesh's stages, and the tests that a layout must pass.
#pragma once
#include "MeshTruss.h"

namespace trelvapi {

// Meshes a prepared input. After an obstacle the model is half built, and the caller empties it.
std::optional<MeshObstacle> GenerateMesh(const MeshContext& context, Ridge ridge);

}  // namespace trelvapi
