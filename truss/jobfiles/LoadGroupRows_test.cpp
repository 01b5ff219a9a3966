/*
 * Checks the stored rows with plain SELECTs instead of reading them back, so that a mistake made
 * alike in writing and reading cannot hide. The tests cover the column of each value, the
 * replacement of a truss's groups as a whole, and the search for a free number. They share the job
 * file and the member of the fixture.
 */
#include "LoadGroupRows.h"

#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

using LoadGroupRows = JobFileTest;

// Groups with these numbers, and one load each.
Table<TrussLoadGroup> groupsNumbered(std::initializer_list<int> numbers) {
    Table<TrussLoadGroup> groups;
    for (const int number : numbers) {
        TrussLoadGroup group;
        group.LoadGroup = number;
        group.Loads.resize(1);
        groups.add(group);
    }
    return groups;
}

TEST_F(LoadGroupRows, EveryValueOfALoadIsStored) {
    // The numbers differ within each SELECT as far as the codes allow, so that swapped columns
    // show.
    const TrussGroupLoad load{.LoadNumber = 1,
                              .LoadTypeID = LoadType::tapered,
                              .LoadingChordID = LoadedChord::bottom,
                              .ReplacesApplicationLoad = true,
                              .LoadStartLocation = 96,
                              .LoadEndLocation = 192,
                              .StartDeadLoad = 1.5,
                              .StartLiveLoad = 2.5,
                              .EndDeadLoad = 3.5,
                              .EndLiveLoad = 4.5,
                              .AnglefromHorizontal = 0.5,
                              .LiveLoadClass = LoadClass::wind,
                              .LoadAppliedToID = 7,
                              .ReferenceLocationID = 8,
                              .LoadUnitsID = 9,
                              .LoadComment = "Drift"};
    SaveLoadGroups(job, member, {{3, 19.2, 2, 6, "Wind Load", false, {load}}});
    // The leading 1 is the index of the truss, which comes from the member argument and not from
    // the group.
    EXPECT_EQ(select("* FROM LoadGroupSummary"), "1 3 19.2 2 6 Wind Load");
    EXPECT_EQ(
        select(
            "LoadGroup, LoadNumber, LoadTypeID, LoadingChordID, AddReplaceID, LoadClassID, LoadAppliedToID, "
            "ReferenceLocationID, LoadUnitsID, ReferencePointID, ACM, LoadComment FROM LoadGroupDetail"),
        "3 1 4 2 2 5 7 8 9 1 -1 Drift");
    EXPECT_EQ(
        select("LoadStartLocation, LoadEndLocation, StartDeadLoad, StartLiveLoad, EndDeadLoad, EndLiveLoad, "
               "AnglefromHorizontal FROM LoadGroupDetail"),
        "96 192 1.5 2.5 3.5 4.5 0.5");
}

TEST_F(LoadGroupRows, ASaveReplacesAllGroupsOfItsTrussOrNone) {
    const auto stored = [&] {
        return select("LoadGroup FROM LoadGroupSummary") + " / " + select("LoadGroup FROM LoadGroupDetail");
    };
    // A second truss with its own group shows that the deletions stop at the truss being saved.
    SaveLoadGroups(job, member + 1, groupsNumbered({9}));
    SaveLoadGroups(job, member, groupsNumbered({1, 2, 3}));
    Table<TrussLoadGroup> groups = groupsNumbered({1, 2, 3});
    // The table counts from 1, so this empties the group numbered 3, which the save then leaves
    // out.
    groups[3].Loads.clear();
    SaveLoadGroups(job, member, groups);
    EXPECT_EQ(stored(), "9, 1, 2 / 9, 1, 2");

    // Group 4 goes in before 5 is refused. The unchanged result shows that both the new group 4
    // and the earlier deletions were undone.
    refuseRows("LoadGroupDetail", "NEW.LoadGroup = 5");
    EXPECT_EQ(errorOf([&] { SaveLoadGroups(job, member, groupsNumbered({4, 5})); }), errSql);
    EXPECT_EQ(stored(), "9, 1, 2 / 9, 1, 2");
}

TEST_F(LoadGroupRows, TheNextNumberIsTheFirstFreeOne) {
    // The last case is entered out of order and still gives 4, so the answer does not hang on the
    // order of entry.
    const std::pair<Table<TrussLoadGroup>, int> cases[] = {
        {{}, 1}, {groupsNumbered({1, 3}), 2}, {groupsNumbered({2, 3}), 1}, {groupsNumbered({3, 1, 2}), 4}};
    for (const auto& [groups, next] : cases) {
        SaveLoadGroups(job, member, groups);
        EXPECT_EQ(NextLoadGroupNumber(job, member), next);
    }
}

}  // namespace
}  // namespace trelvapi
