// The chord between its pins, under axial force and bending.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes both ratios of every panel of the chord, in the weaker of the grades at its two pins, and the cases
// that govern them there.
void CheckPanels(const CheckContext& context, MemberDesignTables& tables, Chord chord);

// The kind and the depth of every panel; a step of SetDesignData.
void SetPanelDesignData(const CheckContext& context, MemberDesignTables& tables);

}  // namespace trelvapi
