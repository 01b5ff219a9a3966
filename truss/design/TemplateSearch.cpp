// The second stage of the search: each template, with each length of its free panels.
#include <set>

#include "Accelerators.h"
#include "FixedPin.h"
#include "GivingUp.h"
#include "LayoutSearch.h"
#include "RunSteps.h"
#include "TemplateRules.h"
#include "TemplateTrials.h"
#include "TextNumbers.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

// Counts through the lengths of the free panels, the last panel fastest. A step answers the panel whose next
// length is to be tried.
class Variation {
public:
    Variation(const DesignContext& context, LayoutSearchState& search, Table<TemplatePanel> freePanels)
        : context(context), search(search), trials(context, search), panels(std::move(freePanels)) {
        // Ranges are added in the order of the panels, so one index serves both tables. Setting a
        // range also narrows the limits of its end, so building this object already changes the
        // run.
        for (const TemplatePanel& panel : panels) {
            const End end = endOf(panel.segment);
            ranges.add(SetVariablePanelRange(context, end, search.endPanels.shortest(end)));
        }
    }

    void VaryTemplatePanels() { vary(1); }
    bool endPatternIsBad() const { return trials.endPatternIsBad(); }

private:
    static constexpr int none = 0;

    // Answers the panel to step next. An answer below `panel` unwinds to the call that owns it,
    // and `none` lies below them all. With two free panels, an answer of 1 from vary(2) gives the
    // first its next length and starts the second again from its longest; an answer of 0 ends both
    // loops.
    int vary(int panel) {
        if (panel == innermost && context.job.input.FixedPin)
            return StopRequested(context) ? none : bringPinToRidge();
        // Both ends of the range count: a start of 60 with 4 steps of 6 gives 60, 54, 48, 42 and
        // 36.
        for (int step = 0; step <= ranges[panel].StepCount; ++step) {
            if (StopRequested(context)) return none;
            length(panel) = ranges[panel].at(step);
            const int next = panel < innermost ? vary(panel + 1) : tryLengths(step);
            if (next < panel) return next;
        }
        return panel - 1;
    }

    int tryLengths(int step) {
        // The lengths run downwards, so a panel too long for the depth may still fit at its next
        // step.
        if (!VariableLengthFitsDepth(context, panels)) return innermost;
        trials.DesignLayout(step == 0 ? Trial::firstLength : Trial::laterLength);
        if (isSettled() || trials.AbandonTemplate()) return none;
        if (trials.KeepVarying()) return innermost;
        if (trials.endPatternIsBad()) return 1;
        // Without the accelerator the remaining lengths are still tried. With it the panel outside
        // this one moves on; for a single free panel that answer is 0, which ends the template.
        return isOn(context.options, Accelerator::stopRepeating) ? innermost - 1 : innermost;
    }

    // From either end of its range the panel may bring another pin to the ridge. Where the pin lies there by
    // symmetry, both ends are mostly just beyond the angles of the webs: the lengths between them come next.
    int bringPinToRidge() {
        const int lastStep = ranges[innermost].StepCount;
        const bool liesAtRidge = PlaceFixedPin(0);
        if (!isSettled() && !StopRequested(context)) PlaceFixedPin(lastStep);
        for (int step = 1; liesAtRidge && step < lastStep && !trials.endPatternIsBad(); ++step) {
            if (isSettled() || StopRequested(context)) break;
            PlaceFixedPin(step);
        }
        // One call deals with the whole range of the last panel, so the panel outside it is next.
        return isSettled() || StopRequested(context) ? none : innermost - 1;
    }

    // Tries a length that brings the pin to the ridge. Answers whether the length of that step needed no
    // change.
    bool PlaceFixedPin(int step) {
        const PanelRange& range = ranges[innermost];
        length(innermost) = range.at(step);
        // A needed length outside the range is dropped without a design: 63 fails a range of 36 to
        // 60. The template is then left with the length of the step.
        const std::optional<double> needed = lengthForFixedPin(context, panels[innermost]);
        if (!needed || !range.holds(*needed)) return false;
        length(innermost) = *needed;
        trials.DesignLayout(Trial::fixedPin);
        return *needed == range.at(step);
    }

    bool isSettled() const {
        // A layout that passes ends the work on this template, whereas mustEnd leaves it out, so
        // that the later reductions still get their turn.
        return hasFailed(context.run.control) || context.run.mesh.model.DesignPasses || staysTooWeak(search);
    }
    double& length(int panel) { return context.run.mesh.currentTemplate().length(panels[panel]); }

    const DesignContext& context;
    // Only read here, but `trials` changes the same state, so isSettled sees the weak trials as
    // they are counted.
    const LayoutSearchState& search;
    TemplateTrials trials;
    const Table<TemplatePanel> panels;
    const int innermost = panels.size();
    Table<PanelRange> ranges;
};

