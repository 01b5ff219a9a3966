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

}  // namespace selvara
