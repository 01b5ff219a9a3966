// From loads on members to loads on nodes.
#pragma once
#include "MemberLoadTables.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Fills FixedEndActions and LoadVector from the cases and their member loads. A member is hinged at the
// ridge. Where the top chord overhangs its support alone, `onSupport` tells how much of its end piece, from
// the pin on, lies there: that goes straight to the pin, and what stands beyond has its lever arm from the
// support's face.
void AssembleLoadVector(const TrussModel& model, MemberLoadTables& loads,
                        const ByEnd<double>& onSupport = {});

}  // namespace trelvapi
