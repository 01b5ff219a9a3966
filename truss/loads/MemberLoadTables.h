// The loads of one layout as the frame analysis takes them: cases with unit factors, each a list of loads on
// single chord members. Inches and pounds. A member's own x runs from its start to its end, its y a quarter
// turn counter-clockwise from there; so gravity is negative.
#pragma once
#include <array>
#include <optional>
#include <span>

#include "truss/records/Enums.h"

namespace trelvapi {

enum class AnalysisType {
    wholeTruss = 0,  // all of one class that is in no other piece
    span = 1,        // live load on the top chord between the supports
    leftCantilever = 2,
    rightCantilever = 3,
    leftEndPiece = 4,  // the top chord beyond its bearing pin, whose loads go straight to the support
    rightEndPiece = 5,
    unitTopChord = 8,  // 1 lb/in downward
    unitBottomChord = 9,
    firstClipCouple = 10,  // what a reaction of 1 lb does through an eccentric clip, at the supports 1 to 4
    lastClipCouple = 13,
    unitPlace = 15,        // 1 lb downward on a panel where a roaming load may stand
    leftSupportFace = 16,  // 1 lb upward from the face of a support that the top chord overhangs alone
    rightSupportFace = 17,
};

enum class LoadPart { dead = 1, live = 2 };

// The part of a group's roaming load that a case stands for. Such a case has no member loads.
struct AnalysisCaseLink {
    int Load = 0;  // its place in the group
    LoadPart Part = LoadPart::dead;

    bool operator==(const AnalysisCaseLink&) const = default;
};

struct AnalysisCase {
    LoadClass CaseClass = LoadClass::none;  // none, and group 0, for the unit cases and the couples
    int CaseGroup = 0;                      // the position in the load list
    int FirstLoad = 1;                      // of MemberLoads
    int LastLoad = 0;
    AnalysisType CaseType = AnalysisType::wholeTruss;
    std::optional<AnalysisCaseLink> Link{};
    std::optional<int> LiveLoad{};  // the load of the group that the case holds alone; it may be absent
    std::optional<End> HalfSpan{};  // the half of the span that the group's own live load lies on

    // Whether the case holds live load that the patterns reduce.
    bool isPatternPiece() const {
        return CaseType >= AnalysisType::span && CaseType <= AnalysisType::rightCantilever;
    }
    // Whether the case holds what a support does to the chord beside the bearing pin.
    bool isOfSupport() const { return coupleSupport() || CaseType >= AnalysisType::leftSupportFace; }
    // The support whose reaction scales a clip's couple; none for every other case.
    std::optional<int> coupleSupport() const {
        if (CaseType < AnalysisType::firstClipCouple || CaseType > AnalysisType::lastClipCouple) return {};
        return numberOf(CaseType) - numberOf(AnalysisType::firstClipCouple) + 1;
    }

    bool operator==(const AnalysisCase&) const = default;
};

// A rising load is 0 where it starts, a falling one where it ends.
enum class Shape { atNode = 0, point = 1, uniform = 2, rising = 3, falling = 4 };

struct MemberLoad {
    bool IsBaseLoad = false;
    double StartPos = 0;   // along the member from its start
    double EndPos = 0;     // the same; but of a concentrated load, the distance from the member's end
    double AxialLoad = 0;  // lb, or lb per inch of the member
    double TransverseLoad = 0;
    int LoadMember = 0;
    Shape LoadShape = Shape::uniform;

    bool isConcentrated() const { return LoadShape <= Shape::point; }

    bool operator==(const MemberLoad&) const = default;
};

// One of three point loads that stand for a part of a distributed one, exactly in their sum, moments and
// deflections.
struct PointShare {
    double position = 0;  // along the member
    double length = 0;    // times the load's own value it is the force
};
std::array<PointShare, 3> asPointLoads(const MemberLoad& load, double from, double to);

// Places on a member that are no further apart count as one.
constexpr double positionTolerance = 0.000005;

// By how many numbers the rout of a pin falls for what else it holds.
struct ExtraRouts {
    int Bridging = 0;
    int Header = 0;
    int InvertedClip = 0;

    bool operator==(const ExtraRouts&) const = default;
};

struct MemberLoadTables {
    Table<AnalysisCase> AnalysisCases;
    Table<MemberLoad> MemberLoads;  // case by case
    Table<ExtraRouts> NodeRouts;    // by node

    // A load for the panel points stands on a chord beyond its last pin. The run must stop.
    bool LoadPlacementStop = false;

    int AnalysisCaseCount() const { return AnalysisCases.size(); }
    std::span<const MemberLoad> loadsOf(int analysisCase) const;
    int FirstCaseOfType(AnalysisType type) const;  // Error 9 when there is none

    // Appends a case of the member loads that were added since the last one.
    void AddLoadCase(LoadClass loadClass, int group, AnalysisType type,
                     std::optional<AnalysisCaseLink> link = {});

    bool operator==(const MemberLoadTables&) const = default;
};

}  // namespace trelvapi
