// How a design run stands: what stops it, and the limits that it judges by.
#pragma once
#include <optional>

#include "ControllingPart.h"

namespace trelvapi {

// The test for a support that the truss only ever pulls on is made once in a run.
struct ReactionTest {
    bool Made = false;
    bool NegativeReactionsFound = false;  // then no layout is designed

    bool operator==(const ReactionTest&) const = default;
};

struct RunControl {
    bool DesignStopFlag = false;     // the run ends at its next test
    int DesignErrorCount = 0;        // above 0 it ends as failed
    bool LoadPlacementStop = false;  // a load stands on a chord beyond its last pin
    ReactionTest ReactionFlags;

    double DesignCapacityLimit = 100;    // percent, for the checks and the search
    double OverloadCapacityLimit = 100;  // percent, for warnings, cautions and failure reasons

    bool FixedLayoutDesigned = false;  // the layout in hand is final: the user's, or the search's best
    std::optional<ControllingPart> controlling;  // beyond its limit, in the layout in hand

    bool operator==(const RunControl&) const = default;
};

}  // namespace trelvapi
