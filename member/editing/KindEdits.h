// The buttons of the Member page: floor or roof, and the kind of member.
#pragma once
#include "MemberKind.h"

namespace selvara {

// The member starts with the first entries of the kind's lists of products, and keeps its ratios of
// deflection. The user is asked before holes are erased, and nothing changes after Cancel.
void chooseKind(Editing member, Kind kind);

// The member takes the occupancy and the ratios that its use starts with. A floor has no slope, and a tapered
// or pitched truss becomes a parallel one.
void chooseFloor(Editing member);
void chooseRoof(Editing member);

}  // namespace selvara
