// For tests: a truss with all its design cases.
#pragma once
#include "LayoutAnalysis.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadsTest.h"

namespace trelvapi {

inline RunLoads runLoadsOf(LoadedTruss& truss) {
    return {truss.storedGroups(),
            ReadLoadFactors(truss.services, truss.records.project, truss.records.parameters)};
}

inline AnalysedLayout analysed(LoadedTruss& truss, const AnalysisMaterials& materials = {}) {
    AnalysedLayout layout = analyseLayout(truss.loadContext(), runLoadsOf(truss), materials);
    addArrangements(truss.loadContext(), layout);
    return layout;
}

// The most that a chord bends in one entry of the check tables, with its loads wherever they may stand.
inline double largestBending(const ByCase<BySense<double>>& own, const FurtherActions<ChordActions>& further,
                             int designCase, int row) {
    double largest = std::ranges::max(own[designCase][row]);
    for (const ChordActions& actions : furtherActions(further, designCase, row))
        largest = std::max(largest, actions.bending);
    return largest;
}
inline double bendingInPanel(const CheckTables& cases, int designCase, int member) {
    return largestBending(cases.ChordBendingTable, cases.FurtherPanelActions, designCase, member);
}
inline double bendingAtPin(const CheckTables& cases, int designCase, int node) {
    return largestBending(cases.PanelPointBendingTable, cases.FurtherChordActions, designCase, node);
}

// Expects these reactions of a truss on two pins.
inline void expectReactions(const SupportForces& reactions, double left, double right) {
    EXPECT_NEAR(reactions[1].vertical, left, 0.06);
    EXPECT_NEAR(reactions[2].vertical, right, 0.06);
}

constexpr EndShape overhang{.bearing = Chord::bottom, .cantilever = 48};

}  // namespace trelvapi
