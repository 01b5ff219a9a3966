// The design of the layout that the user has fixed, in place of a search:
//
//     options.FixedLayoutRequested = true;
//     const std::optional<RunStop> stop = PrepareDesignRun(context, fixedLayoutDesign(context));
#pragma once
#include "FixedLayoutState.h"
#include "truss/design/AutomatedAnalysis.h"

namespace trelvapi {

enum class LayoutSource { dialog, stored };  // the Panels form, or the PanelLayout of the job's design

// Lets PrepareDesignRun and AutomatedAnalysis design the layout of the Panels form.
FixedLayoutDesign fixedLayoutDesign(const DesignContext& context);

// The functions below are for a run whose input and properties are read.

// Builds the layout and designs it, or reports why not. There is a design when the run isFinished.
void DesignWithFixedLayout(const DesignContext& context, FixedLayoutState& state, LayoutSource source);

// Only builds the model of the layout. After false there is none; see BuildFixedLayoutMesh for the reason.
bool TryFixedLayout(const DesignContext& context, FixedLayoutState& state, LayoutSource source);

// The message that the layout could not be built, with the FixedLayoutFailureText on a second line. It is
// still to be reported.
MessageText fixedLayoutFailure(const TextDatabase& texts, const FixedLayoutState& state);

// Designs the model that TryFixedLayout has built, and wraps it up.
void DesignFixedLayout(const DesignContext& context, FixedLayoutState& state);

// Gives the model that TryFixedLayout has built the camber (inches), and its points their SecondLength and
// DirectionCosine. Then its panels grow by `factor` times CamberRatio, and it is built again.
bool ApplyCamberToFixedLayout(const DesignContext& context, FixedLayoutState& state, double camber,
                              double factor);

}  // namespace trelvapi
