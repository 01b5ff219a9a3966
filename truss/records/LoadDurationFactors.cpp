#include "LoadDurationFactors.h"

#include <algorithm>

#include "Error.h"

namespace trelvapi {

namespace {

constexpr float largestUsableFactor = 1.33f;

}  // namespace

float LoadDurationFactors::uncapped(DesignMethod method, LoadClass duration, int set) const {
    if (Project == DurationFactorSet{}) {
        throw platform::Error(platform::errIndex, "The load duration factors have not been read.");
    }
    return (set == projectFactorSet ? Project : Groups[set])[method][duration];
}

float LoadDurationFactors::LoadDurationFactor(DesignMethod method, LoadClass duration, int set) const {
    return std::min(uncapped(method, duration, set), largestUsableFactor);
}

float LoadDurationFactors::LoadDurationFactorValue(DesignMethod method, LoadClass duration,
                                                   bool inPercent) const {
    return uncapped(method, duration) * (inPercent ? 100.0f : 1.0f);
}

float LoadDurationFactors::LoadDurationFactorValue(DesignMethod method, Application application,
                                                   bool inPercent) const {
    return LoadDurationFactorValue(method, applicationLoadClass(application), inPercent);
}

}  // namespace trelvapi
