// For tests: the I-joist of their floors, glued to the deck.
#pragma once
#include "FloorNames.h"

namespace selvara {

const FloorJoist gluedJoist = {.GluedFloor = true,
                               .MemberDepth = 11.875f,
                               .MOE = 1.9e6f,
                               .EIy = 3.5e8f,
                               .Ky = 5.5e6f,
                               .FThickness = 1.5f,
                               .FWidth = 2.5f,
                               .ISection = true,
                               .MemberWeight = 3,
                               .Plies = 1};

}  // namespace selvara
