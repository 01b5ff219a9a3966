// How lengths are written for a designer. ParseLength reads them back.
#pragma once
#include <string>

namespace selvara {

std::string FormatLength(float feet);  // 12.5 is 12'- 6.0"

// The text is empty for a span or overhang that is not there.
std::string lengthOrNothing(float feet);

}  // namespace selvara
