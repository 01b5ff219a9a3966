// What the checks of a finished truss need to know of the clip and support at one end.
#pragma once
#include <optional>

#include "truss/records/Table.h"

namespace trelvapi {

// The largest slope without a bevelled plate, in radians: on supports up to 3.5 in, up to 5.5 in, and wider.
using PlateSlopeLimits = FixedTable<double, 1, 3>;

struct SupportProperties {
    // The limits by whether the chord rises or falls toward the span. There are none where the clip has no
    // row.
    std::optional<PlateSlopeLimits> RisingPlateLimits;
    std::optional<PlateSlopeLimits> FallingPlateLimits;

    double ClipLengthReduction = 0;  // inches of chord beyond the pin that the clip holds

    // The reaction that masonry and bearing blocks carry, in pounds; 0 on any other support.
    double ReinforcementWoodForce = 0;
    double ReinforcementSteelForce = 0;

    bool operator==(const SupportProperties&) const = default;
};

}  // namespace trelvapi
