// What the next member gets of the live loads of a member that no load combination has solved.
#pragma once
#include "BeamTables.h"

namespace selvara {

// As IAnalysis::EnteredReaction.
double enteredReaction(const BeamTables& beam, int support, LoadDurationIndex loadType, bool upward,
                       double spacing);

}  // namespace selvara
