// The hardware chosen for a truss, as the property data describes it. Inches, degrees and pounds.
#pragma once
#include "Enums.h"

namespace trelvapi {

// The kinds of flush clip, which hold the chord's end level with the support. Only one with a second clip
// takes a skew.
struct FlushClipKind {
    bool hasSecond = false;
    bool isDouble = false;

    bool operator==(const FlushClipKind&) const = default;
};

// The clip of one end. A flush clip fills only what says which it is, Eccentricity and MomentArm here.
struct BearingClipRecord {
    int ClipID = 0;
    ClipStyle Style = ClipStyle::notSet;
    FlushClipKind flushKind{};
    double PTEFIX = 0;  // the chord needed beyond the bearing pin
    double CenterlineClipEars = 0;
    double Eccentricity = 0;
    double MomentArm = 0;
    double RotationAngle = 0;  // with the distance: where the pin lies from the point that the clip turns on
    double RotationDistance = 0;
    double MinBrgPanelLength = 0;
    double PreferredPinBearing = 0;  // from the support's face to the pin
    double MinimumPinBearing = 0;
    double MaxClipOverhang = 0;
    double MinDistanceBetweenDblPins = 0;
    bool StAnglePerpToChord = false;  // starter angles count from the chord's normal, not from the vertical
    double StarterWebAngle = 0;
    double LargeDiameterWebStarterAngle = 0;
    double LargeDiameterWebReaction = 0;
    bool CalculateStarterWebAngle = false;
    double BeveledPlateSlope = 0;
    double BearingArea = 0;  // square inches
    bool AllowableReactionBasedOnCutoff = false;
    double MaximumDownwardReaction = 0;
    double MinimumSupportWidthSinglePin = 0;
    double MinimumSupportWidthDoublePin = 0;

    // The uplift values are set with the choice of the clip, not by the reader of its row.
    double Uplift100 = 0;  // capacity at a load duration of 100 %
    double UpliftMax = 0;
    int BearingOptionID = 0;  // the number of the text that describes the option
    double ReinforcementDepth = 0;

    bool operator==(const BearingClipRecord&) const = default;
};

// The flush clip of one end.
struct ClipDesignRecord {
    int ClipID = 0;
    double FaceToSupportPin = 0;
    double SupportAngleThickness = 0;
    double SupportPinToChordEnd = 0;
    double SupportPinToLastPin = 0;
    double DistanceBetweenDblPins = 0;
    double MinBrgPanelLength = 0;
    double ClipLength = 0;
    double HorizontalSupportPinToLinkHole = 0;
    double TopChordToLinkHole = 0;
    double MinStarterWebAngle = 0;
    double MaxStarterWebAngle = 0;
    bool StAnglePerpToChord = false;
    int ChordPinSize = 0;  // pin codes
    int WebPinSize = 0;
    double MaximumSlope = 0;
    double MomentArm = 0;
    double Eccentricity = 0;
    double MinimumSupportWidthSinglePin = 0;
    double MinimumSupportWidthDoublePin = 0;

    // The uplift values are those of BearingClipRecord.
    double Uplift100 = 0;
    double UpliftMax = 0;
    int BearingOptionID = 0;

    bool operator==(const ClipDesignRecord&) const = default;
};

// The connector at a ridge. All values are 0 for a truss without one.
struct RidgeConnectorRecord {
    int PartID = 0;
    double BoltToPin = 0;
    double PinToPin = 0;
    double EndToPin = 0;
    double TensionSteel = 0;  // capacities: of the plate, and of its bolts in each kind of wood
    double TensionMSR = 0;
    double TensionLVL = 0;

    bool operator==(const RidgeConnectorRecord&) const = default;
};

}  // namespace trelvapi
