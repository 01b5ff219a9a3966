// The last moves of the nodes, once the pins are placed.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Numbers the freedoms by SupportNodes and CentrePinTable. Every bearing pin is held up, and the inner one at
// the left is also held in place. The two halves of a top chord meet at RidgeHinge without a moment.
void NumberDegreesOfFreedom(TrussModel& model);

// Makes node 1 the origin of x, centres the pins, and keeps a copy of all coordinates.
void FinishNodeCoordinates(TrussModel& model);

// Puts each node of CentrePinTable midway between its neighbours on the chord.
void CentrePins(TrussModel& model);

// Cuts both chords to their length at an end without cantilever.
void AdjustEndNodesForClips(const MeshContext& context);

}  // namespace trelvapi
