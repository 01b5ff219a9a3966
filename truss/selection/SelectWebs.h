// The tube of each web, and which ends of the webs are forked.
#pragma once
#include <algorithm>

#include "SelectionContext.h"
#include "truss/checks/MemberDesignTables.h"

namespace trelvapi {

// Chooses the tubes of webs that have their pin zones: each gets the lightest tube that suits its place and
// carries it, or else the one that comes nearest. A web that has a tube in `lightest` gets none before that
// one. The engine's error for a web that no tube suits.
void SelectWebs(const SelectionContext& context, MemberDesignTables& tables,
                const Table<WebDesign>& lightest = {});

// Writes the ratios of every web in the tube that it has.
void rateWebs(const SelectionContext& context, MemberDesignTables& tables);

// Whether the web's neighbours take it in with their forks.
inline bool isSpecialCompressionWeb(const WebMaterialRow& tube) {
    return tube.SpecialCompressionWeb == 2;
}

constexpr int transitionHoles = standardPin | largePin;  // as PinZones

inline double governingRatio(const WebDesign& web) {
    return std::max(web.CompressionRatio, web.TensionRatio);
}

}  // namespace trelvapi
