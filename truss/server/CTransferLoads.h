// The client's loads as the engine's. Each keeps its place, its size and its class, or the truss is refused.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/TrussLoadList.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

std::string primaryGroupComment(int number);  // "DEFAULT 1"

// The two loads that come with the member's use.
AreaLoads baseLoadsOf(const mirevo::Member& member);

// Takes over all other loads, in groups to be saved. The records must have their chords' ends. A point load
// that needs special hardware is reported, and is in its group all the same.
Table<TrussLoadGroup> TransferAPILoadsToLattica(const mirevo::Member& member, const mirevo::Product& product,
                                                Engine& engine);

}  // namespace trelvapi
