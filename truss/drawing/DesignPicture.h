// The picture of a layout that has been set up.
#pragma once
#include "platform/Canvas.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

struct DesignRun;

// Draws in red what is used beyond the run's limit: a member, or one of the marks at a pin. The square stands
// for the chord's section there and for the support, the cross for bending across the grain, and the circle,
// bold for a large pin, for the wood around it. Where the truss cannot be scaled the picture stays as it is.
void DrawDesignResult(platform::Canvas& picture, const TrussInput& input, const DesignRun& run);

}  // namespace trelvapi
