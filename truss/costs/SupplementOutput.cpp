/*
 * Builds one line of at most 120 characters from the title, the version and the date.
 */
#include "SupplementOutput.h"

#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Titles.h"

namespace trelvapi {

using namespace platform;

std::string SupplementHeaderLine(const TextDatabase& texts, const JobIdentity& identity, bool withoutTitle) {
    constexpr int titleWidth = 61, lineWidth = 120;
    const std::string title = withoutTitle ? "" : texts.caption(textSupplementTitle) + " " + VersionText();
    const std::string date = texts.caption(textDesignedOn) + ": " + textOf(identity.LastDesigned_DateTime);
    // Padding before the cut makes the first part exactly 61 wide, even without a title, so the
    // date keeps its column.
    return cut(cut(title + std::string(titleWidth, ' '), titleWidth) + date, lineWidth);
}

}  // namespace trelvapi
