// What a floor may be made of, by the codes that members store. Stiffnesses are for each inch of the floor's
// width, EA in pounds and EI in lb-in2, along the joists and across them. Where no value is known, 0 adds
// nothing.
#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "platform/Error.h"

namespace flooring {

struct SheathingType {
    std::int32_t Code;
    const char* Name;
    float Span;  // inches from joist to joist, by its rating for floors
    float Thickness;
    float EAAcross, EAAlong, EIAcross, EIAlong;                   // when it shares a load between joists
    float VibrationEAAlong, VibrationEIAcross, VibrationEIAlong;  // when the floor swings
};
constexpr SheathingType sheathingTypes[] = {
    {3, "20 oc (19/32\", 5/8\")", 20, 0.625f, 545000, 381000, 23090, 9280, 4500000 / 12.0f, 210000 / 12.0f,
     40500 / 12.0f},
    {4, "24 oc (23/32\", 3/4\")", 24, 0.75f, 654000, 457000, 39900, 16030, 4500000 / 12.0f, 300000 / 12.0f,
     80500 / 12.0f},
    {6, "32 oc (7/8\", 1\")", 32, 0.875f, 763000, 533000, 63360, 25460, 5850000 / 12.0f, 650000 / 12.0f,
     235000 / 12.0f},
    {7, "48 oc (1 1/8\")", 48, 1.125f, 981000, 685000, 134670, 54110, 7300000 / 12.0f, 1150000 / 12.0f,
     495000 / 12.0f},
};

struct ToppingType {
    std::int32_t Code;
    const char* Name;
    float Thickness;
    float EA, EI, VibrationEI;
};
constexpr ToppingType toppingTypes[] = {
    {0, "None", 0, 0, 0, 0},
    {1, "1 1/2\" Lightweight Concrete", 1.5f, 0, 0, 758700},
};

struct CeilingType {
    std::int32_t Code;
    const char* Name;
    float Thickness;
    float EAAlong, EIAlong, EIAcross;
};
constexpr CeilingType ceilingTypes[] = {
    {0, "None", 0, 0, 0, 0},
    {1, "1/2\" Gypsum", 0.5f, 108000, 2260, 2650},
    {2, "5/8\" Gypsum", 0.625f, 184000, 6000, 6700},
};

struct BridgingType {
    std::int32_t Code;
    const char* Name;  // empty when it is no longer offered
    float BlockingFactor;
    int Rows;
    float StrapDepth, StrapWidth;
};
constexpr BridgingType bridgingTypes[] = {
    // clang-format off
    {0, "None",            0,     0, 0, 0},
    {1, "1 Row Blocking",  1,     0, 0, 0},
    {2, "2 Rows Blocking", 1,     0, 0, 0},
    {3, "3 Rows Blocking", 1.61f, 0, 0, 0},
    {4, "",                0,     0, 0, 0},
    {5, "",                0,     0, 0, 0},
    // clang-format on
};

template <class Type, std::size_t count>
const Type& FloorType(const Type (&types)[count], std::int32_t code) {
    for (const Type& type : types)
        if (type.Code == code) return type;
    throw platform::Error(platform::errIndex, "The floor has a layer of an unknown kind.", "FloorType");
}

}  // namespace flooring
