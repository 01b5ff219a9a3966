// The forces of a chord in one design case as the checks read them.
#pragma once
#include <cmath>

#include "LoadCaseSteps.h"

namespace trelvapi {

class CheckedForces {
public:
    // Make this object once the camber is known.
    CheckedForces(const LoadContext& context, const AnalysedLayout& layout, int designCase);

    // Moments for the bottom chord are relieved of the camber and the ceiling.
    ChordActions inPanel(int member, double force, double largestMoment, double leastMoment) const;
    ChordActions atPin(int node, double force, double moment) const;

    // Tells the force of the chord that passes the pin's hole, or two where it is both pulled and pressed. A
    // force that is practically none counts both ways, so that rounding does not choose the rule for its
    // bending.
    template <class Visit>
    void forEachAtPin(int node, const PanelPointResult& result, Visit visit) const {
        constexpr double negligible = 0.5;  // lb
        const double force = result.ChordForce;
        visit(atPin(node, force, result.ChordMoment));
        if (result.TensionBeside != 0)
            visit(atPin(node, result.TensionBeside, result.ChordMoment));
        else if (std::abs(force) < negligible)
            visit(atPin(node, force < 0 ? negligible : -negligible, result.ChordMoment));
    }

private:
    const LoadContext& context;
    const LoadCaseTables& cases;
    const int designCase;
    const double ceiling;
};

}  // namespace trelvapi
