// What the truss engine chooses from where the designer leaves a value open: all that is on offer. Each list
// is empty when the value is given.
#pragma once
#include <string>
#include <vector>

#include "member/design/IDesign.h"

namespace selvara {

std::vector<std::string> openSeries(IDesign& design);
// A tapered or pitched truss has only the depths that stay within the range on offer.
std::vector<double> openDepths(IDesign& design, const clsGeometry& geometry);
std::vector<double> openSpacings(IDesign& design);

// The sizes of a list that a caller chose, with "|" between them; an entry like "(Select All)" is none.
std::vector<double> sizesIn(const std::string& list);

}  // namespace selvara
