// Whether the pins of a layout mirror each other about midspan.
#pragma once
#include "ChordGeometry.h"
#include "TrussInput.h"
#include "TrussModel.h"

namespace trelvapi {

// The pieces of chord beyond the last pins may differ.
bool TestLayoutSymmetry(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords);

}  // namespace trelvapi
