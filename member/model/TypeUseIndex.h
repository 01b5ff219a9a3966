// The uses of a member.
#pragma once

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

constexpr bool isBeam(int use) {
    return use >= floorBeam;
}
constexpr bool isFloor(int use) {
    return use <= floorJoist || use == floorBeam;
}

// What decides the use of a member. Only floor joists are glued, and only roofs carry snow.
struct UseFacts {
    bool Floor = true, Beam = false, Glued = false, Snow = false;
};
constexpr TypeUseIndex typeUseOf(const UseFacts& facts) {
    if (facts.Floor) return facts.Beam ? floorBeam : facts.Glued ? gluedFloorJoist : floorJoist;
    if (facts.Beam) return facts.Snow ? snowRoofBeam : roofBeam;
    return facts.Snow ? snowRoofJoist : roofJoist;
}

}  // namespace selvara
