// What a search pays for each layout: its loads, the frame analysis and all design cases.
#include <benchmark/benchmark.h>

#include "truss/analysis/LayoutAnalysis.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadGroups.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

// Times the analysis of one finished layout: its frame with the loads, then the further load
// arrangements. The load groups and factors are read once before the loop, as they belong to the
// run and not to a layout. Callers have to change the records or the model before they call this,
// because the loads and the context are taken from them at the start.
void analyse(benchmark::State& state, MeshedTruss& truss) {
    const JobRecords& job = truss.records;
    const RunLoads run{ReadLoadGroups(truss.services, truss.job, job),
                       ReadLoadFactors(truss.services, job.project, job.parameters)};
    const LoadContext context{truss.services, job, truss.properties, truss.mesh.bearings, truss.model};
    for (auto _ : state) {
        // A new layout in each pass, since addArrangements adds to the one it is given.
        AnalysedLayout layout = analyseLayout(context, run);
        addArrangements(context, layout);
        benchmark::DoNotOptimize(layout);
    }
}

void AnalyseFixture(benchmark::State& state, Fixture fixture) {
    MeshedTruss truss(fixture);
    analyse(state, truss);
}
BENCHMARK_CAPTURE(AnalyseFixture, Sample, Fixture::sample)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AnalyseFixture, WithALoadGroup, Fixture::trussA)->Unit(benchmark::kMicrosecond);

void AnalyseOffice(benchmark::State& state) {
    MeshedTruss truss(Fixture::sample);
    // Set before analyse, which reads the parameters together with the load factors.
    truss.records.parameters.ConcentratedLoadRequirement = 2000;
    analyse(state, truss);
}
BENCHMARK(AnalyseOffice)->Unit(benchmark::kMicrosecond);

// Twice the panels should cost twice the time.
void AnalysePanels(benchmark::State& state) {
    // Panels of 24 inches: 12 of them make a span of 288.
    const double span = 24.0 * state.range(0);
    std::vector<double> top{-3}, bottom{3};
    // For 12 panels the top chord has nodes at 0, 24 and so on to 288, and the bottom chord at 12,
    // 36 and so on to 276. With the outer ones, 3 inches beyond or within the span, these are 15
    // and 14 nodes.
    for (double x = 0; x <= span; x += 24) top.push_back(x);
    for (double x = 12; x < span; x += 24) bottom.push_back(x);
    top.push_back(span + 3);
    bottom.push_back(span - 3);

    MeshedTruss truss(Fixture::trussR);
    // Replaces the model of the fixture, while its records, properties and bearings stay.
    truss.model = levelModel(top, bottom);
    analyse(state, truss);
}
BENCHMARK(AnalysePanels)->Arg(12)->Arg(24)->Arg(48)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace trelvapi
