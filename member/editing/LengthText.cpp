/*
 * Writes a length in feet as whole feet and decimal inches.
 */
#include "LengthText.h"

#include <cmath>

#include "platform/Numbers.h"

namespace selvara {

std::string FormatLength(float feet) {
    constexpr float inchesPerFoot = 12;
    constexpr int shownDecimals = 3;
    const float length = platform::roundEven(feet, 5);
    // Rounds down for negative lengths too: -0.5 becomes -1 foot and 6 inches.
    float wholeFeet = std::floor(length);
    float inches = (length - wholeFeet) * inchesPerFoot;
    // For 1.99999 the inches are about 11.9999 and would show as 12, so they are carried into the
    // feet.
    if (platform::roundEven(inches, shownDecimals) == inchesPerFoot) {
        ++wholeFeet;
        inches = 0;
    }
    return platform::plain(wholeFeet) + "'- " + platform::format(inches, "##0.0##") + '"';
}

std::string lengthOrNothing(float feet) {
    return feet == 0 ? "" : FormatLength(feet);
}

}  // namespace selvara
