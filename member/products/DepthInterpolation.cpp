/*
 * Finds values at depths between two records. atDepth pairs a record with its predecessor when
 * both are of the same item, and between() then weighs the two values of a column by depth.
 */
#include "DepthInterpolation.h"

#include <algorithm>
#include <cmath>

#include "clsProperties.h"
#include "platform/Error.h"

namespace selvara {

float AtDepth::between(float low, float high, bool cubed) const {
    // Compares addresses: a first record is paired with itself and has no neighbour to interpolate
    // with.
    if (&before == &record) return depth == 0 || depth == record.Depth ? high : 0;
    if (depth == record.Depth) return high;
    // Also guards the division below: with two records of equal depth, each request ends here or
    // one line above.
    if (!clsProperties::IsBetween(depth, record.Depth, before.Depth)) return low;
    if (high == 0 || low == 0) return 0;
    if (!cubed) return high - (high - low) * (record.Depth - depth) / (record.Depth - before.Depth);

    // Halfway between 1000 and 8000 the roots 10 and 20 give 15, hence 3375 instead of 4500.
    const double highRoot = std::pow(high, 1.0 / 3), lowRoot = std::pow(low, 1.0 / 3);
    const double share = (record.Depth - depth) / (record.Depth - before.Depth);
    return static_cast<float>(std::pow(highRoot - (highRoot - lowRoot) * share, 3));
}

AtDepth clsProperties::atDepth(std::int32_t productIndex, float depth) const {
    // record() checks the number first, so the index one lower can't fall below 0.
    const ProductRecord& own = record(productIndex);
    const ProductRecord& before = data.Products[productIndex - 1];  // record 0 belongs to no product
    const bool isOfItem = productIndex > 1 && sameItem(productIndex - 1, productIndex);
    return {isOfItem ? before : own, own, depth};
}

const ProductRecord& clsProperties::record(std::int32_t productIndex) const {
    if (productIndex < 1 || productIndex > data.productCount())
        throw platform::Error(platform::errIndex,
                              "There is no product " + std::to_string(productIndex) + ".");
    return data.Products[productIndex];
}

bool clsProperties::IsBetween(float value, float bound, float otherBound) {
    return std::min(bound, otherBound) <= value && value <= std::max(bound, otherBound);
}

float clsProperties::InterpolateCubedDepth(std::int32_t productIndex, float depth, float low,
                                           float high) const {
    return atDepth(productIndex, depth).between(low, high, true);
}

bool clsProperties::ICrossSection(std::int32_t productIndex) const {
    return physical(productIndex).SectionCode == iSection;
}

bool clsProperties::IsLattica(std::int32_t productIndex) const {
    return physical(productIndex).SectionCode == openWebSection;
}

}  // namespace selvara
