#include "LayoutSearch.h"

#include <algorithm>

#include "RunSteps.h"

namespace trelvapi {
namespace {

constexpr int mostRetries = 3;

bool wantsTemplates(const DesignContext& context, const LayoutSearchState& search) {
    const TrussInput& input = context.job.input;
    const RunControl& control = context.run.control;
    if (input.RestrictToUniformLayout || search.isHopeless) return false;
    return input.Profile != TrussProfile::scissors ||
           (failsByRatio(control) && search.forcedRatio > control.OverloadCapacityLimit);
}

// The templates are tried with fewer panels than the main panels needed, but not so few that those were
// heavily overloaded.
Reductions reductionsToTry(const DesignContext& context, const LayoutSearchState& search,
                           int heavyOverloads) {
    const int increment = context.run.mesh.request.MainPanelIncrement;
    const bool hasPassed = search.best && (!context.job.input.FixedPin || search.PinMatched);
    int last = increment - heavyOverloads;
    if (last < 1) last = increment > 1 ? 1 : 0;
    return {hasPassed ? 1 : 0, context.options.MaxVariablePanels == 0 ? -1 : last};
}

}  // namespace

KeptLayout::KeptLayout(const MeshRecords& mesh)
    : MainPanelIncrement(mesh.request.MainPanelIncrement),
      CurrentTemplate(mesh.request.CurrentTemplate),
      TemplateReduction(mesh.request.TemplateReduction),
      TemplatePanelLengths(mesh.currentTemplate().TemplatePanelLengths),
      cantilevers(mesh.cantilevers) {}

void KeptLayout::putBack(MeshRecords& mesh) const {
    mesh.request.MainPanelIncrement = MainPanelIncrement;
    mesh.request.CurrentTemplate = CurrentTemplate;
    mesh.request.TemplateReduction = TemplateReduction;
    mesh.currentTemplate().TemplatePanelLengths = TemplatePanelLengths;
    mesh.cantilevers = cantilevers;
}

// A template has up to some 250 pairs of lengths, of which the last may be the one that carries the truss.
// Templates for one end leave an overload at the other as it is, so each end has its turn.
bool LayoutSearchState::staysFarTooWeak() const {
    constexpr int enoughTrials = 300;
    constexpr double farTooWeak = 130;
    return !best && forced && forcedRatio > farTooWeak &&
           std::ranges::min(weakTrials.entries) >= enoughTrials;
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
        if (search.best || hasFailed(control) || StopRequested(context)) return;
        ++context.run.mesh.request.MainPanelIncrement;
        SearchTemplates(context, search, {0, 0});
    }
}

bool failsByRatio(const RunControl& control) {
    return control.controlling && ratioOfTrial(control.controlling) > control.OverloadCapacityLimit;
}

void checkTrialWebs(const DesignContext& context) {
    if (context.job.input.Profile != TrussProfile::scissors) return checkDesignedWebs(context);
    WebAngleResults& webs = context.run.mesh.webAngles;
    webs.clearAngleFlags();
    webs.ShortWebFlag = false;
}

}  // namespace trelvapi
