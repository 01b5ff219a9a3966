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

// What one request asks a hanger to carry.
struct AskedLoads {
    HangerLoad down, uplift;
    bool operator==(const AskedLoads&) const = default;
};
AskedLoads criticalLoads(const CHangerVAZ& query);
AskedLoads maximumLoads(const CHangerVAZ& query);

// Whether a hanger from the answer carries them. It is rated for the durations of the request, and need not
// tell what it carries where nothing was asked for.
bool carries(const CsstHgrOut& hanger, const AskedLoads& loads);

// The JSON body that asks for these loads.
std::string BuildHangerRequest(const CHangerVAZ& query, const AskedLoads& loads);

}  // namespace selvara
