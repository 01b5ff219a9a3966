// The forces of a chord in one design case as the checks read them.
#pragma once
#include <cmath>

#include "LoadCaseSteps.h"

namespace trelvapi {

struct CheckedPanel {
    bool bends = true;  // else it carries only the ceiling
    double camber = 0;  // the moment that relieves the bottom chord

    ChordActions under(double force, double largestMoment, double leastMoment) const {
        if (!bends) return {force};
        return {force, std::max({largestMoment + camber, -(leastMoment + camber), 0.0})};
    }
};

struct CheckedPin {
    bool bends = true;  // else the chord carries only the ceiling beside it
    bool isOnTopChord = true;
    double camber = 0;   // these two are moments
    double ceiling = 0;  // of the shorter panel beside the pin

    ChordActions under(double force, double moment) const {
        constexpr double panelPointMomentBoost = 1.3;
        if (!bends) return {force};
        const double boosted = std::abs(panelPointMomentBoost * moment + camber);
        if (isOnTopChord) return {force, std::abs(moment), boosted};

        // The camber bends the bottom chord up.
        const double cambered = moment + camber;
        return {force, cambered < 0 ? std::max(-cambered - ceiling, 0.0) : cambered, boosted};
    }

    // Tells the force of the chord that passes the pin's hole, or two where it is both pulled and pressed. A
    // force that is practically none counts both ways, so that rounding does not choose the rule for its
    // bending.
    template <class Visit>
    void forEachForce(const PanelPointResult& result, Visit visit) const {
        constexpr double negligible = 0.5;  // lb
        const double force = result.ChordForce;
        visit(under(force, result.ChordMoment));
        if (result.TensionBeside != 0)
            visit(under(result.TensionBeside, result.ChordMoment));
        else if (std::abs(force) < negligible)
            visit(under(force < 0 ? negligible : -negligible, result.ChordMoment));
    }
};

class CheckedForces {
public:
    // Make this object once the camber is known.
    CheckedForces(const LoadContext& context, const AnalysedLayout& layout, int designCase);

    CheckedPanel panel(int member) const;
    CheckedPin pin(int node) const;

private:
    const LoadContext& context;
    const LoadCaseTables& cases;
    const int designCase;
    const double ceiling;
};

}  // namespace trelvapi
