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
    return analyseLayout(truss.loadContext(), runLoadsOf(truss), materials);
}

// Expects these reactions of a truss on two pins.
inline void expectReactions(const SupportForces& reactions, double left, double right) {
    EXPECT_NEAR(reactions[1].vertical, left, 0.06);
    EXPECT_NEAR(reactions[2].vertical, right, 0.06);
}

constexpr EndShape overhang{.bearing = Chord::bottom, .cantilever = 48};

}  // namespace trelvapi
