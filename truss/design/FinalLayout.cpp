/*
 * Carries the chosen layout through to a finished or an invalidated design. designFinalLayout
 * meshes it again and answers a stop if that fails; otherwise designFinalMesh analyses it, sets it
 * up, judges it and checks deflection and camber. The steps share the run's records and each reads
 * what those before it left, so their order matters.
 */
#include "FinalLayout.h"

#include "ControllingCheck.h"
#include "DesignResultList.h"
#include "FinishDesign.h"
#include "RunSteps.h"
#include "TextNumbers.h"
#include "truss/geometry/StarterWebLimits.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/layout/LayoutTexts.h"
#include "truss/layout/PanelInputs.h"
#include "truss/messages/DeflectionLimits.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

// The findings go together with the verdict, so that none of a refused layout remain.
void invalidate(const DesignContext& context) {
    context.run.mesh.model.DesignPasses = false;
    context.run.findings = {};
    InvalidateByControl({context.services, context.file, context.job.identity}, context.run.mesh.model,
                        context.form);
}

// Bridging and cheaper grades have come since the search judged it, and no scissors truss was judged by its
// webs.
void judgeAnew(const DesignContext& context) {
    MeshRecords& mesh = context.run.mesh;
    if (context.options.FixedLayoutRequested)
        withMeshContext(context, SetStarterWebAngles);  // a search has done so
    // Must come before the verdict below, which reads the flags in webAngles.
    checkDesignedWebs(context);
    // Replaces the search's verdict entirely. The overload is only looked for here; `controlling`
    // is not set.
    mesh.model.DesignPasses = !mesh.webAngles.anyAngleFails() && !mesh.webAngles.ShortWebFlag &&
                              !FindControllingCheck(context.run, context.run.control.DesignCapacityLimit);
}

// A parallel truss only gets a warning.
bool refusesCamber(const DesignContext& context) {
    const TrussInput& input = context.job.input;
    // Only a truss designed independently can be refused here, never one that is matched.
    return input.Matching == MatchingMode::independent && input.Profile != TrussProfile::parallel &&
           isCamberTooLarge(context.job, context.run.deflections);
}

void showLayout(const DesignContext& context) {
    StoredDesign& design = context.job.design;
    // The list has room for overloads now even without an open window, as FixedLayoutDesigned is
    // set.
    ListDesignResults(context, Listing::full);
    BuildPanelLayoutText(context);
    design.PanelLayout = ShowPanelLayout(context.layout(), context.forms.gfrmPanels, design.PanelsLocked);
    ReportPanelLayout(context.layout(), context.forms.gfrmPanels);
}

}  // namespace

std::optional<RunStop> designFinalLayout(const DesignContext& context, SetUp setUp) {
    const TextDatabase& texts = context.services.texts;
    context.run.control.FixedLayoutDesigned = true;
    // What controlled the last trial must not be taken for the ratio of the final layout.
    context.run.control.controlling.reset();
    // A value here means that the mesh failed. The text goes to the list as well as into the stop.
    if (MeshTruss(context).has_value()) {
        context.form.lstOverLoaded.Clear();
        context.form.lstOverLoaded.AddItem(texts.caption(textNotMeshedAgain));
        return RunStop{StopReason::layout, texts.caption(textNotMeshedAgain)};
    }
    designFinalMesh(context, {}, setUp);
    return std::nullopt;
}

void designFinalMesh(const DesignContext& context, const PanelFeedback& feedback, SetUp setUp) {
    Services& services = context.services;
    DesignRun& run = context.run;
    TrussModel& model = run.mesh.model;

    // Set here as well, for callers that bring their own mesh and do not come through
    // designFinalLayout.
    run.control.FixedLayoutDesigned = true;
    run.designed = {};  // the materials of whichever layout was tried last
    analyseMesh(context);
    SetUpDesign(context, setUp);
    if (run.control.DesignErrorCount > 0) {
        // The mesh is cleared so that no half-designed layout is left to be used.
        ClearMesh(model);
        services.messages.ReportMessage(services.texts.sGetmessage(textNotDesignedAgain));
    }
    if (hasFailed(run.control)) return;

    context.job.identity.LastDesigned_DateTime = services.host.now();
    judgeAnew(context);
    // Needed before refusesCamber, which compares the camber with these deflections.
    run.deflections = CheckDeflection(model, context.job.input, run.analysed.cases);
    ApplyCamber(context, feedback);
    if (refusesCamber(context)) {
        invalidate(context);
        services.messages.ReportMessage(services.texts.sGetmessage(textCamberTooLarge));
        return;
    }

    canBeDrilled(context);  // the verdict asks the MeshRecords for the answer
    showLayout(context);
    // DesignPasses is not asked here, so an overloaded layout can still be finished and keep its
    // results.
    hasValidMesh(context) ? FinishDesign(context) : invalidate(context);
}

}  // namespace trelvapi
