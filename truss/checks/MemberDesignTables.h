// The design of one layout: what each panel, pin, web and support is made of, the load case that governs each
// of its checks, and how it fares there. A ratio is a force over its capacity. Inches and pounds.
#pragma once
#include <algorithm>
#include <optional>
#include <vector>

#include "truss/properties/ChordProperties.h"
#include "truss/records/WebDesign.h"

namespace trelvapi {

constexpr double noCapacityRatio = 9.999;  // of a part that can carry nothing
constexpr double largestPercent = 999.9;

// The zone of a pin is its size.
template <class T>
using ByPinZone = FixedTable<T, standardPin, largePin>;

enum class PanelKind {
    endPanel = 1,  // the first or last of its chord, or beside the ridge
    innerPanel = 2,
    endPiece = 3,  // beyond the chord's last pin; never checked as a panel
    betweenBearingPins = 4,
};

struct ChordMemberRecord {
    bool TarrowValueFound = false;  // the panel table covers the case that governs its compression
    double CompressionRatio = 0;
    double TensionRatio = 0;
    double ShearRatio = 0;  // of the top chord
    double PanelDepth = 0;  // of an end or inner panel: to the pin where its two webs meet
    PanelKind PositionCode = PanelKind::endPiece;

    double largestRatio() const { return std::max({CompressionRatio, TensionRatio, ShearRatio}); }

    bool operator==(const ChordMemberRecord&) const = default;
};

struct PanelPointRecord {
    double CompressionPinRatio = 0;  // these two with the chord's bending
    double TensionPinRatio = 0;
    double PinBearingRatio = 0;
    double CrossGrainRatio = 0;
    double ParallelGrainRatio = 0;

    // These are the first two ratios once more: without a row of bridging at the pin, and with one.
    BySense<double> BridgingPinRatio;
    BySense<double> ReducedBridgingPinRatio;

    // The larger ratio of the chord's section at the pin.
    double sectionRatio() const { return std::max(CompressionPinRatio, TensionPinRatio); }
    double largestRatio() const {
        return std::max({sectionRatio(), PinBearingRatio, CrossGrainRatio, ParallelGrainRatio});
    }
    void setPinRatios(const BySense<double>& ratios) {
        CompressionPinRatio = ratios[Sense::compression];
        TensionPinRatio = ratios[Sense::tension];
    }

    bool operator==(const PanelPointRecord&) const = default;
};

// How the truss ends, for both of its chords.
enum class EndKind { topBearing = 1, verticalWeb = 2, slopedWeb = 3, cantilever = 4 };

// The last pin of a chord, which may split the wood between itself and the chord's end.
struct EndPin {
    double EndSplitRatio = 0;          // the largest of all design cases, as the next
    double EndPinBearingRatio = 0;     // the same with the force across the grain
    double EndPinForce = 0;            // toward the chord's end, the largest for its duration
    std::optional<int> GoverningCase;  // none when no case pushes that way
    double PinToEndDistance = 0;
    EndKind EndCase = EndKind::topBearing;
    int PinNode = 0;

    bool operator==(const EndPin&) const = default;
};

// The ratios of a chord beyond its support: each the largest of all design cases.
struct ExtensionRatios {
    double MomentRatio = 0;
    double ShearRatio = 0;
    double DeflectionRatio = 0;
    double DeflectionLimit = 0;  // inches

    bool operator==(const ExtensionRatios&) const = default;
};

// How long the compressed chord may be without a brace: the least that any panel check has found.
struct UnbracedLengths {
    ByEnd<double> AtSupport;
    double Interior = 0;

    bool operator==(const UnbracedLengths&) const = default;
};

struct MemberDesignTables {
    Table<ChordMemberRecord> ChordMemberDesign;  // by member number; webs have no row
    Table<PanelPointRecord> PanelPointDesign;    // by node
    Table<WebDesign> Webs;

    // The design case that governs each check; 0 where there is none.
    Table<BySense<int>> ChordPanelGoverningCase;  // as ChordMemberDesign
    Table<BySense<int>> WebGoverningCase;
    Table<int> PinParallelForceCase;  // these four by node
    Table<int> PinPerpendicularForceCase;
    Table<ByPinZone<int>> PinBearingCase;
    Table<BySense<ByPinZone<int>>> PinCheckCase;

    ByChord<int> ChordMaterialBySide;  // the row of the chord material table that a chord starts from
    ByEnd<int> TransitionRange;        // the outermost webs that may lead from large to standard pins
    int ScissorsPanelCode =
        0;  // 1: the tension connector also takes a second panel to the right; 2: to the left

    // By node. They begin as 0, and are set with the choice of the materials.
    Table<int> NodeChordRow;
    Table<int> NodePinZone;
    Table<int> NodeRout;
    Table<int>
        NodeBridgingRout;  // what a row of bridging has taken off NodeRout; begins as the loads mark it

    std::vector<int> FlattenedEndWebs;  // webs whose end is pressed flat at a support

    UnbracedLengths MaximumUnbracedLength;
    ByChord<ByEnd<EndPin>> EndPinRecord;
    ByChord<ByEnd<std::optional<ExtensionRatios>>> ChordExtensionResults;  // none for a chord cut at its pin

    // Of the downward reactions, by bearing pin, counted from the left: two to four rows.
    Table<double> DesignReactionPercent;

    bool operator==(const MemberDesignTables&) const = default;
};

}  // namespace trelvapi
