// The records that last for one design run, or for the layout that it has in hand. A run begins with a new
// one, which stays afterwards for the results.
#pragma once
#include <optional>

#include "floor/FloorCheck.h"
#include "truss/analysis/Deflections.h"
#include "truss/analysis/LayoutAnalysis.h"
#include "truss/checks/ControlTexts.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/costs/TrussCosts.h"
#include "truss/geometry/DesignedLayout.h"
#include "truss/geometry/MeshContext.h"
#include "truss/layout/LayoutContext.h"
#include "truss/properties/Properties.h"
#include "truss/records/RunControl.h"
#include "truss/selection/LayoutUse.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

// How the floor that the trusses make feels.
struct FloorVibration {
    flooring::FloorResult Criterion;    // of the Canadian building code; empty under any other
    flooring::FloorResult Performance;  // the rating from 0 to 10
    bool CouldNotBeChecked = false;     // against the criterion
};

struct DesignRun {
    RunControl control;
    std::optional<double> RunStartTime;  // by the steady clock

    // Read once, at the start
    Properties properties;
    RunLoads loads;
    ControlWords words;

    // The layout in hand
    MeshRecords mesh;
    LayoutRecords layout;
    AnalysedLayout analysed;
    MemberDesignTables tables;
    LayoutUse use;

    Findings findings;  // of the final layout, and what the checks of its panels tell before

    DesignedLayout designed;  // the last one that was set up, for the next mesh

    TrussCosts costs;  // of the first layout, and from the wrap-up on of the final one

    // A layout that was designed to the end breaks a rule of its shape, or is too weak beyond a support.
    bool overhangMayBeAtFault = false;

    // Of the final layout
    DeflectionResults deflections;
    BySegment<double> ChordLengths;                // set when its price is worked out
    std::optional<FloorVibration> TrussVibration;  // none for a roof

    // True once the run came through its wrap-up, so that there is a design; DesignPasses of the model tells
    // whether it carries its loads. Until then the records above are those of a trial.
    bool isFinished = false;
};

}  // namespace trelvapi
