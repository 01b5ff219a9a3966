// The factors on wood strengths for how long a load lasts.
#pragma once
#include "Enums.h"

namespace trelvapi {

using DurationFactorSet = ByMethod<ByLoadClass<float>>;

// The number of the set that is the project's own. The load groups of a run have the sets from 0.
constexpr int projectFactorSet = -1;

struct LoadDurationFactors {
    DurationFactorSet Project;
    Table<DurationFactorSet> Groups = Table<DurationFactorSet>::withBounds(0, -1);  // begin as copies of it

    // As it is stored. Error 9 for a set that is not there, and while the project's was never filled.
    float uncapped(DesignMethod method, LoadClass duration, int set = projectFactorSet) const;

    // What a check may count on: the same, but at most 1.33.
    float LoadDurationFactor(DesignMethod method, LoadClass duration, int set = projectFactorSet) const;

    // The project's factor, not capped, for a duration or for the live load of an application.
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
