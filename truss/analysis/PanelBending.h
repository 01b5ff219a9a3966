// How a chord panel bends between its pins.
#pragma once
#include <span>

#include "truss/loads/MemberLoadTables.h"

namespace trelvapi {

// What lies before a place on the member, of a load of 1: its sum, and its moment about that place.
struct Resultant {
    double force = 0;
    double moment = 0;
};
Resultant resultantBefore(double place, const MemberLoad& load);

struct FactoredLoad {
    const MemberLoad* load;
    double factor;
};

// The forces in a section of a chord member.
struct InnerForces {
    double axial = 0;   // tension
    double shear = 0;   // upward on the part to its right
    double moment = 0;  // sagging
};

// A chord member in one design case, cut free of its nodes.
struct FreePanel {
    double length = 0;
    InnerForces atStart;
    std::span<const FactoredLoad> loads;
    double ceiling = 0;  // lb/in, whose own bending is not held against the panel
};

// The largest and the least moment of a panel, positive sagging.
struct PanelBending {
    double largest = 0;
    double least = 0;
    double axialForce = 0;  // where the larger of the two is
};

// The bending at one place alone.
PanelBending bendingAt(const FreePanel& panel, double place);

// Looks at the middle of the panel, under each of its loads and wherever its shear is 0. The moments at its
// pins belong to the checks of the pins.
PanelBending bendingBetweenPins(const FreePanel& panel);

// The shear at both ends of a panel, and the larger of them. What stands within the chord's depth of a pin
// goes there without shear: a distributed load all, a concentrated one by its share of that distance
// (NDS 3.4.3.1).
ByEnd<double> shearAtEnds(const FreePanel& panel, double depth);
double largestShear(const FreePanel& panel, double depth);

}  // namespace trelvapi
