// Whether a sloped chord needs a bevelled plate under its clip.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

// Whether the chord needs a plate. `slope` is that of the bearing chord at this end: radians, positive where
// it rises to the right.
bool BearingPlateRequired(const TrussInput& input, const Properties& properties, End end, double slope);

}  // namespace trelvapi
