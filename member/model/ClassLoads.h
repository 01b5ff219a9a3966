// The application loads of a member that comes to another class: as a floor or a roof, or in the other
// country.
#pragma once
#include "clsInput.h"
#include "member/products/clsSystem.h"

namespace selvara {

// A member knows what it is in the other country, so who returns finds what he left. A load that was typed
// since the last change is the same there. Only one that equals its class's own, which may still be a typed
// one, gives way to that of the new class where this is larger. This brings what a member knows up to date.
void rememberLoads(clsInput& member, const clsSystem& system);
// Gives it the loads that it knows for the country of its class. This needs rememberLoads() before it.
void recallLoads(clsInput& member, const clsSystem& system);

// After a choice of the class, and after a save, its loads are those that were entered, whatever led to them.
void forgetFormerLoads(clsInput& member);

// Moves the member to the class of this building code's region, and answers whether it had to. Of mere values
// nobody knows what they were before.
bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode);
bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode);

}  // namespace selvara
