// The two ends of the client's truss: supports, cutoffs and bearing clips.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// How a truss carries an overhang: as a cantilever whose two chords have panels of their own or, which a
// short one leaves no other choice, on its top chord. That runs on past its support alone or, over a support
// of the bottom chord, onto the webs that lean outward from there; the bottom chord then ends in a stub.
enum class OverhangKind { cantilever, onTopChord };

// For records that have their project and series. Refuses a truss that no clip suits.
void transferEnds(const mirevo::Member& member, const mirevo::Product& product,
                  const ByEnd<OverhangKind>& overhangs, Engine& engine);

}  // namespace trelvapi
