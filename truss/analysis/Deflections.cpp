/*
 * Reduces the panel point deflections of all design cases to extremes per node, the peak between
 * the supports and the ranges reported for span and tips. CheckDeflection comes first, because
 * CollectLoadCaseValues takes the cantilever tips from its results. Both split a total into dead
 * and live through deadDeflection, but they treat a group without a dead case differently.
 */
#include "Deflections.h"

#include <cmath>

#include "truss/loads/LoadFactorTables.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

NodeDeflections RecordNodeExtremes(const LoadCaseTables& cases, int node) {
    NodeDeflections extremes;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const double total = cases.PanelPointResults[designCase][node].Deflection;
        DeflectionExtreme& extreme = total < 0 ? extremes.Downward : extremes.Upward;
        // The first of equal cases stays, and a total of 0 is never recorded. Without a dead case
        // in the group, the whole total counts as live. A total of -0.5 over a dead deflection of
        // -0.2 gives a live part of -0.3.
        if (std::abs(total) > std::abs(extreme.Total))
            extreme = {total, total - deadDeflection(cases, designCase, node).value_or(0), designCase};
    }
    return extremes;
}

// The end of a chord that overhangs alone, else the outermost pin of the two chords.
int tipNode(const TrussModel& model, const TrussInput& input, End end) {
    if (isChordOverhang(input[end])) return chordEndNode(model, input, Chord::top, end);
    const int top = ChordEndPanelPoint(model, EndChordToCode(Chord::top, end));
    const int bottom = ChordEndPanelPoint(model, EndChordToCode(Chord::bottom, end));
    // Picks the pin further out. At the left end, with the top pin at 0 and the bottom pin at 12,
    // the bottom one lies inward and the top one is the tip. Pins in line give the bottom one.
    return (model.NodeX[bottom] - model.NodeX[top]) * inward(end) > 0 ? top : bottom;
}

void widen(DeflectionRange& range, double value, int designCase) {
    // A missing case number marks an empty range, so the first value sets both bounds. A first
    // value of 0.3 gives 0.3 to 0.3; comparing with the initial 0 would leave a false minimum.
    if (!range.MinimumCase || value < range.Minimum) {
        range.Minimum = value;
        range.MinimumCase = designCase;
    }
    if (!range.MaximumCase || value > range.Maximum) {
        range.Maximum = value;
        range.MaximumCase = designCase;
    }
}

PointDeflections deflectionsAt(const LoadCaseTables& cases, int node) {
    PointDeflections point;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const std::optional<double> dead = deadDeflection(cases, designCase, node);
        if (!dead) continue;
        widen(point.Dead, -*dead, designCase);
        // Signs turn positive downward here: a dead deflection of -0.2 and a total of -0.5 widen
        // Dead with 0.2 and Live with 0.3.
        widen(point.Live, *dead - cases.PanelPointResults[designCase][node].Deflection, designCase);
    }
    return point;
}

// Searches the unit load case of the bottom chord rather than the design cases, so the pin does
// not depend on load combinations. If no pin sinks, the first one is returned, and of equal pins
// the first wins.
int lowestUnderUniformLoad(const TrussModel& model, const TrussInput& input, const AnalysedLayout& layout) {
    const int unitCase = layout.loads.FirstCaseOfType(AnalysisType::unitBottomChord);
    const ByEnd<int> nodes = DeflectionNodeRange(model, input);
    int lowest = nodes[End::left];
    double deepest = 0;
    for (int node = nodes[End::left]; node <= nodes[End::right]; node += 2) {
        const double deflection = layout.results.displacementOf(model, unitCase, node, Freedom::y);
        if (deflection >= deepest) continue;
        deepest = deflection;
        lowest = node;
    }
    return lowest;
}

}  // namespace

std::optional<double> deadDeflection(const LoadCaseTables& cases, int designCase, int node) {
    const int group = cases.DesignCases[designCase].GroupPosition;
    // Looks only at this case and earlier ones of the group, so the dead case has to precede the
    // cases that need it. For the dead case itself the search ends at once, which makes its live
    // part 0.
    for (int k = designCase; k >= 1 && cases.DesignCases[k].GroupPosition == group; --k) {
        if (cases.DesignCases[k].LoadCombinationID == deadLoadCombination)
            return cases.PanelPointResults[k][node].Deflection;
    }
    return std::nullopt;
}

ByEnd<int> DeflectionNodeRange(const TrussModel& model, const TrussInput& input) {
    ByEnd<int> nodes;
    for (End end : bothEnds)
        nodes[end] = innerSupportNode(model, end) + (input[end].IsTopChordBearing ? 1 : 2) * inward(end);
    return nodes;
}

DeflectionResults CheckDeflection(const TrussModel& model, const TrussInput& input,
                                  const LoadCaseTables& cases) {
    DeflectionResults results;
    // Without a valid mesh the extremes stay an empty table, with no peak node and no tips.
    if (!IsMeshValid(model, input)) return results;

    Table<NodeDeflections>& extremes = results.DeflectionExtremes;
    extremes = Table<NodeDeflections>::withRows(model.NodeCount);
    const int last = ChordEndPanelPoint(model, Segment::bottomRight);
    for (int node = ChordEndPanelPoint(model, Segment::bottomLeft); node <= last; node += 2)
        extremes[node] = RecordNodeExtremes(cases, node);

    const ByEnd<int> span = DeflectionNodeRange(model, input);
    // This loop also passes the nodes in between, but their totals are still 0 and cannot fall
    // below the peak, which starts at 0.
    for (int node = span[End::left]; node <= span[End::right]; ++node) {
        if (extremes[node].Downward.Total >= results.PeakDeflection) continue;
        results.PeakDeflection = extremes[node].Downward.Total;
        results.PeakDeflectionNode = node;
    }

    for (End end : bothEnds) {
        if (!input[end].EndIsCantilevered() && !isChordOverhang(input[end])) continue;
        const int tip = tipNode(model, input, end);
        results.CantileverTipNodes[end] = tip;
        // The tip may lie on the top chord, which the loop over the bottom chord did not cover.
        extremes[tip] = RecordNodeExtremes(cases, tip);
    }
    return results;
}

LoadCaseValues CollectLoadCaseValues(const TrussModel& model, const TrussInput& input,
                                     const AnalysedLayout& layout, const DeflectionResults& deflections) {
    LoadCaseValues values;
    for (End end : bothEnds) {
        if (const std::optional<int> tip = deflections.CantileverTipNodes[end])
            values.CantileverTips[end] = deflectionsAt(layout.cases, *tip);
    }
    values.Span = deflectionsAt(layout.cases, lowestUnderUniformLoad(model, input, layout));
    return values;
}

}  // namespace trelvapi
