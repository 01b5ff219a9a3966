// The load and the lengths by which a truss is priced.
#pragma once
#include "truss/records/ChordGeometry.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

double PricingLoad(const DesignParameterInput& parameters, const TrussInput& input);  // plf

// These lengths are whole feet, rounded up.
int PricingLength(const TrussInput& input);  // from end to end

// The top chord without its first piece, and less the cutoffs that are minimums.
int TopChordFeet(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords);

}  // namespace trelvapi
