// The seven uses of a member, and how its record tells them apart.
#pragma once
#include <optional>

namespace selvara {

enum TypeUseIndex : int {
    gluedFloorJoist,
    floorJoist,
    roofJoist,
    snowRoofJoist,
    floorBeam,
    roofBeam,
    snowRoofBeam,
};

struct MemberUse {
    const char *MemType, *MemUse;
    std::optional<bool> Glued = {};  // none leaves it as it is
};

constexpr MemberUse memberUses[] = {
    {"Joist",  "Floor", true},
    {"Joist",        "Floor",         false},
    {"Joist",   "Roof" },
    {"Snow","Roof"     },
    {"Beam",   "Floor"    },
    {"Beam","Roof" },
    {"Beam",    "Snow"         },
};

}  // namespace selvara
