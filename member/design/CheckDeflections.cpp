// clsDesign: how far spans and overhangs deflect, for the check and for the printed sheet.
#include <algorithm>
#include <cmath>

#include "StrengthCases.h"
#include "TipLimits.h"
#include "clsDesign.h"
#include "member/model/clsGeometry.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// A tip rises under some loads and sinks under others.
DeflectionRatio movingOneWay(const DeflectionRatio& larger, bool down) {
    const bool isLarger = down ? larger.MaximumDeflection >= 0 : larger.MaximumDeflection < 0;
    if (isLarger) return larger;
    if (larger.OtherWay == 0) return {unlimited, 0};
    return {larger.Ratio * std::abs(larger.MaximumDeflection / larger.OtherWay), larger.OtherWay};
}

}  // namespace

// Goes through the members under one service combination after the other.
class clsDesign::DeflectionCheck {
public:
    explicit DeflectionCheck(clsDesign& design)
        : design(design), beam(*design.analysis), product(design.candidate()) {}

    // Checks the member where the walk stands. False when the candidate went on to another product.
    bool check() {
        const int member = beam.Index(walkMembers, serviceCombinations);
        const DeflectionRatio live = largest(liveLoad), total = largest(totalLoad);
        const bool overhang = (member == 1 && design.LeftOverhangExists()) ||
                              (member == beam.memberCount() && design.RightOverhangExists());
        if (!overhang) return checkSpan(entryOf(member, live, total));
        return checkTip(entryOf(member, movingOneWay(live, true), movingOneWay(total, true)), downwardTip) &&
               checkTip(entryOf(member, movingOneWay(live, false), movingOneWay(total, false)), upwardTip);
    }

private:
    DeflectionRatio largest(AnalysisLoadType loadType) const {
        return beam.MaximumDeflectionRatio(loadType, EI, K, product.Tributary(), design.UniformWeight());
    }

    DeflectionControlEntry entryOf(int member, const DeflectionRatio& live,
                                   const DeflectionRatio& total) const {
        DeflectionControlEntry entry;
        entry.LoadMask = 1;
        entry.LLDeflection = static_cast<float>(live.MaximumDeflection);
        entry.TLDeflection = static_cast<float>(total.MaximumDeflection);
        entry.LLDesignValue = static_cast<float>(live.Ratio);
        entry.TLDesignValue = static_cast<float>(total.Ratio);
        entry.MemberNumber = static_cast<std::int16_t>(member);
        entry.MinimumDesignValue = design.minimumLL;
        entry.LoadCombinationID = beam.LoadCombinationID(serviceCombinations);
        return entry;
    }

    // The available ratio of span to deflection over the wanted one: below 1 it fails.
    double ratioOf(const DeflectionControlEntry& entry) const {
        return std::min({double{entry.LLDesignValue} / design.criterionLL,
                         double{entry.TLDesignValue} / design.criterionTL, unlimited});
    }

    bool checkSpan(const DeflectionControlEntry& entry) {
        const double ratio = ratioOf(entry);
        if (isLarger(1, ratio) && design.advanceCategory()) return false;
        if (smallest == unlimited || isLarger(smallest, ratio)) product.SaveDeflectionControl(entry);
        smallest = std::min(smallest, ratio);
        return true;
    }

    // A tip that misses the ratios of spans still passes when it moves little.
    bool checkTip(const DeflectionControlEntry& entry, const TipLimits& allowed) {
        double ratio = ratioOf(entry);
        if (smallest == unlimited) product.SaveDeflectionControl(entry);
        if (ratio >= 1) {
            smallest = std::min(smallest, ratio);
            return true;
        }
        if (allowed.allow(entry.LLDeflection, entry.TLDeflection)) {
            ratio = std::min({allowed.Live / std::abs(entry.LLDeflection),
                              allowed.Total / std::abs(entry.TLDeflection), float{unlimited}});
        }
        if (ratio < 1 && design.advanceCategory()) return false;
        if (ratio * passLimit < 1) product.failTip();

        // An upward tip stands in the limits alone.
        if (isLarger(smallest, ratio) && entry.LLDeflection >= 0 && entry.TLDeflection >= 0) {
            product.SaveDeflectionControl(entry);
            smallest = ratio;
        }
        if (isLarger(smallestOfTips, ratio)) {
            DeflectionControlEntry limits = entry;
            limits.LLDesignValue = allowed.Live;
            limits.TLDesignValue = allowed.Total;
            product.SaveDeflectionLimitsControl(limits);
            smallestOfTips = ratio;
        }
        return true;
    }

    clsDesign& design;
    IAnalysis& beam;
    clsProduct& product;
    const float EI = static_cast<float>(design.MOEI()), K = static_cast<float>(design.MORK());
    double smallest = unlimited, smallestOfTips = unlimited;  // ratios so far
};

bool clsDesign::checkDeflections() {
    DeflectionCheck deflections(*this);
    return everyStep(*analysis, serviceCombinations, serviceCombinations, [&] {
        return analysis->combinationKind(serviceCombinations) == CombinationKind::asEntered ||
               everyStep(*analysis, walkMembers, serviceCombinations, [&] { return deflections.check(); });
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
