/*
 * Checks how loads follow the ends of the chords, both by calling MoveLoadsAfterChordChange and
 * through edits of the general inputs. The table test rewrites the load rows for each case, so no
 * case builds on the one before. The other two check that a failed move leaves the file as it was,
 * and that moved loads are reported when the page is left and not at the edit.
 */
#include "LoadRelocation.h"

#include "truss/general/GeneralEdits.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;

class LoadRelocation : public WorkspaceTest {
protected:
    LoadRelocation() : WorkspaceTest(Fixture::trussA) {}

    void sql(Text script) { job.JobDB.file().runScript(script); }
    // Reads the file anew at each call. The group is a position: group 1 is still found after its
    // LoadGroup has been set to 4.
    Stretch load(int group = 1, int number = 1) const {
        const TrussGroupLoad row = ReadLoadGroupRows(job, 1)[group].Loads[number];
        return {row.LoadStartLocation, row.LoadEndLocation};
    }
};

TEST_F(LoadRelocation, ALoadFollowsTheEndAtWhichItStands) {
    struct Case {
        const char* name;
        int type, chord, referencePoint;
        Stretch before, after;
    };
    // The top chord runs from 0 to 288, then from 2 to 290; the bottom chord from 5 to 283, then to 292.
    const Case cases[] = {
        // clang-format off
        {"a short uniform load keeps an inch", 3,  1, 1, {0.1, 0.5},   {2, 3}      },
        {"a point load comes onto the chord",  1,  1, 1, {1, 0},       {2.125, 0}  },
        {"another reference",                  1,  1, 2, {1, 0},       {1, 0}      },
        {"one at the end moves out with it",   4,  1, 1, {100, 287.9}, {100, 290}  },
        {"one short of it stays",              4,  1, 1, {100, 287.8}, {100, 287.8}},
        {"on the bottom chord",                5,  2, 1, {282.9, 0},   {291.875, 0}},
        {"on both chords, by the outer ends",  10, 3, 1, {0, 283},     {2, 292}    },
        {"an axial load has no place",         6,  1, 1, {0, 0},       {0, 0}      },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // There is no WHERE, so all rows of the table take the values of the case, and looking at
        // the first load is enough.
        job.JobDB.file().run(
            {"UPDATE LoadGroupDetail SET LoadTypeID = ?, LoadingChordID = ?, ReferencePointID = ?, "
             "LoadStartLocation = ?, LoadEndLocation = ?",
             {c.type, c.chord, c.referencePoint, c.before.start, c.before.end}});
        // The tolerance shows at the right end, which goes from 288 to 290: 287.9 is 0.1 from the
        // old end and moves, while 287.8 is 0.2 from it and inside the new one, so it stays.
        const auto moved = MoveLoadsAfterChordChange(job, 1, {Stretch{0, 288}, Stretch{5, 283}},
                                                     {Stretch{2, 290}, Stretch{5, 292}});
        EXPECT_EQ(load(), c.after);
        EXPECT_EQ(moved.empty(), c.before == c.after);
    }
}

TEST_F(LoadRelocation, AFailureMovesNoLoad) {
    // The trigger refuses the write of load 2, so the error comes from within the loop. Load 1
    // must still start at 72, although that is beyond the new right end at 60.
    sql("CREATE TEMP TRIGGER Second BEFORE UPDATE ON LoadGroupDetail WHEN OLD.LoadNumber = 2 "
        "BEGIN SELECT RAISE(ABORT, 'refused'); END");
    EXPECT_THROW(MoveLoadsAfterChordChange(job, 1, {Stretch{0, 288}, Stretch{}}, {Stretch{0, 60}, Stretch{}}),
                 Error);
    EXPECT_EQ(load().start, 72);
}

TEST_F(LoadRelocation, OnlyAnEditMovesLoadsAndLeavingThePageSaysSo) {
    // The stored end differs a little from 0.25. Reading the truss and changing the depth must not
    // count as a move of that end.
    sql("UPDATE LoadGroupDetail SET LoadStartLocation = 0.25; UPDATE TrussIDInfo SET Left_TopChordEnd = "
        "0.2500001;"
        "UPDATE LoadGroupDetail SET LoadGroup = 4; UPDATE LoadGroupSummary SET LoadGroup = 4");
    GeneralEdits general(workspace);
    workspace.readTruss();
    general.enter(GeneralBox::depth, End::left, "18");
    EXPECT_EQ(load().start, 0.25);

    general.enter(GeneralBox::topCutoff, End::left, "-1");
    EXPECT_EQ(load().start, 1.125);
    // At 1.125 the load is exactly 0.125 from the end at 1, which still counts as standing there.
    // It therefore goes back with the end, to 0.25 + 0.125 = 0.375.
    general.enter(GeneralBox::topCutoff, End::left, "-0.25");
    EXPECT_EQ(load().start, 0.375);
    EXPECT_EQ(said(), "");
    workspace.openPage(PageButton::panels);
    EXPECT_TRUE(said().ends_with("correct loading.\r\n\r\n- Load Group 1"));
}

}  // namespace
}  // namespace trelvapi
