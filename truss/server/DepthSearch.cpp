#include "DepthSearch.h"

#include <algorithm>
#include <limits>
#include <set>

namespace trelvapi {
namespace {

// Panels of other lengths at the ends take off a fifth at most.
bool comesNear(const Candidate* depth) {
    constexpr double mostToTakeOff = 130;  // percent
    return depth->percent && *depth->percent <= mostToTakeOff;
}

// The one with the lowest ratio.
int mostPromising(const std::vector<Candidate*>& depths) {
    const auto best = std::ranges::min_element(depths, {}, [](const Candidate* depth) {
        return depth->percent.value_or(std::numeric_limits<double>::infinity());
    });
    return static_cast<int>(best - depths.begin());
}

}  // namespace

void searchDepths(std::vector<Candidate*> depths, const std::function<void(Candidate&)>& wholeSearch) {
    std::erase_if(depths, [](const Candidate* depth) { return depth->inputRefused || depth->needsHardware; });
    if (depths.empty()) return;
    std::ranges::stable_sort(depths, {}, [](const Candidate* depth) { return depth->item.LeftEndDepth; });

    std::set<const Candidate*> searched;
    const auto retry = [&](Candidate& depth) {
        if (searched.insert(&depth).second) wholeSearch(depth);
    };
    if (std::ranges::none_of(depths, &Candidate::works)) {
        for (Candidate* depth : depths) {
            if (!depth->percent) retry(*depth);
        }
    }

    const int count = static_cast<int>(depths.size());
    std::vector<int> working;
    for (int index = 0; index < count; ++index) {
        if (depths[index]->works) working.push_back(index);
    }
    if (working.empty() && std::ranges::any_of(depths, comesNear)) {
        for (Candidate* depth : depths) {
            if (comesNear(depth)) retry(*depth);
        }
        return;
    }
    const int first = working.empty() ? mostPromising(depths) : working.front();
    const int last = working.empty() ? first : working.back();
    for (int index = first; index <= last; ++index) {
        if (!depths[index]->works) retry(*depths[index]);
    }

    const auto goOnUntilOneFails = [&](int from, int step) {
        for (int index = from; index >= 0 && index < count; index += step) {
            retry(*depths[index]);
            if (!depths[index]->works) return;
        }
    };
    goOnUntilOneFails(first - 1, -1);
    goOnUntilOneFails(last + 1, 1);
}

}  // namespace trelvapi
