#include "AutomatedDesign.h"

#include <algorithm>

#include "ControllingCheck.h"
#include "FinalLayout.h"
#include "LayoutSearch.h"
#include "MessagesAndNotes.h"
#include "RunSteps.h"
#include "TextNumbers.h"
#include "TurnedSearch.h"
#include "Verdict.h"
#include "truss/analysis/FrameAnalysis.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

std::string commentOn(const DesignContext& context, bool passes) {
    const TextDatabase& texts = context.services.texts;
    const MeshRecords& mesh = context.run.mesh;
    if (mesh.request.CurrentTemplate == 0)
        return texts.caption(passes ? textMainPanelsPass : textMainPanelsFail);
    return texts.caption(passes ? textLayoutPasses : textLayoutFails) + " " +
           std::to_string(mesh.request.TemplateReduction) + " " + texts.caption(textFewerThanAtStart) +
           lineBreak + texts.caption(textTemplate) + " " + mesh.currentTemplate().TemplateDescription;
}

void tellOfNoLayout(const DesignContext& context, const LayoutSearchState& search) {
    quenmar::cfrmDesign& form = context.form;
    form.txtComment.Text(context.services.texts.caption(textNoLayout));
    if (context.services.flags.ProductionMode) form.lstOverLoaded.AddItem(noLayoutText(context).words);
    form.txtNbrTemplates.Text("");
    context.run.mesh.model.DesignPasses = false;
    if (search.lastError && search.lastError->number != errCannotStand) failRun(context, *search.lastError);
}

// The checks of a finished design go further than those of the search.
Attempt finishedAttempt(const DesignContext& context) {
    return context.run.isFinished ? judgeDesign(context, mirevo::Output()).attempt() : Attempt();
}

void noteFaults(DesignRun& run) {
    run.overhangMayBeAtFault |=
        hasLayoutFailure(run.mesh) ||
        std::ranges::any_of(run.mesh.cantilevers, &CantileverRun::CantileverSkipMainLayout);
}

void forgetFinishedDesign(const DesignContext& context) {
    context.run.findings = {};
    context.form.lstOverLoaded.Clear();
    context.run.isFinished = context.run.control.FixedLayoutDesigned = false;
}

std::optional<RunStop> designKeptLayout(const DesignContext& context, const LayoutSearchState& search) {
    DesignRun& run = context.run;
    quenmar::cfrmDesign& form = context.form;
    search.kept()->putBack(run.mesh);
    form.txtComment.Text(commentOn(context, search.passed.has_value()));
    form.txtNbrTemplates.Text(std::to_string(run.mesh.request.CurrentTemplate));

    const std::optional<RunStop> stop = designFinalLayout(context);
    noteFaults(run);
    if (run.isFinished && !run.mesh.model.DesignPasses) form.txtComment.Text(commentOn(context, false));
    return stop;
}

// Designs the layout that the search from the other end has found. Answers false without one. No template
// describes it.
bool designFromOtherEnd(const DesignContext& context) {
    const bool isLaidOut = layOutFromOtherEnd(context);
    forgetFinishedDesign(context);
    if (!isLaidOut) return false;
    context.run.control.controlling.reset();
    designFinalMesh(context);
    noteFaults(context.run);
    const bool passes = context.run.mesh.model.DesignPasses;
    context.form.txtComment.Text(
        context.services.texts.caption(passes ? textOtherEndPasses : textOtherEndFails));
    context.form.txtNbrTemplates.Text("");
    return true;
}

// Of a truss whose ends differ: the layout from the left end, unless that from the right one comes further.
std::optional<RunStop> designFromBothEnds(const DesignContext& context, const LayoutSearchState& search) {
    DesignRun& run = context.run;
    const ChordGeometry chords = context.job.chords;
    const MeshRecords mesh = run.mesh;
    std::optional<Attempt> ofKept;
    if (search.kept()) {
        MessageRoutine::Held messages(context.services.messages);
        const std::optional<RunStop> stop = designKeptLayout(context, search);
        ofKept = finishedAttempt(context);
        if (hasFailed(run.control) || ofKept->reached == Reached::works) return stop;
        messages.drop();
    }
    {
        MessageRoutine::Held messages(context.services.messages);
        if (designFromOtherEnd(context) && (!ofKept || finishedAttempt(context) > *ofKept))
            return std::nullopt;
        messages.drop();
    }
    forgetFinishedDesign(context);
    context.job.chords = chords;  // the kept layout was not laid out from the other end
    run.mesh = mesh;
    if (search.kept()) return designKeptLayout(context, search);
    tellOfNoLayout(context, search);
    return std::nullopt;
}

}  // namespace

std::optional<RunStop> RunAutomatedDesign(const DesignContext& context) {
    DesignRun& run = context.run;
    LayoutSearchState search(run.mesh.ends);
    searchLayouts(context, search);
    if (hasFailed(run.control)) {
        ClearMesh(run.mesh.model);
        return std::nullopt;
    }

    context.form.lstOverLoaded.Clear();
    const bool hasOtherEnd =
        (search.passed || !run.control.DesignStopFlag) && !search.isHopeless && differsFromOtherEnd(context);
    if (hasOtherEnd) return designFromBothEnds(context, search);
    if (search.kept()) return designKeptLayout(context, search);
    tellOfNoLayout(context, search);
    return std::nullopt;
}

}  // namespace trelvapi
