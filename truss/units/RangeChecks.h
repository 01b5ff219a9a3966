// Whether a typed value lies within its limits. Nothing is reported here: the caller shows the error.
#pragma once
#include <optional>
#include <string>

#include "Units.h"

namespace trelvapi {

// The two kinds of percentages differ in their error texts.
enum class ValueKind { length, force, areaLoad, slope, percent, percent2 };

struct ValueRule {
    ValueKind kind;
    TextId minimum, maximum;  // in base units; of a slope in degrees
    bool emptyAllowed = false;

    // These two are for a length. Without a mask it has three decimals; an empty one is the unit's usual
    // mask.
    bool detailed = false;
    std::optional<std::string> mask = {};
};

struct CheckedValue {
    std::optional<double> value;  // in base units; none for an empty text that is allowed
    std::string shown;            // what the box is to show from now on
    std::string error;

    bool valid() const { return error.empty(); }
};

// The whole number that the text is. A fraction is none.
std::optional<int> typedCount(platform::Text typed);

CheckedValue checkRange(const Units& units, platform::Text typed, const ValueRule& rule);

// Checks the value of a text box: its name leads the error, and the box shows "0" rather than nothing.
CheckedValue ValidateTextBoxValue(const Units& units, platform::Text typed, const ValueRule& rule,
                                  TextId name);

// Checks a force, line load or area load of the load window, or without a quantity a bare number. Beyond the
// fixed bounds the nearer bound is shown, with an error; of a quantity it is the value too.
CheckedValue ValidateLoadValue(const Units& units, platform::Text typed, std::optional<Quantity> quantity,
                               bool zeroAllowed);

}  // namespace trelvapi
