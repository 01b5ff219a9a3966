// For tests: an analysis and a diagram that keep what they are handed.
#pragma once
#include <utility>
#include <vector>

#include "Receivers.h"

namespace selvara {

// Both receivers below record holes in this one type, so a test can compare whole lists with ==.
// The floats must then match exactly.
struct RecordedHole {
    float diameter, height, width, location;
    std::int32_t index;  // 0 in a diagram
    bool operator==(const RecordedHole&) const = default;
};

// openWeb is what IsLattica answers, and on true clsGeometry hands over its lengths without the
// slope correction. The lists keep the order of the calls.
struct RecordingAnalysis : AnalysisReceiver {
    explicit RecordingAnalysis(bool openWeb = false) : openWeb(openWeb) {}

    bool openWeb;
    std::vector<std::pair<float, MemberKind>> members;
    std::vector<AnalysisLoad> loads;
    std::vector<RecordedHole> holes;

    bool IsLattica() const override { return openWeb; }
    void AppendMember(float length, MemberKind kind) override { members.emplace_back(length, kind); }
    void AppendLoad(const AnalysisLoad& load) override { loads.push_back(load); }
    void AppendHole(float diameter, float height, float width, float location, std::int32_t index) override {
        holes.push_back({diameter, height, width, location, index});
    }
};

struct RecordingDiagram : DiagramReceiver {
    std::vector<std::pair<float, MemberKind>> members;
    std::vector<DiagramLoad> loads;
    std::vector<RecordedHole> holes;

    // The overall length and the VM values are dropped, so a test can't check them here.
    void OverallVMLength(double) override {}
    void AppendVM(double, double, double, double) override {}
    // From clsGeometry these lengths come in feet, while the analysis gets inches: a level 10 ft
    // span is 10 here and 120 there.
    void AppendMember(float length, MemberKind kind) override { members.emplace_back(length, kind); }
    void AppendLoad(const DiagramLoad& load) override { loads.push_back(load); }
    void AppendHole(float diameter, float height, float width, float location) override {
        holes.push_back({diameter, height, width, location, 0});
    }
};

}  // namespace selvara
