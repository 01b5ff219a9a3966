// How long the rows of loads act. A member has snow or roof loads, never both.
#pragma once
#include <string>
#include <vector>

#include "Editing.h"

namespace selvara {

std::int16_t DurationIndex(platform::Text name);  // 0 for an unknown one
// Without the one of the two that the application load or the building code rules out.
std::vector<std::string> DurationPickList(Editing member);
void keepDurationsOnOffer(Editing member);  // a row that has that one takes the other
// Of the current load, which another one may be afterwards.
void setDuration(Editing member, std::int16_t wanted);

}  // namespace selvara
