// How much lumber the chords of a layout take.
#pragma once
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// The length of each piece of chord; one that has no right half is all left.
BySegment<double> CostChords(const TrussModel& model, const TrussInput& input);

}  // namespace trelvapi
