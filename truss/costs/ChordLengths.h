// How much lumber the chords of a layout take.
#pragma once
#include "TrussInput.h"
#include "TrussModel.h"

namespace trelvapi {

// The length of each piece of chord; one that has no right half is all left.
BySegment<double> CostChords(const TrussModel& model, const TrussInput& input);

}  // namespace trelvapi
