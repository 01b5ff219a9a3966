/*
 * Builds a SolvedBeam from the beam's placed loads for each call and reads one support's reaction
 * from it.
 */
#include "EnteredReaction.h"

#include "PlacedLoads.h"
#include "SolvedBeam.h"

namespace selvara {

double enteredReaction(const BeamTables& beam, int support, LoadDurationIndex loadType, bool upward,
                       double spacing) {
    return SolvedBeam(beam, placedLoads(beam), {}).enteredReaction(support, loadType, upward, spacing);
}

}  // namespace selvara
