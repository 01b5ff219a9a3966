// The cost optimiser: which of a member's series, depths and spacings work, and which of those is cheapest.
#pragma once
#include <optional>
#include <vector>

#include "DesignPass.h"
#include "Helpers.h"

namespace trelvapi {

struct RankedTruss {
    mirevo::OptimizedItem item;
    std::optional<ByEnd<OverhangKind>> overhangs;  // as its whole search has carried them; none without one
};

struct Ranking {
    // The trusses that were designed and work, from 0 for the cheapest floor area to 1000 for the dearest.
    // When none works, the one that came nearest, whose design then gives the reasons.
    std::vector<RankedTruss> trusses;
    bool isComplete = true;  // else the time ran out, or the view wanted to stop
};

// Tries the candidates as the member's first product. Refuses a member with no depth within its limits.
Ranking rankCandidates(const Request& request, Helpers& helpers);

// The first product changes places with the one that has the item's series, as far as series and support
// widths go: so the member goes on offering what the client offered.
void makeFirstProduct(const mirevo::OptimizedItem& item, mirevo::Member& member);

}  // namespace trelvapi
