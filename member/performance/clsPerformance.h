// Rates how a floor of joists feels underfoot, from 0 to 10.
#pragma once
#include "FloorCheck.h"

namespace selvara {

class clsPerformance : public FloorCheck {
public:
    using FloorCheck::FloorCheck;

    // The truss engine rates floors of open-web trusses; here they cannot be checked.
    std::string Calc(const FloorCalculation& calculation) override;
};

}  // namespace selvara
