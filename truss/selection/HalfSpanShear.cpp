#include "HalfSpanShear.h"

#include <algorithm>
#include <cmath>

namespace trelvapi {

namespace {

constexpr double leastTension = 0.5;    // a web with no more counts as compressed
constexpr double reversalMargin = 1.3;  // times the shear: the force from which a web keeps its sense

}  // namespace

double WebDesignShear(const HalfLoadedSpan& truss) {
    const double wholeLoad = truss.liveLoad + truss.deadLoad;
    if (wholeLoad == 0) return 0;
    const double liveShear = truss.span * truss.liveLoad / 8;

    // What the top chord's slope takes at the ridge, per panel on either side of it
    const double lift =
        (1 - truss.liveLoad / (2 * wholeLoad)) * truss.chordForce * std::sin(truss.ridgeSlope);
    const double liftOfPanel = lift / truss.panelCount;

    const bool pinAtMidspan = truss.panelCount % 2 == 0;
    const double onLoadedSide = pinAtMidspan ? wholeLoad * truss.panelLength / 2 : 0;
    const double onBareSide = truss.deadLoad * truss.panelLength * (pinAtMidspan ? 0.5 : 1);
    return std::max(liveShear + (lift + liftOfPanel) - onLoadedSide,
                    liveShear - (lift - liftOfPanel) + onBareSide);
}

BySense<double> webDemands(double shear, double cosine, const BySense<double>& forces) {
    const bool isPulled = forces[Sense::tension] > leastTension;
    const double force = forces[isPulled ? Sense::tension : Sense::compression];
    const double demand = shear / cosine;
    const double reversed =
        force < reversalMargin * shear ? (1 - force / (reversalMargin * shear)) * demand : 0;
    return isPulled ? BySense<double>{reversed, demand} : BySense<double>{demand, reversed};
}

}  // namespace trelvapi
