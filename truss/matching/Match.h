// What a truss takes over from the one that it is matched to. It lasts for one design command. Inches and
// radians.
#pragma once
#include <optional>

#include "FixedLayoutState.h"
#include "truss/design/DesignContext.h"

namespace trelvapi {

// A truss as it is compared with another.
struct MatchSnapshot {
    TrussInput input;
    BySegment<double> TrussChordSlope;
    double CamberComputed = 0;
};

// The layout of the other truss. The points of each chord mark what is carried over.
struct MatchedLayout {
    ByChord<PanelPoints> MatchedPanels;
    FixedTable<int, 1, 4> BearingPins;  // as in FixedPanels
    int RidgePoint = 0;                 // among the top points; 0 without a ridge

    // The point after the first main panel, counted from that end. A chord without main panels has none.
    BySegment<std::optional<int>> MatchedRunBounds;
    BySegment<double> MatchedMainPanelLengths;  // along the chord
};

struct Match {
    MatchSnapshot CurrentSnapshot, MatchToSnapshot;
    SpanAndCamber matchTo;
    MatchedLayout layout;  // empty when only the camber is matched
};

}  // namespace trelvapi
