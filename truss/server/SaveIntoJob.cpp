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

// The first truss of a new project is there before anything has been entered for it.
bool othersHaveInput(const JobFile& job, int member) {
    return job.JobDB.file()
        .read({"SELECT 1 FROM TrussIDInfo WHERE MemberTypeIDIndex <> ? AND ReferenceSpan <> 0", {member}})
        .any();
}

// What a client has no say in, as the capacity limit, stays as the user has confirmed it.
void shapeProject(Services& services, JobFile& job, const JobRecords& sent) {
    JobRecords stored = storedProject(services, job, sent.identity);
    const DesignMethod method = sent.project.DesignMethodologyID;
    stored.identity = sent.identity;
    stored.project.ProjectBuildingCode = sent.project.ProjectBuildingCode;
    stored.project.DesignMethodologyID = method;
    stored.durations.Project[method] = sent.durations.Project[method];
    SaveProjectInfo(job, stored, Copy::input);
}

// They refuse nothing, but the client hears of a difference.
void takeLoadDurations(Services& services, const JobFile& job, JobRecords& sent) {
    const DesignMethod method = sent.project.DesignMethodologyID;
    const ByLoadClass<float> factors = storedProject(services, job, sent.identity).durations.Project[method];
    if (factors == sent.durations.Project[method]) return;
    sent.parameters.ApplicationLoadFactor = factors[sent.parameters.ApplicationLoadTYPE];
    fileText(services, textDurationsOfProject);
}

void fitIntoProject(Services& services, JobFile& job, JobRecords& sent) {
    if (GetMemberTypeIDIndexList(job, keysOf(sent.identity), JobLevel::project).count() > 1)
        requireCodeOfProject(services, job, sent.identity, sent.project);
    if (othersHaveInput(job, sent.identity.MemberTypeIDIndex)) {
        takeLoadDurations(services, job, sent);
    } else {
        shapeProject(services, job, sent);
    }
}

// Its outputs are still there when a change of the project or its set has taken the status back.
bool wasEverDesigned(const JobFile& job, const JobIdentity& truss) {
    return MemberStatus(job, keysOf(truss)) > DesignStatus::notDesigned ||
           job.JobDB.read("qryTrussIDInof_Designed_ALL", ofMember(truss.MemberTypeIDIndex)).any();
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
        if ((!exists || set.DesignParameterID == own) &&
            !bDesignParameterAssigned(job, set, identity.MemberTypeIDIndex))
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
    const int member = records.identity.MemberTypeIDIndex;
    const bool wasDesigned = wasEverDesigned(job, records.identity);

    job.JobDB.file().together([&] {
        fitIntoProject(services, job, records);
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
