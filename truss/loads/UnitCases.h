// The analysis cases that belong to no load group.
#pragma once
#include "Placement.h"

namespace trelvapi {

// The members of a chord from the first to the last.
using MemberRange = ByEnd<int>;

// The chord without the pieces whose loads go straight to a support.
MemberRange carryingMembers(const ChordIndexTables& index, Chord chord);

// Adds the cases for both pins of each panel of the chord, and for its thirds.
void addPlaceCases(const LoadContext& context, Chord chord, Placement& placement, MemberLoadTables& tables);

void addUnitCases(const LoadContext& context, Placement& placement, MemberLoadTables& tables);

}  // namespace trelvapi
