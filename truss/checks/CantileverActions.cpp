/*
 * Sums the moment and shear at the support and the deflection of the tip for a load on the
 * overhang. A distributed load is clipped to the overhang and split into point loads; a
 * concentrated one is taken whole or not at all. Both go through PointLoadActions.
 */
#include "CantileverActions.h"

#include <algorithm>
#include <cmath>

#include "Ratios.h"

namespace trelvapi {

namespace {

CantileverActions PointLoadActions(const Overhang& overhang, double position, double force) {
    const double arm = std::abs(position - overhang.support);
    const double length = std::abs(overhang.tip - overhang.support);
    // A force of 100 with an arm of 10 on a length of 20 gives 100 * 100 * 50 / 6EI.
    return {.moment = force * arm,
            .shear = force,
            .deflection = ratioOf(force * squared(arm) * (3 * length - arm), 6 * overhang.stiffness)};
}

CantileverActions LinearLoadActions(const Overhang& overhang, const MemberLoad& load, double from,
                                    double to) {
    CantileverActions sum;
    for (const auto& [position, length] : asPointLoads(load, from, to))
        sum.add(PointLoadActions(overhang, position, load.TransverseLoad * length));
    return sum;
}

}  // namespace

CantileverActions cantileverActions(const Overhang& overhang, const MemberLoad& load) {
    // The tip may lie on either side of the support. With support 10 and tip 0, a load from 6 to
    // 30 counts from 6 to 10.
    const auto [first, last] = std::minmax(overhang.support, overhang.tip);
    if (!load.isConcentrated()) {
        const double from = std::max(load.StartPos, first);
        const double to = std::min(load.EndPos, last);
        return to - from > positionTolerance ? LinearLoadActions(overhang, load, from, to)
                                             : CantileverActions{};
    }

    // A load that hangs on the pin itself does not pass through the chord.
    const bool onPin =
        load.LoadShape == Shape::atNode && std::abs(load.StartPos - overhang.support) <= positionTolerance;
    const bool onOverhang =
        load.StartPos >= first - positionTolerance && load.StartPos <= last + positionTolerance;
    return onOverhang && !onPin ? PointLoadActions(overhang, load.StartPos, load.TransverseLoad)
                                : CantileverActions{};
}

}  // namespace trelvapi
