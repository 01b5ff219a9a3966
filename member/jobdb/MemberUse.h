// How a member's record tells its use.
#pragma once
#include <optional>

#include "member/model/TypeUseIndex.h"
#include "member/model/clsInput.h"

namespace selvara {

struct MemberUse {
    const char *MemType, *MemUse;
    std::optional<bool> Glued;  // none leaves it as it is
};

// The uses stand in the order of TypeUseIndex.
constexpr MemberUse memberUses[] = {
    // clang-format off
    {"Joist", "Floor", true },
    {"Joist", "Floor", false},
    {"Joist", "Roof",  {}   },
    {"Snow",  "Roof",  {}   },
    {"Beam",  "Floor", {}   },
    {"Beam",  "Roof",  {}   },
    {"Beam",  "Snow",  {}   },
    // clang-format on
};

bool isBeamProduct(const MemberValues& member);  // neither an I-joist nor an open-web truss

// The use of a member that has only one of the short words above is the one that fits its product.
std::optional<TypeUseIndex> useOfShortWord(const MemberValues& member);

}  // namespace selvara
