#include "AutomatedDesign.h"

#include "ControllingCheck.h"
#include "FinalLayout.h"
#include "Findings.h"
#include "LayoutSearch.h"
#include "ModelQuestions.h"
#include "RunSteps.h"
#include "Services.h"
#include "TextNumbers.h"

namespace trelvapi {
namespace {

constexpr int mostRetries = 3;

bool wantsTemplates(const DesignContext& context, const LayoutSearchState& search) {
    const TrussInput& input = context.job.input;
    const RunControl& control = context.run.control;
    if (input.RestrictToUniformLayout) return false;
    return input.Profile != TrussProfile::scissors ||
           (failsByRatio(control) &&
            RatioFromControlText(search.ForcedControlText) > control.OverloadCapacityLimit);
}

// Fewer panels than the main panels needed, but not so few that those were heavily overloaded.
Reductions reductionsToTry(const DesignContext& context, const LayoutSearchState& search,
                           int heavyOverloads) {
    const int increment = context.run.mesh.request.MainPanelIncrement;
    const bool hasPassed = search.best && (!context.job.input.FixedPin || search.PinMatched);
    int last = increment - heavyOverloads;
    if (last < 1) last = increment > 1 ? 1 : 0;
    return {hasPassed ? 1 : 0, context.options.MaxVariablePanels == 0 ? -1 : last};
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
    if (search.lastError) failRun(context, *search.lastError);
}

}  // namespace

std::string RunAutomatedDesign(const DesignContext& context) {
    DesignRun& run = context.run;
    quenmar::cfrmDesign& form = context.form;

    LayoutSearchState search(run.mesh.ends);
    searchLayouts(context, search);
    if (hasFailed(run.control)) {
        ClearMesh(run.mesh.model);
        return {};
    }

    form.lstOverLoaded.Clear();
    const std::optional<KeptLayout>& chosen = search.best ? search.best : search.forced;
    if (!chosen) {
        tellOfNoLayout(context, search);
        return {};
    }
    chosen->putBack(run.mesh);
    form.txtComment.Text(commentOn(context, search.best.has_value()));
    form.txtNbrTemplates.Text(std::to_string(run.mesh.request.CurrentTemplate));

    const std::string stop = designFinalLayout(context);
    if (run.isFinished && !run.mesh.model.DesignPasses) form.txtComment.Text(commentOn(context, false));
    return stop;
}

}  // namespace trelvapi
