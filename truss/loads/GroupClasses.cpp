/*
 * Prepares load groups: addedGroup makes one from the job's spacing, quantity and base loads, but
 * gives it no loads or classes. registerLoadClasses walks a group's loads and records each class
 * once with its duration factor, so it has to run after the loads are in. A group that needs too
 * many classes is refused with an exception.
 */
#include "GroupClasses.h"

#include <algorithm>

#include "CheckFactors.h"
#include "LoadGroups.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

constexpr int mostClasses = 4;

}  // namespace

// Always throws, so callers need no return after it.
void refuseGroup(Services& services, TextId fault, const TrussLoadGroup& group) {
    throw platform::Error(errEngine, services.texts.caption(fault) + " " + std::to_string(group.LoadGroup),
                          productName);
}

bool holdsClass(const TrussLoadGroup& group, LoadClass loadClass) {
    return std::ranges::count(group.Durations.Classes, loadClass, &GroupLoadClass::ClassNumber) > 0;
}

void RegisterGroupLoadClass(Services& services, const JobRecords& job, TrussLoadGroup& group,
                            LoadClass loadClass) {
    // The test for a class already held comes before the limit, so a full group still accepts
    // further loads of its four classes.
    if (loadClass < LoadClass::dead || holdsClass(group, loadClass)) return;
    if (group.Durations.Classes.size() == mostClasses)
        refuseGroup(services, textGroupWithTooManyClasses, group);
    const double factor = job.durations.uncapped(job.project.DesignMethodologyID, loadClass);
    // The factor is also kept as a percentage: 1.25 gives 125.
    group.Durations.Classes.add({loadClass, factor, platform::toInt32(factor * 100)});
}

void registerLoadClasses(Services& services, const JobRecords& job, TrussLoadGroup& group) {
    for (const TrussGroupLoad& load : group.Loads) {
        RegisterGroupLoadClass(services, job, group, load.DeadLoadClass);
        RegisterGroupLoadClass(services, job, group, load.LiveLoadClass);
    }
}

// TCPartLoad counts as dead under the Canadian code and as live elsewhere. With 10 dead, 20 live
// and 15 of it, the result is 25 and 20, or 10 and 35.
TopChordLoads topChordLoads(const JobRecords& job) {
    const AreaLoads& base = job.parameters.BaseLoads;
    if (job.project.ProjectBuildingCode == canadianBuildingCode)
        return {base.TCDeadLoad + base.TCPartLoad, base.TCLiveLoad};
    return {base.TCDeadLoad, base.TCLiveLoad + base.TCPartLoad};
}

double deadLoadFraction(const AreaLoads& base, double dead) {
    const double all = base.TCLiveLoad + base.TCDeadLoad + base.TCPartLoad;
    // A job without top chord loads gives 0 instead of a division by zero.
    return all > 0 ? dead / all : 0;
}

TrussLoadGroup addedGroup(const Services& services, const JobRecords& job, int number, TextId name) {
    TrussLoadGroup group;
    group.LoadGroup = number;
    group.LoadGroupOCSpacing = job.input.ApplicationOCSpacing;
    group.LoadGroupTrussQuantity = job.input.Quantity;
    group.LoadGroupComment = services.texts.caption(name);
    // Reads the group's own spacing and quantity, which must be set by now.
    group.RepetitiveFlag =
        RepetitiveFlag(job.input, job.parameters, group.LoadGroupOCSpacing, group.LoadGroupTrussQuantity);
    const AreaLoads& base = job.parameters.BaseLoads;
    group.Durations.DeadLoadFraction = deadLoadFraction(base, base.TCDeadLoad);
    return group;
}

}  // namespace trelvapi
