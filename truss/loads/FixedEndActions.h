// From loads on members to loads on nodes.
#pragma once
#include "MemberLoadTables.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Fills FixedEndActions and LoadVector from the cases and their member loads. A member is hinged at the
// ridge.
void AssembleLoadVector(const TrussModel& model, MemberLoadTables& loads);

}  // namespace trelvapi
