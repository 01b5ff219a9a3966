#include "SaveIntoJob.h"

#include "CTransferLoads.h"
#include "Columns.h"
#include "InvalidateDesign.h"
#include "JobItemRecords.h"
#include "LoadGroupRows.h"
#include "MemberRows.h"
#include "MemberSave.h"
#include "Numbers.h"
#include "ParameterSetRows.h"
#include "Refusal.h"
#include "TextNumbers.h"

namespace trelvapi {

using namespace platform;

namespace {

JobRecords storedProject(Services& services, const JobFile& job, const JobIdentity& identity) {
    JobRecords stored;
    ReadProjectInfo(services, job, identity.ProjectNumber, stored);  // its name and location do not matter
    return stored;
}

// The load durations are the project's too. They refuse nothing, but the client hears of a difference.
void fitIntoProject(Services& services, const JobFile& job, JobRecords& records) {
    requireCodeOfProject(services, job, records.identity, records.project);
    const DesignMethod method = records.project.DesignMethodologyID;
    const ByLoadClass<float> factors =
        storedProject(services, job, records.identity).durations.Project[method];
    if (factors == records.durations.Project[method]) return;
    records.parameters.ApplicationLoadFactor = factors[records.parameters.ApplicationLoadTYPE];
    fileText(services, textDurationsOfProject);
}

bool othersUse(const JobFile& job, const ParameterSetKeys& set, int member) {
    const QueryParameters keys{
        {"Enter ProjectNumber",     set.ProjectNumber    },
        {"Enter DesignParameterID", set.DesignParameterID}
    };
    for (Rows users = job.JobDB.read("qryDesignParameterIDAssigned", keys); users.any(); users.next()) {
        if (as<int>(users["MemberTypeIDIndex"]) != member) return true;
    }
    return false;
}

bool holds(const JobFile& job, const ParameterSetKeys& set, const DesignParameterInput& parameters) {
    DesignParameterInput stored;
    ReadDesignParameters(job, set, stored);
    return stored == parameters;
}

// Into the set that the truss has; when that would change another truss, into one that is named "B", "B-2"
// and so on after it. Answers the name.
std::string saveParameters(Services& services, JobFile& job, const JobRecords& records) {
    const JobIdentity& identity = records.identity;
    const std::vector<std::string> existing = parameterSetNames(job, identity.ProjectNumber);
    const std::string own = storedText(job.JobDB, "qryTrussIDInfo_Update_ALL",
                                       ofMember(identity.MemberTypeIDIndex), "DesignParameterID");
    ParameterSetKeys set{identity.ProjectNumber, own.empty() ? identity.MemberTypeID : own};
    for (int number = 1;; ++number) {
        const bool exists = listed(existing, set.DesignParameterID).has_value();
        if (exists && holds(job, set, records.parameters)) return set.DesignParameterID;
        if ((!exists || set.DesignParameterID == own) && !othersUse(job, set, identity.MemberTypeIDIndex))
            break;
        set.DesignParameterID = identity.MemberTypeID + (number == 1 ? "" : "-" + plain(number));
    }
    SaveDesignParameters(services, job, set, records.parameters, Copy::input);
    return set.DesignParameterID;
}

// The stored rows are not written again: they hold more than a design reads.
void appendGroups(Services& services, JobFile& job, int member, const Table<TrussLoadGroup>& groups) {
    const int count = job.JobDB.read("qryLoadGroups", ofMember(member)).count() + groups.size();
    if (count > mostStoredGroups)
        refuse(services, reasonTooManyGroups, {.Value = plain(count), .Limit = plain(mostStoredGroups)});
    for (TrussLoadGroup group : groups) {
        const bool namedByNumber = group.LoadGroupComment == primaryGroupComment(group.LoadGroup);
        group.LoadGroup = NextLoadGroupNumber(job, member);
        if (namedByNumber) group.LoadGroupComment = primaryGroupComment(group.LoadGroup);
        addLoadGroup(job, member, group);
    }
}

}  // namespace

void requireCodeOfProject(Services& services, const JobFile& job, const JobIdentity& identity,
                          const ProjectDesignInput& sent) {
    const ProjectDesignInput stored = storedProject(services, job, identity).project;
    if (stored.ProjectBuildingCode != sent.ProjectBuildingCode ||
        stored.DesignMethodologyID != sent.DesignMethodologyID)
        refuse(services, reasonCodeOfProject);
}

void saveIntoJob(Services& services, JobFile& job, SentTruss& truss, bool existed) {
    JobRecords& records = truss.records;
    const MemberKeys keys = keysOf(records.identity);
    const int member = records.identity.MemberTypeIDIndex;
    const bool wasDesigned = MemberStatus(job, keys) > DesignStatus::notDesigned;

    job.JobDB.file().together([&] {
        if (GetMemberTypeIDIndexList(job, keys, JobLevel::project).count() > 1) {
            fitIntoProject(services, job, records);
        } else {
            SaveProjectInfo(job, records, Copy::input);
        }
        records.input.DesignParameterID = saveParameters(services, job, records);
        if (!SaveTrussInput(services, job, records,
                            {.status = DesignStatus::notDesigned, .addIfMissing = true}))
            stop(services);
        deleteDesignRows(job, member);  // or the old design would be read in place of the new input
        if (existed) {
            appendGroups(services, job, member, truss.groups);
        } else {
            SaveLoadGroups(job, member, truss.groups);
        }
    });
    if (wasDesigned && DeleteOutputFiles({services, job, records.identity}))
        fileText(services, textOldOutputsLeft);
}

}  // namespace trelvapi
