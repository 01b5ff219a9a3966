/*
 * Keeps a project's parameter sets and the trusses that refer to them in step. A truss names its
 * set twice: in its input copy, which tells who uses the set now, and in TrussIDInfo_Designed,
 * which tells what the last design was made with. Functions that change more than one place do so
 * in one transaction, so a set and its trusses cannot come apart.
 */
#include "ParameterSetRows.h"

#include <algorithm>

#include "platform/Error.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/MemberIndex.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char setsQuery[] = "qryDesignParameters", usersQuery[] = "qryDesignParameterIDAssigned";
constexpr char nameColumn[] = "DesignParameterID";

QueryParameters ofProject(const std::string& project) {
    return {{"Enter Project Number", project}};
}

QueryParameters usingSet(const ParameterSetKeys& set) {
    return {{"Enter ProjectNumber", set.ProjectNumber}, {"Enter DesignParameterID", set.DesignParameterID}};
}

// The column is read as the type of the present value, so both sides compare in the same type. A
// stored 2 against a present 3 differs; an empty column does not.
template <class Number>
bool differs(const Rows& row, Text column, Number now) {
    return !isNull(row[column]) && as<Number>(row[column]) != now;
}

bool differsFromDesigned(const Rows& row, const JobRecords& records) {
    const ProjectDesignInput& project = records.project;
    // Only the duration columns of this method are compared, whatever method the project uses.
    constexpr DesignMethod method = DesignMethod::allowableStress;
    return differs(row, "BuildingCode", project.ProjectBuildingCode) ||
           differs(row, "DesignMethodology", numberOf(project.DesignMethodologyID)) ||
           differs(row, "Methodology", project.Methodology) ||
           differs(row, "MFRCapacityLimit", project.ProjectMFRCapacityLimit) ||
           std::ranges::any_of(allLoadClasses, [&](LoadClass load) {
               return differs(row, durationColumn(method, load), records.durations.Project[method][load]);
           });
}

}  // namespace

std::vector<std::string> parameterSetNames(const JobFile& job, const std::string& project) {
    return columnTexts(job.JobDB.read(setsQuery, ofProject(project)), nameColumn);
}

// If truss 3 is the only user, the answer is False with besides = 3 and True with the default 0.
bool bDesignParameterAssigned(const JobFile& job, const ParameterSetKeys& set, int besides) {
    for (Rows users = job.JobDB.read(usersQuery, usingSet(set)); users.any(); users.next()) {
        if (as<int>(users["MemberTypeIDIndex"]) != besides) return true;
    }
    return false;
}

// The set is made anew before its values are saved as the input copy, and the statuses follow
// last. Should any step throw, the old set and the old statuses remain.
void replaceParameterSet(Services& services, JobFile& job, const ParameterSetKeys& set,
                         const DesignParameterInput& parameters) {
    job.JobDB.file().together([&] {
        NewDesignParameterSet(job, set);
        SaveDesignParameters(services, job, set, parameters, Copy::input);
        ResetStatusForParameterChange(services, job, set, Members::ofSet);
    });
}

// The count comes from the input copies alone. With two trusses using the set and a third only
// designed with it, all three are renamed and the answer is 2.
int RenameDesignParameter(JobFile& job, const ParameterSetKeys& set, const std::string& newName) {
    int users = 0;
    job.JobDB.file().together([&] {
        for (Rows rows = job.JobDB.edit(usersQuery, usingSet(set)); rows.any(); rows.next(), ++users)
            change(rows, nameColumn, newName);
        // Case is ignored in finding the old name, so "Roof" also finds "ROOF".
        job.JobDB.file().run(
            {"UPDATE OR ABORT TrussIDInfo_Designed SET DesignParameterID = ? WHERE DesignParameterID = ? "
             "COLLATE "
             "NOCASE",
             {newName, set.DesignParameterID}});
    });
    return users;
}

// Goes by the designed copy, because the input of a truss may have been given another set since
// its design.
void ResetMembersDesignedWithSet(JobFile& job, const std::string& setName) {
    job.JobDB.file().together([&] {
        job.JobDB.file().run(
            {"UPDATE OR ABORT MasterIndex SET MemberStatus = ? WHERE MemberTypeIDIndex IN (SELECT "
             "MemberTypeIDIndex FROM TrussIDInfo_Designed WHERE DesignParameterID = ? COLLATE NOCASE)",
             {numberOf(DesignStatus::notDesigned), setName}});
        TakeBackMatched(job);
    });
}

void DeleteDesignParameterSets(JobFile& job, const std::string& project) {
    job.JobDB.run("qryDelDesignParameter_Update", MemberKeys{project}.parameters());
}

bool bProjectDesignInfoChanged(const JobFile& job, const JobRecords& records) {
    try {
        const Rows row =
            job.JobDB.read("qryUserSelFor_ProjectInfo_Designed", keysOf(records.identity).parameters());
        // A project without a designed row has nothing to be compared with, and counts as changed.
        // So does one whose row fails to be read: the doubtful cases all fall on that side.
        return !row.any() || differsFromDesigned(row, records);
    } catch (const Error&) {
        return true;
    }
}

}  // namespace trelvapi
