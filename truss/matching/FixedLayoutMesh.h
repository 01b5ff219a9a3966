// The model of a layout whose panels are given. The functions take the context of PreparedMeshInputs, after
// PlaceBearingClips.
#pragma once
#include "FixedLayoutState.h"
#include "truss/geometry/MeshContext.h"

namespace trelvapi {

// Builds context.mesh.model and the state's points. The pieces beyond the outermost pins get the lengths of
// ChordCutoffLength, whatever the lists say; under FixedLayoutRequested the left ones follow from the first
// top entry and the first web instead.
//
// After false the model is half built. The reason has been reported, stands in a list of the design
// form, or is the state's FixedLayoutFailureText.
bool BuildFixedLayoutMesh(const MeshContext& context, FixedLayoutState& state, FixedPanels panels);

// The depth between the pin lines of the chords, at the left end.
double depthAtFirstTopPin(const MeshContext& context, double firstWeb);

// What the slope of the bottom chord adds to the depth at the first web: from under the first top pin to the
// web's foot.
double FixedLayoutEndRise(const MeshContext& context, double firstWeb);

}  // namespace trelvapi
