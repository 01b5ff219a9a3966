/*
 * Lists the load conditions that a beam is solved under, and makes the loads of the concentrated
 * load check. Self-weight and dead load come first; after them each live pattern and each hole
 * condition is repeated for every duration. For the check, conditions that each name a single
 * place take over from the patterns, and checkLoads puts its forces at those same places, so the
 * two have to change together.
 */
#include "LoadConditions.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace selvara {

namespace {

// A live load pattern and the fewest members that it is used for. Three members take the first
// five rows of the table, a single one only allSpans.
struct Pattern {
    std::int32_t Mask;
    std::size_t LeastMembers;
};
constexpr Pattern patterns[] = {
    // clang-format off
    {loadMask::allSpans,       1},
    {loadMask::oddMembers,     2},
    {loadMask::evenMembers,    2},
    {loadMask::adjacentFirst,  3},
    {loadMask::adjacentSecond, 3},
    {loadMask::adjacentThird,  4},
    {loadMask::adjacentFourth, 5},
    {loadMask::adjacentFifth,  6},
    {loadMask::adjacentSixth,  7},
    // clang-format on
};

// With both bounds at one place, LineLoad::cut keeps a point load that stands there, within
// samePosition, and drops every distributed load.
LoadCondition checkCondition(std::int32_t mask, double place) {
    return {.Mask = mask, .From = place, .To = place};
}

// Members beyond checkedMembers get no conditions of their own here.
void addCheckConditions(const BeamTables& beam, std::vector<LoadCondition>& conditions) {
    const int members = std::min(static_cast<int>(beam.Members.size()), loadMask::checkedMembers);
    for (int number = 1; number <= members; ++number) {
        const AnalysisMember& member = beam.Members[number - 1];
        const double end = member.Start + member.Length;
        const std::int32_t bit = loadMask::member(number);
        conditions.push_back(checkCondition(loadMask::checkLeftEnd | bit, member.Start + checkLoadFromEnd));
        conditions.push_back(checkCondition(loadMask::checkMiddle | bit, (member.Start + end) / 2));
        conditions.push_back(checkCondition(loadMask::checkRightEnd | bit, end - checkLoadFromEnd));
    }
}

// The other members whose live load adds to the shear at a hole: beyond the part of its member that is left
// unloaded the next one and every second one, and beyond the loaded part those between.
std::int32_t membersBeside(int member, int count, bool loadRightOfHole) {
    // For member 3 of 6 with the load left of the hole these are 4 and 6 on the unloaded side and
    // 1 on the other; with the load right of it, 2 and 5.
    std::int32_t bits = 0;
    for (int other = 1; other <= count; ++other) {
        // The remainder is -1 for an odd distance to the left, so it is compared with 0 and not
        // with 1.
        const bool odd = (other - member) % 2 != 0, isRight = other > member;
        if (other != member && odd == (isRight != loadRightOfHole)) bits |= loadMask::member(other);
    }
    return bits;
}

// Where the live load left of a hole ends, and where that right of it begins. A load over the hole counts on
// both sides, but not beside one that lifts: of these two each has its own side of any place. That strains
// the web most where a load begins or ends, dead load as well; and just beside a post that lifts, as another
// one may press at its place.
std::set<std::pair<double, double>> cutsAt(const HoleRecord& hole, const std::vector<LoadRecord>& loads) {
    // Each pair holds the end of the left load, then the start of the right one. Right edge before
    // left edge makes both cover the hole.
    std::set<std::pair<double, double>> cuts = {{hole.RightEdge, hole.LeftEdge}};
    if (std::ranges::find(loads, liftingPart, &LoadRecord::Category) == loads.end()) return cuts;
    for (const LoadRecord& load : loads) {
        for (const double end : {load.StartPosition, load.EndPosition}) {
            // A load that ends outside the hole is cut at the nearer edge: for a hole from 40 to
            // 52, an end at 100 gives 52. The set drops the repeats that this brings, and those of
            // a "beside" of 0.
            const double place = std::clamp(end, hole.LeftEdge, hole.RightEdge);
            const double beside = load.IsPointLoad && load.Category == liftingPart ? nearPosition : 0;
            cuts.emplace(place - beside, place - beside);
            cuts.emplace(place + beside, place + beside);
        }
    }
    return cuts;
}

void addHoleConditions(const BeamTables& beam, bool checkLoads, std::vector<LoadCondition>& conditions) {
    std::int32_t mask = loadMask::withDeadLoad;
    for (const HoleRecord& hole : beam.Holes) {
        // The mask counts the holes in steps of holeNumber, so this has to run once for each hole,
        // in the order of the table.
        mask += loadMask::holeNumber;
        const int member = beam.memberNumber(1, hole.Location),
                  members = static_cast<int>(beam.Members.size());
        const std::int32_t left = mask | loadMask::member(member);
        const std::int32_t right = left | loadMask::rightOfHole;
        if (checkLoads) {
            conditions.push_back(checkCondition(left, hole.LeftEdge));
            conditions.push_back(checkCondition(right, hole.RightEdge));
        } else {
            for (const auto& [to, from] : cutsAt(hole, beam.Loads)) {
                conditions.push_back(
                    {.Mask = left, .To = to, .WholeMembers = membersBeside(member, members, false)});
                conditions.push_back(
                    {.Mask = right, .From = from, .WholeMembers = membersBeside(member, members, true)});
            }
        }
    }
}

}  // namespace

