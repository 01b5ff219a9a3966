// The search for a layout from the other end. Whatever cannot be divided evenly is left over at the right
// end, which not every truss can bear.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// Whether the ends or the loads of the truss differ, and the options let it be searched turned round.
bool differsFromOtherEnd(const DesignContext& context);

// Searches the layouts of the truss turned round. The one that passes there, else the one that failed least,
// becomes, turned back, the mesh in hand: still to be designed, as the truss itself. Answers false when there
// is none.
bool layOutFromOtherEnd(const DesignContext& context);

// The truss with its left end on the right, as if it had been entered so.
JobRecords turnedRound(const TextDatabase& texts, const JobRecords& job);
StoredLoadGroups turnedRound(const TrussInput& input, StoredLoadGroups loads);

}  // namespace trelvapi
