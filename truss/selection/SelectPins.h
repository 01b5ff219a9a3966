// From the ratios of a layout to its percentages, with the pins at the ends of the chords.
#pragma once
#include "LayoutUse.h"
#include "SelectionContext.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// For tables with their materials, and in a final layout with its rows of bridging. An overloaded end pin of
// a bottom chord that bears adds an inch to `CutoffIncrease`, for the meshes to come.
LayoutUse SelectPins(const SelectionContext& context, MemberDesignTables& tables,
                     ByEnd<double>& CutoffIncrease);

}  // namespace trelvapi
