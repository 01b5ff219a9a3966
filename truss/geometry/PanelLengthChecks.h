// Whether the panels of a layout are as long as the series and the clips allow. All set MeshFailed.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Before the pins are placed: the main panel, and with a template its panels and the end panels.
void CheckPanelLengthLimits(const MeshContext& context);

// The panels beside the bearing pins. It never clears MeshFailed. True when the first web at a pedestal clip
// has moved from its angle in `starterWebAngles`, which then holds the new one: the clip must be placed
// again.
bool CheckEndPanelLengths(const MeshContext& context, ByEnd<double>& starterWebAngles);

// Of the finished members, without the pieces beyond the end pins.
void CheckChordPanelLengths(const MeshContext& context);

// The longest of those in one chord; 0 when it has none.
double longestPanel(const TrussModel& model, Chord chord);

}  // namespace trelvapi
