// What the reports need of the engine's truss and its design.
#pragma once
#include "truss/reports/EngineerOutput.h"
#include "truss/reports/ProfileDrawerModule.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

inline JobOutputs jobOutputs(Engine& engine) {
    return {engine.services, engine.job, engine.records.identity};
}

// The last value is the load group choice, for which PrintRun::offerReports() also withdraws the
// engineering report.
inline ReportSubject reportSubject(Engine& engine, const DesignRun& run) {
    return {jobOutputs(engine), engine.records.input.Quantity, run.loads.groups.LoadGroupsChosen};
}

// The paper size is taken from the engine when this is called, so PrintRun::print() has to set it
// before the profile is drawn.
inline ProfileContext profileContext(Engine& engine, const DesignRun& run) {
    const ProfileSource source{engine.services, engine.units, engine.PropertyDB,
                               engine.records,  run,          engine.UnitsMode};
    return {source, engine.job, engine.ProfilePaperSize};
}

}  // namespace trelvapi
