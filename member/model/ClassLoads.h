// The application loads of a member that comes to another class: as a floor or a roof, or in the other
// country.
#pragma once
#include "clsInput.h"
#include "member/products/clsSystem.h"

namespace selvara {

// Gives a member the loads of its class and use. They follow from those that were entered last for a floor
// and for a roof, whatever way led here, so who returns finds what he left:
// - For the class that it was entered for, a load is as it was entered.
// - In the other country it is so, too. Only one that equals its class's own, which may still be a typed one,
//   gives way to that of the new class where this is larger.
// - For the other use a class brings its own loads, but no lower ones than those that were typed.
void recallLoads(clsInput& member, const clsSystem& system);

// Takes the loads that are no longer what recallLoads() makes of them as entered. After a choice of the
// class, and after a save, that holds for all.
void noteLoads(clsInput& member, const clsSystem& system, bool all = false);

// Moves the member to the class of this building code's region, and answers whether it had to. Of mere values
// nobody knows what they were before.
bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode);
bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode);

}  // namespace selvara
