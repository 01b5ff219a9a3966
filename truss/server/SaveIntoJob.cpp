/*
 * Writes a client's truss into a job file as one step that is undone as a whole when it throws.
 * The truss is found or added first, since its number is the key for what follows; then its
 * project, parameter set and input are saved, leftovers of the old truss are cleared and the
 * client's load groups go in. Old output files are deleted after that step, as undoing the
 * database changes could not bring them back.
 */
#include "SaveIntoJob.h"

#include <algorithm>

#include "CTransferLoads.h"
#include "Refusal.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/input/LoadChecks.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/jobfiles/GroupOrigins.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/projects/LoadTables.h"
#include "truss/projects/MemberRows.h"
#include "truss/projects/ParameterSetRows.h"

namespace trelvapi {

using namespace platform;

namespace {

JobRecords storedProject(Services& services, const JobFile& job, const JobIdentity& identity) {
    JobRecords stored;
    ReadProjectInfo(services, job, identity.ProjectNumber, stored);  // its name and location do not matter
    return stored;
}

bool othersHaveInput(const JobFile& job, int member) {
    // The truss itself is left out, so one that is saved again as the only one with input may
    // still change the project.
    return std::ranges::any_of(trussesWithInput(job), [&](int other) { return other != member; });
}

// What a client has no say in, as the capacity limit, stays as the user has confirmed it.
void shapeProject(Services& services, JobFile& job, const JobRecords& sent) {
    // The stored row is read first and the client's values are laid over it, so the other fields
    // go back as they were. Of the load durations, those of the sent method alone are replaced.
    JobRecords stored = storedProject(services, job, sent.identity);
    const DesignMethod method = sent.project.DesignMethodologyID;
    stored.identity = sent.identity;
    stored.project.ProjectBuildingCode = sent.project.ProjectBuildingCode;
    stored.project.DesignMethodologyID = method;
    stored.durations.Project[method] = sent.durations.Project[method];
    SaveProjectInfo(job, stored, Copy::input);
}

// Takes the project's load durations. They refuse nothing, but the client hears of a difference.
void takeLoadDurations(Services& services, const JobFile& job, JobRecords& sent) {
    const DesignMethod method = sent.project.DesignMethodologyID;
    const ByLoadClass<float> factors = storedProject(services, job, sent.identity).durations.Project[method];
    if (factors == sent.durations.Project[method]) return;
    // The factor has to follow the durations that the project keeps. It is set before
    // saveParameters compares and stores the parameters, or the set would hold the client's
    // factor.
    sent.parameters.ApplicationLoadFactor = factors[sent.parameters.ApplicationLoadTYPE];
    fileText(services, textDurationsOfProject);
}

void fitIntoProject(Services& services, JobFile& job, JobRecords& sent) {
    if (othersHaveInput(job, sent.identity.MemberTypeIDIndex)) {
        requireCodeOfProject(services, job, sent.identity, sent.project);
        takeLoadDurations(services, job, sent);
    } else {
        shapeProject(services, job, sent);
    }
}

// The truss's outputs are still there when a change of the project or its set has taken the status back.
bool wasEverDesigned(const JobFile& job, const JobIdentity& truss) {
    return MemberStatus(job, keysOf(truss)) > DesignStatus::notDesigned ||
           job.JobDB.read("qryTrussIDInof_Designed_ALL", ofMember(truss.MemberTypeIDIndex)).any();
}

bool holds(const JobFile& job, const ParameterSetKeys& set, const DesignParameterInput& parameters) {
    DesignParameterInput stored;
    ReadDesignParameters(job, set, stored);
    return stored == parameters;
}

// Saves the parameters into the set that the truss has; when that would change another truss, into one that
// is named "B", "B-2" and so on after it. Answers the name of the set.
std::string saveParameters(Services& services, JobFile& job, const JobRecords& records) {
    const JobIdentity& identity = records.identity;
    const std::vector<std::string> existing = parameterSetNames(job, identity.ProjectNumber);
    const std::string own = storedText(job.JobDB, "qryTrussIDInfo_Update_ALL",
                                       ofMember(identity.MemberTypeIDIndex), "DesignParameterID");
    ParameterSetKeys set{identity.ProjectNumber, own.empty() ? identity.MemberTypeID : own};
    // Tries the truss's present set, then its ID, then the ID with -2, -3 and so on. A set with
    // equal values is shared and nothing is written. Say truss B has the set DEFAULTS with a live
    // load of 40, which truss A uses too, and now needs 70, while another truss's set B holds 60:
    // DEFAULTS and B are passed over, and the values go into B-2.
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

// Refuses an ID that was free, or whose truss was empty, when the person chose it.
[[noreturn]] void refuseTaken(Services& services, const std::string& mark) {
    stop(services, replaceAll(services.texts.sGetmessage(textTakenMeanwhile), "<MemberTypeID>", mark));
}

[[noreturn]] void refuseGroup(Services& services, const std::string& comment) {
    refuse(services, reasonLoadOffChord, {.Value = comment});
}

// The truss that was there may have been a longer one.
void requireStoredLoadsOnChord(Services& services, const JobFile& job, int member, const TrussInput& input) {
    // This runs after the groups that must go are deleted, so what is read here is what stays. A
    // load stored at 220 passes with a span of 240 and is refused with one of 200.
    for (Rows group = job.JobDB.read("qryLoadGroups", ofMember(member)); group.any(); group.next()) {
        QueryParameters key = ofMember(member);
        key.emplace_back("Enter LoadGroup", group["LoadGroup"]);
        for (Rows load = job.JobDB.read("qryLoadGroupLoads", key); load.any(); load.next()) {
            if (!liesOnChord(input, LoadType{as<int>(load["LoadTypeID"])},
                             LoadedChord{as<int>(load["LoadingChordID"])},
                             as<double>(load["LoadStartLocation"]), as<double>(load["LoadEndLocation"])))
                refuseGroup(services, textOf(group["LoadGroupComment"]));
        }
    }
}

void deleteGroups(JobFile& job, int member, GroupOrigin origin) {
    std::vector<int> groups = groupsOfOrigin(job, member, origin);
    // With groups 2 and 4 to delete, removing 2 first would turn 4 into 3, and the second call
    // would miss it.
    std::ranges::sort(groups, std::greater());  // as the later ones move up
    for (const int group : groups) deleteLoadGroup(job, member, group);
}

void keepGroups(JobFile& job, int member, GroupOrigin origin) {
    for (const int group : groupsOfOrigin(job, member, origin)) makeGroupTheUsers(job, member, group);
}

// The program has written them for the truss that was there.
void deleteProgramNotes(JobFile& job, int member) {
    ShopNoteLists notes = SplitShopNotes(ReadShopNotes(job, member));
    if (notes.ProgramNotes.empty()) return;
    notes.ProgramNotes.clear();
    SaveShopNotes(job, member, JoinShopNotes(notes));
}

// The rows that stay are not written again: they hold more than a design reads.
void clearForClient(Services& services, JobFile& job, const JobRecords& sent, bool dropsUnknownGroups) {
    const int member = sent.identity.MemberTypeIDIndex;
    deleteDesignRows(job, member);  // or the old design would be read in place of the new input
    deleteProgramNotes(job, member);
    (dropsUnknownGroups ? deleteGroups : keepGroups)(job, member, GroupOrigin::unknown);
    deleteGroups(job, member, GroupOrigin::client);
    // This comes last, because the client's earlier groups are replaced anyway and must not cause
    // a refusal when the truss gets shorter.
    requireStoredLoadsOnChord(services, job, member, sent.input);
}

void appendGroups(Services& services, JobFile& job, int member, const Table<TrussLoadGroup>& groups) {
    // The groups that were kept count too: nine stored and one sent make ten, which is refused
    // before any group is added.
    const int count = job.JobDB.read("qryLoadGroups", ofMember(member)).count() + groups.size();
    if (count > mostStoredGroups)
        refuse(services, reasonTooManyGroups, {.Value = plain(count), .Limit = plain(mostStoredGroups)});
    for (TrussLoadGroup group : groups) {
        // This is asked before the number changes. A group 1 called DEFAULT 1 becomes DEFAULT 2
        // when it is stored as group 2, while a name of the client's own stays.
        const bool namedByNumber = group.LoadGroupComment == primaryGroupComment(group.LoadGroup);
        group.LoadGroup = NextLoadGroupNumber(job, member);
        if (namedByNumber) group.LoadGroupComment = primaryGroupComment(group.LoadGroup);
        addLoadGroup(job, member, group);
        // The mark lets the next save find the group and replace it, where it would otherwise add
        // a second copy beside it.
        markClientGroup(job, member, group.LoadGroup);
    }
}

int addTruss(const Services& services, JobFile& job, const ChosenTruss& chosen,
             const UserInformationLines& user) {
    const bool hasDelivery = hasJobItem(job, chosen.keys, JobLevel::release);
    return AddJobRecords(services, job,
                         {.level = hasDelivery ? JobLevel::member : JobLevel::release,
                          .keys = chosen.keys,
                          .ReleaseDescription = chosen.ReleaseDescription},
                         user);
}

}  // namespace

void requireCodeOfProject(Services& services, const JobFile& job, const JobIdentity& identity,
                          const ProjectDesignInput& sent) {
    const ProjectDesignInput stored = storedProject(services, job, identity).project;
    if (stored.ProjectBuildingCode != sent.ProjectBuildingCode ||
        stored.DesignMethodologyID != sent.DesignMethodologyID)
        refuse(services, reasonCodeOfProject);
}

void requireLoadsOnChord(Services& services, const SentTruss& truss) {
    for (const TrussLoadGroup& group : truss.groups) {
        for (const TrussGroupLoad& load : group.Loads) {
            if (!liesOnChord(truss.records.input, load.LoadTypeID, load.LoadingChordID,
                             load.LoadStartLocation, load.LoadEndLocation))
                refuseGroup(services, group.LoadGroupComment);
        }
    }
}

void saveIntoJob(Services& services, JobFile& job, SentTruss& truss, const ChosenTruss& chosen,
                 const UserInformationLines& user) {
    JobRecords& records = truss.records;
    // This refers into the records, so the number found or added below is at once the one that the
    // helpers read from the identity.
    int& member = records.identity.MemberTypeIDIndex;
    bool wasDesigned = false;

    job.JobDB.file().together([&] {
        member = MemberTypeIDIndex(job, chosen.keys);
        const bool existed = member != 0;
        // A row without input may be filled, but one with input is overwritten only if the person
        // agreed to replace it. The check belongs inside this step, as the job may have changed
        // since the window was open.
        if (!chosen.replaces && std::ranges::count(trussesWithInput(job), member) > 0)
            refuseTaken(services, chosen.keys.MemberTypeID);
        // This is asked before the status is reset and the design rows are deleted, which are the
        // two signs it looks for.
        wasDesigned = existed && wasEverDesigned(job, records.identity);
        if (!existed) member = addTruss(services, job, chosen, user);
        fitIntoProject(services, job, records);
        records.input.DesignParameterID = saveParameters(services, job, records);
        if (!SaveTrussInput(services, job, records,
                            {.status = DesignStatus::notDesigned, .addIfMissing = true}))
            stop(services);
        if (existed) clearForClient(services, job, records, chosen.dropsUnknownGroups);
        appendGroups(services, job, member, truss.groups);
        TakeBackMatched(job);
    });
    if (!wasDesigned) return;
    bool areLeft = true;  // the truss is saved, whatever becomes of them
    // The flag stays true when the deletion throws, so the client is told of leftovers in that
    // case as well.
    attempt([&] { areLeft = DeleteOutputFiles({services, job, records.identity}); });
    if (areLeft) fileText(services, textOldOutputsLeft);
}

}  // namespace trelvapi
