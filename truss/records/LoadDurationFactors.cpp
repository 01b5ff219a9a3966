/*
 * Looks up the project's factor by design method and load class, and scales it to percent on
 * request.
 */
#include "LoadDurationFactors.h"

#include "platform/Error.h"

namespace trelvapi {

float LoadDurationFactors::uncapped(DesignMethod method, LoadClass duration) const {
    // The whole set is compared, so a single entry that differs from the default lets every lookup
    // through.
    if (Project == DurationFactorSet{}) {
        throw platform::Error(platform::errIndex, "The load duration factors have not been read.");
    }
    return Project[method][duration];
}

float LoadDurationFactors::LoadDurationFactorValue(DesignMethod method, LoadClass duration,
                                                   bool inPercent) const {
    return uncapped(method, duration) * (inPercent ? 100.0f : 1.0f);
}

// Both floor applications share the live load's factor.
float LoadDurationFactors::LoadDurationFactorValue(DesignMethod method, Application application,
                                                   bool inPercent) const {
    return LoadDurationFactorValue(method, applicationLoadClass(application), inPercent);
}

}  // namespace trelvapi
