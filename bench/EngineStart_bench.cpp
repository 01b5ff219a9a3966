// What a client waits for before a truss is designed: the start of the engine, and the way of the truss
// through the forms and the input checks. And what the engine pays for a text and a length.
#include <benchmark/benchmark.h>

#include "truss/startup/Engine.h"
#include "truss/testing/EnteredTruss.h"

namespace trelvapi {
namespace {

void StartAndClose(benchmark::State& state) {
    TrussHost host;
    for (auto _ : state) {
        Engine engine(host);
        if (!engine.start()) return state.SkipWithError(engine.startFailure()->c_str());
        engine.CloseAll();
    }
}
BENCHMARK(StartAndClose)->Unit(benchmark::kMillisecond);

void EnterAndCheckTruss(benchmark::State& state) {
    EnteredTruss truss(Fixture::trussA);
    for (auto _ : state) {
        if (const std::string errors = truss.enter(); !errors.empty())
            return state.SkipWithError(errors.c_str());
    }
}
BENCHMARK(EnterAndCheckTruss)->Unit(benchmark::kMicrosecond);

void LookUpText(benchmark::State& state) {
    EnteredTruss truss;
    for (auto _ : state) benchmark::DoNotOptimize(truss.services.texts.caption(TextId{515}));
}
BENCHMARK(LookUpText);

void ShowLength(benchmark::State& state) {
    EnteredTruss truss;
    for (auto _ : state) benchmark::DoNotOptimize(truss.units.lengthText(286.4375));
}
BENCHMARK(ShowLength);

}  // namespace
}  // namespace trelvapi
