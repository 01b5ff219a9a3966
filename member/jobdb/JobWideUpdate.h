// What a change to another building code does to a member.
#pragma once
#include "member/model/clsInput.h"
#include "member/products/clsSystem.h"

namespace selvara {

// Moves it to the application class of that code's region, and answers whether it had to. A load that still
// is the old class's own becomes that of the new one; the designer's stays. The duration is the new class's.
// A designer's load may equal that of the class in the other country: on the way back, a load that is the
// same as before stays, too.
bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode,
               const MemberValues* before = nullptr);
// A member that is being edited remembers how it was.
bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode);

}  // namespace selvara
