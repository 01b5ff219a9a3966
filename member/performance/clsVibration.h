// Checks a floor of joists against the Canadian vibration criterion, and has its feel rated on request.
#pragma once
#include "FloorNames.h"
#include "floor/FloorCheck.h"
#include "member/services/Services.h"

namespace selvara {

class clsVibration : public flooring::VibrationCheck {
public:
    explicit clsVibration(Services& services) : services(services) {}

    // Answers the note of the criterion: an empty one for other building codes and for what is no floor.
    std::string Calc(const FloorCalculation& calculation) override;

private:
    Services& services;
};

}  // namespace selvara
