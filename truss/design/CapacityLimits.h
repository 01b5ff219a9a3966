// How far a run lets a part be used, from what the project allows. Percent of its capacity.
#pragma once
#include <algorithm>

namespace trelvapi {

constexpr double highestProjectLimit = 102;

constexpr double DesignCapacityLimit(double projectLimit) {
    return projectLimit >= highestProjectLimit ? 100.5 : std::min(projectLimit, 100.0);
}

constexpr double OverloadCapacityLimit(double projectLimit) {
    return std::min(projectLimit, highestProjectLimit);
}

}  // namespace trelvapi
