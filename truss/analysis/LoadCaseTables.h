// The design cases of one layout, and the forces that the checks read. A design case is one load combination
// on one load group in one pattern of live load. Inches and pounds; tension and sagging are positive.
#pragma once
#include <algorithm>
#include <optional>

#include "AnalysisResults.h"
#include "truss/loads/MemberLoadTables.h"

namespace trelvapi {

// Where the live load of the top chord is reduced.
enum class Pattern {
    deadLoad = 0,  // there is none
    full = 1,
    cantileversReduced = 2,
    spanReduced = 3,
    leftCantileverReduced = 4,
    rightCantileverReduced = 5,
};

struct DesignCase {
    int LoadCombinationReferenceNumber = 0;
    int LoadCombinationID = 0;                       // 0 in the safe load case
    LoadClass GoverningLoadClass = LoadClass::none;  // its shortest load, which gives the duration factor
    int GroupPosition = 0;                           // in the load list
    Pattern PatternNumber = Pattern::deadLoad;

    bool operator==(const DesignCase&) const = default;
};

// The forces of one member in one case. They are factored, and all but the axial force are for chords only.
struct MemberCaseResult {
    bool InteriorChordFlag = false;  // the panel bends under nothing but PanelUniformLoad
    bool CeilingFlag = false;        // it carries only the ceiling, and its bending is ignored
    double AxialForce = 0;           // of a chord member, where it bends most

    // The largest between the pins and the least, without what the ceiling of a bottom chord adds itself.
    double PanelMoment = 0;
    double LeastPanelMoment = 0;
    double PanelUniformLoad = 0;  // lb/in, positive downward
    double ReversedForce = 0;     // where a roaming load can turn the force round: the most it comes to then

    bool operator==(const MemberCaseResult&) const = default;
};

// What a pin gives to its chord with a load at one place, as ShearSum and ForceDifference below.
struct ShearAtPoint {
    double shear = 0, difference = 0;

    bool operator==(const ShearAtPoint&) const = default;
};

// The results at one pin in one case. They are factored, but for the deflection.
struct PanelPointResult {
    bool CeilingFlag = false;
    double ChordForce = 0;  // of the panel beside the pin that governs
    double Deflection = 0;  // negative downward, with the help of the deck
    double ChordMoment = 0;
    double ForceDifference = 0;  // what the pin gives to the chord along the grain
    double ShearSum = 0;         // and across it
    double PointLoadAxial = 0;   // loads that stand on the pin
    double PointLoadTransverse = 0;
    double ReversedForce = 0;  // as above, of the chord force; or the tension beside a compressed panel

    // Both with a roaming load where the pin bears hardest. Their largest values above come from other
    // places.
    std::optional<ShearAtPoint> Hardest{};

    bool operator==(const PanelPointResult&) const = default;
};

enum class PanelPointCheckKind {
    virtualNode = 0,
    ordinary = 1,
    ridge = 2,     // also the two nodes at the apex of a scissors truss
    chordEnd = 3,  // also the pin in a flush clip
};

constexpr double noPanel = 9.999e30;  // as a length

// The results sorted for the checks, by design case. A value stands under the sense of its member's or pin's
// force, and the other sense holds 0. Only ordinary panel points have values. Moments for the bottom chord
// are relieved of the camber and the ceiling.
struct CheckTables {
    // By member
    ByCase<BySense<double>> ChordAxialTable;  // magnitudes, unless a table says "signed"
    ByCase<BySense<double>> ChordBendingTable;
    ByCase<BySense<double>> WebAxialTable;

    // By node
    ByCase<double> PinForceTable;
    ByCase<double> PinShearTable;  // with the loads on the pin
    ByCase<BySense<double>> PanelPointForceTable;
    ByCase<BySense<double>> PanelPointMomentTable;  // signed, and not relieved
    ByCase<BySense<double>> PanelPointBendingTable;
    ByCase<double> PanelPointMomentBoostTable;  // 1.3 times the moment, with the camber's

    // By node alone, where a load stands on the pin: the shear that is largest for its duration.
    Table<double> PinShearPeak;
    Table<std::optional<int>> PinShearPeakCase;

    bool operator==(const CheckTables&) const = default;
};

struct LoadCaseTables : CheckTables {
    // By group, then combination, then factor on the dead load, then pattern.
    Table<DesignCase> DesignCases;
    Pattern HighestPattern = Pattern::full;
    double ReducedShare = 1;                // what a pattern leaves of the live load that it reduces
    std::optional<int> LiveDeflectionCase;  // the base group under its dead and full live load
    std::optional<int> SafeLoadCheckCase;   // the last one; it has forces in the top chord only

    // By design case
    Table<ByLoadClass<double>> CaseLoadFactors;
    Table<ByLoadClass<double>> CaseCombinationFactors;
    Table<SupportForces> DesignReactions;
    Table<ByEnd<double>> SharedTwice;       // of these, as each of two pins has a roaming load at its worst
    Table<SupportForces> ServiceReactions;  // of the loads as they were entered, without any factor
    ByCase<MemberCaseResult> MemberCaseResults;
    ByCase<PanelPointResult> PanelPointResults;

    // By node
    Table<PanelPointCheckKind> NodeKind;
    Table<double> ShortPanelLength;  // of the two at a pin; the ends of a chord count as noPanel

    // By design case. Limit states design lowers the project's factor where dead load is the larger part.
    DesignMethod Method = DesignMethod::allowableStress;
    Table<float> DurationFactors;

    double PeakLiveDeflection = 0;  // positive downward, under dead and live load
    double CamberComputed = 0;
    double CamberMoment = 0;  // what bending the chords to it puts in them

    int DesignCaseCount() const { return DesignCases.size(); }

    // The duration factor that a check may count on in a design case; and the same without its cap.
    float LoadDurationFactor(int designCase) const {
        constexpr float largestUsableFactor = 1.33f;
        return std::min(DurationFactors[designCase], largestUsableFactor);
    }
    float uncappedDurationFactor(int designCase) const { return DurationFactors[designCase]; }

    bool operator==(const LoadCaseTables&) const = default;
};

}  // namespace trelvapi
