/*
 * Picks one web towards each end, so that large pins stand outside the pair and standard pins
 * between. largePinCosts turns the trial ratios into a cost by web, once for each end, and
 * bestTransitionWebs tries the pairs against both tables and the standard pins in between. A pair
 * costs as much as its worst part, so costs are compared and not added.
 */
#include "TransitionSearch.h"

#include <algorithm>
#include <cmath>

namespace trelvapi {

namespace {

constexpr double passing = 1;  // the cost of every choice that passes
constexpr double forbidden = 1e6;
constexpr double ratioTolerance = 0.00005;

// Ratios up to 1.00005 all cost 1, so 0.6 is no better than 0.95 and the width decides between
// them; 1.2 costs 1.2.
double costOf(double ratio) {
    return ratio <= passing + ratioTolerance ? passing : ratio;
}

// What the large pins between a web and one end cost, if it is that end's transition web.
Table<double> largePinCosts(const PinZoneTrials& trials, End end) {
    const auto outerNode = [&](int web) { return trials.webNodes[web].at(end); };
    const int step = inward(end);
    const int outermost = trials.range[end];
    auto costs = Table<double>::withRows(trials.webNodes.size(), passing);

    const int endWeb = end == End::left ? 1 : trials.webNodes.last();
    for (int node = outerNode(endWeb); (outerNode(outermost) - node) * step >= 0; node += step) {
        costs[outermost] = std::max(costs[outermost], costOf(trials.largePinRatio[node]));
    }
    // A web takes over the cost of the one outside it, so costs never fall inwards: own costs of
    // 1, 1.2 and 1 become 1, 1.2 and 1.2. The break in bestTransitionWebs rests on this.
    for (int web = outermost + step; web != trials.range[other(end)]; web += step) {
        const double own =
            trials.isSpecialWeb[web] ? forbidden : costOf(trials.largePinRatio[outerNode(web)]);
        costs[web] = std::max(costs[web - step], own);
    }
    return costs;
}

}  // namespace

std::optional<ByEnd<int>> bestTransitionWebs(const PinZoneTrials& trials, bool mirroredOnly) {
    const auto [first, last] = trials.range.entries;
    if (first >= last) return std::nullopt;
    const Table<double> leftCosts = largePinCosts(trials, End::left);
    const Table<double> rightCosts = largePinCosts(trials, End::right);

    ByEnd<int> best;
    double bestCost = forbidden;
    const auto bestWidth = [&] { return best[End::right] - best[End::left]; };
    for (int left = first; left < last; ++left) {
        // From here on the left end costs too much, or as much with less width.
        if (leftCosts[left] > bestCost || (leftCosts[left] == bestCost && last - left <= bestWidth())) break;

        double between = passing;
        int node = trials.webNodes[left].end;
        for (int right = left + 1; right <= last; ++right) {
            // `node` and `between` carry over to the next right web, as a wider pair keeps the
            // nodes of the narrower.
            for (; node <= trials.webNodes[right].start; ++node) {
                between = std::max(between, costOf(trials.standardPinRatio[node]));
            }
            // Of 10 webs, 3 and 8 are mirrored, as they add up to 11.
            if (mirroredOnly && left + right != trials.webNodes.size() + 1) continue;

            const double cost = std::max({leftCosts[left], between, rightCosts[right]});
            if (cost >= forbidden || cost > bestCost || (cost == bestCost && right - left <= bestWidth()))
                continue;
            best = {left, right};
            bestCost = cost;
        }
    }
    if (bestWidth() < 2) return std::nullopt;
    return best;
}

}  // namespace trelvapi
