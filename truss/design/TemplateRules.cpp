/*
 * Sorts out layout templates before they cost a design, and sets the range of lengths in which the
 * free end panels are searched. The tests read the panel counts at each end and chord, and compare
 * them with the depth of the ends, the place of the ridge and the length of a main panel. Most
 * only answer yes or no; SetVariablePanelRange also writes the limits it settles on into the run's
 * mesh, where TemplateFitsSpan reads one of them.
 */
#include "TemplateRules.h"

#include <algorithm>
#include <cmath>

#include "Accelerators.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

int panelsAt(const LayoutTemplate& layout, Chord chord, End end) {
    return layout.TemplatePanelCounts(EndChordToCode(chord, end));
}

// The smaller count: an end with two panels on top and one below has one on both chords, and with
// none below it has none.
int panelsOnBothChords(const LayoutTemplate& layout, End end) {
    return std::min(panelsAt(layout, Chord::top, end), panelsAt(layout, Chord::bottom, end));
}

int panelsNeededAt(const TrussInput& input, End end) {
    const ShallowEndRule& rule = seriesRules(input.Series).frame.shallowEnd;
    const double deepest = hasRidge(input.Profile) ? input.RidgeDepth : input[other(end)].TrussDepth;
    // An end about as deep as the deepest place needs no extra panels. A shallower one needs two,
    // one or none, by the depth left after the allowance; the limit for two is tested first, so it
    // wins where both hold.
    if (deepest - rule.TaperAllowance < input[end].TrussDepth) return 0;
    const double spare = input[end].TrussDepth - rule.EndDepthAllowance;
    return spare <= rule.forTwoPanels ? 2 : spare <= rule.forOnePanel ? 1 : 0;
}

struct Stepping {
    int count;
    double longestStep;
};

// The ends of these trusses take very different lengths, so the whole range is walked.
Stepping coarseStepping(double range) {
    const int inches = platform::toInt32(range);
    // Longer ranges get longer steps, which keeps the count down: a range of 24 takes steps of 2,
    // so 12 of them.
    const double step = inches <= 20 ? 1.5 : inches <= 30 ? 2 : inches <= 40 ? 3 : 4;
    return {platform::toInt32(range / step), 15};
}

// The nearer the range comes to the longest panel, the fewer and longer the steps: 8 of up to
// 2.25, 10 of up to 1.875, or 12 of up to 1.5. They reach about 18 in each case, so a longer range
// is not covered whole.
Stepping fineStepping(double range, double belowLongestPanel) {
    constexpr int BaseStepCount = 12;
    if (belowLongestPanel <= 4) return {BaseStepCount - 4, 2.25};
    if (belowLongestPanel <= 8) return {BaseStepCount - 2, 1.875};
    return {range > 7 ? BaseStepCount : 6, 1.5};
}

}  // namespace

bool hasPanelsAt(const LayoutTemplate& layout, End end) {
    return panelsAt(layout, Chord::top, end) + panelsAt(layout, Chord::bottom, end) > 0;
}

bool RejectTemplate(const DesignContext& context, int freePanels) {
    const MeshRecords& mesh = context.run.mesh;
    const std::string& description = mesh.currentTemplate().TemplateDescription;
    // The texts must stand at the very end of the description. A template that is not symmetrical
    // is turned down only when SymmetricalLayouts asks for symmetry.
    return freePanels > context.options.MaxVariablePanels || description.ends_with("Duplicate") ||
           (mesh.ends.SymmetricalLayouts && !description.ends_with("Symmetrical"));
}

bool PitchedEndPanelsTooFew(const LayoutTemplate& layout, int series) {
    return std::ranges::any_of(bothEnds, [&](End end) {
        // Both ends must pass. A routed series gets by with one panel on the top chord, others
        // need two; the bottom chord needs two in either case.
        return panelsAt(layout, Chord::top, end) < (isRoutedSeries(series) ? 1 : 2) ||
               panelsAt(layout, Chord::bottom, end) < 2;
    });
}

bool TemplateUnsuitable(const LayoutTemplate& layout, const TrussInput& input, double designSpan) {
    if (input.Profile == TrussProfile::parallel) return false;
    for (End end : bothEnds) {
        if (panelsOnBothChords(layout, end) < panelsNeededAt(input, end)) return true;
    }
    // A ridge within 1 of midspan counts as central: 240.5 in a span of 480 does. With the same
    // bearing at both ends, each chord then needs equal panel counts left and right.
    const bool isMirrored = hasRidge(input.Profile) && std::abs(designSpan / 2 - input.RidgeDistance) <= 1 &&
                            input.LeftEnd.IsTopChordBearing == input.RightEnd.IsTopChordBearing;
    return isMirrored && std::ranges::any_of(bothChords, [&](Chord chord) {
               return panelsAt(layout, chord, End::left) != panelsAt(layout, chord, End::right);
           });
}

