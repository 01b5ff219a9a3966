// The start of a design run: its records, its input and property data, and its first mesh.
#include <algorithm>
#include <cmath>

#include "AutomatedAnalysis.h"
#include "RunStart.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TextNumbers.h"
#include "truss/geometry/Angles.h"
#include "truss/input/InputReader.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadGroups.h"
#include "truss/properties/Hardware.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// A smaller tolerance, zero included, is raised to this at the reset.
constexpr double leastFixedPinTolerance = 0.01;  // inches
constexpr double levelSlope = 0.0001;            // radians

// How far a run lets a part be used, from what the project allows: percent of its capacity.
constexpr double highestProjectLimit = 102;

// From 102 upwards the project gets 100.5; anything lower is held to at most 100. So 105 gives
// 100.5, 101 gives 100 and 95 stays 95.
double DesignCapacityLimit(double projectLimit) {
    return projectLimit >= highestProjectLimit ? 100.5 : std::min(projectLimit, 100.0);
}

// This follows the project all the way up to 102: 105 gives 102, while 101 and 95 stay as they
// are. For the same project it is therefore never below the design limit.
double OverloadCapacityLimit(double projectLimit) {
    return std::min(projectLimit, highestProjectLimit);
}

void clearForm(quenmar::cfrmDesign& form) {
    for (auto* box : {&form.txtNbrTemplates, &form.txtPreviousLayoutNbr, &form.txtPreviousNbrTopPanels})
        box->Text("");
    form.lstOverLoaded.Clear();
    form.lstPanels.Clear();
}

// Reports a sloped bottom chord that is to be matched to another truss.
bool CheckSlopeInput(Services& services, const TrussInput& input, const ChordGeometry& chords) {
    const bool isTapered = input.Profile == TrussProfile::tapered;
    if (!matchesPanels(input.Matching) || !(isTapered || isPitched(input.Profile))) return false;
    // Slopes up to 0.0001 radians count as level, so a tiny remainder of a calculation does not
    // stop the run.
    if (steepestBottomSlope(chords) <= levelSlope) return false;
    services.messages.ReportMessage(
        services.texts.sGetmessage(isTapered ? textMatchedTaperSlopes : textMatchedPitchSlopes));
    return true;
}

// Anything in the answer of ReadTrussInputs ends the run, here without a text of its own. The
// slopes can be checked only after that, since they come from the records just read. The caller's
// own step comes last and may be left empty.
std::optional<RunStop> readInput(const DesignContext& context, const RunStart& start) {
    JobRecords& job = context.job;
    if (!ReadTrussInputs(context.units, context.forms, context.file, context.PropertyDB, context.options, job)
             .empty())
        return RunStop{StopReason::input};
    if (CheckSlopeInput(context.services, job.input, job.chords))
        return RunStop{StopReason::input, context.services.texts.caption(start.textOfUnsuitableSlopes)};
    return start.afterInput ? start.afterInput() : std::nullopt;
}

void prepareLayouts(const DesignContext& context) {
    DesignRun& run = context.run;
    JobRecords& job = context.job;
    // The groups come first because the load factors are read for them.
    const StoredLoadGroups groups =
        ReadLoadGroups(context.services, context.file, job, {.chosen = context.chosenGroups});
    run.loads = {groups,
                 ReadLoadFactors(context.services, job.project, job.parameters, context.options, groups),
                 context.matchTo.MatchSpan, context.matchTo.MatchCamber};
    // This needs run.properties, so the property stage must have run before.
    run.mesh.templates = ReadLayoutTemplates(context.services, job.input, run.properties);
    prepareEnds(context);
}

// An obstacle does not end the run: it leaves a line in the list of the form, and the answer is
// still empty. Only a counted error gives a reason to stop.
std::optional<RunStop> meshFirstLayout(const DesignContext& context) {
    const std::optional<MeshObstacle> obstacle = MeshTruss(context);
    if (context.run.control.DesignErrorCount > 0) return RunStop{StopReason::error};
    // Asked before the obstacle is looked at, so a run the user has stopped neither lists a
    // failure nor draws the geometry.
    if (StopRequested(context)) return std::nullopt;
    if (obstacle) {
        context.form.lstOverLoaded.AddItem(context.services.texts.caption(textFirstLayoutFailed));
    } else {
        context.view.showGeometry();
    }
    return std::nullopt;
}

// Negative error numbers are left entirely to failRun. For the others the count is set before
// anything is reported, because startRun reads it to see that the stage failed.
void reportStageError(const DesignContext& context, TextId stage, const platform::Error& error) {
    if (error.number < 0) return failRun(context, error);
    context.run.control.DesignErrorCount = trappedErrorCount;
    if (error.number == errChordMaterials) return;  // of a fixed layout, whose design has said what is wrong
    Services& services = context.services;
    services.messages.ReportMessage(services.texts.sGetmessage(stage) + lineBreak +
                                    std::to_string(error.number) + ". " + error.what());
}

// One step of startRun, with the text that introduces its error message. An empty answer means
// that the run may go on, unless an error was counted.
struct Stage {
    TextId textOfError;
    std::function<std::optional<RunStop>()> run;
};

}  // namespace

