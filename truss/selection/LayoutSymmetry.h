// Whether the pins of a layout mirror each other about midspan.
#pragma once
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Whether the layout is symmetrical. The pieces of chord beyond the last pins may differ.
bool TestLayoutSymmetry(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords);

}  // namespace trelvapi
