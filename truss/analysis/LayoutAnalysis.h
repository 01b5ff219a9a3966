// The whole way from a meshed truss to its design cases.
#pragma once
#include "AnalysedLayout.h"
#include "FrameAnalysis.h"
#include "truss/loads/LoadContext.h"
#include "truss/loads/LoadFactorTables.h"
#include "truss/records/StoredLoadGroups.h"

namespace trelvapi {

// What a design run reads once: ReadLoadGroups(), ReadLoadFactors(), and the truss whose camber is matched.
struct RunLoads {
    StoredLoadGroups groups;
    LoadFactorTables factors;
    double MatchSpan = 0;
    double MatchCamber = 0;

    bool operator==(const RunLoads&) const = default;
};

// Analyses one layout, with all its loads where they were entered. The function changes nothing that it is
// given, so it may run again on the same layout with other materials. The caller keeps `cases.CamberComputed`
// with the design, and stops the run at `loads.LoadPlacementStop`. It throws for a truss that cannot stand.
AnalysedLayout analyseLayout(const LoadContext& context, const RunLoads& run,
                             const AnalysisMaterials& materials = {});

// Looks at every part for the arrangements of loads that may govern it, where some may stand anywhere or be
// absent, as if each were a design case of its own, with forces that act together. As forces are linear, the
// frame needs no further analysis for them.
void addArrangements(const LoadContext& context, AnalysedLayout& layout);

}  // namespace trelvapi
