// Whether a layout that has been set up is overloaded in a way that other end panels cannot mend. Both
// answer false with their accelerator off.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// Whether three panels in a row are overloaded, or a large share of all panels or pins. Short trusses never
// count.
bool CheckOverloadPercent(const DesignContext& context);

// Whether two neighbours in the middle of the top chord are overloaded under loads that stand between its
// pins.
bool hasCombinedBendingOverload(const DesignContext& context);

}  // namespace trelvapi
