// What the formulas of all checks share.
#pragma once

namespace trelvapi {

// Without their signs: pounds and inch-pounds.
struct ForceAndMoment {
    double force = 0;
    double moment = 0;
};

// On the strength of one grade in one design case.
struct StrengthFactors {
    double duration = 1;
    double cappedDuration = 1;  // for what a pin does to the wood around it
    double repetitive = 1;
    double spacing = 1;
    double lengthEffect = 1;  // on tension
};

// A value that is no number passes every comparison with a limit; so it is Error 6.
double finiteValue(double value);

// Error 11 for a capacity that is not above 0, which a missing row of the data gives.
double ratioOf(double demand, double capacity);

inline double squared(double value) {
    return value * value;
}

}  // namespace trelvapi
