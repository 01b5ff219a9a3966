// The costs of a truss as a person reads them.
#pragma once
#include <string>
#include <vector>

#include "truss/costs/TrussCosts.h"

namespace trelvapi {

// The costs in lines, one for each row: the part, its material, the amount, the unit cost and the cost.
std::vector<std::vector<std::string>> costLines(const TextDatabase& texts, const TrussCosts& costs);

std::string totalCostLine(const TextDatabase& texts, const TrussCosts& costs);

}  // namespace trelvapi
