// Which depths of one series and spacing deserve the whole layout search, after a quick one has tried them
// all.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "QWBeamLink/Output.h"

namespace trelvapi {

struct Candidate {
    mirevo::OptimizedItem item;
    bool works = false;
    std::optional<double> percent = {};  // its highest use; none when no truss was designed
    double costPerArea = 0;
    bool overloadsSupports = false;

    bool isHopeless = false;  // refused, in need of special hardware, or too shallow for its span
};

// `wholeSearch` updates one. It is asked for the gaps between those that work, and then outward each way
// until one fails. When none works, it is first asked for those without a layout, and then for all that come
// near. No layout helps one that is hopeless, and none of them while all that were designed overload their
// supports, as a reaction does not hang on the depth.
void searchDepths(std::vector<Candidate*> depths, const std::function<void(Candidate&)>& wholeSearch);

}  // namespace trelvapi
