// The two ends of the client's truss: supports, cutoffs and bearing clips.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// How a truss carries an overhang: as a cantilever whose two chords have panels up to its tip; as one whose
// chords run on further past their last webs; or, over a support of the top chord, on that chord alone.
enum class OverhangKind { cantilever, longEndPieces, topChordAlone };

// Transfers the ends into records that have their project and series. Refuses a truss that no clip suits.
void transferEnds(const mirevo::Member& member, const mirevo::Product& product,
                  const ByEnd<OverhangKind>& overhangs, Engine& engine);

}  // namespace trelvapi
