/*
 * Turns the cost rows of a truss into lines of text, one for each row and in the same order, and
 * the total into a line of its own.
 */
#include "CostList.h"

#include "platform/Numbers.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textChords{99207}, textWebs{99208}, textPins{99209}, textTotal{99210};
constexpr char costMask[] = "#,##0.00", lengthMask[] = "#,##0.0", countMask[] = "0",
               unitCostMask[] = "0.0000";

}  // namespace

std::vector<std::vector<std::string>> costLines(const TextDatabase& texts, const TrussCosts& costs) {
    std::vector<std::vector<std::string>> lines;
    for (const CostRow& row : costs.rows) {
        // Pins are counted, so an amount of 12 shows as 12, while for chords and webs it shows as
        // 12.0. A kind that is neither pin nor web gets the caption of the chords.
        const bool isPin = row.kind == CostKind::pin;
        lines.push_back({texts.caption(isPin                       ? textPins
                                       : row.kind == CostKind::web ? textWebs
                                                                   : textChords),
                         row.label, format(row.amount, isPin ? countMask : lengthMask),
                         format(row.unitCost, unitCostMask), format(row.cost(), costMask)});
    }
    return lines;
}

std::string totalCostLine(const TextDatabase& texts, const TrussCosts& costs) {
    return texts.caption(textTotal) + " " + format(costs.total(), costMask);
}

}  // namespace trelvapi
