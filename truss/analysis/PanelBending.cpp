/*
 * Finds the bending, the axial force and the shear in one panel from the actions at its start and
 * the loads along it. Everything rests on resultantBefore, which reduces the part of a load before
 * a place to a force and a moment about that place. BendingSearch tries the places where bending
 * can peak: the middle, the concentrated loads and the points of zero shear. The shear at the ends
 * is worked out apart, with loads near a pin counting less.
 */
#include "PanelBending.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace trelvapi {

namespace {

constexpr double justBeyond = 2 * positionTolerance;  // a concentrated load counts from there on

double shearAt(const FreePanel& panel, double place) {
    // A concentrated load counts only beyond its place, so right at a load this is the shear
    // before it.
    double shear = panel.atStart.shear;
    for (const auto& [load, factor] : panel.loads)
        shear += factor * load->TransverseLoad * resultantBefore(place, *load).force;
    return shear;
}

class BendingSearch {
public:
    explicit BendingSearch(const FreePanel& panel) : panel(panel) {}

    PanelBending run() {
        // The first place considered always replaces the infinite starting values, so even a panel
        // without loads gets a result.
        consider(panel.length / 2);
        for (const auto& [load, factor] : panel.loads) {
            if (load->isConcentrated() && isBetweenPins(load->StartPos))
                consider(load->StartPos, axialLoadAt(load->StartPos));
        }
        // The next change lies strictly beyond the last one, or is the end of the panel, so the
        // loop comes to an end.
        for (double from = 0; from < panel.length;) {
            const double to = nextChange(from);
            considerZeroShear(from, to);
            from = to;
        }
        return found;
    }

private:
    bool isBetweenPins(double place) const { return place > justBeyond && place < panel.length - justBeyond; }

    // Where the next load begins or ends; or the end of the panel.
    double nextChange(double from) const {
        double next = panel.length;
        const auto look = [&](double place) {
            if (place > from && place < next) next = place;
        };
        for (const auto& [load, factor] : panel.loads) {
            if (!load->isConcentrated()) {
                look(load->StartPos);
                look(load->EndPos);
            } else if (isBetweenPins(load->StartPos)) {
                look(load->StartPos);
            }
        }
        return next;
    }

    double axialLoadAt(double place) const {
        double sum = 0;
        for (const auto& [load, factor] : panel.loads) {
            if (load->isConcentrated() && std::abs(load->StartPos - place) <= positionTolerance)
                sum += factor * load->AxialLoad;
        }
        return sum;
    }

    // Looks at the bending at a place, where `axialLoad` stands.
    void consider(double place, double axialLoad = 0) {
        const auto [largest, least, axial] = bendingAt(panel, place);
        // This has to come before the limits are widened: the axial force kept is the one at the
        // place of the largest bending of either sign, and the test needs the old limits.
        if (std::max(largest, -least) > std::max(found.largest, -found.least)) {
            // The axial force from bendingAt is the one before the load. With 100 there and a load
            // of -30 it is 130 beyond, and the greater in size is kept.
            const double beyond = axial - axialLoad;
            found.axialForce = std::abs(beyond) > std::abs(axial) ? beyond : axial;
        }
        found.largest = std::max(found.largest, largest);
        found.least = std::min(found.least, least);
    }

    // Where no load begins or ends, the shear follows a parabola: first + slope t + square t².
    void considerZeroShear(double from, double to) {
        if (to - from <= 2 * justBeyond) return;
        // The small step lets a concentrated load at the beginning count, while one at the end
        // does not count yet. So all three shears belong to the same stretch.
        const double first = shearAt(panel, from + justBeyond);
        const double middle = shearAt(panel, (from + to) / 2), last = shearAt(panel, to);
        const double square = 2 * (first - 2 * middle + last), slope = last - first - square;
        if (square == 0 && slope == 0) return;  // it is the same all along
        // For shears of 6, 0 and -6, square is 0 and slope -12, so root and sum are both 12: sum /
        // square is infinite and drops out, and first / sum gives t = 1/2. Where the parabola
        // never meets zero, the root is NaN and both tests of t fail.
        const double root = std::sqrt(slope * slope - 4 * square * first);
        const double sum = -(slope + std::copysign(root, slope)) / 2;
        for (const double t : {sum / square, first / sum}) {
            if (t > 0 && t < 1) consider(std::lerp(from, to, t));
        }
    }

