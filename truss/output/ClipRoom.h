// How far a user's layout may miss a support before its bearing clip no longer rests there.
#pragma once
#include "truss/geometry/BearingState.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

// The room at one end, in inches. Within it the clip keeps the length of bearing that its rating counts on.
struct ClipRoom {
    double intoSpan = 0;  // for the whole truss to move
    double outward = 0;
    double longerEnd = 0;  // for the chord beyond the pin, when the truss is laid by the chord's end
    double shorterEnd = 0;
};

ClipRoom clipRoom(const TrussInput& input, const BearingState& bearings, End end);

}  // namespace trelvapi
