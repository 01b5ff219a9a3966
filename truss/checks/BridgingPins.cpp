/*
 * Switches the pins of the bottom chord between their values with and without a row of bridging,
 * and answers questions about where rows stand. ApplyBridgingToPins sets the chord's pins back
 * first, then the pins that carry a row; both steps go through setRowAtPin. The tables keep enough
 * to recover the rout without a row, so the switch can be repeated.
 */
#include "BridgingPins.h"

#include <algorithm>

#include "BridgingRouts.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

void setRowAtPin(const TrussInput& input, const Properties& properties, MemberDesignTables& tables, int node,
                 bool withRow) {
    PanelPointRecord& pin = tables.PanelPointDesign[node];
    pin.setPinRatios(withRow ? pin.ReducedBridgingPinRatio : pin.BridgingPinRatio);
    if (!hasBridgingRouts(input)) return;

    // Read before the two tables below change, as it is derived from their sum. A rout of 10 that
    // loses 2 to the row is stored as 8 and 2; the sum gives 10 again next time.
    const BridgingRouts routs = bridgingRouts(input, properties, tables, node);
    tables.NodeRout[node] = withRow ? routs.withRow : routs.withoutRow;
    tables.NodeBridgingRout[node] = routs.withoutRow - tables.NodeRout[node];
}

}  // namespace

void ApplyBridgingToPins(const TrussModel& model, const TrussInput& input, const Properties& properties,
                         const BridgingState& bridging, MemberDesignTables& tables) {
    if (!bridging.PinBearing) return;
    // Resetting must come first, or it would undo the rows. Rows beside a pin leave it at these
    // values.
    for (int node : pinsOf(model, input, Chord::bottom)) setRowAtPin(input, properties, tables, node, false);
    for (const BridgingRow& row : bridging.BridgingRows) {
        if (row.Offset == BridgingOffset::atPin) setRowAtPin(input, properties, tables, row.NodeNumber, true);
    }
}

double PanelRatioPercent(const MemberDesignTables& tables, int node, bool withRow) {
    const PanelPointRecord& pin = tables.PanelPointDesign[node];
    const BySense<double>& ratios = withRow ? pin.ReducedBridgingPinRatio : pin.BridgingPinRatio;
    return 100 * std::max(ratios[Sense::compression], ratios[Sense::tension]);
}

int CountBridgingPositions(const TrussModel& model, const TrussInput& input) {
    int count = 0;
    for (int node : pinsOf(model, input, Chord::bottom)) {
        if (isPanelPoint(model, input, Chord::bottom, node)) ++count;
    }
    return count;
}

std::optional<int> FindBridgingNode(const TrussModel& model, const TrussInput& input, int panelPoint,
                                    const Table<int>& nodes) {
    const int node = BridgingRowNode(model, input, Chord::bottom, panelPoint);
    // Goes backwards so that the last of several equal nodes is found.
    for (int place = nodes.last(); place >= nodes.first(); --place) {
        if (nodes[place] == node) return place;
    }
    return std::nullopt;
}

std::string BridgingRowsText(const TextDatabase& texts, const TrussModel& model, const TrussInput& input,
                             const BridgingState& bridging) {
    constexpr int noPanelPoint = -999;
    std::string text;
    for (const BridgingRow& row : bridging.BridgingRows) {
        if (!text.empty()) text += ", ";
        text += platform::plain(
            PanelPointNumber(model, input, Chord::bottom, row.NodeNumber).value_or(noPanelPoint));
        // A row at the pin shows its number alone, as in "3 Lt, 5".
        if (row.Offset == BridgingOffset::atPin) continue;
        text +=
            " " + texts.caption(row.Offset == BridgingOffset::beforePin ? textRowBeforePin : textRowAfterPin);
    }
    return text;
}

}  // namespace trelvapi
