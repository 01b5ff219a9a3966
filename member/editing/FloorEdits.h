// How stiff a member has to be: its limits of deflection, and what a floor is made of.
#pragma once
#include "Choices.h"
#include "Editing.h"

namespace selvara {

// ---- Deflection: n of the limit span / n

enum class RatioLoad { live, total };

std::int16_t ratioOf(const MemberValues& record, RatioLoad load);
Choices ratioChoices(Editing member, RatioLoad load);
// A smaller ratio than `least`, or than the use allows, is raised.
void enterRatio(Editing member, RatioLoad load, platform::Text typed, int least = 0);
void useListedRatio(Editing member, RatioLoad load, int entry);  // the last one of a shorter list

// ---- The floor

enum class FloorPart { topping, sheathing, ceiling, blocking };  // in the order of floorMaterials

Choices materialChoices(Editing member, FloorPart part);
void chooseMaterial(Editing member, FloorPart part, int entry);
void proposeMissingMaterials(Editing member);  // the first of its list, for each one that a floor lacks

Choices attachmentChoices(const MemberValues& record);  // of the sheathing: glued, or only nailed
void chooseAttachment(Editing member, int entry);

void checkFloorRating(Editing member, bool checked);

}  // namespace selvara
