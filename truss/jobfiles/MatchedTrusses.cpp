/*
 * Resets designs that depend on a changed or undesigned truss, repeating one UPDATE until it finds
 * nothing more.
 */
#include "MatchedTrusses.h"

namespace trelvapi {

void TakeBackMatched(JobFile& job, int changed) {
    const platform::Sql takeBack{
        "UPDATE OR ABORT MasterIndex SET MemberStatus = 1 "
        "WHERE MemberStatus BETWEEN 2 AND 6 AND MemberTypeIDIndex <> ?1 AND MemberTypeIDIndex IN "
        "(SELECT ours.MemberTypeIDIndex FROM MasterIndex ours "
        "JOIN TrussIDInfo_Designed design ON design.MemberTypeIDIndex = ours.MemberTypeIDIndex "
        "JOIN MasterIndex other ON other.ProjectNumber = ours.ProjectNumber "
        "AND other.ReleaseNumber = ours.ReleaseNumber AND other.AreaName = ours.AreaName "
        "AND other.MemberTypeID = design.MatchToTypeID COLLATE NOCASE "
        "WHERE design.Matching > 1 AND (other.MemberStatus = 1 OR other.MemberTypeIDIndex = ?1))",
        {changed}};
    // Each pass reaches one link further. The loop ends because a row set to 1 falls outside
    // BETWEEN 2 AND 6 and cannot be counted again.
    job.JobDB.file().together([&] {
        while (job.JobDB.file().run(takeBack) > 0) continue;
    });
}

}  // namespace trelvapi
