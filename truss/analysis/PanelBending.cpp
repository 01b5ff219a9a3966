#include "PanelBending.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

namespace trelvapi {

namespace {

constexpr double justBeyond = 2 * positionTolerance;  // a concentrated load counts from there on

InnerForces forcesAt(const FreePanel& panel, double place) {
    InnerForces forces = panel.atStart;
    forces.moment += forces.shear * place;
    for (const auto& [load, factor] : panel.loads) {
        const Resultant before = resultantBefore(place, *load);
        forces.axial -= factor * load->AxialLoad * before.force;
        forces.shear += factor * load->TransverseLoad * before.force;
        forces.moment += factor * load->TransverseLoad * before.moment;
    }
    return forces;
}

class BendingSearch {
public:
    explicit BendingSearch(const FreePanel& panel) : panel(panel) {}

    PanelBending run() {
        consider(panel.length / 2);
        for (const auto& [load, factor] : panel.loads) {
            if (!load->isConcentrated()) {
                changes.insert(changes.end(), {load->StartPos, load->EndPos});
            } else if (load->StartPos > justBeyond && load->StartPos < panel.length - justBeyond) {
                changes.push_back(load->StartPos);
                consider(load->StartPos, axialLoadAt(load->StartPos));
            }
        }
        std::ranges::sort(changes);
        for (std::size_t next = 1; next < changes.size(); ++next)
            considerZeroShear(changes[next - 1], changes[next]);
        return found;
    }

private:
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
        if (std::max(largest, -least) > std::max(found.largest, -found.least)) {
            const double beyond = axial - axialLoad;
            found.axialForce = std::abs(beyond) > std::abs(axial) ? beyond : axial;
        }
        found.largest = std::max(found.largest, largest);
        found.least = std::min(found.least, least);
    }

    // Where no load begins or ends, the shear follows a parabola: first + slope t + square t².
    void considerZeroShear(double from, double to) {
        if (to - from <= 2 * justBeyond) return;
        const double first = forcesAt(panel, from + justBeyond).shear;
        const double middle = forcesAt(panel, (from + to) / 2).shear, last = forcesAt(panel, to).shear;
        const double square = 2 * (first - 2 * middle + last), slope = last - first - square;
        const double root = std::sqrt(slope * slope - 4 * square * first);
        const double sum = -(slope + std::copysign(root, slope)) / 2;
        for (const double t : {sum / square, first / sum}) {
            if (t > 0 && t < 1) consider(std::lerp(from, to, t));
        }
    }

    const FreePanel& panel;
    std::vector<double> changes{0, panel.length};
    PanelBending found{-std::numeric_limits<double>::infinity(), std::numeric_limits<double>::infinity(), 0};
};

}  // namespace

Resultant resultantBefore(double place, const MemberLoad& load) {
    const double arm = place - load.StartPos;
    if (arm <= 0) return {};
    if (load.isConcentrated()) return arm > positionTolerance ? Resultant{1, arm} : Resultant{};

    const double length = std::min(place, load.EndPos) - load.StartPos;
    const Resultant uniform{length, length * (arm - length / 2)};
    if (load.LoadShape == Shape::uniform) return uniform;

    const double wedge = length * length / (load.EndPos - load.StartPos) / 2;
    const Resultant rising{wedge, wedge * (arm - length * 2 / 3)};
    if (load.LoadShape == Shape::rising) return rising;
    return {uniform.force - rising.force, uniform.moment - rising.moment};
}

PanelBending bendingAt(const FreePanel& panel, double place) {
    const InnerForces forces = forcesAt(panel, place);
    const double ofCeiling =
        panel.ceiling * (place * (panel.length - place) / 2 - panel.length * panel.length / 12);
    return {forces.moment - std::max(ofCeiling, 0.0), forces.moment - std::min(ofCeiling, 0.0), forces.axial};
}

PanelBending bendingBetweenPins(const FreePanel& panel) {
    return BendingSearch(panel).run();
}

}  // namespace trelvapi
