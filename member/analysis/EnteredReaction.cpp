#include "EnteredReaction.h"

#include "PlacedLoads.h"
#include "SolvedBeam.h"

namespace selvara {

double enteredReaction(const BeamTables& beam, int support, LoadDurationIndex loadType, bool upward,
                       double spacing) {
    return SolvedBeam(beam, placedLoads(beam), {}).liveReaction(support, loadType, upward, upward, spacing);
}

}  // namespace selvara
