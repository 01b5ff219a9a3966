// The materials of a floor: how each one is chosen, from which list, and where the record holds it.
#pragma once
#include "clsInputData.h"

namespace selvara {

struct FloorMaterial {
    void (clsInputData::*Choose)(std::int16_t, std::string);
    PerformanceListCode Choices;
    std::int32_t MemberValues::*Code;
};
inline constexpr FloorMaterial floorMaterials[] = {
    {&clsInputData::Topping, toppingChoices, &MemberValues::Topping},
    {&clsInputData::Sheathing, sheathingChoices, &MemberValues::Sheathing},
    {&clsInputData::Ceiling, ceilingChoices, &MemberValues::Ceiling},
    {&clsInputData::Bridging, bridgingChoices, &MemberValues::Bridging},
};

}  // namespace selvara
