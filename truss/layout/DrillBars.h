// The two bars of the drill. Its heads stand at the main lengths, and every other length of a layout, a
// special, needs a free stretch on one of the bars. Inches.
#pragma once
#include <cmath>
#include <vector>

#include "LayoutContext.h"

namespace trelvapi {

constexpr double drillTolerance = 0.01;

inline bool drillsAlike(double length, double other) {
    return std::abs(length - other) <= drillTolerance;
}

// The groups that are drilled: those without an end piece that stands alone.
PanelGroups drilledGroups(const PanelGroups& groups);

// The chord whose main lengths the heads are set to.
struct DrillReference {
    Chord chord = Chord::bottom;
    MainLengths mains;

    bool isMain(double length) const {
        return drillsAlike(length, mains.First) || drillsAlike(length, mains.Second);
    }
};

bool isDoublePinSpacing(const LayoutContext& context, double length);
std::optional<ByEnd<int>> hingedRidgePanels(const LayoutContext& context);

enum class SpecialKind { panel, ridge, pinPair };

struct Special {
    double length = 0;
    SpecialKind kind = SpecialKind::panel;
};

// The first ten specials of the plain groups that find no room.
std::vector<Special> specialsWithoutRoom(const LayoutContext& context, const DrillReference& reference);

}  // namespace trelvapi
