// What the loads and the design cases of one layout are worked out from.
#pragma once
#include "truss/geometry/BearingState.h"
#include "truss/geometry/ChordIndexTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

struct Services;

// A context is made for one call, and passed from stage to stage. The model has its members and supports.
struct LoadContext {
    Services& services;  // for texts
    const JobRecords& job;
    const Properties& properties;
    const BearingState& bearings;
    const TrussModel& model;

    const TrussInput& input = job.input;
    const DesignParameterInput& parameters = job.parameters;
    const ChordIndexTables index = SetEndConditions(model, input, job.chords);
};

}  // namespace trelvapi
