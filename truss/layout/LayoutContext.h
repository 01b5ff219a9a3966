// What is worked out from a finished mesh for the plant, and what that work reads. Inches.
#pragma once
#include "PanelGroupTables.h"
#include "truss/geometry/MeshContext.h"
#include "truss/properties/Properties.h"
#include "truss/records/RunOptions.h"

namespace trelvapi {

// The main panel lengths of a chord. Both are the same where it has one. On a double chord over a ridge they
// are those to the left and the right of it.
struct MainLengths {
    double First = 0;
    double Second = 0;

    bool operator==(const MainLengths&) const = default;
};

struct CamberResults {
    double CamberRatio = 0;               // by which the cambered panels are longer or shorter
    Table<double> CamberedMemberLengths;  // by member
    double CamberChordDifference = 0;     // what bending takes from the bottom chord's reach, less the top's
    ByChord<MainLengths> MainPanelLengths;  // without camber

    bool operator==(const CamberResults&) const = default;
};

struct FirstWebValue {
    double Run = 0;      // along the bottom chord; negative for a web that rises from the end
    int NumberWebs = 0;  // 1 or 2 meet at the outermost top pin

    bool operator==(const FirstWebValue&) const = default;
};

// The records of this folder, which a run begins anew.
struct LayoutRecords {
    PanelGroupTables groups;
    CamberResults camber;
    ByEnd<FirstWebValue> FirstWebValues;  // of the layout last shown
    bool NotDrillable = false;            // the drill has no room for the special lengths

    bool operator==(const LayoutRecords&) const = default;
};

// A context is made for one call.
struct LayoutContext {
    Services& services;
    const Units& units;
    const TrussInput& input;
    const ChordGeometry& chords;
    const Properties& properties;
    const RunControl& control;

    RunOptions& options;  // only a drill relaxation is ever taken back
    MeshRecords& mesh;
    LayoutRecords& layout;
};

}  // namespace trelvapi
