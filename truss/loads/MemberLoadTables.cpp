#include "MemberLoadTables.h"

#include "Error.h"

namespace trelvapi {

std::span<const MemberLoad> MemberLoadTables::loadsOf(int analysisCase) const {
    const AnalysisCase& range = AnalysisCases[analysisCase];
    return {MemberLoads.begin() + (range.FirstLoad - 1), MemberLoads.begin() + range.LastLoad};
}

int MemberLoadTables::FirstCaseOfType(AnalysisType type) const {
    for (int number = 1; number <= AnalysisCaseCount(); ++number) {
        if (AnalysisCases[number].CaseType == type) return number;
    }
    throw platform::Error(platform::errIndex, "The analysis has no unit load case for this chord.");
}

void MemberLoadTables::AddLoadCase(LoadClass loadClass, int group, AnalysisType type,
                                   std::optional<AnalysisCaseLink> link) {
    const int first = AnalysisCases.empty() ? 1 : AnalysisCases[AnalysisCaseCount()].LastLoad + 1;
    AnalysisCases.add({loadClass, group, first, MemberLoads.size(), type, link});
}

}  // namespace trelvapi
