// How far a truss may deflect before the designer is cautioned.
#pragma once
#include "truss/records/Enums.h"

namespace trelvapi {

struct DeflectionLimit {
    double Limit = 0;      // inches, between the supports
    double SpanRatio = 0;  // a cantilever may deflect by twice its length over this
};

struct DeflectionLimits {
    DeflectionLimit Total, Live;
};

DeflectionLimits GetDeflectionLimits(double designSpan, Application application, bool isSloped,
                                     int buildingCode);

}  // namespace trelvapi
