// The spacings on offer, in inches.
#pragma once

namespace selvara {

constexpr float joistSpacings[] = {12, 16, 19.2f, 24, 32, 48};
constexpr float beamSpacings[] = {12, 16, 24, 32, 48, 60, 72, 96, 120};

}  // namespace selvara
