// The members, supports, loads and holes of one analysis, as they were appended, and what lies at a position.
#pragma once
#include <cstdint>
#include <vector>

#include "IAnalysis.h"
#include "LineLoad.h"
#include "platform/Error.h"

namespace selvara {

enum LoadCategory : std::int16_t {
    selfWeight = 1,
    deadPart = 2,
    livePart = 3,
    liftingPart = 4,  // live, where it lifts only what carries no other live load: a member, a side of a hole
};
constexpr bool isLive(LoadCategory category) {
    return category >= livePart;
}

// A load on up to this much of a member, measured along it, is a wall that crosses it, or a post, which was
// entered with its width. 16 in over a support of clear spans are 27.6 on a slope of 12/12.
constexpr double widestWall = 28;  // inches

// The dead or the live part of one load.
struct LoadRecord : LineLoad {
    LoadCategory Category = deadPart;
    std::int16_t DurationIndex = Dead;
    float DurationFactor = 0;
    bool PerSpacing = false;
    bool Replace = false;              // takes the place of the application loads
    std::int32_t ApplicationLoad = 0;  // -1 for the application loads

    bool isWall() const { return !IsPointLoad && EndPosition - StartPosition <= widestWall; }
};

struct HoleRecord {
    float Diameter = 0;  // 0 for a rectangular hole
    float Height = 0, Width = 0;
    float Location = 0;  // of the centre
    std::int32_t Index = 0;
    // The web is checked from here to there: a round hole at its centre, and as far as loads begin or end
    // over it or a wall stands there, which strain it on both of their sides.
    double LeftEdge = 0, RightEdge = 0;
};

// A position that is looked up may have been handed over in single precision, and misses by a little.
constexpr double nearPosition = 3 * samePosition;

struct BeamTables {
    std::vector<AnalysisMember> Members;
    std::vector<double> Supports;
    std::vector<LoadRecord> Loads;
    std::vector<HoleRecord> Holes;
    std::vector<double> ResultLocations;
    double TotalLength = 0;

    void appendMember(float length, MemberKind kind);
    void appendLoad(const AnalysisLoad& load);
    void appendHole(HoleRecord hole);
    void spreadHoles(const std::vector<LoadRecord>& loads);  // sets their edges for these loads

    // These numbers count from 1, and 0 says that there is none.
    int memberNumber(int side, double location) const;
    int supportNumber(double location) const;
    int holeNumber(double location) const;
};

// Rows count from 1; any other number is Error 9.
template <class Table>
const auto& rowOf(const Table& table, int number) {
    if (number < 1 || number > static_cast<int>(table.size()))
        throw platform::Error(platform::errIndex, "Subscript out of range", "IAnalysis");
    return table[number - 1];
}

}  // namespace selvara
