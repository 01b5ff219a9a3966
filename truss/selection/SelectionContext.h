// What the choice of a layout's materials reads.
#pragma once
#include "truss/checks/CheckContext.h"
#include "truss/records/RunControl.h"
#include "truss/records/RunOptions.h"

namespace trelvapi {

// A context is made for one call, and passed from stage to stage.
struct SelectionContext : CheckContext {
    const RunOptions& options;
    const RunControl& control;

    double ratioLimit() const { return control.DesignCapacityLimit / 100; }
};

}  // namespace trelvapi
