// Whether a truss would stay bowed upward under its loads.
#pragma once
#include "Deflections.h"
#include "JobRecords.h"

namespace trelvapi {

// The design's camber is more than twice its deflection; without one, than twice what a span may deflect.
bool isCamberTooLarge(const JobRecords& job, const DeflectionResults& deflections);

}  // namespace trelvapi
