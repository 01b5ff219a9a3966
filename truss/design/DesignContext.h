// What the stages of a design run read and write.
#pragma once
#include "DesignRun.h"
#include "DesignView.h"
#include "QWVirtualForms/Forms.h"
#include "truss/records/JobRecords.h"
#include "truss/selection/SelectionContext.h"

namespace trelvapi {

struct JobFile;
class QueryDatabase;

// The span and the camber of the truss that the one in work is matched to. Inches.
struct SpanAndCamber {
    double MatchSpan = 0;  // between the bearing pins
    double MatchCamber = 0;
};

// A context is made for one call, and passed from stage to stage.
struct DesignContext {
    Services& services;
    const Units& units;
    quenmar::Forms& forms;
    const QueryDatabase& PropertyDB;
    const UnitCosts& unitCosts;
    JobFile& file;

    JobRecords& job;
    RunOptions& options;
    DesignRun& run;
    DesignView& view;
    SpanAndCamber matchTo = {};                         // for CamberMode::matched
    std::optional<std::vector<int>> chosenGroups = {};  // the numbers of the load groups of a what-if design

    quenmar::cfrmDesign& form = forms.gfrmDesign;

    MessageLists lists() const { return {run.findings, form.lstOverLoaded}; }

    // These are the contexts for the stages of other folders. Those from loads() on need a valid mesh, and
    // serve only that one.
    LayoutContext layout() const {
        return {services,    units,   job.input, job.chords, run.properties,
                run.control, options, run.mesh,  run.layout};
    }
    LoadContext loads() const { return {services, job, run.properties, run.mesh.bearings, run.mesh.model}; }
    CheckContext checks() const { return {loads(), run.analysed}; }
    TrussCosts costs() const {
        return CostWebsAndPins(run.mesh.model, job.input, run.properties, run.tables, unitCosts);
    }
    SelectionContext selection() const { return {checks(), options, run.control}; }
};

}  // namespace trelvapi
