/*
 * Tries templates in number order, and for each one the end patterns and numbers of main panels
 * that its free ends allow, until a layout passes the design. PrepareTemplateCounts has to run
 * first, because the counts are read from the templates that it changes. SearchMatchedTemplates
 * leaves its find as the current template of the mesh request and as the pass member;
 * designBestLayout meshes that same pair again for the final design. Without a find the design
 * form says so, unless the run itself has failed.
 */
#include "MatchedSearch.h"

#include <algorithm>

#include "MatchTexts.h"
#include "MatchedLayout.h"
#include "MatchedMesh.h"
#include "truss/design/ControllingCheck.h"
#include "truss/design/FinalLayout.h"
#include "truss/design/MessagesAndNotes.h"
#include "truss/design/RunSteps.h"
#include "truss/design/SetUpDesign.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

constexpr int mostRemeshes = 2;
constexpr double leastCamberShift = 0.005;  // inches

// The chord that bears at both ends has one panel more than the other.
int topMainsOverBottom(const LayoutTemplate& layout, BearingChords bearing) {
    // Both chords must come out right with their template panels included: top mains + top panels
    // = bottom mains + bottom panels + more. With top bearings at both ends, 3 top and 4 bottom
    // template panels, the top needs 1 + 4 - 3 = 2 main panels more than the bottom.
    const int more = bearing == BearingChords::topTop ? 1 : bearing == BearingChords::bottomBottom ? -1 : 0;
    return more + layout.panelCount(Chord::bottom) - layout.panelCount(Chord::top);
}

bool HasScaledTemplatePanels(const LayoutTemplate& layout, Segment segment) {
    for (int panel = 1; panel <= layout.TemplatePanelCounts(segment); ++panel) {
        const auto scales = [&](Segment reference) {
            return scaleOfPanel(layout, segment, panel, reference).has_value();
        };
        if (std::ranges::any_of(allSegments, scales)) return true;
    }
    return false;
}

struct CountRange {
    int fewest = 0, most = 0;
};

CountRange mainPanelRange(const MatchedEndPanels& ends, Chord chord, std::initializer_list<End> sides) {
    CountRange range;
    for (End end : sides)
        range.fewest += ends.MatchedPanelCount(EndChordToCode(chord, end), CountLimit::fewest);
    for (End end : sides) range.most += ends.MatchedPanelCount(EndChordToCode(chord, end), CountLimit::most);
    // The upper count is lifted to the lower one, so 3 to 2 becomes 3 to 3 and a loop over the
    // range runs at least once.
    return {range.fewest, std::max(range.fewest, range.most)};
}

// The range of passes, counted in top panels: all that suit either chord.
CountRange SetPassRange(const MatchedEndPanels& ends, int topOverBottom) {
    const CountRange top = mainPanelRange(ends, Chord::top, {End::right, End::left});
    const CountRange bottom = mainPanelRange(ends, Chord::bottom, {End::right, End::left});
    const int addToTop = ends.centrePanels(Chord::top),
              addToBottom = ends.centrePanels(Chord::bottom) + topOverBottom;
    // The bottom range is first turned into top panels, then the wider limits are taken. With top
    // 4 to 6, bottom 5 to 8, one more on top and no centre panels, the bottom counts as 6 to 9 and
    // the passes run from 4 to 9.
    return {std::min(top.fewest + addToTop, bottom.fewest + addToBottom),
            std::max(top.most + addToTop, bottom.most + addToBottom)};
}

}  // namespace

