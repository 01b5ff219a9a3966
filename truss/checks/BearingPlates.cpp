/*
 * Calls for a plate where the slope exceeds the limit of the clip or that of the support for its
 * width, where the end is cantilevered, or where the support has no limit.
 */
#include "BearingPlates.h"

#include <algorithm>
#include <cmath>

namespace trelvapi {

namespace {

constexpr double slopeTolerance = 0.00005;                           // radians
constexpr FixedTable<double, 1, 3> widestSupports{3.5, 5.5, 999.9};  // inches, of each PlateSlopeLimits

// The width of the support as far as the chord lies on it.
double EffectiveSupportWidth(const TrussEndInput& end) {
    // Only a negative adjustment counts: 5.5 with -1 gives 4.5, with +1 it stays 5.5.
    return end.SupportWidth +
           std::min(end.IsTopChordBearing ? end.TopChordAdjustment : end.BtmChordAdjustment, 0.0);
}

std::optional<double> AllowedSlopeWithoutPlate(const SupportProperties& support, bool risesTowardSpan,
                                               double width) {
    const auto& limits = risesTowardSpan ? support.RisingPlateLimits : support.FallingPlateLimits;
    if (!limits) return std::nullopt;
    for (int column = 1; column <= 3; ++column) {
        // The first column wide enough: a width of 4 takes the second.
        if (width <= widestSupports[column]) return (*limits)[column];
    }
    return std::nullopt;
}

}  // namespace

bool BearingPlateRequired(const TrussInput& input, const Properties& properties, End end, double slope) {
    const auto exceeds = [&](double limit) { return std::abs(slope) - limit > slopeTolerance; };
    if (exceeds(input.BearingClipRecords[end].BeveledPlateSlope) || input[end].EndIsCantilevered())
        return true;
    // The product turns the slope toward the span; a level chord goes by the falling limits.
    const std::optional<double> allowed = AllowedSlopeWithoutPlate(
        properties.Supports[end], slope * inward(end) > 0, EffectiveSupportWidth(input[end]));
    return !allowed || exceeds(*allowed);
}

}  // namespace trelvapi
