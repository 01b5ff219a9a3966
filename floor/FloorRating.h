// Rates a floor from 0 to 10, by what one step deflects and how much walking shakes it.
#pragma once
#include <functional>

#include "FloorTrace.h"

namespace flooring {

// The joist without its floor.
struct BareJoist {
    float EI = 0;
    float Ky = 0;      // infinite when it does not give way in shear
    float Weight = 0;  // pounds per foot
};

struct SpanRating {
    FloorSpan floor;
    bool rigidSupports = true;
    double allowableDeflection = 0;
    // The joist with the deck as one section, and the floor across the joists: lb-in2
    double neutralAxis = 0, fullEI = 0, partialEI = 0, apparentEI = 0, EIAlong = 0, EIAcross = 0;
    // What swings: pounds per foot, hertz, feet, pounds; accelerations in g
    double load = 0, frequency = 0, width = 0, weight = 0, damping = 0, acceleration = 0, limit = 0;
    double accelerationRating = 0, deflectionRating = 0, weighting = 1, overall = 0;
};

struct FloorRating {
    SpanRating worst;  // the first of equal ones
    SpanRating last;
    FloorTrace trace;
};

// Error when a span's rating is no number.
FloorRating rateFloor(const FloorModel& model, const FloorCalculation& calculation,
                      const std::function<BareJoist(float length)>& joistOfSpan);

}  // namespace flooring
