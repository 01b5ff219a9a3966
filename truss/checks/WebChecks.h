// The steel tubes under their axial force.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes both ratios that the web has with this row of the web material table; its MaterialRow stays. It is
// rated for its governing forces, and at least for `leastForces`.
void CheckWebs(const CheckContext& context, MemberDesignTables& tables, int web, int materialRow,
               const BySense<double>& leastForces = {});

// The governing cases, pairs, supports and forked ends of the webs, and TransitionRange; a step of
// SetDesignData.
void SetWebDesignData(const CheckContext& context, MemberDesignTables& tables);

}  // namespace trelvapi
