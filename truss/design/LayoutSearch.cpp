/*
 * Runs the search in stages: main panels alone, then templates with their own end panels, then a
 * few retries with more panels if a pin must lie at the ridge. The stages share LayoutSearchState,
 * which keeps the best passing and the best failing layout apart. The layout being tried is held
 * in the mesh request, which each stage changes in place.
 */
#include "LayoutSearch.h"

#include <algorithm>

#include "RunSteps.h"

namespace trelvapi {
namespace {

constexpr int mostRetries = 3;

bool wantsTemplates(const DesignContext& context, const LayoutSearchState& search) {
    const TrussInput& input = context.job.input;
    const RunControl& control = context.run.control;
    if (input.RestrictToUniformLayout || !search.triesTemplates || search.isHopeless) return false;
    // A scissors truss goes on to templates only if both the trial in hand and its best failure
    // are overloaded beyond the limit.
    return input.Profile != TrussProfile::scissors ||
           (failsByRatio(control) && search.failed &&
            search.failed->attempt.percent > control.OverloadCapacityLimit);
}

// The templates are tried with fewer panels than the main panels needed, but not so few that those were
// heavily overloaded.
Reductions reductionsToTry(const DesignContext& context, const LayoutSearchState& search,
                           int heavyOverloads) {
    const int increment = context.run.mesh.request.MainPanelIncrement;
    // A layout that passes without its pin at the ridge does not count here, so the same number of
    // panels is tried again.
    const bool hasPassed = search.passed && (!context.job.input.FixedPin || search.PinMatched);
    // With an increment of 5 and 2 heavy overloads, the last reduction is 3. With 5 of them it
    // would be 0 and is raised to 1. After a pass with an increment of 1 the answer is {1, 0}, an
    // empty range.
    int last = increment - heavyOverloads;
    if (last < 1) last = increment > 1 ? 1 : 0;
    return {hasPassed ? 1 : 0, context.options.MaxVariablePanels == 0 ? -1 : last};
}

}  // namespace

TriedLayout::TriedLayout(const MeshRecords& mesh, Attempt attempt)
    : attempt(attempt),
      MainPanelIncrement(mesh.request.MainPanelIncrement),
      CurrentTemplate(mesh.request.CurrentTemplate),
      TemplateReduction(mesh.request.TemplateReduction),
      TemplatePanelLengths(mesh.currentTemplate().TemplatePanelLengths),
      cantilevers(mesh.cantilevers) {}

void TriedLayout::putBack(MeshRecords& mesh) const {
    mesh.request.MainPanelIncrement = MainPanelIncrement;
    // Set before currentTemplate() is asked below, so that the lengths return to the template they
    // came from. Nothing is meshed here; the caller has to do that.
    mesh.request.CurrentTemplate = CurrentTemplate;
    mesh.request.TemplateReduction = TemplateReduction;
    mesh.currentTemplate().TemplatePanelLengths = TemplatePanelLengths;
    mesh.cantilevers = cantilevers;
}

void LayoutSearchState::keepIfBest(const MeshRecords& mesh, const Attempt& attempt) {
    std::optional<TriedLayout>& best = attempt.reached == Reached::works ? passed : failed;
    if (!best || attempt >= best->attempt) best.emplace(mesh, attempt);
}

void searchLayouts(const DesignContext& context, LayoutSearchState& search) {
    const RunControl& control = context.run.control;
    const int heavyOverloads = SearchMainPanelLayouts(context, search);
    if (loadsForbidDesign(control)) return;

    if (wantsTemplates(context, search)) {
        if (!context.run.mesh.model.DesignPasses) {
            context.view.clearPicture();
            context.form.lstOverLoaded.Clear();
        }
        SearchTemplates(context, search, reductionsToTry(context, search, heavyOverloads));
    }

    // With one panel more, a pin may come to lie at the ridge.
    for (int retry = 0; retry < mostRetries && context.job.input.FixedPin; ++retry) {
        if (search.passed || hasFailed(control) || StopRequested(context)) return;
        // The increment grows from retry to retry: 5 becomes 6, 7 and 8, each tried without a
        // reduction.
        ++context.run.mesh.request.MainPanelIncrement;
        SearchTemplates(context, search, {0, 0});
    }
}

bool failsByRatio(const RunControl& control) {
    return control.controlling && ratioOfTrial(control.controlling) > control.OverloadCapacityLimit;
}

void checkTrialWebs(const DesignContext& context) {
    if (context.job.input.Profile != TrussProfile::scissors) return checkDesignedWebs(context);
    // Flags left by an earlier trial would otherwise count against this one.
    WebAngleResults& webs = context.run.mesh.webAngles;
    webs.clearAngleFlags();
    webs.ShortWebFlag = false;
}

}  // namespace trelvapi
