// Which depths of one series and spacing deserve the whole layout search, after a quick one has tried them
// all.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "EndTransfer.h"
#include "QWBeamLink/Output.h"
#include "truss/design/Attempt.h"

namespace trelvapi {

struct Candidate {
    mirevo::OptimizedItem item;
    Attempt attempt = {};
    double costPerArea = 0;
    std::optional<ByEnd<OverhangKind>> overhangs = {};  // as the whole search has carried them
    bool overloadsSupports = false;

    bool isHopeless = false;  // refused, in need of special hardware, or too shallow for its span

    bool works() const { return attempt.reached == Reached::works; }
    bool isDesigned() const { return attempt.reached != Reached::noTruss; }
};

// `wholeSearch` updates one depth. It is asked for the depths between those that work, and then outward each
// way until one fails. When none works, it is first asked for those without a layout, and then for all that
// come near. No layout helps a hopeless depth, and none helps any depth while all that were designed overload
// their supports, as a reaction does not hang on the depth.
void searchDepths(std::vector<Candidate*> depths, const std::function<void(Candidate&)>& wholeSearch);

}  // namespace trelvapi
