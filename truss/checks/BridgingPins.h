// The pins that carry a row of bridging, whose rout is wider.
#pragma once
#include <optional>
#include <string>

#include "MemberDesignTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/BridgingState.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// Gives, after CheckPinsAtBridging, the pins of these rows their weaker ratios and routs, and takes those of
// earlier rows back. Nothing for rows that do not hang on the pins.
void ApplyBridgingToPins(const TrussModel& model, const TrussInput& input, const Properties& properties,
                         const BridgingState& bridging, MemberDesignTables& tables);

double PanelRatioPercent(const MemberDesignTables& tables, int node, bool withRow);

// The panel points of the bottom chord.
int CountBridgingPositions(const TrussModel& model, const TrussInput& input);

// This function is for clients: it answers the last place in `nodes` of the node of a bottom chord panel
// point.
std::optional<int> FindBridgingNode(const TrussModel& model, const TrussInput& input, int panelPoint,
                                    const Table<int>& nodes);

// The rows of bridging in words, as "3 Lt, 7 Rt".
std::string BridgingRowsText(const TextDatabase& texts, const TrussModel& model, const TrussInput& input,
                             const BridgingState& bridging);

}  // namespace trelvapi
