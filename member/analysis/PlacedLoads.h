// The loads of a member as they act on it.
#pragma once
#include <vector>

#include "BeamTables.h"

namespace selvara {

// Ends that differ only by rounding from each other or from a member's end lie on one place, application
// loads leave room for the loads that replace them, and point loads next to a support stand on it. What
// reaches beyond the member does no harm: it is cut where members meet.
std::vector<LoadRecord> placedLoads(const BeamTables& beam);

}  // namespace selvara
