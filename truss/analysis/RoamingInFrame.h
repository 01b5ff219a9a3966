// Roaming loads where the frame itself tells what they do at their worst places.
#pragma once
#include "FreePanels.h"
#include "MovingPound.h"

namespace trelvapi {

// Raises the results of roaming loads to what the frame tells. The closed formulas for them know neither the
// bending of the chords nor all that happens beside the support of a cantilever. So no value may stay below
// that of a load that stands still.
class RoamingInFrame {
public:
    // Make this object while the design cases still hold no roaming loads.
    RoamingInFrame(const LoadContext& context, const CaseMultipliers& multipliers,
                   const AnalysedLayout& layout);

    // Raises the results once the design cases hold the roaming loads.
    void widen(LoadCaseTables& cases) const;

private:
    // One roaming load, whose dead and live part stand together.
    struct Load {
        int number;
        double factored, unfactored;
        const RangeEffect* ofPound;
    };
    struct ReachedPoint {
        Extent force, difference, moment, deflection;
        ShearAtPoint shear, hardest;
    };
    struct ReachedCase {
        int designCase;
        Table<Extent> axial, bending;
        std::vector<ReachedPoint> points;
    };

    std::vector<Load> loadsIn(const std::vector<CaseMultiplier>& multipliers, MovingPound& pound) const;
    ReachedCase reachedIn(int designCase, const std::vector<Load>& loads,
                          const std::vector<CaseMultiplier>& multipliers) const;
    void reachUnder(const Load& load, const std::vector<Load>& loads, const FreePanels& alone,
                    Table<Extent>& bending) const;
    ReachedPoint reachedAt(std::size_t place, const PanelPointResult& alone, double composite,
                           const std::vector<Load>& loads) const;
    ShearAtPoint hardestAt(std::size_t place, const ShearAtPoint& largestShear,
                           const std::vector<Load>& loads) const;
    Extent chordForceAt(std::size_t place, const ByEnd<double>& alone, const std::vector<Load>& loads) const;

    const LoadContext& context;
    const TrussModel& model;
    const AnalysedLayout& layout;
    std::vector<PanelPoint> points;
    std::vector<ReachedCase> reached;
};

}  // namespace trelvapi
