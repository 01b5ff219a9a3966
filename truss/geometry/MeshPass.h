// What lives for one mesh only, and the stages that nobody but its driver calls.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

struct MeshPass {
    ByChord<int> MainPanels;
    ByEnd<bool> EndPatterns;         // the cantilever's outermost pin is on the chord that does not bear
    ByEnd<double> StarterWebAngles;  // radians from the vertical, at pedestal clips; 0 in the first pass
};

// The main panels fill this chord. The pins of the other one lie midway between theirs.
Chord startingChord(const TrussInput& input);

// Counts the main panels and sets MainPanelLength, and MeshFailed by its range. False when it does not
// settle.
bool layMainPanels(const MeshContext& context, MeshPass& pass);

// Sets ChordEndOffset of the chord on which the layout does not start, and the panels that close its ends.
void layEndPanels(const MeshContext& context, MeshPass& pass);

// Only the chord on which the layout does not start has a panel that closes that end.
bool hasEndPanel(const TrussInput& input, End end);

// On two straight lines. False when the chords do not use up the nodes exactly.
bool placeChordPins(const MeshContext& context, const MeshPass& pass);

// Finds the bearing pins and numbers the freedoms. False when an end has none.
bool PlaceBearingPins(const MeshContext& context);

// Takes the top chord pin that is nearest to the ridge as RidgeNode. False when there is none.
bool findRidgeNode(const MeshContext& context);

// They bend the straight chords at RidgeNode. False when no such ridge can be built.
bool BuildRidge(const MeshContext& context);
bool BuildScissors(const MeshContext& context);

// Gives the panels of one side of a pitched ridge the run of those across it. False when the side has too few
// pins for the template's panels.
bool RelayRidgePanels(const MeshContext& context);

}  // namespace trelvapi
