/*
 * Checks what a design run hands to its analysis, what it gives back, and how it reports failures.
 * The joist cases compare loads table rows, reactions and uplifts with numbers worked out by hand.
 * The truss cases use an engine that only records what it was given, so they test the hand-over
 * and not the strength of a truss.
 */
#include "member/hangers/CHangerVAZ.h"
#include "member/run/testing/RunTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorTextOf;

using JoistRuns = RunTest;

// Both passes work on the same run and input, so the second must again end with two rows, not
// four. The partition load of 12 becomes row 2, and its duration depends on the code: Floor under
// IBC2021, Dead under NBC2015.
TEST_F(JoistRuns, PutApplicationLoadsIntoTheLoadsTable) {
    geometry.Span(1, 12);
    for (const auto& [code, partitionDuration] : {std::pair{IBC2021, Floor}, {NBC2015, Dead}}) {
        properties.DesignsMethod(code);
        run.DesignMethod(code);
        useJoist(snowRoofJoist, 30, 15);
        run.Design().AppPartitionLoad = 12;
        run.DoDesign();
        ASSERT_EQ(input.Loading.Count(), 2);
        EXPECT_EQ(input.Loading.row(1).StartingLL, 30);
        EXPECT_EQ(input.Loading.row(1).StartingDL, 15);
        EXPECT_EQ(input.Loading.row(1).LoadDurationIndex, Snow);
        EXPECT_EQ(input.Loading.row(2).LoadDurationIndex, partitionDuration);
    }
}

// Loads that the analysis got twice would double the reactions: 55 psf on 2 ft and half of 12 ft.
TEST_F(JoistRuns, RepeatAnalysisWithTheSameLoads) {
    geometry.Span(1, 12);
    useJoist(floorJoist, 40, 15, 2);
    run.DoDesign();
    EXPECT_NEAR(run.Design().ControlReaction(1), 660, 0.5);
    // Loads kept from the first run would show here as 1320 instead of 55 x 2 x 6 = 660.
    run.ReDesign();
    EXPECT_NEAR(run.Design().ControlReaction(1), 660, 0.5);
}

// A tip 4 ft beyond 12 ft lifts the far end by a third: 110 lb, and 100 lb that last longer.
TEST_F(JoistRuns, AskForHangersThatHoldTheCriticalUpliftToo) {
    geometry.Span(1, 12);
    geometry.OHRight(4);
    useJoist(floorJoist, 0, 0);
    // At 16 ft the load stands on the very tip, so 4/12 of it lifts support 1: 330 lb in all give
    // 110, the 300 lb of dead load alone give 100.
    input.Loading.Append({.TypeCode = "P",
                          .StartingLL = 30,
                          .StartingDL = 300,
                          .StartLocation = 16,
                          .LoadDurationIndex = Floor});
    run.DoDesign();
    run.GetHangerCollection(1);
    const CHangerVAZ& asked = *run.Hanger(1);
    EXPECT_EQ(std::tuple(asked.MaximumUpLift, asked.MaximumUpLiftDuration), std::tuple(110, 100));
    // The smaller uplift is the critical one: 100 / 0.90 = 111, which is more than 110 / 1.00.
    EXPECT_EQ(std::tuple(asked.CriticalUpLift, asked.CriticalUpLiftDuration), std::tuple(100, 90));
}

class TrussRuns : public RunTest {
protected:
    TrussRuns() { useTruss(); }
};

TEST_F(TrussRuns, GiveTheEngineWhatWasEntered) {
    input.SType[1] = 3;
    input.SType[2] = 5;
    run.ProductList = "Vek-QW|Vek-QX";
    run.TributaryList = "(Select All)|19.2|24";
    run.DoDesign();
    EXPECT_EQ(analysis->applicationLoads.LiveLoad, 40);
    EXPECT_EQ(analysis->applicationLoads.PartitionLoad, 15);
    EXPECT_EQ(analysis->applicationLoads.OverallLength, 20);
    EXPECT_EQ(analysis->applicationLoads.RoamingLoad, 250);
    ASSERT_EQ(analysis->candidates.size(), 1u);
    EXPECT_EQ(analysis->candidates[0].Depth, 16);
    EXPECT_EQ(analysis->candidates[0].SupportMaterialRight, 5);
    EXPECT_EQ(analysis->run.ProductList, (std::vector<std::string>{"Vek-QW", "Vek-QX"}));
    // "(Select All)" has no size in it, so two spacings are left of the three entries.
    EXPECT_EQ(analysis->run.OCList, (std::vector<double>{19.2, 24}));
    EXPECT_EQ(input.Loading.Count(), 0) << "its application loads are no rows";

    // Kept to see that a second DoDesign goes on with the same analysis object.
    const TrussAnalysis* first = analysis;
    run.DoDesign();
    EXPECT_EQ(analysis, first) << "it has results";
    run.ReDesign(2000);
    EXPECT_TRUE(analysis->run.ProductList.empty()) << "the product is chosen";
    EXPECT_EQ(analysis->run.BasicLoad, 2000);
    EXPECT_EQ(analysis->applicationLoads.RoamingLoad, 250);
}

// 55 psf and partitions of 15 psf on joists 16 inches apart.
TEST_F(TrussRuns, DrawApplicationLoadsInPoundsPerFoot) {
    run.DoDesign();
    clsGraph graph = diagramOf(
        {services, properties, *this, run.Design(), *analysis, geometry, input.Loading, input.Holes, false},
        run.Design().Tributary());
    // A spacing of 16 inches is 1.333 ft, so 55 psf become 73.3 and 15 psf become 20.
    for (const double load : {73.3, 20.0}) {
        EXPECT_NEAR(graph.StartingLoad(), load, 0.1);
        EXPECT_EQ(graph.LoadID(), 0) << "no row of the loads table";
        graph.MoveNext();
    }
    // The made-up truss weighs 0, so no third load for its own weight follows.
    EXPECT_TRUE(graph.IndexEOF());
}

TEST_F(TrussRuns, TellAnErrorAndPassItOn) {
    results.analysisFails = true;
    const std::string error = "34050: Loads make no sense.";
    EXPECT_EQ(errorTextOf([&] { run.DoDesign(); }), error);
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(host.asked[0].text, error);
    // The made-up DoAnalysis throws before it stores the run, so the analysis still counts as not
    // run.
    EXPECT_FALSE(run.Complete());

    // In a batch the error must still reach the caller, but without another box.
    batch = true;
    EXPECT_EQ(errorTextOf([&] { run.ReDesign(); }), error);
    EXPECT_EQ(host.asked.size(), 1u) << "nobody is there";
}

TEST_F(TrussRuns, ChangeTheKindOfMemberAndKeepItsInput) {
    // With both makers empty the replacement is not the made-up truss, which the cast below
    // confirms.
    makeAnalysis = {};
    makeDesign = {};
    run.ResetAnalysis(false);
    EXPECT_TRUE(run.Design().IsLattica()) << "without results there is nothing to reset";
    run.ResetAnalysis(false, true);
    EXPECT_FALSE(dynamic_cast<TrussDesign*>(&run.Design()));
    EXPECT_EQ(run.Design().EndDepth(1), 16);
    EXPECT_EQ(run.Design().AppLiveLoad, 40);
}

}  // namespace
}  // namespace selvara
