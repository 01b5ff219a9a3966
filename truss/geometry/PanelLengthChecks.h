// Whether the panels of a layout are as long as the series and the clips allow.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Checks lengths before the pins are placed: the main panel, and with a template its panels and the end
// panels.
std::optional<MeshObstacle> CheckPanelLengthLimits(const MeshRecords& mesh, const PanelSizeLimits& sizes);

// Checks the panels beside the bearing pins.
std::optional<MeshObstacle> CheckEndPanelLengths(const TrussModel& model, const TrussInput& input,
                                                 const ChordGeometry& chords);

// Whether the first web at a pedestal clip has moved from its angle in `starterWebAngles`, which then holds
// the new one: the clip must be placed again.
bool followStarterWebs(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords,
                       ByEnd<double>& starterWebAngles);

// Checks the panels of the finished members, without the pieces beyond the end pins.
std::optional<MeshObstacle> CheckChordPanelLengths(const TrussModel& model, const PanelSizeLimits& sizes);

// The longest panel of one chord; 0 when it has none.
double longestPanel(const TrussModel& model, Chord chord);

}  // namespace trelvapi
