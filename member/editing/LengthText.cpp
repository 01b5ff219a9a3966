#include "LengthText.h"

#include <cmath>

#include "Numbers.h"

namespace selvara {

std::string FormatLength(float feet) {
    constexpr float inchesPerFoot = 12;
    const float length = platform::roundEven(feet, 5);
    const float wholeFeet = std::floor(length);
    const float inches = (length - wholeFeet) * inchesPerFoot;
    return platform::plain(wholeFeet) + "'- " + platform::format(inches, "##0.0##") + '"';
}

std::string lengthOrNothing(float feet) {
    return feet == 0 ? "" : FormatLength(feet);
}

}  // namespace selvara
