// What a run works out once, before its first mesh: the room at the ends, and whether both are alike.
#pragma once
#include "MeshRequest.h"
#include "truss/properties/Properties.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/RunOptions.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

struct EndGeometry {
    ByEnd<double> EndPanelLengthLimit;  // inches: the longest end panel whose web still meets the chord well
    ByEnd<double> MinimumEndPanelLength;
    bool PitchedEvenPanelFlag = false;
    bool SymmetricalLayouts = false;  // the search may leave out the layouts whose ends differ

    bool operator==(const EndGeometry&) const = default;
};

// Makes room under an end on the top chord: the bottom chord runs past its last pin by what the series asks
// for.
void SetTopBearingAllowances(ChordGeometry& chords, const TrussInput& input, const Properties& properties);

// Works out the geometry of the ends, and also sets the request's BasePanelCount.
EndGeometry SetEndGeometry(const TrussInput& input, const ChordGeometry& chords, const Properties& properties,
                           const RunOptions& options, MeshRequest& request);

// How many main panels the design span takes, at least two.
int MainPanelCount(const TrussInput& input, double designSpan, double longestPanel);

// Whether the chords of a pitched truss part so fast from shallow ends that its panels had better be even.
bool PitchedEvenPanelRule(const TrussInput& input, const ChordGeometry& chords);

enum class Cutoffs { ignored, compared };

// Whether one end is the mirror image of the other.
bool CheckSymmetry(const TrussInput& input, const ChordGeometry& chords, Cutoffs cutoffs);

}  // namespace trelvapi
