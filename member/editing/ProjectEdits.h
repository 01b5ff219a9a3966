// What the Project page holds: the building code, which all members of a file share, and the texts that head
// a printed sheet.
#pragma once
#include <cstdint>

#include "Choices.h"
#include "Editing.h"

namespace selvara {

Choices buildingCodeChoices(Editing member);

// A code of the other country moves the member to the occupancy that corresponds to its own. The user is
// asked when the code lacks the member's product, and nothing changes after No.
void chooseBuildingCode(Editing member, std::int32_t code);

constexpr int longestDesigner = 64, longestLocation = 30, longestComments = 50;  // characters

// Each of these writes its own field and no other. Designer and location belong to the whole file, and the
// comments to the member.
void enterDesigner(Editing member, platform::Text typed);
void enterLocation(Editing member, platform::Text typed);
void enterComments(Editing member, platform::Text typed);

}  // namespace selvara
