// One layout under all its loads: from the load groups to the forces of every design case.
#pragma once
#include "AnalysisResults.h"
#include "LoadCaseTables.h"
#include "PanelVectorTables.h"
#include "VaryingCases.h"
#include "truss/geometry/ChordIndexTables.h"
#include "truss/loads/MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

struct AnalysedLayout {
    ChordIndexTables index;
    TrussLoadList loadList;  // the safe load's group is its last
    MemberLoadTables loads;
    // The axial force of a chord member is that in its middle, and the reactions hold roaming dead loads.
    AnalysisResults results;
    PanelVectorTables panels;
    LoadCaseTables cases;

    // Whether addArrangements() has yet to look at loads that may stand elsewhere or be absent: those of the
    // cases below, and the concentrated load of a floor, whose places are analysed only then.
    bool AwaitsArrangements = false;
    std::vector<VaryingCase> varying;

    const TrussLoadGroup& groupOf(int designCase) const {
        return loadList.Groups[cases.DesignCases[designCase].GroupPosition];
    }

    bool operator==(const AnalysedLayout&) const = default;
};

}  // namespace trelvapi
