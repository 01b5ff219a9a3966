// The placement of the two bearing clips, with which every pass of a mesh begins.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Sets ChordCutoffLength to the cutoffs as they were entered, along their chords.
void resetCutoffLengths(ChordGeometry& chords);

// Sets the pins' offsets and DesignSpan, and measures ChordCutoffLength and CantileverChordExtension from the
// pins: the caller resets the first before every call. `firstWebAngles` are radians from the vertical; a
// pedestal clip puts its first guess in place of 0.
//
// The first placements of a run also set the clips' capacities and, once there is a model, the limits of the
// starter webs. A clip that does not fit adds a line to lstOverLoaded, and stops the run.
std::optional<MeshObstacle> PlaceBearingClips(const MeshContext& context, ByEnd<double>& firstWebAngles);

}  // namespace trelvapi
