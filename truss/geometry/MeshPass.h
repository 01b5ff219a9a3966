// What lives for one mesh only, and the stages that nobody but its driver calls.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

struct MeshPass {
    ByChord<int> MainPanels;
    bool MainPanelsFit = false;      // their length is within its limits, or near them
    ByEnd<bool> EndPatterns;         // the cantilever's outermost pin is on the chord that does not bear
    ByEnd<double> StarterWebAngles;  // radians from the vertical, at pedestal clips; 0 in the first pass
};

// The main panels fill this chord. The pins of the other one lie midway between theirs.
Chord startingChord(const TrussInput& input);

// Counts the main panels and sets MainPanelLength, and MainPanelsFit by a wide range. There is an obstacle
// only when the length does not settle.
std::optional<MeshObstacle> layMainPanels(const MeshContext& context, MeshPass& pass);

// Sets ChordEndOffset of the chord on which the layout does not start, and the panels that close its ends.
void layEndPanels(const MeshContext& context, MeshPass& pass);

// Whether a panel closes that end. Only the chord on which the layout does not start has one.
bool hasEndPanel(const TrussInput& input, End end);

// Places the pins on two straight lines. There is an obstacle when the chords do not use up the nodes
// exactly.
std::optional<MeshObstacle> placeChordPins(const MeshContext& context, const MeshPass& pass);

// Finds the bearing pins and numbers the freedoms. There is an obstacle when an end has none.
std::optional<MeshObstacle> PlaceBearingPins(const MeshContext& context);

// Takes the top chord pin that is nearest to the ridge as RidgeNode. There is an obstacle when no pin is.
std::optional<MeshObstacle> findRidgeNode(const MeshContext& context);

// These two stages bend the straight chords at RidgeNode. There is an obstacle when no such ridge can be
// built.
std::optional<MeshObstacle> BuildRidge(const MeshContext& context);
std::optional<MeshObstacle> BuildScissors(const MeshContext& context);

// Gives the panels of one side of a pitched ridge the run of those across it. Answers false when the side has
// too few pins for the template's panels.
bool RelayRidgePanels(const MeshContext& context);

}  // namespace trelvapi
