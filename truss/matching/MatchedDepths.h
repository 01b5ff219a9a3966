// The shape that a tapered or pitched truss gets from the one whose end it takes. The general form follows.
#pragma once
#include "Match.h"

namespace trelvapi {

// Gives it the other's slopes and ridge, and its free end the depth that follows. False, and reported, when
// the ridge leaves no room for a panel on that side, or the new shape is one that could not have been
// entered.
bool MatchEndDepths(const DesignContext& context, const Match& match);

}  // namespace trelvapi
