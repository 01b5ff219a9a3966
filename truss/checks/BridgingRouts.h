// The rout of a pin without a row of bridging and with one, whether it has one now or not.
#pragma once
#include "MemberDesignTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/SeriesRules.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

inline bool hasBridgingRouts(const TrussInput& input) {
    return !hasLowTwinChords(input.Series);
}

struct BridgingRouts {
    int withoutRow = 0;
    int withRow = 0;
};

inline BridgingRouts bridgingRouts(const TrussInput& input, const Properties& properties,
                                   const MemberDesignTables& tables, int node) {
    const RoutRange& routs = properties.Routs;
    if (!hasBridgingRouts(input)) return {routs.FirstRout, routs.FirstRout};
    const int withoutRow = routs.nearest(tables.NodeRout[node] + tables.NodeBridgingRout[node]);
    return {withoutRow, routs.nearest(withoutRow - properties.ExtraRouts.BridgingRoutID)};
}

}  // namespace trelvapi
