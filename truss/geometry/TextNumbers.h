// The texts that this folder uses.
#pragma once
#include "Enums.h"
#include "TextId.h"

namespace trelvapi {

constexpr TextId textNoBearingLocation{50505};
constexpr TextId textNoWebMaterial{50506};
constexpr ByEnd<TextId> textNoRoomForVerticalWeb{TextId{34551}, TextId{34552}};

}  // namespace trelvapi
