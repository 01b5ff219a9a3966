// What the chords, webs and pins of a designed layout cost.
#pragma once
#include <string>
#include <vector>

#include "UnitCosts.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// All that a truss has of one material.
struct CostRow {
    CostKind kind = CostKind::chord;
    int materialID = 0;
    std::string label;
    double amount = 0;  // inches, or pins
    double unitCost = 0;

    double cost() const { return amount * unitCost; }
};

struct TrussCosts {
    std::vector<CostRow> rows;
    bool lacksUnitCosts = false;  // 1 stands for each that is missing

    double total() const;
};

// Adds up the costs. A layout that has failed may have members without a material; they cost nothing.
TrussCosts CostWebsAndPins(const TrussModel& model, const TrussInput& input, const Properties& properties,
                           const MemberDesignTables& tables, const UnitCosts& unitCosts);

void warnOfMissingUnitCosts(Services& services, const TrussCosts& costs);

}  // namespace trelvapi
