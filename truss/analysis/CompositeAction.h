// How much a floor's deck, acting with the top chord, stiffens the truss.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// The factor on the bending stiffness of trusses that stand `spacing` inches apart; 1 for a roof. Error 11
// when the data give no number.
double EffectiveStiffness(const TrussModel& model, const TrussInput& input,
                          const DesignParameterInput& parameters, const Properties& properties,
                          double spacing);

}  // namespace trelvapi
