// How long spans and overhangs may be.
#pragma once
#include <algorithm>

namespace selvara {

struct LengthLimits {
    float Least, Most;  // feet

    float nearest(float feet) const { return feet == 0 ? 0 : std::clamp(feet, Least, Most); }
};

constexpr LengthLimits spanLimits(bool truss) {
    return truss ? LengthLimits{3, 70} : LengthLimits{2, 60};
}
constexpr LengthLimits overhangLimits(bool truss) {
    return {truss ? 1 : 0.5f, 20};
}

}  // namespace selvara
