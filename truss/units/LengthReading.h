// From what was typed to inches.
#pragma once
#include <optional>
#include <string>

#include "platform/Value.h"

namespace trelvapi {

constexpr double sixteenthsPerInch = 16, millimetresPerInch = 25.4;
constexpr double millimetresPerMetre = 1000, millimetresPerKilometre = 1'000'000;

struct TypedLength {
    std::string text;       // in capitals, with marks for feet and inches, and a sum worked out
    bool negative = false;  // a sign stood before the whole text
};

// The typed text in the form that inchesOf() reads; nothing for a text that is no length.
std::optional<TypedLength> normalisedLength(platform::Text typed);

// The inches of a normalised text; nothing when it needs the source unit, and that has no meaning. Error 6 or
// 11 for numbers that are out of range.
std::optional<double> inchesOf(platform::Text text, int source);

// Reads "10 6 8" or 10'6 3/16". A number that stands alone is inches.
double FeetInchSixteenthsToInches(platform::Text text);

// Reads "10 6", in whole numbers. A number that stands alone and has no mark is inches.
double FeetInchesToInches(platform::Text text);

}  // namespace trelvapi
