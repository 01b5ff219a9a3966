// A member's design through the input. The expected forces are those of a simple beam.
#include "InputTest.h"

namespace selvara {
namespace {

// The reaction at support 1 shows which span and loads a run has used.
class DesignDrive : public InputTest {
protected:
    float endReaction() { return static_cast<float>(design().ControlReaction(1)); }
};

TEST_F(DesignDrive, DesignsWhatWasEnteredLast) {
    input.DoDesign();
    EXPECT_TRUE(design().OK());
    EXPECT_EQ(design().ProductName(), "11.875 INCH Vek-I 210");
    // 55 per square foot at a spacing of 16 inches is 73.3 per foot; over 16 feet, half of it at
    // each end, that is about 586.7.
    EXPECT_NEAR(endReaction(), 55 * 16 / 12.0 * 16 / 2, 0.5);

    input.Span(1, 12);
    input.AppLiveLoad(85);
    input.DoDesign();
    // The new live load of 85 and the unchanged dead load of 15 make 100, so 12 feet give 800. The
    // old span or load would show at once.
    EXPECT_NEAR(endReaction(), 100 * 16 / 12.0 * 12 / 2, 0.5);
}

// Either application load alone is refused, as hasLoads() wants both, while one row of loads
// suffices with neither.
TEST_F(DesignDrive, NeedsLoads) {
    struct Case {
        float live, dead;
        bool withRow;
        int error;
    };
    const Case cases[] = {
        {40, 0, false, 17495},
        {0, 15, false, 17495},
        {40, 15, false, 0},
        {0, 0, true, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.live + c.dead);
        // Rows left by an earlier case would satisfy hasLoads() and hide the refusal.
        input.InputDetail().Loading = {};
        input.AppLiveLoad(c.live);
        input.AppDeadLoad(c.dead);
        if (c.withRow) input.AppendLoad({.StartingLL = 100, .EndingLL = 100, .EndLocation = 16}, 1);
        EXPECT_EQ(platform::errorOf([&] { input.DoDesign(); }), c.error);
    }
}

// Loads per foot alone need no spacing.
TEST_F(DesignDrive, ForgetsTheApplicationLoadsOfTheLastOne) {
    input.AppendLoad({.StartingLL = 100, .EndingLL = 100, .EndLocation = 16}, 1);
    input.DoDesign();
    MemberValues& member = input.InputDetail();
    member.AppLiveLoad = member.AppDeadLoad = member.Tributary = 0;
    // Tributary() refuses a spacing of 0 for a joist whose loads have mixed units. applyInput()
    // passes only because forgetLastDesign() clears the application rows before the spacing is
    // set.
    EXPECT_EQ(platform::errorTextOf([&] { input.applyInput(); }), "");
    EXPECT_EQ(input.LoadCount(), 1);
}

TEST_F(DesignDrive, SetsTheApplicationRowsInPlace) {
    // The second call must replace the rows of the first: two rows are expected, not four. Live
    // and dead load share row 1, and the partition load has row 2.
    for (int times = 0; times < 2; ++times) input.AppendAppLoads(40, 10, 15, 12, 1, Floor);
    const clsLoading& loads = input.InputDetail().Loading;
    ASSERT_EQ(input.LoadCount(), 2);
    EXPECT_EQ(input.LoadCount("SP"), 0);
    EXPECT_EQ(loads.row(1).StartingLL, 40);
    EXPECT_EQ(loads.row(1).StartingDL, 10);
    EXPECT_EQ(loads.row(1).LoadDurationIndex, Floor);
    EXPECT_EQ(loads.row(2).StartingLL, 15);
    // A partition load of 0 takes its row away, while a negative live load is kept as it is.
    input.AppendAppLoads(-10, 10, 0, 12, 1, Floor);
    EXPECT_EQ(input.LoadCount(), 1);
    EXPECT_EQ(loads.row(1).StartingLL, -10);
}

TEST_F(DesignDrive, TakesTheDurationsOfTheUser) {
    input.UserLoadDuration(Snow, 1.1f);
    EXPECT_EQ(input.PickList(),
              (platform::Grid{{"1", "2", "3", "4", "5"}, {"1", "1.1", "1.25", "1.6", "1.6"}}));
    // Changes the factor in the loads alone. The run puts 1.1 from the table back over it through
    // useDurations().
    input.InputDetail().Loading.UserLoadDuration(Snow, 1.25f);
    input.DoDesign();
    EXPECT_EQ(input.UserLoadDuration(Snow), 1.1f);
    input.OpenMark();
    // Opening a mark drops the user's factor. The list begins with Floor, so its second entry is
    // Snow.
    EXPECT_EQ(platform::textOf(input.PickList()[1][1]), "1.15");
}

TEST_F(DesignDrive, ReadsApplicationDurationsAsFactorOrPercentage) {
    struct Case {
        float value, factor;
        int percentage;
    };
    // Values above 10 are percentages: 115 becomes the factor 1.15. Exactly 10 is still a factor,
    // and so is recorded as 1000 percent.
    for (const Case& c : {Case{115, 1.15f, 115}, Case{1.25f, 1.25f, 125}, Case{10, 10, 1000}}) {
        input.AppLoadDuration(c.value);
        EXPECT_EQ(design().AppLoadDuration(), c.factor);
        EXPECT_EQ(input.InputDetail().AppLoadDur, c.percentage);
    }
}

TEST_F(DesignDrive, GivesSnowLoadsTheDurationThatTheApplicationLoadOfSnowHas) {
    // The index has to be set first, because AppLoadDuration() stores its factor under the current
    // load type. The row entered with 1.15 then takes the 1.1 of Snow.
    input.AppLoadDurationIndex(Snow);
    input.AppLoadDuration(110);
    input.AppendLoad({.StartingLL = 10, .EndingLL = 10, .EndLocation = 16}, 1.15f);
    EXPECT_EQ(input.LoadDuration(), 1.1f);
}

TEST_F(DesignDrive, FindsTheTypeOfALoadByItsDuration) {
    struct Case {
        int percentage;
        LoadDurationIndex type;
    };
    // 133 is not the factor of Roof, which is 1.25, and still counts as Roof.
    for (const Case& c : {Case{90, Dead}, {100, Floor}, {115, Snow}, {125, Roof}, {133, Roof}, {160, Wind}}) {
        SCOPED_TRACE(c.percentage);
        input.AppendLoad({.StartingLL = 10, .EndingLL = 10, .EndLocation = 16}, c.percentage / 100.0f);
        EXPECT_EQ(input.LoadDurationIndex(), c.type);
    }
}

TEST_F(DesignDrive, ChangesTheBuildingCodeOfProjectAndProgram) {
    input.LoadDBInputSaveChanges();
    input.DesignMethod(NBC2015);
    EXPECT_TRUE(input.LimitStatesMethod());
    EXPECT_EQ(properties.DesignsMethod(), NBC2015);
    EXPECT_EQ(input.InputProject()->BuildingCode, NBC2015);
    input.LoadDBInputDiscardChanges();  // the code is not the member's
    // Wind is 1.6 in the row for allowable stress, so 1.15 shows that the limit states row is in
    // use, even after the changes were discarded.
    EXPECT_EQ(input.UserLoadDuration(Wind), 1.15f);
    input.applyInput();
    input.DoDesign();
    EXPECT_GT(endReaction(), 55 * 16 / 12.0 * 16 / 2);  // of factored loads
}

TEST_F(DesignDrive, DesignsNoTrussWithoutItsServer) {
    // Series() recognises the family of open web trusses and switches the input to it, so the run
    // needs the truss engine.
    input.Series("Vek-QW");
    EXPECT_EQ(platform::errorTextOf([&] { input.DoDesign(); }),
              "34313: The truss design server is not available.");
}

TEST_F(DesignDrive, CountsTheSupportsOnBeamsFromLeftToRight) {
    struct Case {
        int spans;
        std::vector<int> beams;  // 1 is the left end, 2 the right one
        std::int32_t mask;
    };
    // Bit 0 stands for the leftmost support. With two spans the ends are supports 1 and 3, hence 1
    // + 4 = 5; with five spans the right end is the sixth, hence 32. Entries from 3 on are the
    // inner supports, so 3 is the second from the left and gives 2. Entry 5 lies beyond a member
    // of three spans and adds nothing.
    const Case cases[] = {{2, {1, 2}, 5}, {5, {2}, 32}, {3, {3, 5}, 2}, {5, {6}, 16}};
    for (const Case& c : cases) {
        MemberValues& member = input.InputDetail();
        member.SType = {};
        // Spans past the wanted number are set to 0, as those of the case before would still
        // count.
        for (int span = 1; span <= member.Span.Last; ++span) member.Span[span] = span <= c.spans ? 10 : 0;
        for (const int support : c.beams) member.SType[support] = supportOnBeam;
        EXPECT_EQ(input.BeamSupportMask(), c.mask);
    }
}

}  // namespace
}  // namespace selvara
