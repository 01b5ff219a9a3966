// Checks a floor of trusses against the Canadian vibration criterion, and has its feel rated on request.
#pragma once
#include "floor/FloorCheck.h"
#include "truss/services/Services.h"

namespace trelvapi {

constexpr char cannotCheckVibration[] = "Cannot check vibration.";

// The check needs an EIy of the joist above 0, and no more of it: the truss's stiffness follows from AppLoad
// and AppDefl.
class clsVibration : public flooring::VibrationCheck {
public:
    // The id of the series is for the rating; the criterion goes by the name in the calculation.
    clsVibration(Services& services, int series) : services(services), series(series) {}

    void Reset() override;  // the rating stays, as it does when Calc has nothing to check

    // Checks the floor. Answers the note of the criterion, which is empty for other building codes. Or it
    // answers cannotCheckVibration: the rating is then 0, and there is no text.
    std::string Calc(const flooring::FloorCalculation& calculation) override;

private:
    Services& services;
    int series;
};

}  // namespace trelvapi