void MatchedSearch::PrepareTemplateCounts() {
    const std::optional<End> matched = matchedEnd(input.Matching);
    // Template 0 is a template too, so the count itself is the last number.
    for (int number = 0; number <= mesh.templates.TemplateCount(); ++number) {
        mesh.request.CurrentTemplate = number;
        for (Segment segment : allSegments) {
            if (matched == endOf(segment)) {
                ends.CopyMatchedEndPanels(segment);
                continue;
            }
            Table<double>& panels = mesh.currentTemplate().TemplatePanelLengths[segment];
            const bool hasVerticalWeb =
                chordOf(segment) == Chord::bottom && input[endOf(segment)].VerticalWeb;
            // A free end without panels gets one, and a vertical web adds one more to the bottom
            // chord: 0 becomes 2 with such a web and 1 without. A second run over the same
            // templates would add the panel for the web again.
            panels.resize(std::max(panels.size(), 1) + (hasVerticalWeb ? 1 : 0));
        }
    }
    mesh.request.CurrentTemplate = 0;
    if (matched) mesh.request.FixedEndPanelSet[*matched] = IsFixedEndPanelSet(layout, input, *matched);
}

// The passes of a template, with ever more main panels. A matched centre has them on both sides, and each way
// to divide them is a pass.
std::vector<MatchedPass> MatchedSearch::passesOfTemplate(int endPattern) {
    const int topOverBottom = topMainsOverBottom(mesh.currentTemplate(), input.BearingLocation);
    const CountRange onTop = SetPassRange(ends, topOverBottom);
    const CountRange beforeCentre = input.Matching == MatchingMode::centrePanels
                                        ? mainPanelRange(ends, input.LeftEnd.bearingChord(), {End::left})
                                        : CountRange{};

    std::vector<MatchedPass> passes;
    // The bottom count follows from the top count, so the difference between the chords holds in
    // every pass. Unless the centre is matched, the second range is 0 to 0 and gives one pass for
    // each top count; with 4 to 5 on top and 1 to 2 before the centre there are four.
    for (int top = onTop.fewest; top <= onTop.most; ++top) {
        for (int before = beforeCentre.fewest; before <= beforeCentre.most; ++before)
            passes.push_back({endPattern, {top, top - topOverBottom}, before});
    }
    return passes;
}

void MatchedSearch::meshFirstLayout() {
    // There is a first pass to take, because neither range can end below its start.
    pass = passesOfTemplate(1).front();
    MeshMatchedLayout(context, layout, pass, built);
}

bool MatchedSearch::IsNewPanelCombination() {
    const std::optional<End> matched = matchedEnd(input.Matching);
    if (!matched) return true;
    const LayoutTemplate& panels = mesh.currentTemplate();
    const Segment top = EndChordToCode(Chord::top, other(*matched)),
                  bottom = EndChordToCode(Chord::bottom, other(*matched));
    auto& tried = TriedCombinations[panels.TemplatePanelCounts(top)][panels.TemplatePanelCounts(bottom)];
    // The exchange marks the combination as tried and hands back the old mark, so asking twice
    // about the same template answers false the second time.
    return !std::exchange(tried[HasScaledTemplatePanels(panels, bottom) ? 1 : 0], true);
}

// Searches all templates. Answers true when the current template and pass are those of a layout that passes.
bool MatchedSearch::SearchMatchedTemplates() {
    const std::vector<int> endPatterns = ends.ListEndPatterns();
    for (int number = 0; number <= mesh.templates.TemplateCount(); ++number) {
        mesh.request.CurrentTemplate = number;
        if (!IsNewPanelCombination()) continue;
        for (int endPattern : endPatterns) {
            for (const MatchedPass& next : passesOfTemplate(endPattern)) {
                pass = next;
                Outcome outcome = DesignMatchedLayout();
                // The second try uses the camber shift that the first one gained. Should it ask
                // for camber again, that counts as a failure, and the search moves on.
                if (outcome == Outcome::needsCamber) outcome = DesignMatchedLayout();
                // This overrules the flag that the design left, which can still be set when a web
                // angle fails.
                mesh.model.DesignPasses = outcome == Outcome::passes;
                if (mesh.model.DesignPasses) return true;
                if (hasFailed(control) || StopRequested(context)) return false;
            }
        }
    }
    return false;
}

