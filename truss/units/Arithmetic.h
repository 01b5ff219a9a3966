// The sums that may be typed in place of a length.
#pragma once
#include <optional>

#include "platform/Value.h"

namespace trelvapi {

// The value of decimal numbers joined by + - * / and parentheses, with blanks between them or none. Nothing
// for any other text, for parentheses nested beyond all need, and for a result that is no number.
std::optional<double> evaluate(platform::Text expression);

}  // namespace trelvapi
