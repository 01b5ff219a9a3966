// A load condition is one way of loading a member; its mask tells which.
#pragma once
#include <cstdint>

namespace selvara::loadMask {

// Bits 0 to 13 are the members that carry live load, bits 16 to 23 the number of a hole.
constexpr std::int32_t withDeadLoad = 0x4000;
constexpr std::int32_t holeNumber = 0x10000;
constexpr std::int32_t rightOfHole = 0x1000000;  // live load right of the hole, else left of it

constexpr std::int32_t memberWeight = 0xBFFF;
constexpr std::int32_t deadLoad = 0x7FFF;
constexpr std::int32_t simpleSpan = 0x5FFF;

// Live load in patterns; the "adjacent" ones load both sides of a joint and every second member beyond.
constexpr std::int32_t allSpans = 0x4FFF;
constexpr std::int32_t oddMembers = 0x5555;
constexpr std::int32_t evenMembers = 0x4AAA;
constexpr std::int32_t adjacentFirst = 0x4AAB;
constexpr std::int32_t adjacentSecond = 0x5556;
constexpr std::int32_t adjacentThird = 0x4AAD;
constexpr std::int32_t adjacentFourth = 0x555A;
constexpr std::int32_t adjacentFifth = 0x4AB5;
constexpr std::int32_t adjacentSixth = 0x556A;
constexpr int mostMembers = 12;  // that the patterns tell apart

// One concentrated check load near an end of a member, or in its middle; plus the member's bit.
constexpr std::int32_t checkLeftEnd = 0x6004000;
constexpr std::int32_t checkMiddle = 0xA004000;
constexpr std::int32_t checkRightEnd = 0xE004000;
constexpr int checkedMembers = 7;

constexpr std::int32_t member(int number) {
    return 1 << (number - 1);
}

// What a question is asked of, as bits.
enum Group : std::int32_t { patterns = 1, checkLoads = 2, holes = 4, single = 8 };

// The dead load condition counts as a pattern in the combination of dead load alone, element 1.
constexpr Group groupOf(std::int32_t mask, std::int32_t elementID) {
    switch (mask) {
        case deadLoad:
            return elementID == 1 ? patterns : single;
        case memberWeight:
        case simpleSpan:
            return single;
        case allSpans:
        case oddMembers:
        case evenMembers:
        case adjacentFirst:
        case adjacentSecond:
        case adjacentThird:
        case adjacentFourth:
        case adjacentFifth:
        case adjacentSixth:
            return patterns;
    }
    const bool check = mask >= (checkLeftEnd | member(1)) && mask <= (checkRightEnd | member(checkedMembers));
    return check ? checkLoads : holes;
}

}  // namespace selvara::loadMask
