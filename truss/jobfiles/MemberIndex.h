// The list of a job file's trusses, and how far each has come.
#pragma once
#include <string>

#include "JobFile.h"
#include "truss/records/JobIdentity.h"

namespace trelvapi {

enum class DesignStatus {
    notDesigned = 1,
    copiedWithMessages = 2,
    withMessages = 3,
    copiedClean = 4,
    clean = 5,
    designedElsewhere = 6,  // the engine never sets it
    submitted = 7,
};

// What names a truss.
struct MemberKeys {
    std::string ProjectNumber;
    std::string ReleaseNumber = {};
    std::string AreaName = unusedAreaName;
    std::string MemberTypeID = {};

    // The keys as the queries of a project, a delivery, an area or a truss take them.
    QueryParameters parameters() const;
};

MemberKeys keysOf(const JobIdentity& identity);

enum class JobLevel { project = 0, release = 1, area = 2, member = 3 };

// The rows of MasterIndex that agree with the keys down to that level.
platform::Rows GetMemberTypeIDIndexList(const JobFile& job, const MemberKeys& keys, JobLevel level);

int MemberTypeIDIndex(const JobFile& job, const MemberKeys& keys);      // 0 for a truss that is not listed
DesignStatus MemberStatus(const JobFile& job, const MemberKeys& keys);  // Error 3021 for such a one
void SetMemberStatus(JobFile& job, const MemberKeys& keys, DesignStatus status);
std::string LastDesignedVersion(const JobFile& job, const MemberKeys& keys);  // "7.1.20", or empty

// Whether the file has fewer than two projects, the project fewer than two deliveries, and so on.
bool bAtMostOneJobItem(const JobFile& job, const MemberKeys& keys, JobLevel level);

// Takes back designs that no longer match: when the other truss of a matched one is not designed any more,
// that one counts as not designed either, and so on from truss to truss. So do the trusses that match the one
// of index `changed`.
void TakeBackMatched(JobFile& job, int changed = 0);

}  // namespace trelvapi
