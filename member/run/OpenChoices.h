// What the truss engine chooses from where the designer leaves a value open: all that is on offer, joined by
// "|". Each list is empty when the value is given.
#pragma once
#include <string>

#include "member/design/IDesign.h"

namespace selvara {

std::string openSeries(IDesign& design);
// A tapered or pitched truss has only the depths that stay within the range on offer.
std::string openDepths(IDesign& design, const clsGeometry& geometry);
std::string openSpacings(IDesign& design);

}  // namespace selvara
