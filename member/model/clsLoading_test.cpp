/*
 * Checks the table of loads through its public methods, without a member or a file. The first
 * group edits the designer's loads by id, by member and by location, and compares the cells that a
 * grid gets. The second follows the application rows as their values come and go, and the last
 * sets duration factors. Many expectations rest on row order: additions go to the end, updates
 * stay in place, and removals move later rows up.
 */
#include "clsLoading.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;
using platform::errorTextOf;

// Gives both ends the same loads, so a tapered load needs its end values set afterwards. The id 0
// leaves it to the table to assign one.
LoadRow load(platform::Text type, float live, float dead, float from, float to, std::int32_t id = 0) {
    LoadRow row;
    row.TypeCode = type;
    row.StartingLL = row.EndingLL = live;
    row.StartingDL = row.EndingDL = dead;
    row.StartLocation = from;
    row.EndLocation = to;
    row.LoadID = id;
    return row;
}

std::vector<std::int32_t> idsOf(const clsLoading& loading) {
    std::vector<std::int32_t> ids;
    for (const LoadRow& row : loading.rows()) ids.push_back(row.LoadID);
    return ids;
}

TEST(Loads, AreEditedInTheirPlaceOrAdded) {
    clsLoading loading;
    loading.Append(load("U", 40, 10, 0, 12, 5));
    loading.Append(load("P", 500, 0, 3, 0, 9));
    loading.AppLiveLoad(1, Floor, 12, 40);

    // A grid hands back all its rows; a new one has no id yet and stands anywhere in the grid.
    for (const LoadRow& row : {load("U", 1, 1, 0, 12), load("U", 55, 10, 0, 12, 5)})
        loading.Append(row, loading.EditLoad(row.LoadID));
    // Load 5 was replaced in its place and 9 was not touched. The 0 is the application row, and
    // the new load got the id -10 at the end.
    EXPECT_EQ(idsOf(loading), (std::vector<std::int32_t>{5, 9, 0, -10}));
    EXPECT_EQ(loading.row(1).StartingLL, 55);
    EXPECT_EQ(loading.row(2).StartingLL, 500);
    EXPECT_EQ(loading.row(3).StartingLL, 40);

    // Load 5 goes because it is a "U" that is not listed. The application row is a "U" too, but
    // its flag protects it.
    loading.RemoveSelect("U", {-10});
    EXPECT_EQ(idsOf(loading), (std::vector<std::int32_t>{9, 0, -10}));
    // The id 9 belongs to a point load, so adding a tapered one under it must fail.
    EXPECT_EQ(errorOf([&] { loading.Append(load("T", 1, 1, 0, 12, 9)); }), platform::errKeyExists);
    EXPECT_EQ(loading.Count("P"), 1);
    // Loads 9 and -10; the application row is left out.
    EXPECT_EQ(loading.Count("SP"), 2);
}

TEST(Loads, OfAnotherMemberAreNotMixedIn) {
    clsLoading loading;
    LoadRow own = load("U", 40, 10, 0, 12), other = own;
    own.SpanID = -5;
    other.SpanID = 7;
    loading.Append(own);
    EXPECT_EQ(loading.Append(other), 0);
    loading.SpanID(8);  // the member was stored; the grid doesn't know yet
    EXPECT_EQ(loading.Append(other), 0);
    // A load that still carries the member's earlier id -5 is accepted after the change to 8, and
    // is stored under the new id. The one with 7 was never this member's.
    EXPECT_EQ(loading.Append(own), 2);
    EXPECT_EQ(loading.row(2).SpanID, 8);
}

TEST(Loads, RefuseLocationsAndKeepTheEarlierOnes) {
    clsLoading loading;
    EXPECT_EQ(errorOf([&] { loading.StartingLL(40); }), platform::errIndex);  // no row would keep it
    loading.Append(load("U", 40, 10, 2, 10));
    const std::string order = "33875: Ending location must be greater than the starting location.";
    EXPECT_EQ(errorTextOf([&] { loading.StartLocation(-1); }), "33874: Location cannot be less than zero.");
    EXPECT_EQ(errorTextOf([&] { loading.EndLocation(-1); }), "33874: Location cannot be less than zero.");
    // Equal locations are refused as well: 10 is the present end, and below 2 is the present
    // start.
    EXPECT_EQ(errorTextOf([&] { loading.StartLocation(10); }), order);
    EXPECT_EQ(errorTextOf([&] { loading.EndLocation(2); }), order);
    // The checks run before the assignment, so after four refusals the load still reaches from 2
    // to 10.
    EXPECT_EQ(loading.StartLocation(), 2);
    EXPECT_EQ(loading.EndLocation(), 10);
    loading.Add("U");
    loading.StartLocation(10);  // its end is not entered yet
    EXPECT_EQ(loading.StartLocation(), 10);
}

