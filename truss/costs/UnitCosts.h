// What the parts of a truss cost. The costs only rank trusses, so that one which is missing stops nothing.
#pragma once
#include <map>

#include "truss/services/Services.h"

namespace trelvapi {

enum class CostKind { chord = 1, web = 2, pin = 3 };

// Of an inch of chord or web by its material's id; of a pin by the series.
using UnitCosts = std::map<std::pair<CostKind, int>, double>;

// None when the file is missing or damaged.
UnitCosts ReadUnitCosts(const Services& services);

}  // namespace trelvapi
