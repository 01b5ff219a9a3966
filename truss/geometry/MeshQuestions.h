// Measures of a finished mesh. Inches.
#pragma once
#include <optional>

#include "BearingState.h"
#include "truss/properties/Properties.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// The clear span that the mesh would fit, measured between its inner bearing pins.
double LayoutDesignSpan(const TrussModel& model, const TrussInput& input, const BearingState& bearings);

// By how much the pins of a truss without ridge stand closer together when it hangs in a flush clip; else 0.
double flushClipClearance(const TrussInput& input);

// The distance from the left end of the top chord to its bearing pin, if the chord ended where the input
// says.
double LeftBearingSpan(const TrussInput& input, const ChordGeometry& chords, const BearingState& bearings);

// By how much the first top chord member is longer than LeftBearingSpan(); 0 under a cantilever or on the
// bottom chord.
double leftBearingMiss(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords,
                       const BearingState& bearings);
constexpr double leftBearingTolerance = 0.03125;

// The distance from a pin square to the pin line of the other chord.
double DepthAtNode(const TrussModel& model, int node);

// One depth between the pin lines that stands for the whole truss.
double EffectiveDepth(const TrussModel& model, const TrussInput& input, const SeriesProperties& series);

// The length of a web's tube: that of the web without what a flush clip reaches along it.
double WebClearLength(const TrussModel& model, const TrussInput& input, const SeriesProperties& series,
                      int web);

// The length that the two webs under a pitched ridge need of the bottom chord.
double RidgePanelMinimum(const TrussInput& input, const Properties& properties);

// The top chord members to the left and the right of a hinged ridge, and the bottom chord member under it.
std::optional<ByEnd<int>> RidgeNodeRange(const TrussModel& model);
std::optional<int> RidgeBottomNode(const TrussModel& model);

}  // namespace trelvapi
