// An open-web member as it was entered, and how it is told to the truss engine.
#pragma once
#include <vector>

#include "QWBeamLink/Member.h"
#include "member/analysis/IAnalysis.h"

namespace selvara {

struct TrussRequest {
    float LeftOverhang = 0, Span = 0, RightOverhang = 0;  // inches, measured as the run says
    ApplicationLoadValues Application{};
    std::vector<AnalysisLoad> Loads{};  // in the units of their rows
    OpenWebCandidate Candidate{};
    std::int32_t DesignMethod = 0;
    AnalysisRun Run{};
};

// The first fills what the engine is initialized from, the second all of a new member.
void writeUnitsAndApplication(const TrussRequest& request, mirevo::Settings& settings);
void writeMember(const TrussRequest& request, mirevo::Member& member);

// The duration factor that the engine is told for a mirevo::LoadClass; 1 for one that has none.
float durationFactor(const mirevo::Settings& settings, std::int32_t loadClass);

}  // namespace selvara
