// A truss, as its engine designs it, and a joist on the same supports.
#include <gtest/gtest.h>

#include "BuiltEngine.h"
#include "clsAnalysisQW.h"
#include "member/analysis/clsAnalysisEngine.h"
#include "member/model/TypeUseIndex.h"
#include "member/products/clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// A floor of 16 ft with an overhang of 4 ft, under 40 + 10 psf at 2 ft. 600 lb at the tip lift the right
// support, wind lifts both, and an earthquake, which never comes with it, lifts the left one a little.
TEST(SameLoads, LiftATrussAsTheyLiftAJoist) {
    constexpr float overhang = 48, span = 192, length = overhang + span, spacing = 2;
    constexpr float live = 40 * spacing / 12, dead = 10 * spacing / 12, wind = -4, atTip = 600;
    platform::ScriptedHost host;
    Services services(host);
    clsSystem system(services);
    useBuiltTrussEngine(services);
    clsAnalysisEngine joist(system, services.texts);
    clsAnalysisQW truss(services.trussServer);
    for (IAnalysis* analysis : std::initializer_list<IAnalysis*>{&joist, &truss}) {
        analysis->DesignMethod(NBC2015);
        analysis->LoadDurationDL(0.65f);
        analysis->AppendMember(overhang, leftOverhang);
        analysis->AppendMember(span, spanMember);
        analysis->AppendLoad(
            {.StartLL = atTip, .LoadDurationIndex = Floor, .LoadDuration = 1, .PointLoad = true});
        const float entered = wind * (analysis == &truss ? 12 : 1);  // a truss counts them by the foot
        analysis->AppendLoad({.StartLL = entered,
                              .EndLL = entered,
                              .EndLocation = length,
                              .LoadDurationIndex = Wind,
                              .LoadDuration = 1.6f});
        analysis->AppendLoad(
            {.StartLL = -300, .LoadDurationIndex = Quake, .LoadDuration = 1.6f, .PointLoad = true});
    }
    joist.AppendLoad({.StartLL = live,
                      .EndLL = live,
                      .StartDL = dead,
                      .EndDL = dead,
                      .EndLocation = length,
                      .LoadDurationIndex = Floor,
                      .LoadDuration = 1});
    joist.DoAnalysis({.OC = spacing});
    joist.CalculateShearsMoments(spacing, 0);
    truss.ApplicationLoads({.LiveLoad = 40,
                            .DeadLoad = 10,
                            .LoadDurationIndex = Floor,
                            .LoadDuration = 1,
                            .OverallLength = length / 12});
    truss.LoadObjectQW({.Application = gluedFloorJoist, .Series = "T", .Depth = 20});
    truss.DoAnalysis({.OC = spacing, .BearingLocation = 3});
    ASSERT_TRUE(truss.Complete());
    constexpr double allLoad = (live + dead - wind) * length + atTip;
    for (const int support : {1, 2}) {
        const double uplift = joist.NetUplift(support, totalLoad, spacing, 0, false, false).Value;
        EXPECT_LT(uplift, -200);
        EXPECT_NEAR(truss.NetUplift(support).Value, uplift, 0.02 * allLoad) << support;
    }
}

// What the engine finds for one kind of load, and what the next member is told of it. The engine knows where
// the pins stand on the supports.
TEST(SameLoads, ReachTheNextMemberAsTheEngineFindsThem) {
    platform::ScriptedHost host;
    Services services(host);
    useBuiltTrussEngine(services);
    for (const bool clearSpan : {false, true}) {
        clsAnalysisQW truss(services.trussServer);
        truss.AppendMember(192, spanMember);
        truss.AppendMember(48, rightOverhang);
        truss.ApplicationLoads(
            {.LiveLoad = 40, .DeadLoad = 10, .LoadDurationIndex = Floor, .LoadDuration = 1});
        truss.AppendLoad(
            {.StartLL = 900, .StartLocation = 48, .LoadDurationIndex = Floor, .PointLoad = true});
        truss.LoadObjectQW({.Application = gluedFloorJoist, .Series = "T", .Depth = 20});
        truss.DoAnalysis({.OC = 2, .BearingLocation = 3, .ClearSpan = clearSpan});
        ASSERT_TRUE(truss.Complete());
        for (const int support : {1, 2}) {
            const double found = truss.MaxVerticalReaction(support, liveLoad).Value;
            EXPECT_NEAR(truss.EnteredReaction(support, Floor, false), found, 0.004 * found);
        }
    }
}

}  // namespace
}  // namespace selvara
