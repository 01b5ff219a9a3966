// How much a member may deflect: by the ratios of span to deflection, and the tip of an overhang that misses
// them still by so many inches, which is the maker's rule.
#pragma once
#include <algorithm>
#include <cmath>

#include "IDesign.h"

namespace selvara {

// How many inches a tip may move, under live and under total load.
struct TipLimits {
    float Live, Total;
};
constexpr TipLimits downwardTip{0.333f, 0.5f}, upwardTip{0.5f, 0.75f};

// The larger of two shares of what may be.
inline double largerShare(double live, double liveLimit, double total, double totalLimit) {
    const auto share = [](double value, double limit) { return limit == 0 ? 0 : std::abs(value) / limit; };
    return std::max(share(live, liveLimit), share(total, totalLimit));
}

inline double shareOfRatios(const LargestDeflection& live, const LargestDeflection& total) {
    return largerShare(live.Value, live.Allowable, total.Value, total.Allowable);
}

inline double shareOfTip(const LargestDeflection& live, const LargestDeflection& total,
                         const TipLimits& limits) {
    const double ofRatios = shareOfRatios(live, total),
                 ofInches = largerShare(live.Value, limits.Live, total.Value, limits.Total);
    return ofRatios > 1 && ofInches < 1 ? ofInches : ofRatios;
}

}  // namespace selvara
