// From the ratios of a layout to its percentages, with the pins at the ends of the chords.
#pragma once
#include "LayoutUse.h"
#include "SelectionContext.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// Works out the percentages of tables with their materials, and in a final layout with its rows of bridging.
// An overloaded end pin of a bottom chord that bears adds an inch to `CutoffIncrease`, for the meshes to
// come.
LayoutUse SelectPins(const SelectionContext& context, MemberDesignTables& tables,
                     ByEnd<double>& CutoffIncrease);

// This and the next function are the two steps that follow its checks. The first works out the percentages of
// the webs, the panels, and the pins as their own checks have them.
LayoutUse percentagesOf(const TrussModel& model, const MemberDesignTables& tables);

// An end pin that is used more than its node takes the node's place in both records.
void foldInEndPins(const TextDatabase& texts, const TrussInput& input, const RunControl& control,
                   MemberDesignTables& tables, LayoutUse& use, ByEnd<double>& CutoffIncrease);

}  // namespace trelvapi
