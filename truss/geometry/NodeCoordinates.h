// The last moves of the nodes, once the pins are placed.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Makes node 1 the origin of x, centres the pins, and keeps a copy of all coordinates.
void FinishNodeCoordinates(TrussModel& model);

// Puts each node of CentrePinTable midway between its neighbours on the chord.
void CentrePins(TrussModel& model);

// Cuts both chords to their length at an end without cantilever.
void AdjustEndNodesForClips(const MeshContext& context);

}  // namespace trelvapi
