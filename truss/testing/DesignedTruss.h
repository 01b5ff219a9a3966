// A fixture's truss through whole design runs. Whoever includes this also links truss_design.
#pragma once
#include "ReadyTruss.h"
#include "TrussShape.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/design/ControllingCheck.h"

namespace trelvapi {

struct DesignedTruss : ReadyTruss {
    using ReadyTruss::ReadyTruss;

    DesignContext context() {
        return {services, units, forms, PropertyDB, unitCosts, job, records, options, run, *view};
    }

    // Designs the truss anew after a change of the records. Both functions answer why the run stopped.
    std::optional<RunStop> design() {
        prepare();
        return AutomatedAnalysis(context());
    }
    std::optional<RunStop> design(const TrussShape& shape) {
        giveShape(shape, records.input);
        return design();
    }

    bool passes() const { return run.isFinished && model.DesignPasses; }
    ControllingPart controlling() const { return ControllingRatio(run).value(); }

    // Sets the base loads in psf; the bottom chord carries 5 of dead load.
    void load(Application application, double live, double dead = 10) {
        DesignParameterInput& parameters = records.parameters;
        parameters.MemberApplication = application;
        parameters.BaseLoads = {.TCLiveLoad = live / 144, .TCDeadLoad = dead / 144, .BCDeadLoad = 5.0 / 144};
    }

    UnitCosts unitCosts = ReadUnitCosts(services);
    DesignRun run;
    const TrussModel& model = run.mesh.model;
    DesignView nobody;
    DesignView* view = &nobody;
};

}  // namespace trelvapi
