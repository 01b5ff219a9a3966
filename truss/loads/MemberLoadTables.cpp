/*
 * Keeps the member loads in one list cut into consecutive runs, one to a case, and turns part of a
 * distributed load into point forces.
 */
#include "MemberLoadTables.h"

#include "platform/Error.h"

namespace trelvapi {

std::array<PointShare, 3> asPointLoads(const MemberLoad& load, double from, double to) {
    // Gauss's three points, from -1 to 1, and their weights
    constexpr std::pair<double, double> gaussPoints[] = {
        {-0.7745966692414834, 5.0 / 9},
        {0, 8.0 / 9},
        {0.7745966692414834, 5.0 / 9},
    };
    const double half = (to - from) / 2;
    std::array<PointShare, 3> shares;
    for (std::size_t point = 0; point < shares.size(); ++point) {
        const auto& [place, weight] = gaussPoints[point];
        const double position = from + half * (1 + place);
        // The rise is measured over the load's whole length, not over from..to, so a part cut out
        // of a triangle keeps its true values.
        const double rise = (position - load.StartPos) / (load.EndPos - load.StartPos);
        const double intensity = load.LoadShape == Shape::rising    ? rise
                                 : load.LoadShape == Shape::falling ? 1 - rise
                                                                    : 1;
        // The weights sum to 2, so a uniform load from 0 to 24 gives the lengths 6.67, 10.67 and
        // 6.67, in sum 24.
        shares[point] = {position, intensity * weight * half};
    }
    return shares;
}

std::span<const MemberLoad> MemberLoadTables::loadsOf(int analysisCase) const {
    const AnalysisCase& range = AnalysisCases[analysisCase];
    // FirstLoad counts from 1 and LastLoad is included, so a case without loads gives an empty
    // span.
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
    // After a case that ends at 7, three new loads make 8 to 10, and none make 8 to 7.
    const int first = AnalysisCases.empty() ? 1 : AnalysisCases[AnalysisCaseCount()].LastLoad + 1;
    AnalysisCases.add({loadClass, group, first, MemberLoads.size(), type, link});
}

}  // namespace trelvapi
