// The wrap-up of a design.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// Wraps up a layout that has been set up. It judges the floor's vibration; a final layout then gets its
// messages and shop notes, and the run its isFinished.
void FinishDesign(const DesignContext& context);

}  // namespace trelvapi
