// What loads, holes and spans are handed to: an analysis, a design and a diagram. Each of them implements its
// interface; the records know no more of them than this.
#pragma once
#include <cstdint>
#include <string>

namespace selvara {

enum MemberKind : std::int16_t { spanMember = 0, leftOverhang = 1, rightOverhang = 2 };

// One load as an analysis takes it: inches along the member, and forces or forces per inch. An open-web
// analysis takes the values as they were entered.
struct AnalysisLoad {
    float StartLL = 0, EndLL = 0;
    float StartDL = 0, EndDL = 0;
    float StartLocation = 0, EndLocation = 0;
    std::int16_t LoadDurationIndex = 0;
    float LoadDuration = 1;
    bool PointLoad = false;
    bool UseOC = false;                // given per unit of spacing
    bool Replace = false;              // takes the place of the application load
    std::int32_t ApplicationLoad = 0;  // -1 for a row that holds the application loads
    bool operator==(const AnalysisLoad&) const = default;
};

class AnalysisReceiver {
public:
    virtual ~AnalysisReceiver() = default;
    // An open-web analysis takes lengths and loads as entered, without the slope, and no holes.
    virtual bool IsLattica() const { return false; }
    virtual void AppendMember(float length, MemberKind kind) = 0;  // inches; the next one to the right
    virtual void AppendLoad(const AnalysisLoad& load) = 0;
    // The diameter is 0 for square and rectangular holes; the location is that of the centre.
    virtual void AppendHole(float diameter, float height, float width, float location,
                            std::int32_t index) = 0;
};

class DesignReceiver {
public:
    virtual ~DesignReceiver() = default;
    virtual void Slope(float value) = 0;
    // Side 1 is the top edge, 2 the bottom edge; members count from 1. Inches; 0 is braced all along.
    virtual void UnbracedLength(int side, int member, int support, float value) = 0;
};

// One load as a diagram takes it: feet, and forces or forces per foot.
struct DiagramLoad {
    std::int32_t Index = 0;  // row of the loads table
    float StartLL = 0, EndLL = 0;
    float StartDL = 0, EndDL = 0;
    float StartLocation = 0, EndLocation = 0;
    std::int16_t LoadDurationIndex = 0;
    bool PointLoad = false;
    std::int16_t AddOrReplace = 0;
    std::int32_t ApplicationLoad = 0;  // -1 for a row that holds the application loads
    std::string Comment;
};

class DiagramReceiver {
public:
    virtual ~DiagramReceiver() = default;
    virtual void OverallVMLength(double length) = 0;
    virtual void AppendVM(double shearRight, double shearLeft, double moment, double location) = 0;
    virtual void AppendMember(float length, MemberKind kind) = 0;  // feet
    virtual void AppendLoad(const DiagramLoad& load) = 0;
    virtual void AppendHole(float diameter, float height, float width, float location) = 0;
};

}  // namespace selvara
