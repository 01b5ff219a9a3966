// Whether a truss would stay bowed upward under its loads.
#pragma once
#include "truss/analysis/Deflections.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

// The design's camber is more than twice its deflection; without one, than twice what a span may deflect.
bool isCamberTooLarge(const JobRecords& job, const DeflectionResults& deflections);

}  // namespace trelvapi
