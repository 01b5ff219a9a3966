// Rates how a floor of joists feels underfoot, from 0 to 10.
#pragma once
#include "FloorNames.h"
#include "floor/FloorCheck.h"
#include "floor/FloorTrace.h"
#include "member/services/Services.h"

namespace selvara {

using flooring::FloorInput;

class clsPerformance : public flooring::FloorCheck {
public:
    clsPerformance(Services& services, FloorInput input) : FloorCheck(std::move(input)), services(services) {}

    // The truss engine rates floors of open-web trusses; here they cannot be checked.
    std::string Calc(const FloorCalculation& calculation) override;

private:
    Services& services;
};

// The check of the vibration uses these two as well.
flooring::SeriesKind seriesKindOf(platform::Text series);
// Shows the trace when the program was started with "/v".
void traceOnRequest(platform::Host& host, const flooring::FloorTrace& trace, const std::string& note);

}  // namespace selvara
