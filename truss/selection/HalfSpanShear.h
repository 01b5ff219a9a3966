// The shear at midspan when only half the span carries live load, and what it asks of a web. Inches, radians
// and pounds.
#pragma once
#include "truss/records/Enums.h"

namespace trelvapi {

struct HalfLoadedSpan {
    double span = 0;
    int panelCount = 0;  // of the top chord between the supports
    double panelLength = 0;
    double liveLoad = 0;  // these two factored, in lb/in
    double deadLoad = 0;

    // These are set for a ridge in the middle third: the mean slope of the top chord, and its force under the
    // whole load.
    double ridgeSlope = 0;
    double chordForce = 0;
};

double WebDesignShear(const HalfLoadedSpan& truss);

// What the shear asks of a web that has `forces` under the whole load; `cosine` is that of its angle from the
// vertical. The less it carries then, the more its force may turn round.
BySense<double> webDemands(double shear, double cosine, const BySense<double>& forces);

}  // namespace trelvapi
