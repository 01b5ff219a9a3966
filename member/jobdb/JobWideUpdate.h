// What a change to another building code does to a member.
#pragma once
#include "member/model/clsInput.h"
#include "member/products/clsSystem.h"

namespace selvara {

// Moves it to the application class of that code's region, and answers whether it had to. A load that still
// is the old class's own becomes that of the new one; the designer's stays. The duration is the new class's.
bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode);

}  // namespace selvara
