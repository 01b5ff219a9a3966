// The vibration of the floor that the designed trusses make.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// The vibration of a layout that has been set up. A roof has none.
std::optional<FloorVibration> CheckVibration(const DesignContext& context);

// Makes the check, and keeps it as TrussVibration. A floor that fails it, or could not be checked, does not
// pass. A violation above `controllingPercent` becomes what controls the design.
void judgeVibration(const DesignContext& context, double controllingPercent);

}  // namespace trelvapi
