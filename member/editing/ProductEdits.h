// The product of a member: series, width, depth, plies and spacing. Rows and entries count from 0 in the
// lists of ProductChoices.h.
#pragma once
#include <vector>

#include "Editing.h"

namespace selvara {

// A list without a picked row picks the first one. Width and plies follow a series as far as it does not have
// them, and a depth that it lacks is left to the design. A beam that comes back to its saved series gets the
// saved sizes, unless the width that it has by then is on offer there, too.
void pickSeries(Editing member, std::vector<int> rows);
void pickDepths(Editing member, std::vector<int> rows);
void pickSpacings(Editing member, std::vector<int> rows);
// The first entry of each list, but no tributary width: a beam has none until one is chosen. A joist or truss
// whose loads need a spacing keeps its own.
void pickFirstEntries(Editing member);

void chooseWidth(Editing member, int entry);
void enterPlies(Editing member, platform::Text typed);  // no more than the series allows

// The list decides again after a 0 or an empty text, and a beam then has no tributary width.
void enterCustomDepth(Editing member, platform::Text typed);
void enterCustomSpacing(Editing member, platform::Text typed);  // up to the widest listed one, but for beams

}  // namespace selvara
