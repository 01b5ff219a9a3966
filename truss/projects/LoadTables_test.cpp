/*
 * Drives LoadTables and ResetMemberStatusToNew against a stored job file, and judges them by what
 * can be read back afterwards. Raw SQL first brings the file into the state that a test needs,
 * such as left-over loads, strange numbers or an index that makes a later statement fail. The
 * public methods then run, and groups(), loads(), the origins of the groups, the status of the
 * truss or the messages are compared. Several tests also keep rows in truss 2, to show that a
 * change stays within its own truss.
 */
#include "LoadTables.h"

#include <gtest/gtest.h>

#include "platform/Error.h"
#include "truss/jobfiles/GroupOrigins.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

using namespace platform;

// Truss A has one group: 1000 lb of dead load, and 5 lb/in of live load.
struct StoredLoads : testing::Test, StoredTruss {
    // The settings are loaded in the body because units is a member, which is built only after the
    // base class.
    StoredLoads() : StoredTruss(Fixture::trussA) { units.LoadUnitSettings(); }

    void run(Text script) { job.JobDB.file().runScript(script); }
    // One line for each group, such as "2: DEFAULT 2, loads: 1", so that a single comparison
    // covers numbers, comments and load counts.
    std::vector<std::string> comments() const {
        std::vector<std::string> all;
        for (const LoadGroupSummary& group : tables.groups()) {
            all.push_back(std::to_string(group.LoadGroup) + ": " + group.LoadGroupComment +
                          ", loads: " + std::to_string(tables.loads(group.LoadGroup).size()));
        }
        return all;
    }

    Units units{services};
    LoadTables tables{units, job, records.identity.MemberTypeIDIndex};
};

// The magnitude units are kept with each load in ACM, which is why converting twice must give the
// same as converting once. An empty ACM counts as internal, so the 4 lb/in set here still becomes
// 48 lb/ft.
TEST_F(StoredLoads, GoToDisplayUnitsOnceAndComeBack) {
    run("INSERT INTO LoadGroupDetail (MemberTypeIDIndex, LoadGroup, LoadUnitsID, StartDeadLoad) "
        "VALUES (1, 1, 6, 7), (2, 1, 2, 5);"
        "UPDATE LoadGroupDetail SET ACM = NULL, EndLiveLoad = 4, StartDeadLoad = 3, EndDeadLoad = 2 "
        "WHERE StartLiveLoad = 5");
    // A second conversion that ignored ACM would turn 5 into 60 and then into 720.
    tables.ConvertLoadUnits();
    tables.ConvertLoadUnits();
    EXPECT_DOUBLE_EQ(tables.loads(1)[0].StartDeadLoad, 1000);
    const LoadGroupDetail shown = tables.loads(1)[1];
    EXPECT_DOUBLE_EQ(shown.StartLiveLoad, 60);
    EXPECT_DOUBLE_EQ(shown.EndLiveLoad, 48);
    EXPECT_DOUBLE_EQ(shown.StartDeadLoad, 36);
    EXPECT_DOUBLE_EQ(shown.EndDeadLoad, 24);
    // The unit code 6 leaves the 7 as it is, but the load is marked as converted all the same.
    EXPECT_EQ(tables.loads(1)[2].StartDeadLoad, 7);
    EXPECT_EQ(tables.loads(1)[2].ACM, MagnitudeUnits::display);
    EXPECT_EQ(LoadTables(units, job, 2).loads(1)[0].StartDeadLoad, 5);

    // Tidying divides 60 by 12 once; the second call finds internal units and leaves the 5 alone.
    tables.TidyLoadGroups();
    tables.TidyLoadGroups();
    EXPECT_DOUBLE_EQ(tables.loads(1)[0].StartDeadLoad, 1000);
    EXPECT_DOUBLE_EQ(tables.loads(1)[1].StartLiveLoad, 5);
    EXPECT_EQ(tables.loads(1)[1].ACM, MagnitudeUnits::internal);
}

