// The picture of the layout that another truss is matched to.
#pragma once
#include "FixedLayoutState.h"

namespace platform {
class Canvas;
}

namespace trelvapi {

struct TrussInput;
struct TrussModel;

struct LayoutComparison {
    MatchingMode mode = MatchingMode::independent;
    ByChord<PanelPoints> points;
    bool highlight = true;  // the panels that are carried over; the others are dotted

    // With an x above 0, a layout that is matched at its right end is moved to end there.
    double referenceX = 0, referenceY = 0;
};

// Draws the other layout over what the picture shows, on the scale of the model, and finishes the picture.
// Without a valid model nothing is drawn.
void DrawLayoutComparison(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                          const LayoutComparison& comparison);

}  // namespace trelvapi
