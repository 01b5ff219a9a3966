// The building code, which all members of a file share.
#pragma once
#include <cstdint>

#include "Choices.h"
#include "Editing.h"

namespace selvara {

Choices buildingCodeChoices(Editing member);

// A code of the other country moves the member to the occupancy that corresponds to its own. The user is
// asked when the code lacks the member's product, and nothing changes after No.
void chooseBuildingCode(Editing member, std::int32_t code);

}  // namespace selvara
