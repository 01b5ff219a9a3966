// The wrap-up of a design.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// For a layout that has been set up. Judges the floor's vibration; a final layout then gets its messages and
// shop notes, and the run its isFinished.
void FinishDesign(const DesignContext& context);

}  // namespace trelvapi
