// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textTopChord{50013};
constexpr TextId textBottomChord{50014};

}  // namespace trelvapi
