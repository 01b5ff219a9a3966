// clsDesign: how far spans and overhangs deflect, for the check and for the printed sheet.
#include <algorithm>
#include <cmath>

#include "Numbers.h"
#include "StrengthCases.h"
#include "clsDesign.h"
#include "clsGeometry.h"

namespace selvara {
namespace {

// How far the tip of an overhang may move, in inches.
struct TipLimits {
    float Down, Up;
    float of(double deflection) const { return deflection < 0 ? Up : Down; }
};
constexpr TipLimits liveTipLimits{0.333f, 0.5f}, totalTipLimits{0.5f, 0.75f};

}  // namespace

// An overhang that misses the ratios of spans still passes when its tip moves little.
bool clsDesign::checkDeflections() {
    clsProduct& product = candidate();
    const float spacing = product.Tributary(), weight = UniformWeight();
    const auto EI = static_cast<float>(MOEI()), K = static_cast<float>(MORK());
    const int members = analysis->memberCount();
    double smallest = unlimited, smallestOfTips = unlimited;  // of available to wanted ratio

    const auto checkMember = [&] {
        const int member = analysis->Index(walkMembers, serviceCombinations);
        const bool overhang =
            (member == 1 && LeftOverhangExists()) || (member == members && RightOverhangExists());
        const DeflectionRatio live = analysis->MaximumDeflectionRatio(liveLoad, EI, K, spacing, weight);
        const DeflectionRatio total = analysis->MaximumDeflectionRatio(totalLoad, EI, K, spacing, weight);
        double ratio = std::min({live.Ratio / criterionLL, total.Ratio / criterionTL, unlimited});
        if (!overhang && isLarger(1, ratio) && advanceCategory()) return false;

        DeflectionControlEntry entry;
        entry.LoadMask = 1;
        entry.LLDeflection = static_cast<float>(live.MaximumDeflection);
        entry.TLDeflection = static_cast<float>(total.MaximumDeflection);
        entry.LLDesignValue = static_cast<float>(live.Ratio);
        entry.TLDesignValue = static_cast<float>(total.Ratio);
        entry.MemberNumber = static_cast<std::int16_t>(member);
        entry.MinimumDesignValue = minimumLL;
        entry.LoadCombinationID = analysis->LoadCombinationID(serviceCombinations);
        if (smallest == unlimited || (!overhang && isLarger(smallest, ratio)))
            product.SaveDeflectionControl(entry);
        if (!overhang || ratio >= 1) {
            smallest = std::min(smallest, ratio);
            return true;
        }

        DeflectionControlEntry limits = entry;
        limits.LLDesignValue = liveTipLimits.of(live.MaximumDeflection);
        limits.TLDesignValue = totalTipLimits.of(total.MaximumDeflection);
        const double ofLive = limits.LLDesignValue / std::abs(live.MaximumDeflection);
        const double ofTotal = limits.TLDesignValue / std::abs(total.MaximumDeflection);
        if (ofLive > 1 && ofTotal > 1) ratio = std::min({ofLive, ofTotal, unlimited});
        if (ratio < 1 && advanceCategory()) return false;
        if (ratio * passLimit < 1) product.failTip();

        // An upward tip stands in the limits alone.
        if (isLarger(smallest, ratio) && live.MaximumDeflection >= 0 && total.MaximumDeflection >= 0) {
            product.SaveDeflectionControl(entry);
            smallest = ratio;
        }
        if (isLarger(smallestOfTips, ratio)) {
            product.SaveDeflectionLimitsControl(limits);
            smallestOfTips = ratio;
        }
        return true;
    };
    return everyStep(*analysis, serviceCombinations, serviceCombinations, [&] {
        const std::int32_t combination = analysis->LoadCombinationID(serviceCombinations);
        return analysis->LoadCombinationElementsName(combination, serviceCombinations) == "Un-factored" ||
               everyStep(*analysis, walkMembers, serviceCombinations, checkMember);
    });
}

LargestDeflection clsDesign::MaximumDeflectionLL(const DeflectionSearch& search) const {
    return largestDeflection(search, liveLoad, criterionLL);
}

LargestDeflection clsDesign::MaximumDeflectionTL(const DeflectionSearch& search) const {
    return largestDeflection(search, totalLoad, criterionTL);
}

LargestDeflection clsDesign::largestDeflection(DeflectionSearch search, AnalysisLoadType loadType,
                                               float criterion) const {
    const int members = geometry->Count(countMembers);
    const bool hasLeft = geometry->OHLeft() > 0, hasRight = geometry->OHRight() > 0;
    const bool upward = search.Direction == upwardDeflection;
    int first = geometry->FirstSpanMember(), last = geometry->LastSpanMember();
    if (search.MemberNumber > 0) {
        first = last = search.MemberNumber;
        const bool overhang = (hasLeft && first == 1) || (hasRight && first == members);
        search.MemberKind = overhang ? overhangMembers : spanMembers;
    }

    DeflectionCase asked;
    asked.LoadType = loadType;
    asked.EI = static_cast<float>(MOEI());
    asked.K = static_cast<float>(MORK());
    asked.OC = Tributary();
    asked.MemberWeight = UniformWeight();
    asked.UseCurrentLoadCondition = search.UseCurrentLoadCondition;

    LargestDeflection largest;
    double length = 0, ratio = unlimited;
    const auto take = [&](int member, const Deflection& found) {
        length = analysis->Member(member).Length * (search.MemberKind == overhangMembers ? 2 : 1);
        ratio = found.Value == 0 ? unlimited : length / std::abs(found.Value);
        largest.Value = found.Value;
        largest.MemberNumber = member;
        largest.LoadCondition = found.LoadCondition;
        largest.LoadCombination = found.LoadCombination;
    };
    const auto deflectionOf = [&](int member) {
        asked.MemberIndex = member;
        return upward ? analysis->MinimumDeflections(asked)
                      : analysis->MaximumDeflections(asked, search.MaxAbs);
    };
    if (search.MemberKind == overhangMembers) {
        const auto isAsked = [&](int member) {
            return search.MemberNumber <= 0 || search.MemberNumber == member;
        };
        if (hasLeft && isAsked(1)) take(1, deflectionOf(1));
        if (hasRight && isAsked(members)) {
            const Deflection right = deflectionOf(members);
            const bool governs = upward ? right.Value < largest.Value : right.Value > largest.Value;
            if (largest.MemberNumber == 0 || governs) take(members, right);
        }
        if (upward && largest.Value > 0) largest.Value = ratio = 0;
    } else {
        for (int member = first; member <= last; ++member) {
            const Deflection found = deflectionOf(member);
            const bool counts = upward ? found.Value < 0 : found.Value != 0;
            if (counts && analysis->Member(member).Length / std::abs(found.Value) < ratio)
                take(member, found);
        }
    }
    largest.Allowable = criterion == 0 ? 0 : length / criterion;
    largest.Ratio = platform::toInt32(std::min<double>(ratio, noDeflection));
    return largest;
}

}  // namespace selvara
