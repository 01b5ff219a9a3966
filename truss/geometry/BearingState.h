// Where the bearing clips put their pins, and what they carry and allow. It lasts for one design run.
// Inches, pounds and degrees.
#pragma once
#include <optional>
#include <string>

#include "truss/records/Enums.h"

namespace trelvapi {

// The webs at the bearing pins. A single pin has only the inner one, which runs into the span.
enum class WebSlot { leftOuter = 1, leftInner = 2, rightInner = 3, rightOuter = 4 };

inline constexpr std::array allWebSlots{WebSlot::leftOuter, WebSlot::leftInner, WebSlot::rightInner,
                                        WebSlot::rightOuter};

template <class T>
using ByWebSlot = FixedTable<T, WebSlot::leftOuter, WebSlot::rightOuter>;

constexpr End endOf(WebSlot slot) {
    return slot <= WebSlot::leftInner ? End::left : End::right;
}
constexpr WebSlot innerSlot(End end) {
    return end == End::left ? WebSlot::leftInner : WebSlot::rightInner;
}
constexpr WebSlot outerSlot(End end) {
    return end == End::left ? WebSlot::leftOuter : WebSlot::rightOuter;
}

struct ReactionCapacity {
    double AtFullDuration = 0;  // at a load duration of 100 %, with the wet-use factor
    double Maximum = 0;         // however short the load lasts

    bool operator==(const ReactionCapacity&) const = default;
};

struct ClipCapacities {
    ReactionCapacity Downward;
    ReactionCapacity Uplift;

    bool operator==(const ClipCapacities&) const = default;
};

struct BearingState {
    // Every placement writes these values.
    ByEnd<double> BearingOffset;     // of the pin from the support's inside face, into the span
    ByEnd<double> DoublePinSpacing;  // along the chord; 0 with one pin
    ByEnd<double> BearingDepth;      // of the truss at the bearing pin
    ByEnd<double> BearingPinDepth;   // between the chords' pin lines there
    ByEnd<std::optional<double>> FixedStarterAngle;  // of a flush clip's web, from the top chord's normal
    bool BearingFailureFlag = false;
    std::string clipFault;  // what the user is told of a clip that does not fit

    // Only the first placements of a run write these values.
    std::optional<BySegment<double>> SavedCantileverLength;  // as entered: from the support
    int ClipPassCount = 0;
    ByWebSlot<double> StarterWebAngleLimit;  // the least angle from the vertical; 0 for any
    ByEnd<ClipCapacities> ClipCapacity;
    ByEnd<double> InboardClipCapacity;  // of the inner one of two pins: downward, at 100 %

    bool operator==(const BearingState&) const = default;
};

}  // namespace trelvapi
