/*
 * Changes the names of a project or a delivery wherever they are stored, and lowers the status of
 * the trusses concerned in the same transaction. The trusses are walked through an editable query,
 * while the names are changed by one statement for each table.
 */
#include "ProjectInformation.h"

#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/ReleaseRows.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr const char* tablesWithNames[] = {"ProjectInfo", "ProjectInfo_Designed"};
constexpr const char* tablesWithNumber[] = {"DesignParameterInfo", "DesignParameterInfo_Designed",
                                            "ReleaseInfo", "MasterIndex"};

// Keeps whether the design had messages: clean becomes copiedClean, withMessages becomes
// copiedWithMessages. Copied states map to themselves, so a second renaming changes nothing more.
DesignStatus StatusAfterInformationChange(DesignStatus stored) {
    using enum DesignStatus;
    switch (stored) {
        case copiedWithMessages:
        case withMessages:
            return copiedWithMessages;
        case copiedClean:
        case clean:
        case designedElsewhere:
            return copiedClean;
        default:
            // A status that holds noValue stays as it is; any other that is not listed counts as
            // not designed.
            return numberOf(stored) == noValue ? stored : notDesigned;
    }
}

void ResetMemberStatus(Rows members) {
    for (; members.any(); members.next()) {
        const DesignStatus stored{as<int>(members["MemberStatus"])};
        change(members, "MemberStatus", numberOf(StatusAfterInformationChange(stored)));
    }
}

}  // namespace

void changeProjectNames(JobFile& job, const std::string& oldNumber, const ProjectNames& names) {
    Database& file = job.JobDB.file();
    const auto ChangeProjectNumberInTable = [&](Text table, const std::string& columns, Values values) {
        // The old number goes last, because the placeholder of WHERE follows those of the columns.
        // For three columns the values are number, name, city and old number.
        values.emplace_back(oldNumber);
        file.run({"UPDATE OR ABORT " + sqlName(table) + " SET " + columns +
                      " WHERE ProjectNumber = ? COLLATE NOCASE",
                  values});
    };
    file.together([&] {
        // This must come before the tables are changed, since the trusses are found by the old
        // number.
        ResetMemberStatus(
            job.JobDB.edit("qryGetTrussIDIndexesByProject", MemberKeys{oldNumber}.parameters()));
        for (const char* table : tablesWithNames)
            ChangeProjectNumberInTable(table, "ProjectNumber = ?, ProjectName = ?, CityState = ?",
                                       {names.ProjectNumber, names.ProjectName, names.CityState});
        for (const char* table : tablesWithNumber)
            ChangeProjectNumberInTable(table, "ProjectNumber = ?", {names.ProjectNumber});
    });
}

bool changeReleaseDescription(JobFile& job, const MemberKeys& delivery, const std::string& description) {
    bool saved = false;
    job.JobDB.file().together([&] {
        saved = SaveReleaseDescription(job, delivery, description);
        // An unknown delivery must leave the statuses alone as well.
        if (saved) ResetMemberStatus(job.JobDB.edit("qryGetTrussIDIndexesByRelease", delivery.parameters()));
    });
    return saved;
}

}  // namespace trelvapi
