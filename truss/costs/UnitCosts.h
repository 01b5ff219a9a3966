// What the parts of a truss cost. The costs only rank trusses, so that one which is missing stops nothing.
#pragma once
#include <map>

#include "truss/services/Services.h"

namespace trelvapi {

enum class CostKind { chord = 1, web = 2, pin = 3 };

// The cost of an inch of chord or web by its material's id, and of a pin by the series.
using UnitCosts = std::map<std::pair<CostKind, int>, double>;

// Reads the costs. There are none when the file is missing or damaged.
UnitCosts ReadUnitCosts(const Services& services);

}  // namespace trelvapi
