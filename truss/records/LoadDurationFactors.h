// The factors on wood strengths for how long a load lasts.
#pragma once
#include "Enums.h"

namespace trelvapi {

using DurationFactorSet = ByMethod<ByLoadClass<float>>;

struct LoadDurationFactors {
    DurationFactorSet Project;

    // The factor as it is stored. Error 9 while the factors were never filled.
    float uncapped(DesignMethod method, LoadClass duration) const;

    // The factor for a duration, or for the live load of an application.
    float LoadDurationFactorValue(DesignMethod method, LoadClass duration, bool inPercent) const;
    float LoadDurationFactorValue(DesignMethod method, Application application, bool inPercent) const;

    bool operator==(const LoadDurationFactors&) const = default;
};

// The class of an application's live load.
constexpr LoadClass applicationLoadClass(Application application) {
    return application <= Application::commercialFloor ? LoadClass::live
                                                       : static_cast<LoadClass>(numberOf(application));
}

}  // namespace trelvapi