bool TemplateFitsSpan(const DesignContext& context) {
    constexpr double tolerated = 2, farTooLong = 5;
    if (!isOn(context.options, Accelerator::fitSpan)) return true;

    const MeshRecords& mesh = context.run.mesh;
    const double span = context.job.chords.DesignSpan;
    const double panels = platform::roundEven(span / context.run.properties.PanelSizes.MaxTopPanelLength) +
                          mesh.request.MainPanelIncrement - mesh.request.TemplateReduction;
    // Reductions may bring the count to zero or below, so at least one panel is assumed and the
    // division holds. A span of 400 with panels of at most 24 gives 17 panels of about 23.5.
    const double mainPanel = span / std::max(panels, 1.0);
    return std::ranges::all_of(bothEnds, [&](End end) {
        const TrussEndInput& support = context.job.input[end];
        // With that panel of 23.5, an end limit of 20 leaves an excess of 1.5 and asks for an end
        // panel on the top chord. A limit of 16 leaves 5.5, so both chords need one, as they do at
        // a vertical web.
        const double excess = mainPanel - tolerated - mesh.ends.EndPanelLengthLimit[end];
        if (excess <= 0 && mainPanel <= 2 * support.TrussDepth) return true;
        if (excess >= farTooLong || support.VerticalWeb)
            return panelsOnBothChords(mesh.currentTemplate(), end) > 0;
        return panelsAt(mesh.currentTemplate(), Chord::top, end) > 0;
    });
}

bool VariableLengthFitsDepth(const DesignContext& context, const Table<TemplatePanel>& freePanels) {
    const TrussInput& input = context.job.input;
    if (!isOn(context.options, Accelerator::fitDepth) || input.Profile == TrussProfile::parallel) return true;

    LayoutTemplate& layout = context.run.mesh.currentTemplate();
    // The left end stands for the layout when it has panels, so with panels at both ends the right
    // depth is not looked at.
    const End end = hasPanelsAt(layout, End::left) ? End::left : End::right;
    const double twiceTheDepth = 2 * input[end].TrussDepth;
    // For a depth of 12 a single free panel passes up to 27, and the main panel must keep to that
    // as well. Two at one end, with both chords served, pass up to 30. Other arrangements are not
    // judged here and pass.
    if (freePanels.size() == 1)
        return std::max(layout.length(freePanels[1]), context.run.mesh.model.MainPanelLength) <=
               twiceTheDepth + 3;
    if (freePanels.size() == 2 && panelsOnBothChords(layout, end) > 0 && !hasPanelsAt(layout, other(end)))
        return std::max(layout.length(freePanels[1]), layout.length(freePanels[2])) <= twiceTheDepth + 6;
    return true;
}

std::string EndPatternCode(const std::string& description) {
    const std::vector<std::string> fields = platform::split(platform::replaceAll(description, ":", ","), ",");
    const auto names = [](const std::string& field, const char* end) {
        return platform::findText(field, end) != std::string::npos;
    };
    std::string code = "|";
    // Fields come in pairs, a name and then its count, so "Left Top:2,Left Bottom:1,Right Top:3"
    // gives "|L2|R3|". Bottom chords are skipped, and a name without a count leaves the letter
    // alone.
    for (std::size_t field = 0; field < fields.size(); field += 2) {
        const bool isLeft = names(fields[field], "Left Top");
        if (!isLeft && !names(fields[field], "Right Top")) continue;
        code += (isLeft ? "L" : "R") + (field + 1 < fields.size() ? fields[field + 1] : "") + "|";
    }
    // Spaces and other words around the counts are dropped, so descriptions that differ only in
    // those give the same code.
    std::erase_if(code, [](char c) { return !platform::isDigit(c) && c != '|' && c != 'L' && c != 'R'; });
    return code;
}

PanelRange SetVariablePanelRange(const DesignContext& context, End end, double longestLogged) {
    constexpr double usualRange = 7, leastRange = 4, shortestStep = 0.1;
    constexpr int fewestSteps = 3;
    const Properties& properties = context.run.properties;
    MeshRecords& mesh = context.run.mesh;
    double& longest = mesh.ends.EndPanelLengthLimit[end];
    double& shortest = mesh.ends.MinimumEndPanelLength[end];

    // longest and shortest refer to the mesh records, so what is changed here stays for the next
    // call. A logged length can shorten the limit, but the widening below may raise it again.
    longest = std::min(longest, longestLogged);
    if (longest < shortest) shortest -= 1;
    if (longest < shortest + usualRange + 0.01) {
        const double besideMainPanel =
            mesh.model.MainPanelLength - (properties.Series.DoubleChord ? 2.75 : 2);
        // With shortest 12, longest 16 and a main panel of 24 on a single chord, longest becomes
        // 19, still below the 22 beside the main panel. The outer max comes last, so a range of at
        // least 4 is kept even where that passes the main panel.
        longest = std::max(std::min(std::max(longest, shortest + usualRange), besideMainPanel),
                           shortest + leastRange);
    }

    const double range = longest - shortest;
    const TrussInput& input = context.job.input;
    const Stepping steps = input[end].VerticalWeb || input.Profile != TrussProfile::parallel
                               ? coarseStepping(range)
                               : fineStepping(range, properties.PanelSizes.MaxTopPanelLength - longest);
    // A range of 7 that ends 5 below the longest panel gets 10 fine steps of 0.7. Very short
    // ranges still get three steps, which also keeps the divisor above zero.
    const int count = std::max(steps.count, fewestSteps);
    return {longest, count, std::clamp(range / count, shortestStep, steps.longestStep)};
}

}  // namespace trelvapi
