// A force at one place, or a load per inch between two that changes evenly. Negative downward.
#pragma once
#include <algorithm>

namespace selvara {

// Positions that agree in four decimals are the same.
constexpr double samePosition = 0.00005;

struct LineLoad {
    bool IsPointLoad = false;
    double StartPosition = 0, EndPosition = 0;    // the same of a point load
    double StartIntensity = 0, EndIntensity = 0;  // the first one is the force of a point load
    bool operator==(const LineLoad&) const = default;

    double intensityAt(double position) const {
        if (StartIntensity == EndIntensity) return StartIntensity;
        const double share = (position - StartPosition) / (EndPosition - StartPosition);
        return StartIntensity + share * (EndIntensity - StartIntensity);
    }
    // Leaves the part between two positions; false when there is none.
    bool cut(double from, double to) {
        if (IsPointLoad) return StartPosition > from - samePosition && StartPosition < to + samePosition;
        from = std::max(from, StartPosition);
        to = std::min(to, EndPosition);
        if (from >= to) return false;
        const double start = intensityAt(from), end = intensityAt(to);
        *this = {false, from, to, start, end};
        return true;
    }
    bool isUpward() const { return resultant() > 0; }
    double resultant() const {
        return IsPointLoad ? StartIntensity
                           : (StartIntensity + EndIntensity) / 2 * (EndPosition - StartPosition);
    }
};

}  // namespace selvara
