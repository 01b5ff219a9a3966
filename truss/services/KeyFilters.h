// Which keys a box for numbers takes. Each filter answers whether the key passes, and beeps when it does not.
// Letter case does not count.
#pragma once
#include "Services.h"

namespace trelvapi {

// Digits, the point, the inch mark, Backspace and the extra characters, less the refused ones.
bool NumericKeyFilter(const Services& services, char key, platform::Text extra = {},
                      platform::Text refused = {});

// Those of a number, and the foot mark, the comma and the m of millimetres.
bool DimensionKeyFilter(const Services& services, char key, platform::Text extra = {});

}  // namespace trelvapi
