// A pin of the top chord that must lie at the ridge.
#pragma once
#include <optional>

#include "DesignContext.h"

namespace trelvapi {

struct PinClearance {
    int node = 0;
    double clearance = 0;  // inches that the pin must move to the right to come within FixedPinTol

    bool PinMatched() const { return node != 0 && clearance == 0; }
};

// The clearance of that node of a valid mesh, or else of the nearest pin between the supports.
PinClearance FixedPinClearance(const DesignContext& context, std::optional<int> node = {});

// The length that a free panel of the current template needs to bring the nearest pin to the ridge, found
// from the length that it has. There is none when no pin moves with that panel.
std::optional<double> lengthForFixedPin(const DesignContext& context, TemplatePanel panel);

}  // namespace trelvapi
