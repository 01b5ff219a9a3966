// The analysis cases that belong to no load group.
#pragma once
#include "Placement.h"

namespace trelvapi {

// The members from the first to the last.
using MemberRange = ByEnd<int>;

// The chord without the pieces whose loads go straight to a support.
MemberRange carryingMembers(const ChordIndexTables& index, Chord chord);

void addUnitCases(const LoadContext& context, Placement& placement, MemberLoadTables& tables);

}  // namespace trelvapi
