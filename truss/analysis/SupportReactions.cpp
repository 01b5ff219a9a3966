#include "SupportReactions.h"

#include <algorithm>

#include "MemberLoads.h"

namespace trelvapi {

namespace {

double verticalAt(const ChordIndexTables& index, End end, const SupportForces& reactions) {
    const ByEnd<int> supports = SupportSlotRange(index, end);
    double sum = 0;
    for (int support = supports[End::left]; support <= supports[End::right]; ++support)
        sum += reactions[support].vertical;
    return sum;
}

double deadReaction(const AnalysedLayout& layout, End end, int group) {
    double sum = 0;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup == group && analysed.CaseClass == LoadClass::dead)
            sum += verticalAt(layout.index, end, layout.results.Reaction[number]);
    }
    return sum;
}

// The search for the design case with the highest score at each end. A tie goes to the longer duration.
class Contest {
public:
    void enter(End end, const EndReaction& reaction, double score, LoadClass duration) {
        const bool tied = score == best[end] && duration < lastWinningDuration;
        if (winners[end].Case && score <= best[end] && !tied) return;
        winners[end] = reaction;
        best[end] = score;
        lastWinningDuration = duration;
    }

    ByEnd<EndReaction> winners;

private:
    ByEnd<double> best;
    LoadClass lastWinningDuration = LoadClass::none;  // at either end
};

}  // namespace

EndReaction reactionInCase(const AnalysedLayout& layout, End end, int designCase, bool useFactored) {
    const LoadCaseTables& cases = layout.cases;
    const bool service = !useFactored && cases.Method == DesignMethod::limitStates;
    const double value =
        verticalAt(layout.index, end, (service ? cases.ServiceReactions : cases.DesignReactions)[designCase]);
    const double deadFactor = service ? 1
                                      : cases.CaseLoadFactors[designCase][LoadClass::dead] *
                                            cases.CaseCombinationFactors[designCase][LoadClass::dead];
    const double dead = deadReaction(layout, end, cases.DesignCases[designCase].GroupPosition);
    return {value, designCase, value - deadFactor * dead};
}

ByEnd<ControllingEndReactions> CollectSupportReactions(const AnalysedLayout& layout, bool useFactored) {
    const LoadCaseTables& cases = layout.cases;
    Contest minimum, maximum, forDuration;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (designCase == cases.SafeLoadCheckCase) continue;
        const LoadClass duration = cases.DesignCases[designCase].GoverningLoadClass;
        for (End end : bothEnds) {
            const EndReaction reaction = reactionInCase(layout, end, designCase, useFactored);
            minimum.enter(end, reaction, -reaction.Value, duration);
            maximum.enter(end, reaction, reaction.Value, duration);
            forDuration.enter(end, reaction, reaction.Value / cases.uncappedDurationFactor(designCase),
                              duration);
        }
    }
    ByEnd<ControllingEndReactions> ends;
    for (End end : bothEnds)
        ends[end] = {minimum.winners[end], maximum.winners[end], forDuration.winners[end]};
    return ends;
}

EndReaction netUplift(const AnalysedLayout& layout, End end) {
    constexpr double negligible = 0.5;  // lb
    const LoadCaseTables& cases = layout.cases;
    EndReaction most;
    double highest = 0;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (designCase == cases.SafeLoadCheckCase) continue;
        const EndReaction reaction = reactionInCase(layout, end, designCase, true);
        const double forDuration = -reaction.Value / cases.uncappedDurationFactor(designCase);
        if (-reaction.Value <= negligible || forDuration <= highest) continue;
        highest = forDuration;
        most = reaction;
    }
    return most;
}

bool HasNegativeReactions(const AnalysedLayout& layout) {
    return std::ranges::any_of(CollectSupportReactions(layout, true),
                               [](const ControllingEndReactions& end) { return end.Maximum.Value < 0; });
}

}  // namespace trelvapi
