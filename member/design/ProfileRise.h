// The slope of a member, and how much deeper than at its left end it gets under a sloping top edge.
#pragma once
#include <cmath>

#include "member/products/clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {

// A tapered or pitched member with less slope would be designed level, and so perhaps deeper than it is
// built.
constexpr float leastProfileSlope = 0.001f;  // inches for each foot

struct SlopeRange {
    float Least, Most;  // inches for each foot
    bool MayFall;       // to the right, with a negative slope

    bool holds(float slope) const {
        const float steepness = MayFall ? std::abs(slope) : slope;
        return steepness >= Least && steepness <= Most;
    }
};
// A top edge that is not parallel to the bottom one is far less steep than a roof may be.
constexpr SlopeRange slopeRange(MemberProfile profile) {
    if (profile == parallelProfile) return {0, 12, true};
    return {leastProfileSlope, 0.5f, profile != pitchedProfile};
}

// The rise in inches: a tapered member rises to its right end, a pitched one to the ridge in its middle.
inline float profileRise(MemberProfile profile, float inchesPerFoot, float overallFeet) {
    if (profile == parallelProfile) return 0;
    return platform::roundEven(inchesPerFoot * (profile == pitchedProfile ? overallFeet / 2 : overallFeet),
                               1);
}

// Whether the depth that it comes to is still one of those on offer.
inline bool staysInRange(float depth, float least, float most) {
    constexpr float tolerance = 0.001f;
    return depth >= least - tolerance && depth <= most + tolerance;
}

}  // namespace selvara
