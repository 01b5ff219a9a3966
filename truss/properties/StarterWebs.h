// Which tubes may be the first web at a bearing.
#pragma once
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

// Whether a tube may be the first web at that end. `starterWebCode` is 1 for a tube that is made to start a
// truss.
bool StarterWebAllowed(const TrussInput& input, const ChordGeometry& chords, End end, int starterWebCode,
                       int gauge);

}  // namespace trelvapi
