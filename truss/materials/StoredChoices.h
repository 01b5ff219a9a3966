// The automatic redesign gives a truss the bridging and the materials with which it was stored.
#pragma once
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

// Takes the stored choices from the job file for a run that has the stored layout, and sets their locks.
// Bridging of a save that broke off is dropped, which releases the Auto button. Materials that no longer fit
// release the panels, and the answer is False. The user is told of either.
bool lockStoredChoices(const DesignContext& context, TrussWorkspace& workspace);

}  // namespace trelvapi