bool ResetDesignRun(const DesignContext& context) {
    DesignRun& run = context.run;
    JobRecords& job = context.job;

    // This must stay ahead of the lines below, which fill fields of the new records; anything set
    // in the run before it is lost.
    run = {};
    run.RunStartTime = context.services.host.steadyTime();
    run.control.DesignCapacityLimit = DesignCapacityLimit(job.project.ProjectMFRCapacityLimit);
    run.control.OverloadCapacityLimit = OverloadCapacityLimit(job.project.ProjectMFRCapacityLimit);
    run.words = readControlWords(context.services.texts);
    context.options.AcceleratorSwitches.entries.fill(context.options.AcceleratorsOn);
    job.design.CamberComputed = job.design.CamberUnit = 0;
    job.input.FixedPinTol = std::max(job.input.FixedPinTol, leastFixedPinTolerance);
    clearForm(context.form);

    // Both reads are made before either answer is tested, so a failure of the first does not keep
    // the second from running. The picture is cleared only if both succeed.
    const bool hasClips = ReadBearingClipInfo(context.services, context.PropertyDB, job.input);
    const bool hasConnector = ReadRidgeConnectorInfo(context.PropertyDB, job.project, job.input);
    if (!hasClips || !hasConnector) return false;
    context.view.clearPicture();
    return true;
}

bool readProperties(const DesignContext& context) {
    const JobRecords& job = context.job;
    const auto& endGradeBoxes = context.forms.gfrmMaterials.chkEndChordGrade;
    PropertyResult read = ReadPropertyDatabase(
        context.services, context.PropertyDB,
        {job.input, job.chords, job.project, job.parameters, job.design.UserFixedMaterials,
         context.form.chkQuillory.Value == 1, endGradeBoxes[0].Value == 1 || endGradeBoxes[1].Value == 1,
         context.options.PropertyCapOption});
    // On failure run.properties keeps what it held before the call.
    if (!read.properties) return false;
    context.run.properties = std::move(*read.properties);
    return true;
}

void prepareEnds(const DesignContext& context) {
    DesignRun& run = context.run;
    JobRecords& job = context.job;
    // The allowances are set on job.chords before the end geometry is worked out from the same
    // chords.
    SetTopBearingAllowances(job.chords, job.input, run.properties);
    run.mesh.ends = SetEndGeometry(job.input, job.chords, run.properties, context.options, run.mesh.request);
}

// Runs the stages in order and leaves at the first that gives a reason or counts an error. After
// an error the answer is empty, just as after success, so a caller must also look at
// DesignErrorCount.
std::optional<RunStop> startRun(const DesignContext& context, const RunStart& start) {
    const auto reset = [&]() -> std::optional<RunStop> {
        if (ResetDesignRun(context)) return std::nullopt;
        return RunStop{StopReason::hardware, context.services.texts.caption(start.textOfNoHardware)};
    };
    const auto read = [&]() -> std::optional<RunStop> {
        if (readProperties(context)) return std::nullopt;
        return RunStop{StopReason::properties};
    };
    const auto prepare = [&] {
        prepareLayouts(context);
        // Called once the templates and the ends are ready, so it can still change them before the
        // first layout.
        if (start.afterTemplates) start.afterTemplates();
        return std::nullopt;
    };
    // The order matters: properties are read for the truss input, and templates are chosen with
    // those properties. The last entry, firstLayout, is called without a test for being empty, so
    // every caller has to supply it.
    const Stage stages[] = {
        {start.textOfErrorInReset, reset},
        {start.textOfErrorInInput, [&] { return readInput(context, start); }},
        {start.textOfErrorInProperties, read},
        {start.textOfErrorInTemplates, prepare},
        {start.textOfErrorInFirstLayout, start.firstLayout},
    };
    for (const Stage& stage : stages) {
        const std::optional<RunStop> stop =
            trapped(context.services, stage.run, [&](const platform::Error& error) -> std::optional<RunStop> {
                reportStageError(context, stage.textOfError, error);
                return std::nullopt;
            });
        // Tested after each stage, since a stage can count an error without throwing and without
        // giving a reason.
        if (stop || context.run.control.DesignErrorCount > 0) return stop;
    }
    return std::nullopt;
}

// The last stage either meshes a first layout or, for a fixed layout, hands over to designFixed.
// That function may be empty as long as the layout is not fixed.
std::optional<RunStop> PrepareDesignRun(const DesignContext& context, const FixedLayoutDesign& designFixed) {
    const auto firstLayout = [&]() -> std::optional<RunStop> {
        if (!designsFixedLayout(context)) return meshFirstLayout(context);
        // Thrown inside the stage, so it reaches the error handling of startRun like any other
        // error there.
        if (!designFixed)
            throw platform::Error(platform::errInvalidArgument, "A fixed layout cannot be designed here.");
        designFixed();
        return std::nullopt;
    };
    return startRun(context, {.textOfNoHardware = textNoHardware,
                              .textOfUnsuitableSlopes = textSlopesDoNotSuit,
                              .textOfErrorInReset = textErrorInReset,
                              .textOfErrorInInput = textErrorInInput,
                              .textOfErrorInProperties = textErrorInProperties,
                              .textOfErrorInTemplates = textErrorInFirstMesh,
                              .textOfErrorInFirstLayout = textErrorInFirstMesh,
                              .firstLayout = firstLayout});
}

}  // namespace trelvapi
