// What a chord panel's place in the truss means for its checks.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

PanelKind panelKind(const TrussModel& model, const TrussInput& input, Chord chord, int member);

// The height of the triangle that the panel makes with the web at its start and the next one; 0 where they
// make none.
double panelDepth(const TrussModel& model, int member);

// The ScissorsPanelCode of the design tables.
int scissorsPanelCode(const CheckContext& context);

}  // namespace trelvapi
