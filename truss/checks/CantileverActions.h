// What the loads on a chord's end piece do to the part of it that overhangs. Inches and pounds.
#pragma once
#include "truss/loads/MemberLoadTables.h"

namespace trelvapi {

// The part of a chord's end piece that overhangs. Positions count along the member.
struct Overhang {
    double support = 0;
    double tip = 0;
    double stiffness = 0;  // EI
};

// What the loads do there, with the sign of the load: at the support, and the deflection of the tip.
struct CantileverActions {
    double moment = 0;
    double shear = 0;
    double deflection = 0;

    // Adds further actions. The load factor does not count for the deflection.
    void add(const CantileverActions& more, double combinationFactor = 1, double loadFactor = 1) {
        moment += combinationFactor * loadFactor * more.moment;
        shear += combinationFactor * loadFactor * more.shear;
        deflection += combinationFactor * more.deflection;
    }
};

// The actions of as much of the load as lies on the overhang.
CantileverActions cantileverActions(const Overhang& overhang, const MemberLoad& load);

}  // namespace trelvapi
