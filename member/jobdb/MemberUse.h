// How a member's record tells its use.
#pragma once
#include <optional>

#include "TypeUseIndex.h"

namespace selvara {

struct MemberUse {
    const char *MemType, *MemUse;
    std::optional<bool> Glued;  // none leaves it as it is
};

// By TypeUseIndex.
constexpr MemberUse memberUses[] = {
    {"Joist", "Floor", true },
    {"Joist", "Floor", false},
    {"Joist", "Roof",  {}   },
    {"Snow",  "Roof",  {}   },
    {"Beam",  "Floor", {}   },
    {"Beam",  "Roof",  {}   },
    {"Beam",  "Snow",  {}   },
};

}  // namespace selvara
