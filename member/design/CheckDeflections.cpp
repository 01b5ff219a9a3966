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

// Allowable is the length divided by the criterion, so the product gives the length back and the
// result is the n of L/n. A span of 192 in with a criterion of 240 may move 0.8 in; if it moves
// 0.4 in, the result is 0.8 * 240 / 0.4 = 480.
double ratioOf(const LargestDeflection& deflection, float criterion) {
    return deflection.Value == 0 ? unlimited : deflection.Allowable * criterion / std::abs(deflection.Value);
}

}  // namespace

// How far a member moves one way. An overhang that is too short to count is held to the ratios alone.
DeflectionControlEntry clsDesign::movementOf(int member, DeflectionDirection way) const {
    const MemberKind kind = analysis->Member(member).Kind;
    // A span is searched for its largest movement either way, so one search covers it. A tip is
    // searched in each direction by itself.
    const DeflectionSearch search{.Direction = way, .MemberNumber = member, .MaxAbs = kind == spanMember};
    const LargestDeflection live = MaximumDeflectionLL(search), total = MaximumDeflectionTL(search);
    const bool counts =
        (kind == leftOverhang && LeftOverhangExists()) || (kind == rightOverhang && RightOverhangExists());
    return {.MemberNumber = static_cast<std::int16_t>(member),
            .IsTip = kind != spanMember,
            .LLDeflection = live.Value,
            .TLDeflection = total.Value,
            .LLDesignValue = ratioOf(live, DeflectionCriteriaLL()),
            .TLDesignValue = ratioOf(total, DeflectionCriteriaTL()),
            .Share = counts ? shareOfTip(live, total, way == upwardDeflection ? upwardTip : downwardTip)
                            : shareOfRatios(live, total),
            .LoadMask = total.LoadCondition,
            .LoadCombinationID = total.LoadCombination};
}

// A span gives one entry and a tip two, down and up, so a span with an overhang at both ends gives
// five.
std::vector<DeflectionControlEntry> clsDesign::movements() const {
    std::vector<DeflectionControlEntry> all;
    for (int member = 1; member <= analysis->memberCount(); ++member) {
        all.push_back(movementOf(member, downwardDeflection));
        if (all.back().IsTip) all.push_back(movementOf(member, upwardDeflection));
    }
    return all;
}

// The search leaves a product that is at its limit for a stronger one.
bool clsDesign::checkDeflections() {
    const std::vector<DeflectionControlEntry> found = movements();
    // Saved before the test, so that a product which fails keeps the movements that show why.
    candidate().SaveDeflectionControl(found);
    const auto isOverLimit = [](const DeflectionControlEntry& entry) { return isLarger(entry.Share, 1); };
    // The candidate advances only when some share is over 1. False means that it went on to
    // another product; true also comes back for a product that fails when there is none to go on
    // to.
    return std::ranges::none_of(found, isOverLimit) || !advanceCategory();
}

LargestDeflection clsDesign::MaximumDeflectionLL(const DeflectionSearch& search) const {
    return largestDeflection(search, liveLoad, DeflectionCriteriaLL());
}

LargestDeflection clsDesign::MaximumDeflectionTL(const DeflectionSearch& search) const {
    return largestDeflection(search, totalLoad, DeflectionCriteriaTL());
}

// The search is a copy, because its MemberKind is set anew below when one member is asked for.
LargestDeflection clsDesign::largestDeflection(DeflectionSearch search, AnalysisLoadType loadType,
                                               float criterion) const {
    const int members = geometry->Count(countMembers);
    const bool hasLeft = geometry->OHLeft() > 0, hasRight = geometry->OHRight() > 0;
    const bool upward = search.Direction == upwardDeflection;
    int first = geometry->FirstSpanMember(), last = geometry->LastSpanMember();
    if (search.MemberNumber > 0) {
        first = last = search.MemberNumber;
        // Overhangs are numbered with the spans: with a left overhang and two spans, member 1 is
        // the overhang and 2 and 3 are the spans. The place of the member decides its kind,
        // whatever the caller gave.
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
    // Makes a member the governing one. The length and ratio it leaves behind are used for the
    // limit at the end.
    const auto take = [&](int member, const Deflection& found) {
        // An overhang counts with twice its length. A tip of 72 in that moves 0.1171 in has a
        // ratio of 144 / 0.1171, about 1230.
        length = analysis->Member(member).Length * (search.MemberKind == overhangMembers ? 2 : 1);
        ratio = found.Value == 0 ? unlimited : length / std::abs(found.Value);
        largest.Value = found.Value;
        largest.MemberNumber = member;
        largest.LoadCondition = found.LoadCondition;
        largest.LoadCombination = found.LoadCombination;
    };
    // The case is shared by all calls and only the member changes, so the rest of it must be
    // filled in before.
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
            // Tips are compared by how far they move, not by ratio. Upward movements are negative,
            // so the smaller value is the larger lift: -0.47 governs over -0.2.
            const bool governs = upward ? right.Value < largest.Value : right.Value > largest.Value;
            // Without a left tip the right one is taken whatever its value, so that its length
            // sets the limit.
            if (largest.MemberNumber == 0 || governs) take(members, right);
        }
        // A lowest value above zero means that the tip sinks in every case, so there is no lift to
        // tell.
        if (upward && largest.Value > 0) largest.Value = ratio = 0;
    } else {
        // Among spans the smallest ratio governs, not the largest movement: 120 in moving 0.3 in
        // gives 400 and goes before 192 in moving 0.4 in, which gives 480.
        for (int member = first; member <= last; ++member) {
            const Deflection found = deflectionOf(member);
            // A span that does not move is left out, which also keeps the division below from
            // dividing by zero.
            const bool counts = upward ? found.Value < 0 : found.Value != 0;
            if (counts && analysis->Member(member).Length / std::abs(found.Value) < ratio)
                take(member, found);
        }
    }
    // When no span moved, the length is still 0 and so is the limit. A criterion of 0 sets no
    // limit and must not divide.
    largest.Allowable = criterion == 0 ? 0 : length / criterion;
    // The cap comes before the conversion, because an unlimited ratio has to fit a whole number.
    largest.Ratio = platform::toInt32(std::min<double>(ratio, noDeflection));
    return largest;
}

}  // namespace selvara
