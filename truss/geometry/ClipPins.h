// Where each style of clip puts its pins on a support. Inches and radians.
#pragma once
#include <optional>

#include "truss/records/ClipRecords.h"

namespace trelvapi {

// The support and the chord on it, seen as a left end.
struct ClipSeat {
    double width = 0;  // of the support
    double slope = 0;  // of the chord; positive where it rises into the span
    double skew = 0;   // of the support
    double halfChordWidth = 0;
    double chordLength = 0;  // from the support's inside face to the chord's end
    bool doublePin = false;
};

enum class ClipFault { pinsTooClose, tooNearChordEnd, supportTooNarrow };

struct ClipPins {
    double offset = 0;   // from the support's inside face, into the span
    double spacing = 0;  // of two pins, along the chord
    std::optional<ClipFault> fault = {};
};

// The pins of a clip whose pin stands beside the support.
ClipPins PlaceRotatedClip(const BearingClipRecord& clip, const ClipSeat& seat);

// Where a pin that stands over the support is tried first. Without room to the chord's end it goes on to the
// clip's preferred bearing, and then to its least.
enum class FirstPlace {
    centre,        // of the width as it is given
    skewedCentre,  // of the width along the truss, if the skewed chord end has room for that
    preferredBearing,
};
ClipPins PlaceCentredClip(const BearingClipRecord& clip, const ClipSeat& seat, FirstPlace first);

// The offset of a clip that turns with the first web, whose angle counts from the vertical.
double PedestalPinOffset(const BearingClipRecord& clip, double firstWebAngle);

double flushPinOffset(const ClipDesignRecord& clip, double skew);

// The offset as it is kept, to four decimals.
double roundedOffset(double inches);

// The wood that must lie beyond a pin may be short by this much.
constexpr double cutoffAllowance = 0.02;

}  // namespace trelvapi
