/*
 * Works out what the clip at each end may carry downward, and which share of it the building code
 * allows. A clip whose capacity goes by its cutoff gets equations, any other a single row of
 * allowed reactions. Style, ID and cutoff flag choose between these, so the clip records must be
 * filled first. A missing row of allowed reactions raises an error, while a missing equation stays
 * empty.
 */
#include "PropertyReader.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

constexpr double reducedShare = 0.8;  // of a rotated clip, under the code that reduces it

AllowedReactionRow allowedReaction(const DataRow& row) {
    return {row.number("Maximum Down @ 100%"), row.number("Maximum Down"),
            row.number("Minimum Double Bearing Distance"), row.number("Inboard Maximum Down @ 100%")};
}

std::optional<CutoffEquationRow> cutoffEquation(const QueryDatabase& database, int series,
                                                QueryParameters keys) {
    // The keys are a copy, so the series added here does not reach the caller's set, which serves
    // for a second lookup.
    keys.push_back({"Enter Series ID", series});
    const DataRow row(database, "qryAllowableReactionCutoffEquation", keys);
    if (!row.any()) return std::nullopt;
    const auto quadratic = [&](const std::string& name) {
        return Quadratic{row.number("A" + name), row.number("B" + name), row.number("C" + name)};
    };
    return CutoffEquationRow{row.number("CUTMIN"), row.number("CUTMAX"), quadratic("DUREQ"),
                             quadratic("MAXEQ")};
}

}  // namespace

void PropertyReader::readClipReactions() {
    for (End end : bothEnds) {
        const BearingClipRecord& clip = input.BearingClipRecords[end];
        if (clip.Style == ClipStyle::notSet) continue;
        ClipReactions& reactions = properties.ClipReactionTable[end];
        if (clip.Style == ClipStyle::rotated &&
            request.project.ProjectBuildingCode == clipReducingBuildingCode) {
            // The reactions themselves are stored unreduced: 10,000 pounds with this share count
            // as 8,000 once multiplied.
            reactions.CodeFactor = reducedShare;
        }

        const QueryParameters keys{
            {"Enter Bearing Clip ID", clip.ClipID},
            {"Enter Design Methodology", numberOf(request.project.DesignMethodologyID)}};
        if (!capacityGoesByCutoff(clip)) {
            reactions.Allowed = allowedReaction(DataRow::required(database, "qryAllowedReactions", keys));
            continue;
        }
        reactions.PlainChordEquation = cutoffEquation(database, plainChordSeries, keys);
        // On a plain chord both equations are the same, so one lookup serves for both.
        reactions.Equation = hasPlainChord(input.Series) ? reactions.PlainChordEquation
                                                         : cutoffEquation(database, input.Series, keys);
    }
}

}  // namespace trelvapi