// Gives one entry for each live load type, in rising order of ID. Where loads of a type differ in
// their factor, the first one's stays.
std::vector<LoadDuration> liveDurations(const std::vector<LoadRecord>& loads) {
    std::vector<LoadDuration> durations;
    for (const LoadRecord& load : loads) {
        if (!isLive(load.Category)) continue;
        const auto place =
            std::lower_bound(durations.begin(), durations.end(), load.DurationIndex,
                             [](const LoadDuration& each, int index) { return each.ID < index; });
        if (place == durations.end() || place->ID != load.DurationIndex)
            durations.insert(place, {load.DurationFactor, load.DurationIndex});
    }
    // Without live loads one empty entry remains; with no entry at all, loadConditions would leave
    // out all its live conditions.
    if (durations.empty()) durations.emplace_back();
    return durations;
}

// Durations change fastest: three members without holes under two durations give 2 + 5 * 2 = 12
// conditions.
std::vector<LoadCondition> loadConditions(const BeamTables& beam, const std::vector<LoadDuration>& durations,
                                          bool checkLoads) {
    std::vector<LoadCondition> live;
    if (checkLoads) {
        addCheckConditions(beam, live);
    } else {
        for (const Pattern& pattern : patterns)
            if (beam.Members.size() >= pattern.LeastMembers) live.push_back({.Mask = pattern.Mask});
    }
    addHoleConditions(beam, checkLoads, live);

    std::vector<LoadCondition> conditions = {{.Mask = loadMask::memberWeight, .Category = selfWeight},
                                             {.Mask = loadMask::deadLoad, .Category = deadPart}};
    conditions.reserve(2 + live.size() * durations.size());
    // The pattern itself is overwritten for each duration, and a copy of it goes into the list.
    for (LoadCondition& condition : live) {
        for (const LoadDuration& duration : durations) {
            condition.DurationIndex = static_cast<std::int16_t>(duration.ID);
            condition.DurationFactor = duration.Factor;
            conditions.push_back(condition);
        }
    }
    return conditions;
}

// Takes the force as a positive number and stores it as negative, which is downward. A force of 0
// gives an empty list.
std::vector<LoadRecord> checkLoads(const BeamTables& beam, double force) {
    std::vector<LoadRecord> loads;
    const auto add = [&](double place) {
        // A place may come up twice, as when a hole's edge is at midspan; a second load there
        // would double the force.
        const auto stands = [&](const LoadRecord& load) {
            return std::abs(load.StartPosition - place) < samePosition;
        };
        if (force == 0 || std::any_of(loads.begin(), loads.end(), stands)) return;
        LoadRecord load{{true, place, place, -force, 0}};
        load.Category = livePart;
        // All these loads share one type and factor, so liveDurations finds a single duration for
        // them.
        load.DurationIndex = Floor;
        load.DurationFactor = 1;
        loads.push_back(load);
    };
    for (const AnalysisMember& member : beam.Members) {
        const double end = member.Start + member.Length;
        add((member.Start + end) / 2);
        // In so short a member the places near the ends would meet at the middle or pass each
        // other, so the middle one stands alone.
        if (member.Length <= 2 * checkLoadFromEnd) continue;
        add(member.Start + checkLoadFromEnd);
        add(end - checkLoadFromEnd);
    }
    for (const HoleRecord& hole : beam.Holes) {
        add(hole.LeftEdge);
        add(hole.RightEdge);
    }
    return loads;
}

}  // namespace selvara
