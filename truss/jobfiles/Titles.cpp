/*
 * Builds the title and heading lines of the output from a truss's identity, its units and the
 * captions of the text database. The functions store nothing and can be called in any order; they
 * share just the version text.
 */
#include "Titles.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Texts.h"
#include "platform/Version.h"
#include "truss/services/Services.h"
#include "truss/units/Units.h"

namespace trelvapi {

using namespace platform;

std::string VersionText() {
    return std::string("v") + programVersion();
}

std::string MemberTitleText(const JobIdentity& identity) {
    return productName + (" " + VersionText()) + "      " + identity.ProjectNumber + ",  " +
           identity.ProjectName + ",  R" + identity.ReleaseNumber + ",  Type: " + identity.MemberTypeID;
}

std::string ControlSummaryText(const TextDatabase& texts, const UOMSettings& units, Text section) {
    // Each column holds forces or moments.
    constexpr std::pair<Text, Text> sections[] = {
        {"Pins", "FFFFFMFM"}, {"Webs", "FFFFFF"}, {"Panels", "FMFM"}};
    const auto found = std::ranges::find(sections, section, &std::pair<Text, Text>::first);
    // The question marks are escaped because two of them before a bracket can be read as a
    // trigraph.
    if (found == std::end(sections)) return " (\?\?\?)";

    std::vector<std::string> labels;
    // For "Panels", FMFM gives force, moment, force, moment, such as LB, IN-LB, LB, IN-LB.
    for (const char column : found->second)
        labels.push_back(SingularUnitLabel((column == 'M' ? units.BendingMoment : units.Force).Units));
    return " (" + texts.caption(textUnitsHeading) + ": " + join(labels, ", ") + ")";
}

std::string SeriesOutputName(const TextDatabase& texts, const TrussInput& input, int series,
                             bool forTransfer) {
    // Series 10 is settled before the transfer is looked at. Whatever matches neither case keeps
    // the text that was entered.
    if (series == 10) return texts.caption(textOutputNameOfSeries10);
    if (series == 4 && forTransfer) return texts.caption(textTransferNameOfSeries4);
    return input.SeriesText;
}

std::string SupplementHeaderLine(const TextDatabase& texts, const JobIdentity& identity, bool withoutTitle) {
    constexpr int titleWidth = 61, lineWidth = 120;
    const std::string title = withoutTitle ? "" : texts.caption(textSupplementTitle) + " " + VersionText();
    const std::string date = texts.caption(textDesignedOn) + ": " + textOf(identity.LastDesigned_DateTime);
    // The blanks added before the first cut bring a short or empty title to exactly 61 characters,
    // and a longer one is shortened, so the date starts in column 62. The second cut leaves it 59
    // characters.
    return cut(cut(title + std::string(titleWidth, ' '), titleWidth) + date, lineWidth);
}

}  // namespace trelvapi
