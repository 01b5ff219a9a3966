// Which keys a box for numbers takes. Each filter answers whether the key passes, and beeps when it does not.
// Letter case does not count.
#pragma once
#include "Services.h"

namespace trelvapi {

// Takes digits, the point, the inch mark, Backspace and the extra characters, less the refused ones.
bool NumericKeyFilter(const Services& services, char key, platform::Text extra = {},
                      platform::Text refused = {});

// This filter goes before the first one: it takes no second point or minus, and no comma behind a comma. A
// key that replaces the whole text passes.
bool SignKeyFilter(const Services& services, char key, platform::Text text, bool allSelected);

// This filter is for combo boxes, and answers the other way round: True when the key is refused, as the text
// is full. It beeps for a client too.
bool KeyLengthLimit(const Services& services, char key, platform::Text text, int maximum);

// Shortens a text that is too long even without its leading blanks: it loses them, and its end.
std::string LimitTextLength(platform::Text text, int maximum);

}  // namespace trelvapi
