// What two trusses must have in common to be matched.
#pragma once
#include <vector>

#include "Match.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The texts of the items that do not agree. When there are none, the trusses can be matched in that mode.
std::vector<TextId> CheckMatchable(MatchingMode mode, const MatchSnapshot& current,
                                   const MatchSnapshot& matchTo);

}  // namespace trelvapi
