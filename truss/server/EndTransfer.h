// The two ends of the client's truss: supports, cutoffs and bearing clips.
#pragma once
#include "Engine.h"
#include "Member.h"

namespace trelvapi {

// How a truss that bears on its top chord carries an overhang: as a cantilever with webs of its own, or by
// the top chord alone, which a short one leaves no other choice.
enum class OverhangKind { cantilever, chordAlone };

// For records that have their project and series. Refuses a truss that no clip suits.
void transferEnds(const mirevo::Member& member, const mirevo::Product& product,
                  const ByEnd<OverhangKind>& overhangs, Engine& engine);

}  // namespace trelvapi
