// How much deeper than at its left end a member gets under a sloping top edge.
#pragma once
#include "member/products/clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {

// A tapered or pitched member with less slope would be designed level, and so perhaps deeper than it is
// built.
constexpr float leastProfileSlope = 0.001f;  // inches for each foot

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
