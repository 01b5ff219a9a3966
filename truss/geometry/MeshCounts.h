// How many nodes and members the panels of a layout make.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// In both counts, `mainPanels` lie between the supports, beside those of the current template.

// Sizes and empties the node tables, and forgets the ridge. Answers for each end whether it is a cantilever
// whose outermost pin is on the chord that does not bear; the left answer is also the model's
// LeftEndPatternFlag.
ByEnd<bool> CountNodes(const TrussInput& input, MeshRecords& mesh, ByChord<int> mainPanels);

// Sizes and empties the member tables.
void CountMembers(const TrussInput& input, MeshRecords& mesh, ByChord<int> mainPanels,
                  ByEnd<bool> endPatterns);

// Whether a cantilevered end bears on two pins, as it always does on the top chord.
bool bearsOnTwoPins(const TrussEndInput& cantileveredEnd);

}  // namespace trelvapi
