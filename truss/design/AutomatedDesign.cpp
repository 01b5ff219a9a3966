/*
 * Searches for a layout and then designs the best one in full, which can still fail, as the final
 * checks go further than those of the search. In that case a layout found from the other end, or
 * one of main panels only, may take its place. The candidates work on the same context.run and
 * form, so the records are put back before another is tried, and messages are held until a
 * candidate is accepted.
 */
#include "AutomatedDesign.h"

#include <algorithm>

#include "ControllingCheck.h"
#include "FinalLayout.h"
#include "GivingUp.h"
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
    // That a layout cannot stand is an ordinary result of the search. Any other last error makes
    // the run fail.
    if (search.lastError && search.lastError->number != errCannotStand) failRun(context, *search.lastError);
}

// The checks of a finished design go further than those of the search.
Attempt finishedAttempt(const DesignContext& context) {
    // Without a finished design this gives noTruss, the lowest rank, so any finished attempt
    // compares as greater.
    return context.run.isFinished ? judgeDesign(context, mirevo::Output()).attempt() : Attempt();
}

void noteFaults(DesignRun& run) {
    // The flag only gathers faults: a later design without any leaves it set, and beginAnew does
    // not clear it either.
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
    // The search must have kept a layout, since the pointer is used unchecked. The mesh goes back
    // first because the comment and the template number are read from it.
    search.kept()->putBack(run.mesh);
    form.txtComment.Text(commentOn(context, search.passed.has_value()));
    form.txtNbrTemplates.Text(std::to_string(run.mesh.request.CurrentTemplate));

    // Without a passed layout the kept one is the failed one, so its attempt may be read here.
    // Only a trial run cuts the design of such a layout short.
    const bool isFarTooWeak = !search.passed && search.failed->attempt.percent > mostToTakeOff;
    const std::optional<RunStop> stop = designFinalLayout(
        context, context.options.IsTrial && isFarTooWeak ? SetUp::untilFarTooWeak : SetUp::whole);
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

// Designs what a search without templates finds, as a ranking makes it first. Answers whether that works.
bool designMainPanels(const DesignContext& context) {
    DesignRun& run = context.run;
    // A stop during the earlier search would otherwise still be set when this one begins.
    run.control.DesignStopFlag = false;
    LayoutSearchState search(run.mesh.ends);
    search.triesTemplates = false;
    searchLayouts(context, search);
    if (hasFailed(run.control) || !search.passed) return false;
    designKeptLayout(context, search);
    return finishedAttempt(context).reached == Reached::works;
}

// Designs the kept layout, and where that does not work the one from the other end if that comes further.
// Where neither works, though the kept one has passed the search, that of main panels may.
class FinalChoice {
public:
    FinalChoice(const DesignContext& context, const LayoutSearchState& search, MeshRecords atStart)
        : context(context), search(search), atStart(std::move(atStart)) {}

    std::optional<RunStop> design(bool hasOtherEnd) {
        Attempt ofKept;
        if (search.kept()) {
            // The messages wait until it is known whether this layout stays. If it does not work
            // they are dropped, and the last resort below designs it again with its messages.
            MessageRoutine::Held messages(context.services.messages);
            const std::optional<RunStop> stop = designKeptLayout(context, search);
            ofKept = finishedAttempt(context);
            if (hasFailed(run.control) || ofKept.reached == Reached::works) return stop;
            messages.drop();
        }
        const bool mainPanelsMayWork =
            search.passed && !search.isHopeless && !context.job.input.RestrictToUniformLayout;
        // A design that works wins, and so does whatever was laid out if nothing was kept.
        // Otherwise, with the kept layout at 108 percent and this one at 104, this one wins only
        // if main panels are not to be tried. If they are, it is set aside, and should they fail
        // too, the kept layout is used.
        const auto isBetter = [&] {
            const Attempt attempt = finishedAttempt(context);
            return attempt.reached == Reached::works || !search.kept() ||
                   (!mainPanelsMayWork && attempt > ofKept);
        };
        if (hasOtherEnd && replaces([&] { return designFromOtherEnd(context) && isBetter(); }))
            return std::nullopt;
        if (mainPanelsMayWork && replaces([&] { return beginAnew(atStart), designMainPanels(context); }))
            return std::nullopt;
        if (search.kept()) return designKeptLayout(context, search);
        tellOfNoLayout(context, search);
        return std::nullopt;
    }

private:
    // Keeps the design and its messages if the answer is True.
    template <class Design>
    bool replaces(Design design) {
        MessageRoutine::Held messages(context.services.messages);
        if (design()) return true;
        messages.drop();
        // A rejected candidate has changed the mesh and perhaps the chords, so the next one starts
        // again from the state after the search.
        beginAnew(afterSearch);
        return false;
    }

    void beginAnew(const MeshRecords& mesh) {
        forgetFinishedDesign(context);
        context.job.chords = chords;
        run.mesh = mesh;
    }

    const DesignContext& context;
    const LayoutSearchState& search;
    DesignRun& run = context.run;
    // Members are initialized in the order of their declaration, so run must stand before this
    // line. The copy of the mesh is taken on construction, before any final design alters it.
    const MeshRecords atStart, afterSearch = run.mesh;
    const ChordGeometry chords = context.job.chords;
};

}  // namespace

std::optional<RunStop> RunAutomatedDesign(const DesignContext& context) {
    DesignRun& run = context.run;
    // Copied before the search changes the mesh, as the attempt with main panels has to begin from
    // here.
    MeshRecords atStart = run.mesh;
    LayoutSearchState search(run.mesh.ends);
    searchLayouts(context, search);
    if (hasFailed(run.control)) {
        ClearMesh(run.mesh.model);
        return std::nullopt;
    }

    context.form.lstOverLoaded.Clear();
    // If the user stopped the search before a layout had passed, the other end is not tried.
    const bool hasOtherEnd =
        (search.passed || !run.control.DesignStopFlag) && !search.isHopeless && differsFromOtherEnd(context);
    if (hasOtherEnd || search.passed)
        return FinalChoice(context, search, std::move(atStart)).design(hasOtherEnd);
    if (search.kept()) return designKeptLayout(context, search);
    tellOfNoLayout(context, search);
    return std::nullopt;
}

}  // namespace trelvapi
