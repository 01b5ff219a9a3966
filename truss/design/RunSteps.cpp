/*
 * Runs the stages of geometry, camber and drilling on the records of one run and turns their
 * answers into marks on that run. Obstacles found after the meshing go to refuse on the run's
 * mesh. DesignStopFlag is raised here by a good enough layout, by the view or by the time limit,
 * and nothing here lowers it. failRun marks the run through DesignErrorCount, which hasFailed
 * reads.
 */
#include "RunSteps.h"

#include "ControllingCheck.h"
#include "TextNumbers.h"
#include "truss/geometry/WebAngles.h"
#include "truss/layout/Drillability.h"
#include "truss/layout/LayoutTexts.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

constexpr int usualTimeLimit = 120;  // seconds

bool isGoodEnough(const DesignContext& context) {
    const MeshRecords& mesh = context.run.mesh;
    const WebAngleResults& webs = mesh.webAngles;
    return mesh.model.DesignPasses && !mesh.obstacle && !webs.WebChordAngleFlag && !webs.WebPairAngleFlag &&
           !webs.WebOrderFlag && ControllingPercent(context.run) <= 100;
}

// Zero asks for the usual 120 seconds, and a negative limit for none, as limit > 0 then fails.
// Without APIMode or a start time the search is not timed either.
bool timeIsUp(const DesignContext& context) {
    const int asked = context.options.SearchTimeLimit;
    const int limit = asked == 0 ? usualTimeLimit : asked;
    const auto& start = context.run.RunStartTime;
    return context.services.flags.APIMode && limit > 0 && start &&
           context.services.host.steadyTime() - *start > limit;
}

}  // namespace

std::optional<MeshObstacle> MeshTruss(const DesignContext& context, Ridge ridge) {
    return withMeshContext(context, [&](const MeshContext& mesh) { return MeshTruss(mesh, ridge); });
}

bool hasValidMesh(const DesignContext& context) {
    return keepMeshIfValid(context.run.mesh.model, context.job.input);
}

void checkDesignedWebs(const DesignContext& context) {
    withMeshContext(context, [](const MeshContext& mesh) {
        const auto obstacle = CheckWebAngles(mesh, mesh.mesh.webAngles.EndWebMode, WebChecks::all);
        if (obstacle) mesh.mesh.refuse(*obstacle);
    });
    // Set whether or not the angles gave an obstacle, since hasLayoutFailure asks for both.
    DesignRun& run = context.run;
    run.mesh.webAngles.ShortWebFlag = WebsTooShort(run.mesh.model, context.job.input, run.properties.Series);
}

bool ApplyCamber(const DesignContext& context, const PanelFeedback& feedback) {
    StoredDesign& design = context.job.design;
    if (!ApplyCamber(context.layout(), design.CamberComputed, feedback)) return false;
    // Reached only once the camber is applied; a failure leaves the CamberUnit of before.
    design.CamberUnit = context.run.layout.camber.CamberRatio;
    return true;
}

bool canBeDrilled(const DesignContext& context) {
    const std::optional<MeshObstacle> obstacle =
        CheckDrillability(context.layout(), context.lists(), context.form.chkRelaxDrillConstraints);
    if (obstacle) context.run.mesh.refuse(*obstacle);
    return !obstacle;
}

void BuildPanelLayoutText(const DesignContext& context) {
    listPanelLayout(context.layout(), LayoutDisplay(context.form), context.run.mesh.request.CurrentTemplate);
    if (context.services.flags.APIMode && !context.options.SearchAllLayouts && isGoodEnough(context))
        context.run.control.DesignStopFlag = true;
}

bool StopRequested(const DesignContext& context) {
    bool& stop = context.run.control.DesignStopFlag;
    if (context.view.stopWanted()) stop = true;
    // With the flag already up the clock is not asked, so the message comes once, however often
    // this is called.
    if (!stop && timeIsUp(context)) {
        stop = true;
        context.services.messages.ReportMessage(context.services.texts.sGetmessage(textSearchCutShort));
    }
    return stop;
}

void failRun(const DesignContext& context, const platform::Error& error) {
    context.run.control.DesignErrorCount = trappedErrorCount;
    // The number alone would not tell, so the text must match too. refuseUnloadedTruss throws such
    // an error after its own message.
    const bool isReported =
        error.number == errEngine && std::string(error.what()) == engineError(context.services).what();
    if (!isReported) reportUnexpectedError(context.services, error);
}

}  // namespace trelvapi
