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

// Analyses one layout. The function changes nothing that it is given, so it may run again on the same layout
// with other materials. The caller keeps `cases.CamberComputed` with the design, and stops the run at
// `loads.LoadPlacementStop`. It throws for a truss that cannot stand.
AnalysedLayout analyseLayout(const LoadContext& context, const RunLoads& run,
                             const AnalysisMaterials& materials = {});

}  // namespace trelvapi
