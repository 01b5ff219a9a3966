/*
 * Designs the same member in one DesignPass after another, each with another pair of ways to carry
 * its overhangs, and keeps the result that got furthest. design and trial give carryOverhangs the
 * step to run on each pass; the pairs come from otherOverhangs, less those that canBeCarried rules
 * out. pass and messages are shared by all tries, so after a search they belong to the last one,
 * which need not be the best. context and inputWasRefused read pass, so a design or trial has to
 * come first.
 */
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
    // The last try was not the best. Its messages go and the best pair is designed once more, so
    // that pass, messages and verdict belong together again.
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

ByEnd<OverhangKind> ProductDesign::findOverhangs() {
    // Run only for its effect on overhangsOfBest. Without an overhang each end has a single way,
    // the list is empty and the pair stays as it was.
    if (!otherOverhangs().empty()) trial(LayoutSearch::all);
    return overhangsOfBest;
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
    if (first.reached == Reached::isTooWeak && !comesNear(first)) return best;
    for (const ByEnd<OverhangKind>& overhangs : otherOverhangs()) {
        if (!canBeCarried(overhangs)) continue;
        takeBack(messages, earlierMessages);
        Carried other = tryOut(overhangs);
        // Only a strictly better try replaces the best, and it brings its own isLast, which is
        // true by default. A tie keeps the earlier pair and clears isLast, which tells design to
        // run that pair again.
        best.isLast = other.attempt().reached > best.attempt().reached;
        if (best.isLast) best = std::move(other);
        if (best.attempt().reached == Reached::works) break;
    }
    return best;
}

bool ProductDesign::canBeCarried(const ByEnd<OverhangKind>& overhangs) const {
    // The context of the latest pass, read before the next try replaces it.
    const DesignContext& context = pass->context();
    return std::ranges::all_of(bothEnds, [&](End end) {
        return overhangs[end] != OverhangKind::topChordAlone || !context.job.input[end].IsTopChordBearing ||
               canOverhangAlone(context.job, context.run.properties, end);
    });
}

// All other pairs of ways. The usual ones of short overhangs come first: of two overhangs the longer one may
// still have room for its webs, else both are carried alike.
std::vector<ByEnd<OverhangKind>> ProductDesign::otherOverhangs() const {
    using enum OverhangKind;
    const mirevo::Member& member = request.member;
    ByEnd<std::vector<OverhangKind>> ways;
    for (const End end : bothEnds) {
        ways[end] = {cantilever};
        if (overhangOf(member, end) == 0) continue;
        if (member.BearingLocation[numberOf(end)] == mirevo::QW_Top) ways[end].push_back(topChordAlone);
        ways[end].push_back(longEndPieces);
    }

    std::vector<ByEnd<OverhangKind>> others;
    // Takes places in the two lists of ways. A place past the end means the last way, so an end
    // without an overhang stays a cantilever. The default pair is left out because carryOverhangs
    // has tried it already.
    const auto add = [&](std::size_t left, std::size_t right) {
        const auto wayAt = [&](End end, std::size_t place) {
            return ways[end][std::min(place, ways[end].size() - 1)];
        };
        const ByEnd<OverhangKind> pair{wayAt(End::left, left), wayAt(End::right, right)};
        if (pair != ByEnd<OverhangKind>{} && std::ranges::count(others, pair) == 0) others.push_back(pair);
    };
    const double left = overhangOf(member, End::left), right = overhangOf(member, End::right);
    // With top bearing and overhangs of 12 and 48 in, the first pair is topChordAlone at the left
    // and a cantilever at the right. Then come topChordAlone twice and longEndPieces twice, and
    // the loops add the other five: 3 * 3 - 1 = 8 pairs.
    if (left != right) left < right ? add(1, 0) : add(0, 1);
    for (const std::size_t place : {1, 2}) add(place, place);
    for (std::size_t ofLeft = 0; ofLeft < ways[End::left].size(); ++ofLeft) {
        for (std::size_t ofRight = 0; ofRight < ways[End::right].size(); ++ofRight) add(ofLeft, ofRight);
    }
    return others;
}

}  // namespace trelvapi
