#include "EnteredReaction.h"

#include "PlacedLoads.h"
#include "SolvedBeam.h"

namespace selvara {

double enteredReaction(const BeamTables& beam, int support, LoadDurationIndex loadType, bool upward,
                       double spacing) {
    return SolvedBeam(beam, placedLoads(beam), {}).oneWayReaction(support, loadType, upward, spacing);
}

}  // namespace selvara
