// The chord between its pins, under axial force and bending.
#pragma once
#include <optional>

#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes both ratios of every panel of the chord, in the weaker of the grades at its two pins, and the cases
// that govern them there.
void CheckPanels(const CheckContext& context, MemberDesignTables& tables, Chord chord);

// The ratio from which on a panel of the bottom chord counts as compressed.
constexpr double noticeableCompression = 0.02;

// The largest distance between its braces at which no compressed panel of the bottom chord exceeds this
// ratio; none where nothing compresses it. For a chord that has been checked.
std::optional<double> bottomBraceSpacing(const CheckContext& context, const MemberDesignTables& tables,
                                         double limit);

// The kind and the depth of every panel; a step of SetDesignData.
void SetPanelDesignData(const CheckContext& context, MemberDesignTables& tables);

}  // namespace trelvapi
