/*
 * Finds trusses in MasterIndex by their keys and reads or changes their state. The single-truss
 * lookups all go through GetMemberTypeIDIndexList at member level, so they agree on which row is
 * meant. The level picks the query from a table, while the keys are passed on in full.
 */
#include "MemberIndex.h"

#include "Columns.h"
#include "truss/records/Enums.h"

#include "truss/records/Table.h"

namespace trelvapi {

using namespace platform;

namespace {

using QueryByLevel = FixedTable<const char*, JobLevel::project, JobLevel::member>;

// The order must follow JobLevel, which is the index: project first, member last.
constexpr QueryByLevel memberQueries{"qryGetTrussIDIndexesByProject", "qryGetTrussIDIndexesByRelease",
                                     "qryGetTrussIDIndexesByAreaName", "qryGetTrussIDIndexesByTrussID"};
constexpr QueryByLevel itemQueries{"qryLastProject", "qryLastRelease", "qryLastArea", "qryLastMemberTypeID"};

}  // namespace

QueryParameters MemberKeys::parameters() const {
    // All four go along at every level, even where the query asks for a whole project.
    return {{"Enter ProjectNumber", ProjectNumber},
            {"Enter ReleaseNumber", ReleaseNumber},
            {"Enter AreaName", AreaName},
            {"Enter MemberTypeID", MemberTypeID}};
}

MemberKeys keysOf(const JobIdentity& identity) {
    return {identity.ProjectNumber, identity.ReleaseNumber, identity.AreaName, identity.MemberTypeID};
}

Rows GetMemberTypeIDIndexList(const JobFile& job, const MemberKeys& keys, JobLevel level) {
    return job.JobDB.read(memberQueries[level], keys.parameters());
}

int MemberTypeIDIndex(const JobFile& job, const MemberKeys& keys) {
    const Rows row = GetMemberTypeIDIndexList(job, keys, JobLevel::member);
    return row.any() ? as<int>(row["MemberTypeIDIndex"]) : 0;
}

DesignStatus MemberStatus(const JobFile& job, const MemberKeys& keys) {
    const Rows row = GetMemberTypeIDIndexList(job, keys, JobLevel::member);
    // The cast accepts a number outside the enum, such as 8; a caller that relies on the status
    // has to check its range.
    return static_cast<DesignStatus>(as<int>(row["MemberStatus"]));
}

void SetMemberStatus(JobFile& job, const MemberKeys& keys, DesignStatus status) {
    Rows listed = job.JobDB.edit("qryMemberStatus", keys.parameters());
    change(listed, "MemberStatus", numberOf(status));
}

std::string LastDesignedVersion(const JobFile& job, const MemberKeys& keys) {
    const Rows row = GetMemberTypeIDIndexList(job, keys, JobLevel::member);
    return row.any() ? textOf(row["LastDesigned_VersionNumber"]) : "";
}

bool bAtMostOneJobItem(const JobFile& job, const MemberKeys& keys, JobLevel level) {
    // None at all also answers true, since 0 is below 2.
    return job.JobDB.read(itemQueries[level], keys.parameters()).count() < 2;
}

void TakeBackMatched(JobFile& job, int changed) {
    // A submitted truss, status 7, is outside the range and keeps its status, and the truss
    // `changed` itself is excluded. The other truss is sought by name within the same project,
    // delivery and area, ignoring case; if it is not listed, the join yields no row and the design
    // stays.
    const Sql takeBack{
        "UPDATE OR ABORT MasterIndex SET MemberStatus = 1 "
        "WHERE MemberStatus BETWEEN 2 AND 6 AND MemberTypeIDIndex <> ?1 AND MemberTypeIDIndex IN "
        "(SELECT ours.MemberTypeIDIndex FROM MasterIndex ours "
        "JOIN TrussIDInfo_Designed design ON design.MemberTypeIDIndex = ours.MemberTypeIDIndex "
        "JOIN MasterIndex other ON other.ProjectNumber = ours.ProjectNumber "
        "AND other.ReleaseNumber = ours.ReleaseNumber AND other.AreaName = ours.AreaName "
        "AND other.MemberTypeID = design.MatchToTypeID COLLATE NOCASE "
        "WHERE design.Matching > 1 AND (other.MemberStatus = 1 OR other.MemberTypeIDIndex = ?1))",
        {changed}};
    // If C matches B and B matches A, which is not designed, the first pass resets B, the second
    // C, and the third changes nothing and ends the loop.
    job.JobDB.file().together([&] {
        while (job.JobDB.file().run(takeBack) > 0) continue;
    });
}

}  // namespace trelvapi
