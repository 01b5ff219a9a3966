// The two ends of the client's truss: supports, cutoffs and bearing clips.
#pragma once
#include "Engine.h"
#include "Member.h"

namespace trelvapi {

// For records that have their project and series. Refuses a truss that no clip suits.
void transferEnds(const mirevo::Member& member, const mirevo::Product& product, Engine& engine);

}  // namespace trelvapi
