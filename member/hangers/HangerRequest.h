// What one request tells the hanger service.
#pragma once
#include <string>

#include "CHangerVAZ.h"

namespace selvara {

struct HangerLoad {
    std::int32_t pounds = 0;
    std::int32_t duration = 0;  // per cent
    bool operator==(const HangerLoad&) const = default;
};

enum class LoadDirection { down, up };

// The service rates its hangers for a few durations only. A load of a longer one is raised to the load that
// is as severe at 100 per cent.
HangerLoad NormaliseLoad(HangerLoad load, LoadDirection direction, bool limitStates);

// The JSON body that asks for these loads.
std::string BuildHangerRequest(const CHangerVAZ& query, HangerLoad down, HangerLoad uplift);

}  // namespace selvara
