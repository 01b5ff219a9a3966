// The texts that this folder uses.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textChordMaterialsIncomplete{615};
constexpr TextId textEndSplit{40703};
constexpr TextId textNoWebMaterial{50510};

// "Top chord left end" and so on
constexpr ByChord<ByEnd<TextId>> textChordEnds{ByEnd<TextId>{TextId{50015}, TextId{50016}},
                                               ByEnd<TextId>{TextId{50017}, TextId{50018}}};

}  // namespace trelvapi
