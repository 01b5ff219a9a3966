// The design cases of one layout, and the forces that the checks read. A design case is one load combination
// on one load group in one pattern of live load. Inches and pounds; tension and sagging are positive.
#pragma once
#include <algorithm>
#include <optional>
#include <span>
#include <vector>

#include "AnalysisResults.h"
#include "ByCase.h"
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
    double PanelShear = 0;        // the largest of a top chord panel, wherever the loads may stand

    bool operator==(const MemberCaseResult&) const = default;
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
    double TensionBeside = 0;  // of the other panel, where the pin stands between a push and a pull

    bool operator==(const PanelPointResult&) const = default;
};

enum class PanelPointCheckKind {
    virtualNode = 0,
    ordinary = 1,
    ridge = 2,     // also the two nodes at the apex of a scissors truss
    chordEnd = 3,  // also the pin in a flush clip
};

constexpr double noPanel = 9.999e30;  // as a length

// Forces of a chord that act together, in a panel or at a pin.
struct ChordActions {
    double force = 0;    // tension is positive
    double bending = 0;  // without a sign, as the next
    double boosted = 0;  // at a pin: as in PanelPointMomentBoostTable

    bool operator==(const ChordActions&) const = default;
};

// Forces that a pin gives to its chord together, with the loads on the pin.
struct PinActions {
    double alongGrain = 0;  // as ForceDifference
    double acrossGrain = 0;

    bool operator==(const PinActions&) const = default;
};

// Actions beside those of the other tables: [case][member or node].
template <class T>
using FurtherActions = Table<Table<std::vector<T>>>;

template <class T>
std::span<const T> furtherActions(const FurtherActions<T>& table, int designCase, int row) {
    if (!table.has(designCase) || !table[designCase].has(row)) return {};
    return table[designCase][row];
}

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

    // What acts together while loads of the case stand elsewhere or are absent, as far as nothing else
    // exceeds it in everything. Where no load does so, there is no row.
    FurtherActions<ChordActions> FurtherPanelActions;  // by member
    FurtherActions<ChordActions> FurtherChordActions;  // these two by node
    FurtherActions<PinActions> FurtherPinActions;

    // By node alone, where a load stands on the pin: the shear that is largest for its duration.
    Table<double> PinShearPeak;
    Table<std::optional<int>> PinShearPeakCase;

    // The largest force of a chord member in one sense, and of the chord beside a pin.
    double forceInPanel(int designCase, int member, Sense sense) const {
        return largestForce(ChordAxialTable, FurtherPanelActions, designCase, member, sense);
    }
    double forceAtPin(int designCase, int node, Sense sense) const {
        return largestForce(PanelPointForceTable, FurtherChordActions, designCase, node, sense);
    }

    bool operator==(const CheckTables&) const = default;

private:
    static double largestForce(const ByCase<BySense<double>>& own,
                               const FurtherActions<ChordActions>& further, int designCase, int row,
                               Sense sense) {
        double largest = own[designCase][row][sense];
        for (const ChordActions& actions : furtherActions(further, designCase, row))
            largest = std::max(largest, sense == Sense::compression ? -actions.force : actions.force);
        return largest;
    }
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
    Table<ByEnd<double>> EndReactions;      // of all pins of an end, which need not carry their most together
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
