// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textUnitCostsMissing{99006};
constexpr TextId textPricingNotConnected{597};

}  // namespace trelvapi