TEST_F(StoredLoads, AreNumberedAndCompletedByTidying) {
    // Subtracting from 1003 turns the order round: a load numbered 1 becomes 1002, and number 2
    // becomes 1001. Group 2 gets a summary row but no load.
    run("UPDATE LoadGroupDetail SET LoadNumber = 1003 - LoadNumber, SlottedBraceFlag = -1;"
        "UPDATE LoadGroupDetail SET LoadTypeID = 7 WHERE LoadTypeID = 3;"
        "INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup) VALUES (1, 2)");
    tables.TidyLoadGroups();

    const std::vector<LoadGroupDetail> loads = tables.loads(1);
    EXPECT_EQ(loads[0].LoadNumber, 1);
    EXPECT_EQ(loads[1].LoadNumber, 2);
    EXPECT_EQ(loads[0].LoadClassID, 2);
    EXPECT_EQ(loads[1].LoadClassID, 5);
    EXPECT_FALSE(loads[0].SlottedBraceFlag || loads[1].SlottedBraceFlag);
    EXPECT_EQ(tables.loads(2), std::vector{tables.SetDefaultLoadRow(2, 1, MagnitudeUnits::internal)});
    EXPECT_EQ(takeMessages(), "");
}

// The left-over load has no summary row, so number 2 still counts as free. The new group must not
// inherit that load, which is why it is expected to have one load and not two.
TEST_F(StoredLoads, MoveUpWithTheirGroupWhenOneBeforeItIsDeleted) {
    run("INSERT INTO LoadGroupDetail (MemberTypeIDIndex, LoadGroup) VALUES (1, 2)");  // left over
    EXPECT_EQ(tables.AddLoadGroup(16, 4), 2);
    EXPECT_EQ(tables.groups()[1], (LoadGroupSummary{2, "DEFAULT 2", 16, 0, 4}));
    EXPECT_EQ(tables.CopyLoadGroup(1), 3);
    EXPECT_FALSE(tables.CopyLoadGroup(7));
    tables.addLoad(tables.SetDefaultLoadRow(1, 3, MagnitudeUnits::internal));
    EXPECT_EQ(comments(), (std::vector<std::string>{"1: DEFAULT 1, loads: 3", "2: DEFAULT 2, loads: 1",
                                                    "3: DEFAULT 3, loads: 2"}));

    // Group 3 becomes group 2 but keeps its comment "DEFAULT 3", which shows that the rows were
    // moved and not made anew.
    tables.DeleteLoadGroup(2);
    EXPECT_EQ(comments(), (std::vector<std::string>{"1: DEFAULT 1, loads: 3", "2: DEFAULT 3, loads: 2"}));
    // A copied load differs from its source in nothing but the group number.
    LoadGroupDetail copied = tables.loads(1)[1];
    copied.LoadGroup = 2;
    EXPECT_EQ(tables.loads(2)[1], copied);
}

TEST_F(StoredLoads, AreChangedAndRemovedByTheirPosition) {
    std::vector<LoadGroupDetail> loads = tables.loads(1);
    loads[1].StartLiveLoad = 6;
    tables.storeLoad(1, loads[1]);
    EXPECT_EQ(tables.loads(1), loads);
    tables.removeLoad(1, 1);
    EXPECT_EQ(tables.loads(1), std::vector{loads[0]});
}

// Only a change of content takes the client's mark from a group; converting, tidying and
// renumbering keep it. With 1, 2 and 4 marked, deleting group 2 moves 4 to 3, so 1 and 3 remain.
TEST_F(StoredLoads, OfAClientAreItsOwnUntilSomebodyChangesThem) {
    const auto ofClient = [&] { return groupsOfOrigin(job, 1, GroupOrigin::client); };
    for (int copy = 2; copy <= 4; ++copy) tables.CopyLoadGroup(1);
    for (const int number : {1, 2, 4}) markClientGroup(job, 1, number);
    markClientGroup(job, 2, 1);
    tables.ConvertLoadUnits();
    tables.TidyLoadGroups();
    tables.DeleteLoadGroup(2);
    EXPECT_EQ(ofClient(), (std::vector{1, 3}));

    // Each of these touches group 1 only, so the mark of group 3 has to survive all of them.
    const std::function<void()> changes[] = {
        [&] { tables.storeGroup(tables.groups()[0]); },
        [&] { tables.storeLoad(0, tables.loads(1)[0]); },
        [&] { tables.addLoad(tables.loads(1)[0]); },
        [&] { tables.removeLoad(1, 0); },
    };
    for (const auto& change : changes) {
        change();
        EXPECT_EQ(ofClient(), std::vector{3});
        // Both marks are written again, so that the next change starts from the same state.
        run("INSERT INTO ClientLoadGroups VALUES (1, 1, 1)");
        run("DELETE FROM ClientLoadGroups WHERE LoadGroup = 3; INSERT INTO ClientLoadGroups VALUES (1, 3, "
            "1)");
    }
    EXPECT_EQ(groupsOfOrigin(job, 2, GroupOrigin::client), std::vector{1});
}

