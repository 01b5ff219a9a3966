// Shows a designer every load condition of an analysis, each in a window of its own.
#include <algorithm>

#include "BeamTables.h"
#include "SolvedBeam.h"
#include "clsAnalysis.h"
#include "member/diagram/clsGraph.h"
#include "platform/Numbers.h"

namespace selvara {

namespace {

// Dead load alone is shown on all spans; beside other loads it stands in every condition.
bool isShown(std::int32_t mask, const std::array<double, loadTypeCount>& factors) {
    if (mask == loadMask::memberWeight) return false;
    // A combination counts as dead load alone when exactly one factor is not 0, as in 1.0D.
    const bool deadOnly = std::count(factors.begin(), factors.end(), 0) == loadTypeCount - 1;
    return deadOnly ? mask == loadMask::allSpans : mask != loadMask::deadLoad;
}

// Loads are stored with down as negative, while the diagram takes down as positive, hence the
// minus. A line load is also turned from inches to base units: -10 per inch at a spacing of 2 and
// 12 inches to the unit is drawn as 240. A point load has no length to convert and takes the
// spacing only.
DiagramLoad diagramLoad(const LineLoad& load, float spacing, float baseUnits) {
    const float factor = load.IsPointLoad ? -spacing : -spacing * baseUnits;
    DiagramLoad drawn;
    drawn.StartLL = static_cast<float>(load.StartIntensity) * factor;
    drawn.EndLL = static_cast<float>(load.EndIntensity) * factor;
    drawn.StartLocation = static_cast<float>(load.StartPosition) / baseUnits;
    drawn.EndLocation = static_cast<float>(load.EndPosition) / baseUnits;
    drawn.PointLoad = load.IsPointLoad;
    return drawn;
}

}  // namespace

// Needs a finished DoAnalysis with the same run, since the conditions come from solved. Clearing
// traceWindows first lets go of the windows of an earlier trace.
void clsAnalysis::DrawAnalysisTrace(PreviewWindows& windows, const AnalysisRun& run) {
    traceWindows.clear();
    if (isCheckLoad()) return;
    if (isLimitStates(designMethod)) {
        // A designer compares the diagrams with the loads as they were entered.
        clsAnalysis unfactored(texts);
        *unfactored.beam = *beam;
        // The stored loads already contain their factors: 15 entered under 1.5L goes back to 10.
        for (LoadRecord& load : unfactored.beam->Loads) {
            load.StartIntensity /= combination.Factors[load.DurationIndex];
            load.EndIntensity /= combination.Factors[load.DurationIndex];
        }
        unfactored.LoadCombination(combination);
        // This method is not one of limit states, so the nested call below goes on to the loop
        // instead of copying the beam again.
        unfactored.DesignMethod(NBCAllowableStress);
        unfactored.DoAnalysis(run);
        unfactored.DrawAnalysisTrace(windows, run);
        // The windows would close together with the local analysis, so they are moved to this one,
        // which outlives the call.
        traceWindows = std::move(unfactored.traceWindows);
        return;
    }
    for (int i = 1; i <= solved->conditionCount(); ++i)
        if (isShown(solved->condition(i).Mask, combination.Factors)) drawCondition(i, windows, run);
}

void clsAnalysis::drawCondition(int index, PreviewWindows& windows, const AnalysisRun& run) {
    const LoadCondition& condition = solved->condition(index);
    // A spacing of 0 means that none was given; as a factor it would wipe out the loads.
    const float spacing = run.OC == 0 ? 1 : run.OC;
    clsGraph graph;
    for (const AnalysisMember& member : beam->Members)
        graph.AppendMember(member.Length / run.BaseUnits, member.Kind);
    for (const LoadSet& set : solved->loads()) {
        if (!condition.takes(set.Category, set.DurationIndex)) continue;
        // Each load is taken as a copy, so fitting it to the condition leaves the solved loads as
        // they are.
        for (MemberLoad load : set.Loads)
            if (condition.limit(set.Category, load.Member, load))
                graph.AppendLoad(diagramLoad(load, set.SpacingPart == 1 ? spacing : 1, run.BaseUnits));
    }
    // The index starts at 1 here. LoadObject would take 0 as a request to choose a condition
    // itself.
    LoadObject(graph, spacing, run.BaseUnits, index);

    const bool ofHole = loadMask::groupOf(condition.Mask, 0) == loadMask::holes;
    // The division comes before the &, so this moves the hole's number down to the lowest bits and
    // then keeps eight of them.
    const int hole = ofHole ? condition.Mask / loadMask::holeNumber & 0xFF : 0;
    const std::string duration = platform::format(LoadConditionDuration(index, 0, 0).Factor, "###% ");
    const std::string caption = combination.Description + " " + combination.ElementName + " " + duration +
                                LoadMaskName(condition.Mask, hole) +
                                (designMethod == NBCAllowableStress ? " (Unfactored)" : "") +
                                ": Selvara Graph";
    // The window stays open only while something owns it, so it is stored before it is drawn on.
    traceWindows.push_back(windows.open(caption, PreviewWindows::minimized));
    platform::Canvas& picture = traceWindows.back()->picture();
    graph.ShowGraphs(picture, {.Top = 0.5f, .Height = 1 / 6.0f, .Margin = 8, .InGraphWindow = true});
    picture.finish();
}

}  // namespace selvara
