// clsAnalysis: how far members deflect.
#include <algorithm>
#include <cmath>

#include "SolvedBeam.h"
#include "clsAnalysis.h"

namespace selvara {

// The deflection that goes before all others; "kept" when there is none.
template <class GoesBefore>
Deflection clsAnalysis::governingDeflection(const DeflectionCase& asked, Deflection kept,
                                            GoesBefore goesBefore) const {
    // Without stiffness the answer is an empty deflection and not the caller's starting value, so
    // a ratio taken from it comes out as unlimited.
    if (asked.EI == 0 || asked.K == 0) return {};
    const MemberKind kind = Member(asked.MemberIndex).Kind;
    // Of an overhang only its free end counts.
    const int first = kind == rightOverhang ? deflectionStations - 1 : 0;
    const int last = kind == leftOverhang ? 0 : deflectionStations - 1;

    const bool unfactored = asked.LSDUnfactored && isLimitStates(designMethod);
    // The solved results already hold the combination's factors, so 1 / factor takes one out
    // again. A factor of 0 left nothing to restore and would divide by 0.
    const auto share = [&](float factor) { return !unfactored ? 1.0 : factor == 0 ? 0.0 : 1 / factor; };
    const double dead = asked.LoadType == liveLoad ? 0 : share(deadLoadFactor);
    const double live = asked.LoadType == deadLoad ? 0 : share(liveLoadFactor);
    // The weight condition stands for nominalWeight without a load factor, so the asked weight
    // scales it and the dead load factor comes in here.
    const double weight = asked.LoadType == liveLoad
                              ? 0
                              : asked.MemberWeight * (unfactored ? 1 : deadLoadFactor) / nominalWeight;
    const auto deflections = [&](int condition) {
        return solved->deflections(condition, asked.MemberIndex, asked.OC, asked.EI, asked.K);
    };
    const AtDeflectionStations ofDead = deflections(deadCondition), ofWeight = deflections(weightCondition);

    for (int condition = deadCondition; condition <= solved->conditionCount(); ++condition) {
        if (asked.UseCurrentLoadCondition && condition != cursors[walkConditions]) continue;
        if (!isIn(condition, strengthGroups)) continue;
        const AtDeflectionStations ofAll = deflections(condition);
        for (int i = first; i <= last; ++i) {
            // A live condition holds the dead load too, hence the subtraction. With 0.10 from dead
            // load, 0.34 from all loads and factors of 1.25 and 1.6 taken out, this is 0.10 / 1.25
            // + 0.24 / 1.6 = 0.23, plus the weight's part.
            const double value = dead * ofDead[i] + live * (ofAll[i] - ofDead[i]) + weight * ofWeight[i];
            if (goesBefore(value, kept.Value)) kept = {value, condition, combination.ID};
        }
    }
    return kept;
}

// A span counts by size and the value keeps its sign. An overhang counts only downward, so one
// that only rises gives 0.
Deflection clsAnalysis::MaximumDeflection(const DeflectionCase& asked) const {
    const bool span = Member(asked.MemberIndex).Kind == spanMember;
    return governingDeflection(asked, {0, deadCondition, combination.ID}, [&](double value, double kept) {
        return span ? std::abs(value) > std::abs(kept) : value > kept;
    });
}

// The search starts from unlimited, so the least value found may still be a downward one.
Deflection clsAnalysis::MinimumDeflection(const DeflectionCase& asked) const {
    return governingDeflection(asked, {unlimited, 0, combination.ID},
                               [](double value, double kept) { return value < kept; });
}

DeflectionRatio clsAnalysis::MaximumDeflectionRatio(AnalysisLoadType loadType, float EI, float K,
                                                    float spacing, float memberWeight) const {
    DeflectionCase asked;
    asked.MemberIndex = cursors[walkMembers];
    asked.LoadType = loadType;
    asked.EI = EI;
    asked.K = K;
    asked.OC = spacing;
    asked.MemberWeight = memberWeight;
    // The limit of 0 drops a least value that is still downward, and the unlimited of a search
    // that found nothing.
    const double down = MaximumDeflection(asked).Value, up = std::min(MinimumDeflection(asked).Value, 0.0);
    const double governing = std::abs(up) > down ? up : down;
    const AnalysisMember& member = Member(asked.MemberIndex);
    const double length = member.Length * (member.Kind == spanMember ? 1 : 2);
    return {governing == 0 ? unlimited : std::abs(length / governing), governing};
}

}  // namespace selvara
