/*
 * Hands out depths in batches, stage by stage, until no stage has any left. The caller searches
 * each batch and updates the candidates before asking again, and the next choice is made from
 * their new attempts. The search holds pointers only, so the candidates must outlive it. What was
 * handed out is remembered, so no depth comes twice.
 */
#include "DepthSearch.h"

#include <algorithm>
#include <iterator>

#include "truss/design/GivingUp.h"

namespace trelvapi {
namespace {

bool allOverloadTheirSupports(const std::vector<Candidate*>& depths) {
    // At least one depth must be designed, since the second condition alone would hold for none at
    // all and end the search before it began.
    return std::ranges::any_of(depths, &Candidate::isDesigned) &&
           std::ranges::all_of(depths, [](const Candidate* depth) {
               return !depth->isDesigned() || depth->overloadsSupports;
           });
}

// The panels of another depth may leave them shorter.
bool failsByChordEnds(const Attempt& attempt) {
    // Both are needed: the rest of the truss is within the limit, and the chord ends are what
    // makes it worse.
    return attempt.withoutChordEnds <= mostToTakeOff && attempt.withoutChordEnds < attempt.percent;
}

}  // namespace

DepthSearch::DepthSearch(std::vector<Candidate*> all) : depths(std::move(all)) {
    // Later stages walk by index, so the list must stay sorted and unchanged from here on.
    std::erase_if(depths, [](const Candidate* depth) { return depth->isHopeless; });
    std::ranges::stable_sort(depths, {}, [](const Candidate* depth) { return depth->item.LeftEndDepth; });
}

std::vector<Candidate*> DepthSearch::next() {
    std::vector<Candidate*> chosen;
    while (chosen.empty() && stage != Stage::end) chosen = ofStage();
    searched.insert(chosen.begin(), chosen.end());
    return chosen;
}

std::vector<Candidate*> DepthSearch::ofStage() {
    // Worked out anew on each call, as the last batch may have changed which depths work.
    const auto first = std::ranges::find_if(depths, &Candidate::works);
    const bool anyWorks = first != depths.end();
    const bool helpsNone = allOverloadTheirSupports(depths);
    std::vector<Candidate*> chosen;
    switch (stage) {
        case Stage::withoutLayout:
            if (!helpsNone) chosen = unsearched([](const Candidate& depth) { return !depth.isDesigned(); });
            // Where no depth has a layout, one shows whether the supports are overloaded.
            if (searched.empty() && chosen.size() == depths.size() && !chosen.empty()) chosen.resize(1);
            // The stage is left only when it yields nothing. With five depths and no layout, the
            // first call gives one and the next the other four, unless the first now shows
            // overloaded supports.
            if (chosen.empty()) stage = anyWorks ? Stage::between : Stage::near;
            break;
        case Stage::near:
            if (!helpsNone)
                chosen = unsearched(
                    [](const Candidate& depth) { return depth.isDesigned() && comesNear(depth.attempt); });
            stage = Stage::end;
            break;
        case Stage::between: {
            // Some depth works here, so base() is one past the last of them. If 2 and 5 of eight
            // work, 3 and 4 are chosen now, and the ways start at 1 downward and 6 upward.
            const auto last = std::ranges::find_if(depths.rbegin(), depths.rend(), &Candidate::works).base();
            ways = {{-1, static_cast<int>(first - depths.begin()) - 1},
                    {1, static_cast<int>(last - depths.begin())}};
            std::copy_if(first, last, std::back_inserter(chosen), [&](const Candidate* depth) {
                return !depth->works() && !searched.contains(depth);
            });
            stage = Stage::outward;
            break;
        }
        case Stage::outward:
            chosen = outward();
            if (chosen.empty()) stage = Stage::end;
            break;
        case Stage::end:
            break;
    }
    return chosen;
}

// One depth each way.
std::vector<Candidate*> DepthSearch::outward() {
    std::vector<Candidate*> chosen;
    for (Way& way : ways) {
        const auto isInside = [&] { return way.index >= 0 && way.index < std::ssize(depths); };
        // A depth offered by the last call is judged here: if it works or fails by its chord ends,
        // the way moves on; otherwise it closes for good.
        while (way.goesOn && isInside() && searched.contains(depths[way.index])) {
            way.goesOn = depths[way.index]->works() || failsByChordEnds(depths[way.index]->attempt);
            way.index += way.step;
        }
        if (way.goesOn && isInside()) chosen.push_back(depths[way.index]);
    }
    return chosen;
}

template <class Condition>
std::vector<Candidate*> DepthSearch::unsearched(Condition condition) const {
    std::vector<Candidate*> found;
    std::ranges::copy_if(depths, std::back_inserter(found), [&](const Candidate* depth) {
        return !searched.contains(depth) && condition(*depth);
    });
    return found;
}

}  // namespace trelvapi
