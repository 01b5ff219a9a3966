// The texts that this folder uses.
#pragma once
#include "Enums.h"
#include "TextId.h"

namespace trelvapi {

// The list of overloaded members
constexpr ByEnd<TextId> textTopCutoffTooShort{TextId{1532}, TextId{1533}};
constexpr TextId textMoreOverloads{10512};
constexpr TextId textLayoutCannotBeBuilt{42001};
constexpr TextId textEndWebAngleFails{42002};
constexpr TextId textWebChordAngleFails{42003};
constexpr TextId textWebPairAngleFails{42004};
constexpr TextId textWebOrderFails{42005};
constexpr TextId textWebTooShort{42012};
constexpr TextId textLayoutsTried{42013};
constexpr TextId textControlling{42014};
constexpr TextId textAgainstClipLength{42015};

}  // namespace trelvapi
