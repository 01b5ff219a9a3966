// Rates how a floor of trusses feels underfoot, from 0 to 10.
#pragma once
#include "floor/FloorCheck.h"
#include "truss/services/Services.h"

namespace trelvapi {

class clsPerformance : public flooring::FloorCheck {
public:
    // The id of the series tells what the truss weighs, and how much of its stiffness counts.
    clsPerformance(Services& services, int series, flooring::FloorInput input)
        : FloorCheck(std::move(input)), services(services), series(series) {}

    void Reset() override;  // the rating stays, as it does when Calc has nothing to check

    // Rates the floor. Answers the note, or that the rating could not be made; it is then 0, and there is no
    // text.
    std::string Calc(const flooring::FloorCalculation& calculation) override;

    platform::Grid PickList(flooring::PerformanceListCode) const override { return {}; }

private:
    Services& services;
    int series;
};

}  // namespace trelvapi
