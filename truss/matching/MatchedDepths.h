// The shape that a tapered or pitched truss gets from the one whose end it takes. The general form follows.
#pragma once
#include "Match.h"

namespace trelvapi {

// Gives it the other's slopes and ridge, and its free end the depth that follows. False, reported, and the
// run is stopped, when the ridge leaves no room for a panel on that side.
bool MatchEndDepths(const DesignContext& context, const Match& match);

// The ridge of a truss that is matched at its right end has moved with that end: the entry follows.
void UpdateMatchedRidgeLocation(const DesignContext& context);

}  // namespace trelvapi
