/*
 * Reads and writes the deliveries of a project and lists the trusses of an area through named
 * queries of the job database. The functions share one way of building query parameters, which
 * trims the keys first, so that blanks around a number do not hide its row. Nothing is kept
 * between calls.
 */
#include "ReleaseRows.h"

#include "Columns.h"
#include "TextNumbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char descriptionQuery[] = "qryReleaseDescriptions", descriptionColumn[] = "ReleaseDescription";

// The mark of a truss is not passed on, so a query made with these parameters covers an area and
// not one truss.
QueryParameters ofRelease(const MemberKeys& keys) {
    return MemberKeys{trimmed(keys.ProjectNumber), trimmed(keys.ReleaseNumber), trimmed(keys.AreaName)}
        .parameters();
}

}  // namespace

std::vector<std::string> releaseNumbers(const JobFile& job, Text project) {
    return columnTexts(job.JobDB.read("qryReleaseNumbers", ofRelease({std::string(project)})),
                       "ReleaseNumber");
}

std::string ReleaseDescription(const TextDatabase& texts, const JobFile& job, const MemberKeys& release) {
    const Rows row = job.JobDB.read(descriptionQuery, ofRelease(release));
    // No row and a null description get different texts. A stored empty text is not null and comes
    // back as it is.
    if (!row.any()) return texts.caption(textReleaseNotFound);
    const Value description = row[descriptionColumn];
    return isNull(description) ? texts.caption(textNoDescription) : textOf(description);
}

bool SaveReleaseDescription(JobFile& job, const MemberKeys& release, const std::string& description) {
    Rows rows = job.JobDB.edit(descriptionQuery, ofRelease(release));
    // Must be asked before the loop, which ends only when no row is left and would make the answer
    // False each time.
    const bool found = rows.any();
    for (; rows.any(); rows.next()) change(rows, descriptionColumn, description);
    return found;
}

std::vector<std::string> memberTypeIDs(const JobFile& job, const MemberKeys& area) {
    return columnTexts(job.JobDB.read("qryTrussMemberIDs", ofRelease(area)), "MemberTypeID");
}

std::string FirstMemberTypeID(const JobFile& job, const MemberKeys& area) {
    return storedText(job.JobDB, "qryTrussMemberIDs", ofRelease(area), "MemberTypeID");
}

}  // namespace trelvapi
