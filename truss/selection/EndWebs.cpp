/*
 * Finds the webs that meet the top chord's bearing pins and lists those pressed flat there.
 * flattenedEndWebs asks FirstWebAtEndNode for the inner and then the outer web of each crowded
 * end.
 */
#include "EndWebs.h"

#include "truss/records/SeriesRules.h"

namespace trelvapi {

std::optional<int> FirstWebAtEndNode(const TrussModel& model, const TrussInput& input,
                                     const ChordIndexTables& index, End end, EndWeb which) {
    const int pin = model.MemberNodes[index.BearingMember[end]].at(end);
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        if (model.MemberNodes[web].at(end) != pin) continue;
        // The outer web lies one number against the inward direction. Beside web 1 at the left end
        // that gives 0, which the range check turns into no answer.
        const int found = which == EndWeb::outer && input[end].EndIsCantilevered() ? web - inward(end) : web;
        if (found >= 1 && found <= model.WebMemberCount) return found;
        break;
    }
    return std::nullopt;
}

std::optional<double> pressedTubeWidth(double diameter) {
    // Both sizes have exact binary values, so == can match them.
    if (diameter == 1.0) return 1.54;
    if (diameter == 1.125) return 1.64;
    return std::nullopt;
}

std::vector<int> flattenedEndWebs(const TrussModel& model, const TrussInput& input,
                                  const ChordIndexTables& index) {
    std::vector<int> webs;
    if (!isRoutedSeries(input.Series)) return webs;
    for (End end : bothEnds) {
        const bool isCrowded = input[end].ReinforcementIndex != 0 ||
                               input.BearingClipRecords[end].Style == ClipStyle::centredPin;
        if (!input[end].IsTopChordBearing || !isCrowded) continue;
        for (EndWeb which : {EndWeb::inner, EndWeb::outer}) {
            // At an end that is no cantilever both calls find the same web, and its number is
            // listed twice.
            if (const auto web = FirstWebAtEndNode(model, input, index, end, which)) webs.push_back(*web);
        }
    }
    return webs;
}

}  // namespace trelvapi
