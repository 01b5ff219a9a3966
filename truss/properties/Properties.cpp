/*
 * Searches the tables already read for one truss: the place of a web label, counted from 1, and
 * the least angle of a starter web. A label or id that is not found gives no value.
 */
#include "Properties.h"

namespace trelvapi {

namespace {

// The answer when no row has the wanted pin bearing and reaches both the depth and the reaction.
constexpr double starterAngleBeyondTheTable = 35;  // degrees

}  // namespace

std::optional<int> Properties::WebLabelIndex(const std::string& label) const {
    for (int index = 1; index <= WebLabelList.last(); ++index) {
        if (WebLabelList[index] == label) return index;
    }
    return std::nullopt;
}

std::optional<int> Properties::WebLabelIndex(int webMaterialID) const {
    for (const WebMaterialRow& web : WebMaterialTable) {
        if (web.WebMaterialID == webMaterialID) return WebLabelIndex(web.Label);
    }
    return std::nullopt;
}

// Of the rows that cover the case, the one with the smallest bounds decides.
double Properties::StarterWebAngle(double depth, double maximumReaction, bool minimumPinBearing) const {
    const StarterAngleRow* tightest = nullptr;
    for (const StarterAngleRow& row : StarterAngles) {
        if (row.MinimumPinBearing != minimumPinBearing) continue;
        // Bounds are inclusive: a row for 16 in still covers a depth of 16.
        if (row.Depth < depth || row.MaximumReaction < maximumReaction) continue;
        if (!tightest || (row.MaximumReaction < tightest->MaximumReaction && row.Depth < tightest->Depth)) {
            tightest = &row;
        }
    }
    return tightest ? tightest->MinimumAngle : starterAngleBeyondTheTable;
}

}  // namespace trelvapi