// Leaves out every second and every third template in turn.
class Thinning {
public:
    // Counted from 1, this skips 2, 6, 8, 12 and 14. The divisor changes at the first number after
    // a skip, and that number is let through without a test against the new divisor: 9 is tried
    // although the divisor has just become 3.
    bool skips(int number) {
        if (number % step == 0) return hasSkipped = true;
        if (std::exchange(hasSkipped, false)) step = step == 2 ? 3 : 2;
        return false;
    }

private:
    int step = 2;
    bool hasSkipped = false;
};

// Runs through the reductions and, within each, through the templates. A template must pass the
// cheap questions about its shape before a Variation designs anything with it. The number of the
// reduction and of the template stand in the mesh request, where the meshing and the questions
// find them.
class TemplateSearch {
public:
    TemplateSearch(const DesignContext& context, LayoutSearchState& search, Reductions reductions)
        : context(context), search(search), reductions(reductions) {}

    void run() {
        search.weakTrials = 0;
        for (int reduction = reductions.first; reduction <= reductions.last; ++reduction) {
            mesh.request.TemplateReduction = reduction;
            showProgress();
            tryTemplates();
            if (mustEnd()) return;
            context.view.showMaterials();
            context.view.pauseAfterStage();
        }
    }

private:
    void showProgress() {
        const TextDatabase& texts = context.services.texts;
        const MeshRequest& request = mesh.request;
        const int panels = request.BasePanelCount + request.MainPanelIncrement - request.TemplateReduction;
        context.form.txtComment.Text(texts.caption(textTryingTemplates) + " " +
                                     std::to_string(request.TemplateReduction) + " " +
                                     texts.caption(textFewerPanels) + " " +
                                     texts.caption(textMainPanelCount) + " " + std::to_string(panels) + ")");
    }

    void tryTemplates() {
        // A count of 0 or 1 leaves nothing to try, as the numbers begin at 1.
        const int last = std::min(context.options.TemplateNumber, mesh.templates.TemplateCount() - 1);
        badPatterns.clear();
        for (int number = 1; number <= last; ++number) {
            mesh.request.CurrentTemplate = number;
            // Cleared even for a template that is skipped: a pass left from an earlier one would
            // end the loop below and settle the next Variation before its first trial.
            mesh.model.DesignPasses = false;
            // The order matters: skips() moves its own state on, so it is asked only while
            // templates are being sampled.
            if (!(isThinnedOut() && thinning.skips(number))) tryTemplate();
            if (mustEnd() || mesh.model.DesignPasses) return;
        }
    }

    bool mustEnd() const {
        return hasFailed(context.run.control) || StopRequested(context) || staysTooWeak(search);
    }

    // With a layout that passes, and many reductions to go, the first four of them are only sampled.
    bool isThinnedOut() const {
        // Reductions 1 to 6 sample the first four and try 5 and 6 in full; reductions 1 to 2 are
        // too few to sample.
        return input.Profile != TrussProfile::tapered && search.passed &&
               reductions.last - reductions.first >= 2 &&
               mesh.request.TemplateReduction - reductions.first <= 3;
    }

    void tryTemplate() {
        LayoutTemplate& layout = mesh.currentTemplate();
        const std::string pattern = EndPatternCode(layout.TemplateDescription);
        if (context.options.EndPatternSwitch && badPatterns.contains(pattern)) return;

        Table<TemplatePanel> freePanels = FindZeroOffsetPanels(layout, mesh.model.MainPanelLength);
        // Without a free panel there is no length to vary, so the template is passed over.
        if (freePanels.empty() || RejectTemplate(context, freePanels.size()) || !suitsTruss(layout)) return;

        Variation variation(context, search, std::move(freePanels));
        variation.VaryTemplatePanels();
        // Noted whether or not the switch is on, but read above only when it is. The code was
        // taken before the trials began.
        if (variation.endPatternIsBad()) badPatterns.insert(pattern);
        context.view.pauseAfterTrial();
    }

    bool suitsTruss(const LayoutTemplate& layout) const {
        if (mesh.ends.PitchedEvenPanelFlag && PitchedEndPanelsTooFew(layout, input.Series)) return false;
        return !TemplateUnsuitable(layout, input, context.job.chords.DesignSpan) &&
               !search.endPanels.TemplateLoopLimit(layout) && TemplateFitsSpan(context);
    }

    const DesignContext& context;
    LayoutSearchState& search;
    const Reductions reductions;
    // This and the next reference are bound through `context`, which must stay declared above
    // them.
    const TrussInput& input = context.job.input;
    MeshRecords& mesh = context.run.mesh;

    Thinning thinning;
    std::set<std::string> badPatterns;  // with the reduction in hand
};

}  // namespace

void SearchTemplates(const DesignContext& context, LayoutSearchState& search, Reductions reductions) {
    TemplateSearch(context, search, reductions).run();
}

}  // namespace trelvapi
