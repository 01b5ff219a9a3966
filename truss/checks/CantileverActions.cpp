#include "CantileverActions.h"

#include <algorithm>
#include <cmath>

#include "Ratios.h"

namespace trelvapi {

namespace {

// Gauss's three points, from -1 to 1, and their weights. As point loads they stand exactly for a linear
// load, whose deflection is of the fourth degree.
constexpr std::pair<double, double> gaussPoints[] = {
    {-0.7745966692414834, 5.0 / 9},
    {0, 8.0 / 9},
    {0.7745966692414834, 5.0 / 9},
};

CantileverActions PointLoadActions(const Overhang& overhang, double position, double force) {
    const double arm = std::abs(position - overhang.support);
    const double length = std::abs(overhang.tip - overhang.support);
    return {.moment = force * arm,
            .shear = force,
            .deflection = ratioOf(force * squared(arm) * (3 * length - arm), 6 * overhang.stiffness)};
}

double intensityAt(const MemberLoad& load, double position) {
    if (load.LoadShape == Shape::uniform) return load.TransverseLoad;
    const double share = (position - load.StartPos) / (load.EndPos - load.StartPos);
    return load.TransverseLoad * (load.LoadShape == Shape::rising ? share : 1 - share);
}

CantileverActions LinearLoadActions(const Overhang& overhang, const MemberLoad& load, double from,
                                    double to) {
    CantileverActions sum;
    const double half = (to - from) / 2;
    for (const auto& [place, weight] : gaussPoints) {
        const double position = from + half * (1 + place);
        sum.add(PointLoadActions(overhang, position, intensityAt(load, position) * weight * half));
    }
    return sum;
}

}  // namespace

CantileverActions cantileverActions(const Overhang& overhang, const MemberLoad& load) {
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