// The truss starts with one group, so eight more reach the limit. Beyond it both ways answer
// nothing, but only adding leaves a message.
TEST_F(StoredLoads, HaveAtMostNineGroups) {
    for (int number = 2; number <= 9; ++number) EXPECT_EQ(tables.AddLoadGroup(24, 1), number);
    const std::vector<std::string> nine = comments();

    EXPECT_FALSE(tables.CopyLoadGroup(1));
    EXPECT_EQ(takeMessages(), "");
    EXPECT_FALSE(tables.AddLoadGroup(24, 1));
    EXPECT_TRUE(takeMessages().starts_with("Maximum load group count is set at 9.  Please"));
    EXPECT_EQ(comments(), nine);
}

TEST_F(StoredLoads, StayAsTheyWereWhenAChangeFailsHalfWay) {
    tables.CopyLoadGroup(1);
    tables.CopyLoadGroup(1);
    // With loads numbered 1 and 2 in each group, the groups now hold 1 and 2, 3 and 4, 5 and 6.
    // The first index stops whatever repeats a number, as numbering group 2 from 1 does. The
    // second stops the deletion of group 1: when group 3 moves up to 2, its loads 5 and 6 are both
    // above 4 and collide.
    run("UPDATE LoadGroupDetail SET LoadNumber = 2 * LoadGroup + LoadNumber - 2;"
        "CREATE UNIQUE INDEX noNumberTwice ON LoadGroupDetail (LoadNumber);"
        "CREATE UNIQUE INDEX lastCannotMoveUp ON LoadGroupDetail (LoadGroup) "
        "WHERE LoadGroup = 2 AND LoadNumber > 4");
    const std::vector<std::string> before = comments();
    const std::vector<LoadGroupDetail> loads = tables.loads(2);

    EXPECT_THROW(tables.AddLoadGroup(24, 1), Error);
    EXPECT_THROW(tables.CopyLoadGroup(1), Error);
    EXPECT_THROW(tables.TidyLoadGroups(), Error);
    EXPECT_THROW(tables.DeleteLoadGroup(1), Error);
    EXPECT_EQ(comments(), before);
    EXPECT_EQ(tables.loads(2), loads);
}

TEST_F(StoredLoads, TakeADesignedTrussBackToNew) {
    struct Case {
        const char* name;
        DesignStatus before;
        bool ask;
        int answer;
        bool goesOn;
        DesignStatus after;
        // The first 20 characters of the message; empty where nothing may be said.
        const char* told;
    };
    using enum DesignStatus;
    // While this object lives, questions go to the host, which answers from its list. The next
    // test does without it, and the question then counts as declined.
    const MessageRoutine::Shown shown(services.messages, host);
    const Case cases[] = {
        {"new already", notDesigned, true, answerNo, true, notDesigned, ""},
        {"declined", clean, true, answerNo, false, clean, "This action will set"},
        {"accepted", clean, true, answerYes, true, notDesigned, "This action will set"},
        {"without asking", withMessages, false, answerOK, true, notDesigned, "This action has upda"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        run("UPDATE MasterIndex SET MemberStatus = " + std::to_string(numberOf(c.before)));
        host.answers = {c.answer};
        EXPECT_EQ(ResetMemberStatusToNew(services, job, records.identity, c.ask), c.goesOn);
        EXPECT_EQ(MemberStatus(job, keysOf(records.identity)), c.after);
        EXPECT_EQ(takeMessages().substr(0, 20), c.told);
    }
}

TEST_F(StoredLoads, OfADesignedTrussStayLockedWhenThereIsNobodyToAsk) {
    run("UPDATE MasterIndex SET MemberStatus = 5");
    EXPECT_FALSE(ResetMemberStatusToNew(services, job, records.identity, true));
}

}  // namespace
}  // namespace trelvapi
