// The building code with its edition and design method, and the load types with their durations.
#pragma once
#include <array>
#include <cstdint>

namespace selvara {

// The high word is the family (1 allowable stress, 2 limit states), the low word the code's edition.
enum DesignMethodCode : std::int32_t {
    IBC2009 = 0x10001,
    NBCAllowableStress = 0x10002,
    IBC2012 = 0x10004,
    IBC2015 = 0x10008,
    IBC2018 = 0x10010,
    IBC2021 = 0x10020,
    IBC2024 = 0x10040,
    NBC2010 = 0x20002,
    NBC2015 = 0x20003,
};

constexpr bool isLimitStates(std::int32_t designMethod) {
    return (designMethod & 0x20000) != 0;
}

constexpr bool isCanadian(std::int32_t designMethod) {
    return designMethod == NBCAllowableStress || isLimitStates(designMethod);
}

// The type of a load; it decides how long the load acts.
enum LoadDurationIndex : std::int16_t { Dead, Floor, Snow, Roof, Wind, Quake };
constexpr int loadTypeCount = 6;

// What a load combination stands for.
enum class CombinationKind {
    ofCode,
    concentratedLoad,  // the check for one that may stand anywhere
    asEntered,         // all loads without factors; no combination of the code
};

// Factors by load type.
using DurationFactors = std::array<float, loadTypeCount>;
constexpr DurationFactors allowableStressDurations = {90 / 100.0f,  1.0f,         115 / 100.0f,
                                                      125 / 100.0f, 160 / 100.0f, 160 / 100.0f};
constexpr DurationFactors limitStatesDurations = {65 / 100.0f, 1.0f, 1.0f, 1.0f, 115 / 100.0f, 115 / 100.0f};

}  // namespace selvara
