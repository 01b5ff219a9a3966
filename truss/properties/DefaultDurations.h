// The load duration factors that a new project starts from, in the defaults database.
#pragma once
#include "truss/records/LoadDurationFactors.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Reads the project's set alone, for both methods.
LoadDurationFactors ReadLoadDurationFactors(Services& services);

// Stores only the factors of allowable stress design: the others are not the user's to change.
void SaveLoadDurationFactors(Services& services, const LoadDurationFactors& factors);

}  // namespace trelvapi
