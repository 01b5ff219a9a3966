// What one steel tube carries. Inches and pounds.
#pragma once
#include "truss/properties/Properties.h"

namespace trelvapi {

// What the tube carries as a column, by the AISC's curve.
double ColumnCapacity(const WebMaterialRow& tube, const MiscellaneousProperties& steel, DesignMethod method,
                      double length);

// What the place of a web asks of its ends.
struct TubeEnds {
    bool forked = false;
    bool flattened = false;
};

// What the tube carries either way. It is never below 25, which is also what a tube with the wrong kind of
// end gets in compression.
BySense<double> WebCapacity(const WebMaterialRow& tube, TubeEnds ends, double columnCapacity);

}  // namespace trelvapi
