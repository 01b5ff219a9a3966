// What a skewed support takes from the end of a chord that hangs in a second clip.
#pragma once
#include "truss/properties/SeriesProperties.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

// Inches; 0 at every other end.
double ChordEndOffset(const TrussInput& input, const SeriesProperties& series, End end);

}  // namespace trelvapi