    const FreePanel& panel;
    PanelBending found{-std::numeric_limits<double>::infinity(), std::numeric_limits<double>::infinity(), 0};
};

}  // namespace

Resultant resultantBefore(double place, const MemberLoad& load) {
    // The load has an intensity of 1 here, and callers multiply by its size. A uniform load from 0
    // to 12, seen from 6, gives a force of 6 and a moment of 6 * 3 = 18.
    const double arm = place - load.StartPos;
    if (arm <= 0) return {};
    if (load.isConcentrated()) return arm > positionTolerance ? Resultant{1, arm} : Resultant{};

    const double length = std::min(place, load.EndPos) - load.StartPos;
    const Resultant uniform{length, length * (arm - length / 2)};
    if (load.LoadShape == Shape::uniform) return uniform;

    // The load grows from 0 at its start to 1 at its end. Seen from 6 of 12 inches, the wedge is
    // 36 / 12 / 2 = 1.5; it acts two thirds of the way along, with an arm of 2 and a moment of 3.
    const double wedge = length * length / (load.EndPos - load.StartPos) / 2;
    const Resultant rising{wedge, wedge * (arm - length * 2 / 3)};
    if (load.LoadShape == Shape::rising) return rising;
    // Any other shape is taken as the uniform load less the rising one: 4.5 and 15 in the same
    // example.
    return {uniform.force - rising.force, uniform.moment - rising.moment};
}

PanelBending bendingAt(const FreePanel& panel, double place) {
    double axial = panel.atStart.axial, moment = panel.atStart.moment + panel.atStart.shear * place;
    for (const auto& [load, factor] : panel.loads) {
        const Resultant before = resultantBefore(place, *load);
        axial -= factor * load->AxialLoad * before.force;
        moment += factor * load->TransverseLoad * before.moment;
    }
    // The moment of a beam with fixed ends under an even load. For a length of 24, ceiling is
    // multiplied by -48 at the pins and by 24 in the middle.
    const double ofCeiling =
        panel.ceiling * (place * (panel.length - place) / 2 - panel.length * panel.length / 12);
    return {moment - std::max(ofCeiling, 0.0), moment - std::min(ofCeiling, 0.0), axial};
}

PanelBending bendingBetweenPins(const FreePanel& panel) {
    return BendingSearch(panel).run();
}

ByEnd<double> shearAtEnds(const FreePanel& panel, double depth) {
    const double length = panel.length;
    double atStart = panel.atStart.shear, atEnd = atStart;
    for (const auto& [load, factor] : panel.loads) {
        const double force = factor * load->TransverseLoad;
        const Resultant whole = resultantBefore(length, *load);
        atEnd += force * whole.force;
        if (load->isConcentrated()) {
            const double fromStart = load->StartPos, fromEnd = length - fromStart;
            // What is taken off falls from the whole load at the pin to nothing at the depth,
            // times the part that a simple beam sends to this pin. With a depth of 4, a length of
            // 48 and a load at 2, that is 0.5 * 46 / 48 = 0.48 of it.
            if (fromStart < depth) atStart += force * (1 - fromStart / depth) * fromEnd / length;
            // A load right at the end has a whole.force of 0: it was not added to atEnd, so
            // nothing is taken back.
            if (fromEnd < depth) atEnd -= force * whole.force * (1 - fromEnd / depth) * fromStart / length;
            continue;
        }
        const Resultant first = resultantBefore(depth, *load),
                        others = resultantBefore(length - depth, *load);
        const double last = whole.force - others.force;
        const double lastMoment = whole.moment - others.moment - others.force * depth;  // about the end
        // The inner bracket is the moment about the start. For a uniform load of 1, a depth of 4
        // and a length of 48, the start is relieved of 4 - 8 / 48 = 3.83.
        atStart += force * (first.force - (first.force * depth - first.moment) / length);
        atEnd -= force * (last - lastMoment / length);
    }
    return {atStart, atEnd};
}

double largestShear(const FreePanel& panel, double depth) {
    const ByEnd<double> shear = shearAtEnds(panel, depth);
    return std::max(std::abs(shear[End::left]), std::abs(shear[End::right]));
}

}  // namespace trelvapi
