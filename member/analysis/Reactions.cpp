// clsAnalysis: what the supports carry, and the loads near them.
#include <algorithm>
#include <cmath>

#include "SolvedBeam.h"
#include "clsAnalysis.h"

namespace selvara {

// Only limit states tell the loads that were entered from those of the combination.
double clsAnalysis::ofType(int type, double value, bool unfactored) const {
    // With a factor of 1.6, a value of 1600 goes back to 1000. A type whose factor is 0 gives 0,
    // which also avoids dividing by it.
    const double factor = unfactored && isLimitStates(designMethod) ? combination.Factors[type] : 1;
    return factor == 0 ? 0 : value / factor;
}

// Factors differ by type, so they are taken out of each type's share before the shares are added;
// the sum could not be undone afterwards.
double clsAnalysis::reaction(int condition, int support, float spacing, bool unfactored) const {
    const DurationValues& values = solved->reaction(condition, support).Reaction;
    double sum = 0;
    for (int type = 0; type < loadTypeCount; ++type)
        sum += ofType(type, values.at(spacing, type), unfactored);
    return sum;
}

// Scales the reaction that was solved for the nominal weight. With a nominal weight of 10, a
// member weight of 12 and a factor of 1.25, it is taken 1.5 times. The sign of the weight given
// does not count.
double clsAnalysis::weightReaction(int support, float memberWeight, bool unfactored) const {
    const float factor = unfactored && isLimitStates(designMethod) ? 1 : deadLoadFactor;
    return std::abs(memberWeight * factor) / nominalWeight *
           solved->reaction(weightCondition, support).Reaction(0);
}

// The condition's reaction already holds the dead load, so a total adds only the member's weight.
// For live load the dead part is taken off and handed back beside it: with 1500 in all, 400 dead
// and 50 of weight, the result is 1100 and 450.
clsAnalysis::SupportLoad clsAnalysis::supportLoad(int condition, const ReactionCase& asked) const {
    const double dead = reaction(deadCondition, asked.Support, asked.OC, asked.Unfactored);
    const double weight = weightReaction(asked.Support, asked.MemberWeight, asked.Unfactored);
    if (asked.LoadType == deadLoad) return {dead + weight, 0};
    const double all = reaction(condition, asked.Support, asked.OC, asked.Unfactored);
    if (asked.LoadType == totalLoad) return {all + weight, 0};
    return {all - dead, asked.Unfactored && isLimitStates(designMethod) ? 0 : dead + weight};
}

GoverningReaction clsAnalysis::MaxVerticalReaction(int support, AnalysisLoadType loadType, float spacing,
                                                   float memberWeight, bool critical, bool unfactored) {
    // A critical reaction is the greatest for its duration, dead load included: 1050 at a factor
    // of 1 governs over 1150 at 1.15, which comes to 1000. The zero duration before anything is
    // kept counts as 1.
    const auto perDuration = [](const SupportLoad& load, float duration) {
        return (load.Value + load.DeadLoad) / (duration == 0 ? 1 : duration);
    };
    MoveFirst(walkConditions, strengthCombinations);
    SupportLoad kept;
    float duration = 0;
    for (int i = deadCondition; i <= solved->conditionCount(); ++i) {
        if (!isIn(i, strengthGroups)) continue;
        const SupportLoad load = supportLoad(i, {support, loadType, spacing, memberWeight, unfactored});
        // Dead load does not depend on the condition, so the first one that passes settles it, and
        // the duration is left to the dead load's.
        if (loadType == deadLoad) {
            kept = load;
            break;
        }
        const float own = durationFactors[i - 1];
        // On a tie the earlier condition stays. As the search starts from zero, a support that is
        // only lifted reports 0 here; NetUplift gives the negative side.
        if (critical ? perDuration(kept, duration) >= perDuration(load, own) : kept.Value >= load.Value)
            continue;
        kept = load;
        duration = own;
    }
    return {kept.Value, std::max(duration, loadDurationDL)};
}

double clsAnalysis::liftingLoad(int support, float spacing, bool unfactored) const {
    double sum = 0;
    for (int type = 0; type < loadTypeCount; ++type)
        sum += ofType(type, solved->liveReaction(support, type, true, spacing), unfactored);
    return sum;
}

// Uplift is negative, and the lowest value is kept. A total needs the dead load to be overcome:
// 300 dead and -500 live leave -200, while live load alone gives -500.
GoverningReaction clsAnalysis::NetUplift(int support, AnalysisLoadType loadType, float spacing,
                                         float memberWeight, bool unfactored, bool) {
    MoveFirst(walkConditions, strengthCombinations);
    const auto loadUnder = [&](int condition, AnalysisLoadType type) {
        return supportLoad(condition, {support, type, spacing, memberWeight, unfactored}).Value;
    };
    const double dead = loadType == liveLoad ? 0 : loadUnder(deadCondition, deadLoad);
    GoverningReaction kept;
    if (dead < 0) kept = {dead, loadDurationDL};
    if (loadType == deadLoad) return kept;
    // Without check loads, the lifting live loads are summed directly instead of comparing
    // conditions. Check loads act one at a time, so below each has its own condition and the
    // lowest governs.
    if (!isCheckLoad()) {
        const double live = liftingLoad(support, spacing, unfactored);
        if (live < 0 && dead + live < 0)
            kept = {dead + live, std::max(durationFactors.back(), loadDurationDL)};
        return kept;
    }
    for (int i = deadCondition + 1; i <= solved->conditionCount(); ++i) {
        if (!isIn(i, loadMask::checkLoads)) continue;
        const double value = loadUnder(i, loadType);
        if (value < kept.Value) kept = {value, durationFactors[i - 1]};
    }
    return kept;
}

// Reads the support and the condition at which the two walks stand, so both must be placed first.
// For a condition outside the strength groups the value is left as it was made.
SupportReaction clsAnalysis::Reaction(float spacing, float memberWeight) const {
    const int support = cursors[walkSupports], condition = cursors[walkConditions];
    SupportReaction found;
    found.SupportNumber = static_cast<std::int16_t>(support);
    found.EndSupport = support == 1 || support == supportCount();
    if (isIn(condition, strengthGroups))
        found.Value = reaction(condition, support, spacing) + weightReaction(support, memberWeight);
    return found;
}

float clsAnalysis::AccumulateLoad(int loadCondition, float spacing, float from, float to,
                                  bool unfactored) const {
    // One entry for each load type. If loadTypeCount grows, the entries not listed here start at 0
    // and would drop their loads.
    std::array<double, loadTypeCount> factors{1, 1, 1, 1, 1, 1};
    if (unfactored && isLimitStates(designMethod))
        for (int type = 0; type < loadTypeCount; ++type)
            factors[type] = combination.Factors[type] == 0 ? 0 : deadLoadFactor / combination.Factors[type];
    return static_cast<float>(accumulate(loadCondition, spacing, from, to, factors));
}

// Depends on the condition at which the walk stands, unlike AccumulateLoad, which is told its
// condition.
double clsAnalysis::evenLoad(double support, double upTo, bool withWalls) const {
    return solved->evenLoad(cursors[walkConditions], support, upTo, withWalls);
}

}  // namespace selvara
