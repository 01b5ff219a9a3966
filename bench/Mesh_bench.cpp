// What a layout search pays for each mesh, with its clips and the checks of its webs.
#include <benchmark/benchmark.h>

#include "truss/geometry/WebAngles.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

// Times the meshing of one truss and the check of its web angles, again and again on the same
// object. The callers first bring the truss into the wanted shape, so that this preparation stays
// out of the measured loop. Both steps share one context, and the second reads the end web mode
// from the mesh of the truss, so it has to follow the first.
void meshOverAndOver(benchmark::State& state, MeshedTruss& truss) {
    const MeshContext context = truss.context();
    for (auto _ : state) {
        // MeshTruss returns a value when it rejects the layout and nothing when it succeeds.
        if (MeshTruss(context).has_value()) state.SkipWithError("The layout is rejected.");
        CheckWebAngles(context, truss.mesh.webAngles.EndWebMode, WebChecks::firstFailure);
    }
    // Taken after the loop, so it is the node count of the last mesh. It helps to compare times of
    // different spans.
    state.counters["nodes"] = truss.model.NodeCount;
}

void MeshOfTheSample(benchmark::State& state) {
    MeshedTruss truss(Fixture::sample);
    meshOverAndOver(state, truss);
}
BENCHMARK(MeshOfTheSample)->Unit(benchmark::kMicrosecond);

void Mesh(benchmark::State& state, const TrussShape& shape) {
    MeshedTruss truss(Fixture::sample);
    // The shape has to be set before the panels are chosen for it.
    truss.beginRun(shape);
    truss.meshFewestPanels();
    meshOverAndOver(state, truss);
}

constexpr EndShape verticalWeb{.bearing = Chord::bottom, .depth = 22, .verticalWeb = true};
constexpr EndShape cantilever{.cantilever = 48};

// Spans are in inches: 15 ft are 180, and 60 ft are 720.
BENCHMARK_CAPTURE(Mesh, 15ft, {.span = 180})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Mesh, 30ft, {.span = 360})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Mesh, 60ft, {.span = 720})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Mesh, Pitched, {.profile = TrussProfile::pitched, .ridgeDepth = 30})
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Mesh, VerticalWebs, {.left = verticalWeb, .right = verticalWeb})
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Mesh, Cantilevers, {.left = cantilever, .right = cantilever})
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace trelvapi
