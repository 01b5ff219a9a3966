/*
 * Copies rows column by column within a job file, so a copy takes whatever columns the query
 * delivers without a list of them here.
 */
#include "RowCopies.h"

#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"

namespace trelvapi {

using namespace platform;

void CopyMemberRows(JobFile& job, int source, int target, Text query) {
    const std::pair<Text, Value> ofTarget{"MemberTypeIDIndex", target};
    job.JobDB.file().together([&] {
        Rows copies = job.JobDB.edit(query, ofMember(target));
        for (Rows row = job.JobDB.read(query, ofMember(source)); row.any(); row.next())
            addCopyOfRow(row, copies, {ofTarget});
    });
}

void addCopyOfRow(const Rows& source, Rows& target, const QueryParameters& changes) {
    target.add();
    for (const Column& column : source.columns()) {
        // The copy needs a row number of its own; that of the source is already taken.
        if (!sameText(column.name, "rowid")) target.set(column.name, source[column.name]);
    }
    // Set after the copied columns, so that these values win.
    for (const auto& [column, value] : changes) target.set(column, value);
    target.update();
}

}  // namespace trelvapi
