// What is entered for one truss, and what follows from it at once. Inches and radians.
#pragma once
#include <optional>
#include <string>

#include "ClipRecords.h"
#include "Enums.h"
#include "TrussEndInput.h"

namespace trelvapi {

struct TrussInput {
    std::string DesignParameterID;  // the name of its design parameter set
    int Quantity = 1;
    double ApplicationOCSpacing = 0;
    bool DirectCeiling = false;  // counts for roofs; ask IsDirectCeiling()
    int PaintedTrussEnd = 0;     // the code of the painted-end list

    // The product
    int Series = 0;           // 0 until it is chosen
    std::string SeriesText;   // "Vek-T"
    ByChord<int> ChordIndex;  // "Chord Material ID" of the grade that is asked for
    ByChord<bool> MultiGradeChord;
    int TarrowSeriesID = 0;  // whose panel table serves the series; 0 for none. See ReadCodeAndSeriesIDs
    bool BuildingCodeRepetitiveMember = false;  // the code allows the increase. Set there too

    // The shape
    TrussProfile Profile = TrussProfile::parallel;
    BearingChords BearingLocation = BearingChords::notSet;  // the ends' IsTopChordBearing follow it
    double ReferenceSpan = 0;                               // between the grid lines
    double ClearSpan = 0;                                   // between the supports' inside faces
    TrussEndInput LeftEnd;
    TrussEndInput RightEnd;

    // The slope of the bottom chord
    SlopeSource SlopeDirection = SlopeSource::given;
    SlopeMeasure SlopeMeasured = SlopeMeasure::slopes;
    bool SlopeToBeFound = false;
    ByEnd<double> BottomChordSlopeInput;  // the two boxes: tangents, or lengths

    // The ridge; its three lengths are 0 for profiles without one
    double RidgeLocation = 0;  // from the left grid line
    double RidgeDepth = 0;
    double RidgeDistance = 0;  // from the left end of the clear span
    std::string RidgeConnectorName = "NA";
    std::optional<int> RidgeConnectorID;  // its style
    bool SpliceTensionConnector = false;

    // A top chord pin at a given place
    bool FixedPin = false;  // at the ridge
    double FixedPinTol = 0.01;
    double FixedPinDistanceFromGridInInches = 0;
    double FixedPinLocation = 0;    // from the left end of the clear span
    bool FixedPinInput = false;     // one is asked for in the top chord
    bool TopChordFixedPin = false;  // and is in force
    double FixedPinFactor = 0;      // 1 while it is

    // The layout
    MatchingMode Matching = MatchingMode::independent;
    std::string MatchToTypeID;  // the truss to match
    bool SymmetricalLayouts = false;
    bool RestrictToUniformLayout = false;

    // Camber, and what the application makes of the loads
    CamberMode Camber = CamberMode::standard;
    double CamberAmount = 0;          // inches or percent, by the mode
    double CamberLiveLoadFactor = 0;  // the shares of the two deflections that the camber takes out
    double CamberDeadLoadFactor = 1;
    int UnbalancedLoadPercent = 100;  // of the live load, taken off the unloaded part of a pattern

    // The hardware, from the property data
    ByEnd<BearingClipRecord> BearingClipRecords;
    ByEnd<ClipDesignRecord> ClipDesignRecords;
    RidgeConnectorRecord RidgeConnector;

    TrussEndInput& operator[](End end) { return end == End::left ? LeftEnd : RightEnd; }
    const TrussEndInput& operator[](End end) const { return end == End::left ? LeftEnd : RightEnd; }

    bool operator==(const TrussInput&) const = default;
};

}  // namespace trelvapi
