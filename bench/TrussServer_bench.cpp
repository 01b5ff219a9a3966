// What a designer waits for in the design server: one given truss, and the ranking of all that is offered.
#include <benchmark/benchmark.h>

#include <functional>

#include "platform/TemporaryFolder.h"
#include "truss/server/QW_Processor.h"
#include "truss/testing/ClientMember.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

// Both series, in the depths and at the spacings that the project window lists.
ClientTruss withAllOffered(ClientTruss truss) {
    // With the spacings and depths below, these are 2 * 4 * 25 = 200 combinations to rank.
    truss.series = {mirevo::QW_T, mirevo::QW_N};
    truss.spacings = {12, 16, 19.2, 24};
    // Drops the depths that the caller or the default gave, so that none is listed twice.
    truss.depths.clear();
    // 12, 14 and so on up to and including 60.
    for (int depth = 12; depth <= 60; depth += 2) truss.depths.push_back(depth);
    return truss;
}

using Change = std::function<void(mirevo::Member&)>;

// A Change works on the finished client member, just before it is designed.
void anOffice(mirevo::Member& member) {
    member.Settings()->ConcentratedLoadRequirement = 2000;
}

void withThreePosts(mirevo::Member& member) {
    // A load that starts and ends at the same place is a point load. The places are inches from
    // the start and have to lie within the span, here 240.
    for (const double place : {60, 126, 174}) addLoad(member, {.from = place, .to = place, .dead = 75, .live = 300});
}

void withARoamingLoad(mirevo::Member& member) {
    addRoamingLoad(member, 200);
}

// Engine and processor are made once and serve all passes, so the start of the engine is not in
// the times. That leaves the building of the member, its change and the design.
void RunDesign(benchmark::State& state, const ClientTruss& truss, const Change& change = {}) {
    TrussHost host;
    Engine engine(host);
    engine.start();
    const platform::TemporaryFolder scratch;
    DesignView nobody;
    QW_Processor processor(engine, scratch.path(), nobody);
    for (auto _ : state) {
        // Made anew in each pass, because the design writes its results into the Output of the
        // member.
        const auto member = clientMember(truss);
        // The default is an empty function, and calling that would throw.
        if (change) change(*member);
        if (processor.RunDesign(*member) != trussDesigned) return state.SkipWithError("It was not designed.");
        // Each pass overwrites this, so the report shows the number of ranked trusses in the last
        // one.
        state.counters["ranked"] = member->Output()->Optimized_ItemCount();
    }
}
// This case names no lists, so it is designed with those that ClientTruss has by default.
BENCHMARK_CAPTURE(RunDesign, GivenFloor, {.span = 281, .clearSpan = true})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunDesign, RankedFloor, withAllOffered({.span = 288}))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunDesign, RankedOffice, withAllOffered({.span = 240}), anOffice)->Unit(benchmark::kMillisecond);
// One depth keeps this a design of a given truss; the loads are what makes it differ.
BENCHMARK_CAPTURE(RunDesign, FloorWithThreePosts, {.span = 240, .depths = {20}}, withThreePosts)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunDesign, FloorWithARoamingLoad, {.span = 240, .depths = {20}}, withARoamingLoad)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(
    RunDesign, RankedPitchedRoof,
    withAllOffered({.span = 480, .profile = mirevo::Pitched, .rise = 20, .application = mirevo::SysT_Roof}))
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace trelvapi
