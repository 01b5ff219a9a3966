// Where the pins of the second chord begin and end, once the main panels have filled the first.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Along which chord MainPanelLength and the template's lengths count.
enum class PanelMeasure { alongLeftBearingChord, alongTopChord };

// How far the very first pin of a chord lies past the other chord's, along the chord. Once both templates are
// through, its pins lie half a main panel past the other's.
double leadOverOtherChord(const MeshContext& context, Chord chord);

// Sets ChordEndOffset at both ends of a bottom chord of so many main panels, under a top chord that is laid.
void BearingPinOffset(const MeshContext& context, int bottomMainPanels, PanelMeasure measure);

}  // namespace trelvapi
