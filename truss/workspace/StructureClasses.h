// What the use of a floor or roof brings with it: the loads of the building code, and its options.
#pragma once
#include "truss/records/DesignParameterInput.h"
#include "truss/records/LoadDurationFactors.h"
#include "truss/records/ProjectDesignInput.h"
#include "truss/services/Services.h"

namespace trelvapi {

// A floor that was a roof starts glued, and with the usual materials. Default loads that cannot be read are
// 0, and the user is told so.
void applyStructureClass(Services& services, Application application, const ProjectDesignInput& project,
                         const LoadDurationFactors& durations, DesignParameterInput& parameters);

// Takes over the class of the set's live load, and its factor.
void followLoadDurations(const ProjectDesignInput& project, const LoadDurationFactors& durations,
                         DesignParameterInput& parameters);

}  // namespace trelvapi
