// How long the rows of loads act. What is on offer follows from the member, and no row follows by itself.
#pragma once
#include <string>
#include <vector>

#include "Editing.h"

namespace selvara {

std::int16_t DurationIndex(platform::Text name);  // 0 for an unknown one
std::vector<std::string> DurationPickList(Editing member);

// These are for what a designer chooses and sees: a duration for the current load, which the other snow and
// roof loads follow, and an occupancy, whose duration they take. The user is told of those that change.
void chooseDuration(Editing member, std::int16_t wanted);
void followOccupancy(Editing member);
// Other loads stay what they are, as a floor may carry a roof. The user is told of those that are still of
// the type that the application's load had.
void tellFormerType(Editing member, std::int16_t former);

}  // namespace selvara
