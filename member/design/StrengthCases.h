// The load cases that the checks of a design go through.
#pragma once
#include <cmath>

#include "member/analysis/IAnalysis.h"
#include "member/products/clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {

// The share of what is carried. Nothing passes where nothing is carried, or where that is unknown.
inline double StrengthRatio(double applied, float allowable) {
    const double ratio = std::abs(applied) / allowable;
    return allowable > 0 && std::isfinite(ratio) ? ratio : unlimited;
}

// Ratios that agree to 6 decimals are equal.
inline bool isLarger(double ratio, double other) {
    return ratio > other && platform::roundEven(ratio, 6) > platform::roundEven(other, 6);
}

// Goes through a walk until "visit" answers false.
template <class Visit>
bool everyStep(IAnalysis& analysis, AnalysisIndexKind walk, AnalysisIndexKind combinations, Visit visit) {
    for (analysis.MoveFirst(walk, combinations); !analysis.IndexEOF(walk, combinations);
         analysis.MoveNext(walk, combinations))
        if (!visit()) return false;
    return true;
}

struct StrengthCases {
    IAnalysis& Analysis;
    // The member is under one concentrated load alone. Its cases add to those that are saved, and send no
    // candidate on.
    bool BasicLoad = false;

    // Goes through the places under every load condition, of every load combination.
    template <class Visit>
    bool every(AnalysisIndexKind places, Visit visit) const {
        const auto conditions = [&] {
            return everyStep(Analysis, walkConditions, strengthCombinations,
                             [&] { return everyStep(Analysis, places, strengthCombinations, visit); });
        };
        return BasicLoad ? conditions()
                         : everyStep(Analysis, strengthCombinations, strengthCombinations, conditions);
    }

    // The duration of a combination holds for all of its load conditions.
    LoadDuration duration(AnalysisIndexKind places) const {
        return BasicLoad ? Analysis.LoadConditionDuration(0, places) : Analysis.LoadCombinationDurationID();
    }

    // The case where the walk of places stands, without its place on the member.
    StrengthControlEntry entry(AnalysisIndexKind places, const LoadDuration& duration, float applied,
                               float allowable) const {
        StrengthControlEntry entry;
        entry.LoadMask = Analysis.LoadConditionMask(0, places);
        entry.LoadDuration = duration.Factor;
        entry.LoadDurationID = duration.ID;
        entry.LoadCombinationID = Analysis.LoadCombinationID();
        entry.Applied = applied;
        entry.Allowable = allowable;
        return entry;
    }
};

}  // namespace selvara
