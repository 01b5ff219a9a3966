// The layout of the chords beyond a cantilevered end's bearing.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

enum class CantileverSlopes {
    straightLines,  // ChordSlopeAngle, on which the mesh lays its pins
    realChords,     // TrussChordSlope, for a matched layout
};

// Chooses the panels of every cantilever that is not matched to another truss, from the model's
// MainPanelLength and ChordEndOffset. When no other layout could help, it also stops the run.
std::optional<MeshObstacle> LayoutCantileverPanels(const MeshContext& context,
                                                   CantileverSlopes slopes = CantileverSlopes::straightLines);

// Gives each panel of a cantilever in a finished mesh the length of a panel of the span that is near its own,
// so that the plant drills fewer lengths. The end piece takes up the difference. Build the webs again after
// it.
void MatchCantileverChordPanels(const MeshContext& context);

// Whether a cantilever's chord runs on past its last pin as far as it may.
bool endPieceFits(const MeshContext& context, Segment segment);

// Whether the number of panels beyond a bearing is wrong: its own chord must have as many as the other one or
// one more, and beside double pins at least one.
bool PanelCountMismatch(bool doublePin, int bearing, int opposite);

}  // namespace trelvapi
