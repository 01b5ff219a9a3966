// The steel tubes of a series, and what they need cut out of a chord. Inches and pounds; angles in degrees.
#pragma once
#include <string>

#include "ChordProperties.h"

namespace trelvapi {

struct WebMaterialRow {
    int WebMaterialID = 0;
    int Order = 0;      // of preference
    std::string Label;  // the tube: its diameter with three decimals, then its gauge
    double Diameter = 0;
    int Gauge = 0;
    double Area = 0;
    double RadiusOfGyration = 0;
    double MaximumSlendernessRatio = 0;
    double BucklingFactor = 0;

    double Tension = 0;  // capacities
    double Compression = 0;
    double FlattenCompression = 0;

    int PinCodeID = 0;
    int TransitionWeb = 0;  // 3 with one standard and one large hole
    int SplitOrForkTensionWeb = 0;
    int SpecialCompressionWeb = 0;
    ByEnd<bool> StarterAllowed;  // it may be the first web at that end of this truss

    int RGBColor = 0;
    double Cost = 0;  // of an inch
    double InstallationCharge = 0;

    bool operator==(const WebMaterialRow&) const = default;
};

// The routs for one tube or two at a pin; 0 where the data has no row.
struct RoutEntry {
    ByEnd<int> EndRout;  // at the clip of that end
    FixedTable<int, standardPin, largePin> ReducedRout;
    FixedTable<int, standardPin, largePin> Rout;

    bool operator==(const RoutEntry&) const = default;
};

// By how many numbers the rout of a pin falls when the pin also holds one of these.
struct ExtraRoutWidths {
    int BridgingRoutID = 0;
    FixedTable<int, 1, 2> HeaderRoutID;
    int InvertedBearingClipRoutID = 0;

    bool operator==(const ExtraRoutWidths&) const = default;
};

struct WebToWebAngle {
    double LeftWeb = 0;
    double RightWeb = 0;
    double SplitFork = 0;
    double Minimum = 0;

    bool operator==(const WebToWebAngle&) const = default;
};

// The least angle of the first web from the vertical, up to a depth and a reaction.
struct StarterAngleRow {
    bool MinimumPinBearing = false;
    double Depth = 0;
    double MaximumReaction = 0;
    double MinimumAngle = 0;

    bool operator==(const StarterAngleRow&) const = default;
};

}  // namespace trelvapi
