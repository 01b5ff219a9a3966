// The least forces that the webs of roofs and heavy floors are rated for: those of the shear at midspan when
// only half the span carries live load. Inches and pounds.
#pragma once
#include "SelectionContext.h"

namespace trelvapi {

// The forces by web. All are 0 outside the supports, without WebForceOption, and where that load need not be
// checked.
Table<BySense<double>> CalcWebAxialForces(const SelectionContext& context);

}  // namespace trelvapi
