/*
 * Sums the reactions of single analysis cases into those of the design cases, and picks the
 * extremes for each end. The largest reaction comes from the tabulated values of the design cases,
 * while the least is built anew from the analysis cases, so that live load which helps to hold the
 * end down can be reduced. Both searches pass over the safe load case; if there is none, the
 * comparison with the empty optional is false and no case is skipped.
 */
#include "SupportReactions.h"

#include <algorithm>

#include "LoadCaseSteps.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

// The reaction of one analysis case. What stands on an end piece goes to the support of that end alone.
double verticalAt(const AnalysedLayout& layout, End end, int analysisCase) {
    const SupportForces& reactions = layout.results.Reaction[analysisCase];
    const AnalysisType type = layout.loads.AnalysisCases[analysisCase].CaseType;
    if (type == endPieceType(end)) return carriedLoad(reactions);
    return type == endPieceType(other(end)) ? 0 : verticalAt(layout.index, end, reactions);
}

// The sum carries no factors; the caller applies those of its design case.
double deadReaction(const AnalysedLayout& layout, End end, int group) {
    double sum = 0;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup == group && analysed.CaseClass == LoadClass::dead)
            sum += verticalAt(layout, end, number);
    }
    return sum;
}

// Whether the group is one that no truss carries. The groups before the base group hold further loads. Where
// one is for all trusses, none carries the application loads alone.
bool isOfNoTruss(const TrussLoadList& list, int group) {
    // Groups are numbered from 1, so the range below ends just before the base group and is empty
    // if that is the first. With 10 trusses in the base group, an earlier group of 10 makes this
    // true and one of 4 does not.
    if (group != list.BaseGroupIndex) return false;
    const int trusses = list.Groups[group].LoadGroupTrussQuantity;
    return std::any_of(list.Groups.begin(), list.Groups.begin() + (group - 1),
                       [&](const TrussLoadGroup& other) { return other.LoadGroupTrussQuantity >= trusses; });
}

}  // namespace

EndReaction reactionInCase(const AnalysedLayout& layout, End end, int designCase, bool useFactored) {
    const LoadCaseTables& cases = layout.cases;
    // Service values differ from the factored ones in limit states design alone; by any other
    // method the flag changes nothing.
    const bool service = !useFactored && cases.Method == DesignMethod::limitStates;
    const double value = service ? verticalAt(layout.index, end, cases.ServiceReactions[designCase])
                                 : cases.EndReactions[designCase][end];
    // The dead share must carry the same factors as the value it is taken from. A factored value
    // of 1500 with a dead reaction of 500 and factors 1.25 and 1 leaves 1500 - 625 = 875.
    const double deadFactor = service ? 1
                                      : cases.CaseLoadFactors[designCase][LoadClass::dead] *
                                            cases.CaseCombinationFactors[designCase][LoadClass::dead];
    const double dead = deadReaction(layout, end, cases.DesignCases[designCase].GroupPosition);
    return {value, designCase, value - deadFactor * dead};
}

double leastReactionInCase(const AnalysedLayout& layout, End end, int designCase) {
    const LoadCaseTables& cases = layout.cases;
    const int group = cases.DesignCases[designCase].GroupPosition;
    if (isOfNoTruss(layout.loadList, group)) return 0;
    double sum = 0;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        // Linked cases belong to roaming loads, which are taken to stand elsewhere.
        if (analysed.CaseGroup != group || analysed.Link) continue;
        const double force = verticalAt(layout, end, number) *
                             cases.CaseLoadFactors[designCase][analysed.CaseClass] *
                             cases.CaseCombinationFactors[designCase][analysed.CaseClass];
        // The sign decides, so a live load that lifts the end counts in full. With a ReducedShare
        // of 0, a dead 300, a live 200 on one piece and a wind of -450 give 300 + 0 - 450 = -150.
        const bool isReduced = force > 0 && analysed.CaseClass != LoadClass::dead &&
                               analysed.CaseType != AnalysisType::wholeTruss;
        sum += isReduced ? force * cases.ReducedShare : force;
    }
    return sum;
}

EndReaction largestReaction(const AnalysedLayout& layout, End end, bool useFactored) {
    EndReaction largest;
    for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
        if (designCase == layout.cases.SafeLoadCheckCase) continue;
        const EndReaction reaction = reactionInCase(layout, end, designCase, useFactored);
        // The first case is taken whatever its sign, so the result can be negative: of -300 and
        // -120 it is -120. HasNegativeReactions relies on this. Among equals the earliest case
        // stays.
        if (!largest.Case || reaction.Value > largest.Value) largest = reaction;
    }
    return largest;
}

EndReaction netUplift(const AnalysedLayout& layout, End end) {
    constexpr double negligible = 0.5;  // lb
    const LoadCaseTables& cases = layout.cases;
    EndReaction most;
    double highest = 0;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (designCase == cases.SafeLoadCheckCase) continue;
        const double uplift = -leastReactionInCase(layout, end, designCase);
        // Cases are ranked by uplift over duration factor, but the uplift itself is returned. 900
        // lb at 1.6 ranks as 562.5, behind 600 lb at 1.0, so the result is -600.
        const double forDuration = uplift / cases.uncappedDurationFactor(designCase);
        if (uplift <= negligible || forDuration <= highest) continue;
        highest = forDuration;
        most = {-uplift, designCase, 0};
    }
    return most;
}

bool HasNegativeReactions(const AnalysedLayout& layout) {
    // If even the largest reaction is below 0, all others are too. Without design cases the
    // largest is 0 and the answer is no.
    return std::ranges::any_of(bothEnds,
                               [&](End end) { return largestReaction(layout, end, true).Value < 0; });
}

}  // namespace trelvapi
