// The pins that hold more than their webs.
#pragma once
#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// Marks what else a pin holds, by node: the bridging rows, and the headers and inverted clips of all groups.
Table<ExtraRouts> markExtraRouts(const LoadContext& context, const TrussLoadList& list);

}  // namespace trelvapi
