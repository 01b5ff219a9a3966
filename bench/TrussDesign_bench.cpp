// Whole design runs: from the forms, through the property data and the search, to the shop notes.
#include <benchmark/benchmark.h>

#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

void designAgainAndAgain(benchmark::State& state, DesignedTruss& truss) {
    truss.prepare();
    for (auto _ : state) benchmark::DoNotOptimize(AutomatedAnalysis(truss.context()));
    if (!truss.run.isFinished) state.SkipWithError("There is no design.");
    state.counters["meshes"] = truss.model.MeshRunCount;
}

void DesignSample(benchmark::State& state, double liveLoad) {
    DesignedTruss truss(Fixture::sample);
    truss.load(Application::commercialFloor, liveLoad);
    designAgainAndAgain(state, truss);
}
BENCHMARK_CAPTURE(DesignSample, FirstLayoutPasses, 40)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DesignSample, NoLayoutPasses, 55)->Unit(benchmark::kMillisecond);

// The longest search that is known: many load cases, and every template fails by a little.
void DesignCantileveredRoof(benchmark::State& state) {
    DesignedTruss truss(Fixture::installed);
    truss.load(Application::roof, 20);
    giveShape({.left = {.cantilever = 36}, .right = {.cantilever = 36}, .span = 480}, truss.records.input);
    designAgainAndAgain(state, truss);
}
BENCHMARK(DesignCantileveredRoof)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace trelvapi
