// What the formulas of all checks share.
#pragma once
#include <cmath>

namespace trelvapi {

// A force and a moment without their signs: pounds and inch-pounds.
struct ForceAndMoment {
    double force = 0;
    double moment = 0;
};

// The factors on the strength of one grade in one design case.
struct StrengthFactors {
    double duration = 1;
    double cappedDuration = 1;  // for what a pin does to the wood around it
    double repetitive = 1;
    double spacing = 1;
    double lengthEffect = 1;  // on tension
};

[[noreturn]] void throwNoNumber();
[[noreturn]] void throwNoCapacity();

// Refuses a value that is no number with Error 6, as it would pass every comparison with a limit.
inline double finiteValue(double value) {
    if (!std::isfinite(value)) throwNoNumber();
    return value;
}

// The demand over the capacity. A capacity that is not above 0, which a missing row of the data gives, is
// Error 11.
inline double ratioOf(double demand, double capacity) {
    if (finiteValue(capacity) <= 0) throwNoCapacity();
    return finiteValue(demand / capacity);
}

inline double squared(double value) {
    return value * value;
}

}  // namespace trelvapi
