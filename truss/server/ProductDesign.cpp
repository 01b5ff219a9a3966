#include "ProductDesign.h"

#include <algorithm>

#include "MemberLengths.h"
#include "truss/design/FiledMessages.h"
#include "truss/design/GivingUp.h"

namespace trelvapi {

ProductDesign::ProductDesign(const Request& request, mirevo::Output& messages)
    : request(request), messages(messages) {}

std::optional<Verdict> ProductDesign::design() {
    const Carried carried = carryOverhangs([this] { return pass->design(); });
    if (carried.isLast) return carried.verdict;
    takeBack(messages, earlierMessages);
    return design(carried.overhangs);
}

std::optional<Verdict> ProductDesign::design(const ByEnd<OverhangKind>& overhangs) {
    pass.emplace(request, messages, overhangs);
    return pass->design();
}

std::optional<Verdict> ProductDesign::trial(LayoutSearch search) {
    if (search != LayoutSearch::mainPanels) {
        const Carried carried = carryOverhangs([&] { return pass->trial(search); });
        overhangsOfBest = carried.overhangs;
        return carried.verdict;
    }
    pass.emplace(request, messages, ByEnd<OverhangKind>{});
    return pass->trial(search);
}

template <class Design>
ProductDesign::Carried ProductDesign::carryOverhangs(Design design) {
    const auto tryOut = [&](const ByEnd<OverhangKind>& overhangs) {
        pass.emplace(request, messages, overhangs);
        return Carried{overhangs, design()};
    };
    Carried best = tryOut({});
    const Attempt first = best.attempt();
    if (first.reached == Reached::works || !pass->overhangMayBeAtFault()) return best;
    if (first.reached == Reached::isTooWeak && !comesNear(first.percent)) return best;
    for (const ByEnd<OverhangKind>& overhangs : otherOverhangs()) {
        if (!canBeCarried(overhangs)) continue;
        takeBack(messages, earlierMessages);
        Carried other = tryOut(overhangs);
        best.isLast = other.attempt().reached > best.attempt().reached;
        if (best.isLast) best = std::move(other);
        if (best.attempt().reached == Reached::works) break;
    }
    return best;
}

bool ProductDesign::canBeCarried(const ByEnd<OverhangKind>& overhangs) const {
    const DesignContext& context = pass->context();
    return std::ranges::all_of(bothEnds, [&](End end) {
        return overhangs[end] != OverhangKind::topChordAlone || !context.job.input[end].IsTopChordBearing ||
               canOverhangAlone(context.job, context.run.properties, end);
    });
}

// The usual ways of a short overhang come first. Of two the longer one may still have room for its webs.
std::vector<ByEnd<OverhangKind>> ProductDesign::otherOverhangs() const {
    const mirevo::Member& member = request.member;
    ByEnd<double> lengths;
    ByEnd<OverhangKind> longPieces, shortWays;
    for (const End end : bothEnds) {
        lengths[end] = overhangOf(member, end);
        if (lengths[end] == 0) continue;
        const bool isOnTop = member.BearingLocation[numberOf(end)] == mirevo::QW_Top;
        longPieces[end] = OverhangKind::longEndPieces;
        shortWays[end] = isOnTop ? OverhangKind::topChordAlone : OverhangKind::longEndPieces;
    }
    if (shortWays == ByEnd<OverhangKind>{}) return {};

    std::vector<ByEnd<OverhangKind>> others;
    const auto [left, right] = lengths.entries;
    if (left > 0 && right > 0 && left != right) {
        const End shorter = left < right ? End::left : End::right;
        others.emplace_back()[shorter] = shortWays[shorter];
    }
    others.push_back(shortWays);
    if (longPieces != shortWays) others.push_back(longPieces);
    return others;
}

}  // namespace trelvapi
