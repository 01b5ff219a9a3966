// The search for a layout, and the design of the one that it keeps.
#pragma once
#include <optional>

#include "DesignContext.h"
#include "RunStop.h"

namespace trelvapi {

// Searches for the layout of a prepared run. It takes the last layout that passed, else the one that failed
// least, and says which in the comment of the design form. It answers a stop only when that layout cannot be
// meshed again.
std::optional<RunStop> RunAutomatedDesign(const DesignContext& context);

}  // namespace trelvapi
