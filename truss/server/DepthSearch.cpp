#include "DepthSearch.h"

#include <algorithm>
#include <set>

#include "truss/design/GivingUp.h"

namespace trelvapi {
namespace {

bool allOverloadTheirSupports(const std::vector<Candidate*>& depths) {
    return std::ranges::any_of(depths, &Candidate::isDesigned) &&
           std::ranges::all_of(depths, [](const Candidate* depth) {
               return !depth->isDesigned() || depth->overloadsSupports;
           });
}

}  // namespace

void searchDepths(std::vector<Candidate*> depths, const std::function<void(Candidate&)>& wholeSearch) {
    std::erase_if(depths, [](const Candidate* depth) { return depth->isHopeless; });
    std::ranges::stable_sort(depths, {}, [](const Candidate* depth) { return depth->item.LeftEndDepth; });

    std::set<const Candidate*> searched;
    const auto retry = [&](Candidate& depth) {
        if (!allOverloadTheirSupports(depths) && searched.insert(&depth).second) wholeSearch(depth);
    };
    if (std::ranges::none_of(depths, &Candidate::works)) {
        for (Candidate* depth : depths) {
            if (!depth->isDesigned()) retry(*depth);
        }
    }

    const int count = static_cast<int>(depths.size());
    std::vector<int> working;
    for (int index = 0; index < count; ++index) {
        if (depths[index]->works()) working.push_back(index);
    }
    if (working.empty()) {
        for (Candidate* depth : depths) {
            if (depth->isDesigned() && comesNear(depth->attempt.percent)) retry(*depth);
        }
        return;
    }
    for (int index = working.front(); index <= working.back(); ++index) {
        if (!depths[index]->works()) retry(*depths[index]);
    }

    const auto goOnUntilOneFails = [&](int from, int step) {
        for (int index = from; index >= 0 && index < count; index += step) {
            retry(*depths[index]);
            if (!depths[index]->works()) return;
        }
    };
    goOnUntilOneFails(working.front() - 1, -1);
    goOnUntilOneFails(working.back() + 1, 1);
}

}  // namespace trelvapi
