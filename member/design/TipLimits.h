// How far the tip of an overhang may move although it misses the ratios that spans are held to: the maker's
// rule.
#pragma once
#include <cmath>

namespace selvara {

// How many inches a tip may move, under live and under total load.
struct TipLimits {
    float Live, Total;

    bool allow(double live, double total) const { return std::abs(live) < Live && std::abs(total) < Total; }
};
constexpr TipLimits downwardTip{0.333f, 0.5f}, upwardTip{0.5f, 0.75f};

}  // namespace selvara
