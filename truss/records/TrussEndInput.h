// What is entered for one end of a truss. Inches and radians, unless a field says otherwise.
#pragma once
#include <string>

#include "Enums.h"

namespace trelvapi {

// The loads on an overhang, as the window of bearing details takes them. No design reads them.
struct ReinforcementLoads {
    double PointDeadLoad = 0;  // of the fascia, lb/ft
    double PointLiveLoad = 0;
    double UniformDeadLoad = 0;  // psf
    double UniformLiveLoad = 0;

    bool operator==(const ReinforcementLoads&) const = default;
};

struct TrussEndInput {
    bool IsTopChordBearing = false;
    SupportGroup EndConfiguration = SupportGroup::plain;
    int ReinforcementIndex = 0;  // the support type: 0 plain, tens digit the group, above 20 with wood added
    double TrussDepth = 0;

    // The support
    std::string ReferenceLabel;  // of the grid line
    double OffsetDistance = 0;   // from the grid line outward to the face below
    SupportFace OffsetLocationIndex = SupportFace::outside;
    int SupportMaterialIndex = 0;  // 4 is steel
    bool IsSupportSteel = false;
    std::string UsersSupportSize;  // the width as it was chosen or typed
    double SupportWidth = 0;
    double SupportThickness = 0;
    double SkewAngle = 0;
    bool PreservativeTreatment = false;

    // The chords. A cutoff is how far the chord runs past the support's face; negative, short of it.
    double TopChordAdjustment = 0;  // the cutoff
    bool IsTopChordMinimum = false;
    double BtmChordAdjustment = 0;
    bool IsBtmChordMinimum = false;
    double TopMinimumCutoff = 0;  // the four limits serve cantilevers
    double TopMaximumCutoff = 0;
    double BtmMinimumCutoff = 0;
    double BtmMaximumCutoff = 0;
    double TopChordEnd = 0;  // x from the left grid line; follows from the above
    double BottomChordEnd = 0;

    // The webs and pins
    double MinimumFirstWeb = 0;                     // a length, or degrees; 0 for any
    bool IsMinimumFirstWebAngle = false;            // it is degrees
    bool VerticalWeb = false;                       // at a bottom chord bearing
    FixedTable<bool, 1, 2> CantileverVerticalWebs;  // the cantilever's first and second
    bool DoublePinFlag = false;                     // two pins bear
    bool MinimumPinBearing = false;                 // the pin may stand at the clip's least bearing

    // The clip. Its own id is in the end's BearingClipRecord.
    int ClipIDIndex = 0;    // "DIndex" of the option chosen from the clip list
    int BearingClipID = 0;  // the number of the text with its name
    std::string BearingClipName;
    int DetailResourceID = 0;  // the picture of the support's detail
    ReinforcementLoads ReinforceLoads;

    bool EndIsCantilevered() const { return EndConfiguration >= SupportGroup::cantilever; }
    bool isOnMasonryOrBlocks() const { return ReinforcementIndex >= 11 && ReinforcementIndex <= 23; }
    bool hasAddedWood() const { return ReinforcementIndex > 20; }
    bool hasOutriggers() const { return ReinforcementIndex > 30; }

    // How far a face of the support lies outward from the face that the grid line's offset counts to.
    double distanceTo(SupportFace face) const {
        return (shareInward(face) - shareInward(OffsetLocationIndex)) * SupportWidth;
    }

    Chord bearingChord() const { return IsTopChordBearing ? Chord::top : Chord::bottom; }

    bool operator==(const TrussEndInput&) const = default;
};

}  // namespace trelvapi
