/*
 * Finds the strength of a steel tube in compression and in tension. ColumnCapacity gives the
 * buckling strength for one length, and WebCapacity takes the least of that and the limits in the
 * material row. The caller passes the column value between the two, and may pass infinity to leave
 * buckling out.
 */
#include "WebFormulas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Ratios.h"

namespace trelvapi {

namespace {

constexpr double psiPerKsi = 1000;
constexpr double lastInelasticSlenderness = 1.5;  // these three by AISI S100, E2
constexpr double safetyFactor = 1.8;
constexpr double resistanceFactor = 0.8;  // in Canada
constexpr double leastCapacity = 25;      // lb; the maker's rule

double compressionCapacity(const WebMaterialRow& tube, TubeEnds ends, double columnCapacity) {
    // A forked place needs a forked tube, and a plain place a plain one. The 0 for a mismatch
    // becomes 25 lb in WebCapacity, so the ratio turns large but stays finite.
    if (ends.forked != (tube.SplitOrForkTensionWeb != 0)) return 0;
    const double capacity = std::min(tube.Compression, columnCapacity);
    return ends.flattened ? std::min(capacity, tube.FlattenCompression) : capacity;
}

}  // namespace

double ColumnCapacity(const WebMaterialRow& tube, const MiscellaneousProperties& steel, DesignMethod method,
                      double length) {
    const double slenderness =
        ratioOf(length, tube.RadiusOfGyration) / std::numbers::pi * std::sqrt(steel.WebFy / steel.WebE);
    // The two branches nearly meet at 1.5: 0.877 / 2.25 and 0.658 ^ 2.25 are both 0.39 of yield. A
    // slenderness of 1 gives 0.658, and one of 2 gives 0.219.
    const double shareOfYield = finiteValue(slenderness) > lastInelasticSlenderness
                                    ? 0.877 / squared(slenderness)
                                    : std::pow(0.658, squared(slenderness));
    const double nominal = shareOfYield * steel.WebFy * psiPerKsi * tube.Area * tube.BucklingFactor;
    // From a nominal 1800 lb, limit states design gets 1440 and the other method 1000.
    return method == DesignMethod::limitStates ? nominal * resistanceFactor : nominal / safetyFactor;
}

BySense<double> WebCapacity(const WebMaterialRow& tube, TubeEnds ends, double columnCapacity) {
    return {std::max(compressionCapacity(tube, ends, columnCapacity), leastCapacity),
            std::max(tube.Tension, leastCapacity)};
}

}  // namespace trelvapi
