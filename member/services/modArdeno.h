// Shared routines for texts and typed lengths.
#pragma once
#include <cstdint>
#include <string>

#include "StringTable.h"
#include "platform/Value.h"

namespace selvara {

// Writes today's brand names for the older ones in texts of the truss engine.
std::string RewriteBrandNames(platform::Text text);

// Reads a length typed in feet and inches (7'-3", 12 6, 6") and returns feet; 0 when it is none. Only the
// first two numbers count: a fraction of an inch is dropped.
float ParseLength(platform::Text text);

// How lengths are written for a designer. ParseLength reads them back.
std::string FormatLength(float feet);     // 12.5 is 12'- 6.0"
std::string lengthOrNothing(float feet);  // empty for a span or overhang that is not there

// "Floor" for 1, "Snow" for 2 and so on (LoadDurationIndex); "Dead" for any other number.
std::string LoadTypeName(int loadType);

// The text of that number, with the texts that it refers to ("</20035>") in their places. Empty for 0 and
// when one of them is missing.
std::string ExpandResourceText(const StringTable& texts, std::int32_t number);

double Log10(double value);  // 0 for 0 and below

}  // namespace selvara
