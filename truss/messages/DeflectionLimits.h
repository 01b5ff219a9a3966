// How far a truss may deflect before the designer is cautioned.
#pragma once
#include "truss/analysis/Deflections.h"
#include "truss/records/JobRecords.h"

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

// Whether the truss would stay bowed upward under its loads: the design's camber is more than twice its
// deflection; without one, than twice what a span may deflect.
bool isCamberTooLarge(const JobRecords& job, const DeflectionResults& deflections);

}  // namespace trelvapi
