#include "LoadGroupRows.h"

#include "Columns.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int leftGridLine = 1;                  // of ReferencePointID
constexpr int inPoundsAndInches = -1;            // of ACM
constexpr int addedLoad = 1, replacingLoad = 2;  // of AddReplaceID

void groupColumns(Columns& column, TrussLoadGroup group) {
    column("LoadGroup", group.LoadGroup);
    column("LoadGroupOCSpacing", group.LoadGroupOCSpacing);
    column("LoadGroupLaminationID", group.LoadGroupLaminationID);
    column("LoadGroupTrussQuantity", group.LoadGroupTrussQuantity);
    column("LoadGroupComment", group.LoadGroupComment);
}

void loadColumns(Columns& column, int group, TrussGroupLoad load) {
    column("LoadGroup", group);
    column("LoadNumber", load.LoadNumber);
    column.store("LoadTypeID", numberOf(load.LoadTypeID));
    column.store("LoadClassID", numberOf(load.LiveLoadClass));
    column.store("LoadingChordID", numberOf(load.LoadingChordID));
    column.store("AddReplaceID", load.ReplacesApplicationLoad ? replacingLoad : addedLoad);
    column("LoadAppliedToID", load.LoadAppliedToID);
    column("LoadComment", load.LoadComment);

    column.store("ReferencePointID", leftGridLine);
    column("ReferenceLocationID", load.ReferenceLocationID);
    column("LoadStartLocation", load.LoadStartLocation);
    column("LoadEndLocation", load.LoadEndLocation);
    column("AnglefromHorizontal", load.AnglefromHorizontal);

    column.store("ACM", inPoundsAndInches);
    column("LoadUnitsID", load.LoadUnitsID);
    column("StartDeadLoad", load.StartDeadLoad);
    column("StartLiveLoad", load.StartLiveLoad);
    column("EndDeadLoad", load.EndDeadLoad);
    column("EndLiveLoad", load.EndLiveLoad);
}

}  // namespace

void SaveLoadGroups(JobFile& job, int member, const Table<TrussLoadGroup>& groups) {
    job.JobDB.file().together([&] {
        job.JobDB.run("qryDelLoadSummary_ByType", ofMember(member));
        job.JobDB.run("qryDelLoadGroupDetail_ByType", ofMember(member));
        NewRows summary(job, "LoadGroupSummary", member), detail(job, "LoadGroupDetail", member);
        for (const TrussLoadGroup& group : groups) {
            if (group.Loads.empty()) continue;
            summary.add([&](Columns& column) { groupColumns(column, group); });
            for (const TrussGroupLoad& load : group.Loads)
                detail.add([&](Columns& column) { loadColumns(column, group.LoadGroup, load); });
        }
    });
}

int NextLoadGroupNumber(const JobFile& job, int member) {
    int number = 1;
    for (Rows groups = job.JobDB.read("qryLoadGroups", ofMember(member)); groups.any(); groups.next())
        number += as<int>(groups["LoadGroup"]) == number;
    return number;
}

}  // namespace trelvapi
