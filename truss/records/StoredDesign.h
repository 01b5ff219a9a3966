// What is kept of a truss's design from one run to the next, and in the job file. A stage gets the one part
// that it writes.
#pragma once
#include "BridgingState.h"
#include "FixedPanelLayout.h"
#include "MaterialSelection.h"
#include "ShopNoteLists.h"

namespace trelvapi {

struct StoredDesign {
    FixedPanelLayout PanelLayout;
    MaterialSelection Materials;
    BridgingState Bridging;  // with the bridging lock
    ShopNoteLists ShopNotes;

    // The webs that a design takes while the materials are locked.
    Table<WebDesign> FixedWebMaterials;
    Table<int> FixedChordGrades;  // by node: rows of the chord material table

    double CamberComputed = 0;  // inches
    double CamberUnit = 0;      // what the camber changes a chord's length by, over that length

    bool PanelsLocked = false;        // the panels lock
    bool UserFixedMaterials = false;  // the materials lock

    bool operator==(const StoredDesign&) const = default;
};

}  // namespace trelvapi
