// The search for a layout, and the design of the one that it keeps.
#pragma once
#include <string>

#include "DesignContext.h"

namespace trelvapi {

// For a prepared run. It takes the last layout that passed, else the one that failed least, and says which in
// the comment of the design form. Answers a stop text only when that layout cannot be meshed again.
std::string RunAutomatedDesign(const DesignContext& context);

}  // namespace trelvapi
