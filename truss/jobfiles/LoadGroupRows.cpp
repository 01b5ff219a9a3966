/*
 * Moves load groups between records and two tables, one row per group and one per load. The same
 * column functions serve both directions: NewRows hands them columns to fill, Columns::toRead
 * hands them a row to take from. A field added there is therefore both stored and read. Changes
 * run inside together, so that a group and its loads are stored as a whole or not at all.
 */
#include "LoadGroupRows.h"

#include <cmath>

#include "Columns.h"
#include "platform/Error.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int leftGridLine = 1;                  // of ReferencePointID
constexpr int inPoundsAndInches = -1;            // of ACM
constexpr int addedLoad = 1, replacingLoad = 2;  // of AddReplaceID
constexpr double leastSpacing = 1;               // inches

// Reads any number as a choice: whoever uses the load judges it.
template <class Enum>
void codeColumn(Columns& column, Text name, Enum& field) {
    // The number starts as the field's own value, so that one call works for writing and for
    // reading. A number that the enum does not name passes the cast unchanged.
    int number = numberOf(field);
    column(name, number);
    field = static_cast<Enum>(number);
}

void groupColumns(Columns& column, TrussLoadGroup& group) {
    column("LoadGroup", group.LoadGroup);
    // Only the lower end is limited: HUGE_VAL leaves the spacing without an upper bound.
    column.within("LoadGroupOCSpacing", group.LoadGroupOCSpacing, leastSpacing, HUGE_VAL);
    column("LoadGroupLaminationID", group.LoadGroupLaminationID);
    column("LoadGroupTrussQuantity", group.LoadGroupTrussQuantity);
    if (!column.lacks("LoadGroupComment")) column("LoadGroupComment", group.LoadGroupComment);
}

void loadColumns(Columns& column, int group, TrussGroupLoad& load) {
    column.store("LoadGroup", group);
    column("LoadNumber", load.LoadNumber);
    column.choice("LoadTypeID", load.LoadTypeID, LoadType::point, LoadType::roaming);
    codeColumn(column, "LoadClassID", load.LiveLoadClass);
    codeColumn(column, "LoadingChordID", load.LoadingChordID);
    // The file knows two codes where the record has a flag: true is stored as 2, false as 1. On
    // reading, only 2 becomes true; any other number counts as added.
    int addOrReplace = load.ReplacesApplicationLoad ? replacingLoad : addedLoad;
    column("AddReplaceID", addOrReplace);
    load.ReplacesApplicationLoad = addOrReplace == replacingLoad;
    column("LoadAppliedToID", load.LoadAppliedToID);
    if (!column.lacks("LoadComment")) column("LoadComment", load.LoadComment);

    column.store("ReferencePointID", leftGridLine);
    column("ReferenceLocationID", load.ReferenceLocationID);
    column("LoadStartLocation", load.LoadStartLocation);
    column("LoadEndLocation", load.LoadEndLocation);
    column("AnglefromHorizontal", load.AnglefromHorizontal);
    if (!column.lacks("SlottedBraceFlag")) column("SlottedBraceFlag", load.SlottedBraceFlag);

    column.store("ACM", inPoundsAndInches);
    column("LoadUnitsID", load.LoadUnitsID);
    column("StartDeadLoad", load.StartDeadLoad);
    column("StartLiveLoad", load.StartLiveLoad);
    column("EndDeadLoad", load.EndDeadLoad);
    column("EndLiveLoad", load.EndLiveLoad);
}

}  // namespace

void SaveLoadGroups(JobFile& job, int member, const Table<TrussLoadGroup>& groups) {
    // The deletions and the new rows belong to one unit; a row refused halfway brings the old
    // groups back.
    job.JobDB.file().together([&] {
        job.JobDB.run("qryDelLoadSummary_ByType", ofMember(member));
        job.JobDB.run("qryDelLoadGroupDetail_ByType", ofMember(member));
        job.JobDB.run("qryDelClientLoadGroups", ofMember(member));
        for (const TrussLoadGroup& group : groups) addLoadGroup(job, member, group);
    });
}

// The group is a copy because the column functions take records they may write to.
void addLoadGroup(JobFile& job, int member, TrussLoadGroup group) {
    if (group.Loads.empty()) return;
    job.JobDB.file().together([&] {
        NewRows summary(job, "LoadGroupSummary", member), detail(job, "LoadGroupDetail", member);
        summary.add([&](Columns& column) { groupColumns(column, group); });
        for (TrussGroupLoad& load : group.Loads)
            detail.add([&](Columns& column) { loadColumns(column, group.LoadGroup, load); });
    });
}

Table<TrussLoadGroup> ReadLoadGroupRows(const JobFile& job, int member) {
    Table<TrussLoadGroup> groups;
    // Counts the loads of the truss whatever their group. Each group takes off its own below, so a
    // remainder means loads that no group row claims: with 5 loads and groups of 2 and 2, 1 is
    // left and the read fails.
    int loadsLeft = job.JobDB.read("qryLoadGroupLoads_ALL", ofMember(member)).count();
    for (Rows summary = job.JobDB.read("qryLoadGroups", ofMember(member)); summary.any(); summary.next()) {
        TrussLoadGroup group;
        Columns ofGroup = Columns::toRead(summary);
        groupColumns(ofGroup, group);

        // Built anew for each group, so that it holds one group number only.
        QueryParameters key = ofMember(member);
        key.emplace_back("Enter LoadGroup", group.LoadGroup);
        for (Rows detail = job.JobDB.read("qryLoadGroupLoads", key); detail.any(); detail.next()) {
            TrussGroupLoad load;
            Columns ofLoad = Columns::toRead(detail);
            loadColumns(ofLoad, group.LoadGroup, load);
            group.Loads.add(std::move(load));
        }
        loadsLeft -= group.Loads.size();
        groups.add(std::move(group));
    }
    if (loadsLeft > 0)
        throw Error(errNoCurrentRow, "The job file holds loads of this truss without their group.");
    return groups;
}

int NextLoadGroupNumber(const JobFile& job, int member) {
    int number = 1;
    // Works only because the query lists the groups in ascending order. Numbers 1 and 3: 1 matches
    // and moves the candidate to 2, 3 does not match, and 2 is the answer.
    for (Rows groups = job.JobDB.read("qryLoadGroups", ofMember(member)); groups.any(); groups.next())
        number += as<int>(groups["LoadGroup"]) == number;
    return number;
}

}  // namespace trelvapi