MatchedSearch::Outcome MatchedSearch::DesignMatchedLayout() {
    // Marks from the pass before must not force a new mesh in this one.
    for (CantileverRun& run : mesh.cantilevers) run.CantileverSkipMainLayout = false;
    // Two remeshes make three rounds at most. A round that leaves no cantilever marked ends the
    // loop early.
    for (int remesh = 0; remesh <= mostRemeshes; ++remesh) {
        if (!meshAndSetUp()) return Outcome::fails;
        if (std::ranges::none_of(mesh.cantilevers, &CantileverRun::CantileverSkipMainLayout)) break;
    }
    checkDesignedWebs(context);
    // This is asked before the result is looked at, so a layout that has just failed is also
    // designed again once the shift is there.
    if (hasGainedCamberShift()) return Outcome::needsCamber;
    if (!mesh.model.DesignPasses || mesh.webAngles.anyAngleFails()) return Outcome::fails;
    BuildPanelLayoutText(context);
    return Outcome::passes;
}

bool MatchedSearch::meshAndSetUp() {
    if (MeshMatchedLayout(context, layout, pass, built).has_value()) return false;
    if (hasLayoutFailure(mesh)) {
        // An obstacle that is already noted is the more exact reason and is kept.
        if (!mesh.obstacle) mesh.refuse(MeshObstacle::webAngles);
        return false;
    }
    if (!canBeDrilled(context)) return false;

    analyseMesh(context);
    SetUpDesign(context);
    if (hasFailed(control)) return false;
    judgeTrial(context.job.chords, context.run);
    return true;
}

// A vertical web stands plumb only in a mesh that knows what the camber adds to the top chord.
bool MatchedSearch::hasGainedCamberShift() {
    const auto lacksShift = [&](End end) {
        return input[end].VerticalWeb && mesh.request.CamberEndShift[end] < leastCamberShift;
    };
    if (std::ranges::none_of(bothEnds, lacksShift)) return false;
    ApplyCamber(context);
    // True only when the camber has brought each vertical web up to the least shift. With a shift
    // of 0.003 inches it stays false, and the layout is judged as it is instead of being designed
    // again.
    return std::ranges::none_of(bothEnds, lacksShift);
}

std::optional<RunStop> MatchedSearch::RunMatchedLayoutSearch() {
    if (!mesh.model.DesignPasses) {
        context.view.clearPicture();
        context.form.lstOverLoaded.Clear();
    }
    const bool isFound = SearchMatchedTemplates();
    if (isFound) context.view.showMaterials();
    context.view.pauseAfterStage();
    if (isFound) return designBestLayout();

    if (!hasFailed(control)) tellOfNoLayout();
    return std::nullopt;
}

std::optional<RunStop> MatchedSearch::designBestLayout() {
    const TextDatabase& texts = context.services.texts;
    quenmar::cfrmDesign& form = context.form;
    form.txtComment.Text(texts.caption(textMatchedLayoutFound) + lineBreak +
                         texts.caption(textMatchedTemplate) + " " +
                         mesh.currentTemplate().TemplateDescription);
    form.txtPreviousLayoutNbr.Text(std::to_string(mesh.request.CurrentTemplate));

    control.FixedLayoutDesigned = true;
    control.controlling.reset();
    // The search ended on this template and pass, so both are still set. If they cannot be meshed
    // now, the same text goes to the list and into the stop.
    if (MeshMatchedLayout(context, layout, pass, built).has_value()) {
        form.lstOverLoaded.Clear();
        form.lstOverLoaded.AddItem(texts.caption(textMatchedLayoutNotMeshed));
        return RunStop{StopReason::layout, texts.caption(textMatchedLayoutNotMeshed)};
    }
    designFinalMesh(context);
    return std::nullopt;
}

void MatchedSearch::tellOfNoLayout() {
    quenmar::cfrmDesign& form = context.form;
    form.txtComment.Text(context.services.texts.caption(textNoMatchedLayout));
    form.lstOverLoaded.Clear();
    form.lstOverLoaded.AddItem(noLayoutText(context).words);
    form.lstPanels.Clear();
    // An earlier layout number must not stay on view beside the message that there is none.
    form.txtPreviousLayoutNbr.Text("");
}

}  // namespace trelvapi
