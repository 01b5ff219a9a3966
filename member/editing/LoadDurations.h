// How long the rows of loads act. What is on offer follows from the member, and no row follows by itself.
#pragma once
#include <string>
#include <vector>

#include "Editing.h"

namespace selvara {

std::int16_t DurationIndex(platform::Text name);  // 0 for an unknown one
std::vector<std::string> DurationPickList(Editing member);

// These are for what a designer chooses and sees: a duration for the current load, which the other snow and
// roof loads follow, and an occupancy, whose duration they take. The user is told when their values then
// count at another level.
void chooseDuration(Editing member, std::int16_t wanted);
void followOccupancy(Editing member);

// Under limit states, which have no roof load to offer, roof loads become snow loads. Both act alike there.
void keepDurationsOnOffer(Editing member);

}  // namespace selvara
