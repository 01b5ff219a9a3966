// The reactions and deflections of every design case, as the client reads them.
#pragma once
#include "QWBeamLink/Output.h"
#include "truss/design/DesignContext.h"

namespace trelvapi {

// Writes a load-combination value for each design case but the safe load's, and the uplift of each support
// over all of them, which alone holds the load factors of limit states design. Deflections are positive
// downward.
void writeDesignCases(const DesignContext& context, mirevo::Output& output);

// The largest deflections over all of these cases.
mirevo::TrussDeflections largestDeflections(const DesignContext& context);

// The largest deflection of the main span under dead and full live load; 0 without such a case.
double alternateDeflection(const DesignContext& context);

}  // namespace trelvapi
