// The part of a layout's design that does not depend on the choice of its materials.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"
#include "truss/records/RunControl.h"

namespace trelvapi {

// Makes new tables with the governing cases of every panel, pin and web, and the webs paired. The first
// layout of a run is tested for a support that only ever lifts; from then on that flag leaves the tables
// empty of cases.
MemberDesignTables SetDesignData(const CheckContext& context, ReactionTest& ReactionFlags);

}  // namespace trelvapi
