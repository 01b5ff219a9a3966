// The chords of a series: sections, grades and reinforcements. Inches, pounds and psi. Strengths and
// capacities hold the wet-use and the wood factor, the moduli only the first; none holds a duration factor.
#pragma once
#include <string>

#include "SeriesProperties.h"

namespace trelvapi {

// Pin 0 with rout 0 is the whole chord between the pins.
constexpr int noPin = 0;
constexpr int standardPin = 1;
constexpr int largePin = 2;
constexpr int highestRout = 8;

// Values by [pin][rout]; 0 for what the series does not have.
template <class T>
using ByPinAndRout = FixedTable<FixedTable<T, 0, highestRout>, noPin, largePin>;

struct ChordSection {
    double Area = 0;
    double CompressionArea = 0;  // with the share of the hole that the pin fills
    double SectionModulus = 0;
    double MomentOfInertia = 0;

    bool operator==(const ChordSection&) const = default;
};

// The constants of buckling by one edition of the NDS.
struct BucklingConstants {
    double Kce = 0;  // of Euler's formula
    double Kc = 0;   // of the column formula
    double Ki = 0;   // the effective length of an inner panel, and of an end panel
    double Ke = 0;

    bool operator==(const BucklingConstants&) const = default;
};

constexpr double unlimitedCenterLength = 9.999e30;

struct ChordMaterialRow {
    int ChordMaterialID = 0;
    Lumber RepetitiveMemberID = Lumber::msr;
    std::string Label;
    std::string Description;
    double Cost = 0;  // of an inch

    double E = 0;
    double Emin = 0;
    double k_moe = 0;
    double Fb = 0;
    double FcPanel = 0;
    double AllowableShear = 0;  // a force

    // The first three also for the whole chord
    ByPinAndRout<double> CompressionCapacity;
    ByPinAndRout<double> TensionCapacity;
    ByPinAndRout<double> BendingCapacity;  // in-lb
    ByPinAndRout<double> ParallelToGrainForce;
    ByPinAndRout<double> PerpendicularToGrainForce;
    ByPinAndRout<double> CrossGrainBendingForce;
    ByPinAndRout<double> EndSplitForce;

    double MinimumPanelLengthForFullFt = 0;
    double FtReductionFactorForShortPanels = 0;
    double MinimumCenterLength = 0;  // as the middle of two grades
    double MaximumCenterLength = unlimitedCenterLength;

    double Kce = 0;  // with k: buckling by the oldest rule
    double k = 0;
    BucklingConstants NDS2001;
    BucklingConstants NDS2005;
    double CriticalPanelLength = 0;  // by the rule that the design parameters choose

    // Tension of long chords: Kb Kp Kw (Gage / span in feet) ^ Z
    double LenEffKb = 0;
    double LenEffKp = 0;
    double LenEffKw = 0;
    double LenEffGage = 0;
    double LenEffZ = 0;

    bool operator==(const ChordMaterialRow&) const = default;
};

// What turns a value of the panel table into the capacity of one grade.
struct TarrowConstantRow {
    int Order = 0;
    double A = 0;
    double B = 0;
    double C1 = 0;
    double C2 = 0;
    double C3 = 0;
    int ChordMaterialID = 0;

    bool operator==(const TarrowConstantRow&) const = default;
};

struct ChordReinforcementRow {
    double E = 0;
    double Fb = 0;
    double AllowableShear = 0;  // a force
    Lumber RepetitiveMemberID = Lumber::msr;

    bool operator==(const ChordReinforcementRow&) const = default;
};

struct ChordReinforcementSection {
    double Area = 0;
    double SectionModulus = 0;
    double MomentOfInertia = 0;
    double Depth = 0;
    double Width = 0;

    bool operator==(const ChordReinforcementSection&) const = default;
};

}  // namespace trelvapi