TEST(Loads, AreShownAsTheirGridsTakeThem) {
    clsLoading loading;
    loading.AppLiveLoad(1, Floor, 12, 40);
    LoadRow uniform = load("U", 40, 10, 0, 12, 5);
    uniform.UseOC = true;
    uniform.Notes = "Piano";
    loading.Append(uniform);
    const platform::Values cells = {0, 40.0, 10.0, 0.0, 12.0, 1, 0, 0, 5, 0, std::string("Piano"), false};
    EXPECT_EQ(loading.GetRow().Kind, 1);
    EXPECT_EQ(loading.GetRow().Cells, cells);
    // Live loads of 40 and 50 make the row show as tapered, although its TypeCode is still "U".
    loading.EndingLL(50);
    EXPECT_EQ(loading.GetRow().Kind, 2);
    EXPECT_EQ(loading.GetRows(uniformLoads).at(0).size(), 2u);  // the load and the names
    EXPECT_TRUE(loading.GetRows(pointLoads).empty());
}

TEST(ApplicationLoads, ShareARowAndKeepWhatCancelsOut) {
    clsLoading loading;
    // The partition load comes first and so holds row 1; live and dead load then share row 2.
    loading.AppPartitionLoad(Floor, 12, 15);
    loading.AppLiveLoad(1.15f, Snow, 12, 40);
    loading.AppDeadLoad(Dead, 12, 10);
    ASSERT_EQ(loading.Count(), 2);
    EXPECT_EQ(loading.Count("SP"), 0);
    EXPECT_EQ(loading.row(1).StartingLL, 15);
    EXPECT_EQ(loading.row(2).StartingLL, 40);
    EXPECT_EQ(loading.row(2).StartingDL, 10);
    EXPECT_EQ(loading.row(2).LoadDurationIndex, Snow);  // the live load's, not that of the dead load

    // -10 live and 10 dead add up to 0, yet the row must stay, as both loads are still there.
    loading.AppLiveLoad(1.15f, Snow, 12, -10);
    EXPECT_EQ(loading.row(2).StartingLL, -10);
    EXPECT_EQ(loading.row(2).StartingDL, 10);
    // Takes away the live load alone; the row goes with the next call, when its dead load is 0
    // too.
    loading.AppLiveLoad(1.15f, Snow, 12, 0);
    loading.AppDeadLoad(Dead, 12, 0);
    loading.AppPartitionLoad(Floor, 12, 0);
    EXPECT_EQ(loading.Count(), 0);
}

TEST(ApplicationLoads, LeaveTheRowCurrentThatIsBeingEdited) {
    clsLoading loading;
    loading.AppLiveLoad(1, Floor, 12, 40);
    for (const std::int32_t id : {5, 6}) loading.Append(load("U", 40, 10, 0, 12, id));
    loading.MoveAbsolute(5);
    // The application row stands first, so its removal moves load 5 from row 2 to row 1. A cursor
    // left at 2 would point to load 6.
    loading.AppLiveLoad(1, Floor, 12, 0);
    EXPECT_EQ(loading.LoadID(), 5);
}

TEST(LoadDurations, OnlyThatOfSnowIsTheUsers) {
    struct Case {
        int index;
        float value, expected;
    };
    // 1.25 is the upper bound and is accepted, while 1.3 and 99 per cent fall outside and leave
    // snow at 1.15. Roof keeps its own factor, and 6 is no load type.
    const Case cases[] = {
        // clang-format off
        {Snow, 120,   1.2f },
        {Snow, 1.25f, 1.25f},
        {Snow, 1.3f,  1.15f},
        {Snow, 99,    1.15f},
        {Roof, 1.1f,  1.25f},
        {6,    1.1f,  0    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value);
        // A new table for each case, so that no factor carries over from the one before.
        clsLoading loading;
        loading.UserLoadDuration(c.index, c.value);
        EXPECT_EQ(loading.UserLoadDuration(c.index), c.expected);
        loading.LimitStatesDesign(true);
        // Limit states have their own table, so the factor set above has no effect here.
        EXPECT_EQ(loading.UserLoadDuration(Snow), 1);
        // The clone takes the design method along with the loads.
        EXPECT_EQ(loading.Clone(2).UserLoadDuration(Dead), 0.65f);
    }
}

}  // namespace
}  // namespace selvara
