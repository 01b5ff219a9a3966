// How long the rows of loads act. A member has snow or roof loads, never both.
#pragma once
#include <string>
#include <vector>

#include "Editing.h"

namespace selvara {

std::int16_t DurationIndex(platform::Text name);  // 0 for an unknown one
// The application load or the building code rules out either roof or snow, and the list is without it.
std::vector<std::string> DurationPickList(Editing member);
void keepDurationsOnOffer(Editing member);  // a row that has that one takes the other
// Changes the current load. Another one may be the current load afterwards.
void setDuration(Editing member, std::int16_t wanted);

}  // namespace selvara
