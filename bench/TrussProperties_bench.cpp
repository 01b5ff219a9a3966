// What a truss design pays for its property data, which it reads once in a run.
#include <benchmark/benchmark.h>

#include "truss/properties/PropertyDatabase.h"
#include "truss/records/JobRecords.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

// Times the reading of the property data for one series. The databases are opened and the IDs of
// code and series looked up before the loop, so only the read itself is measured.
void ReadProperties(benchmark::State& state, const char* series) {
    TrussHost host;
    Services services(host);
    OpenTextDatabase(services);
    const QueryDatabase database = OpenPropertyDatabase(services);
    JobRecords job;
    job.parameters.DeckMaterialIndex = 4;
    job.input.SeriesText = series;
    // Needs SeriesText, and writes the IDs into project and input, from which the read below takes
    // them.
    ReadCodeAndSeriesIDs(database, job.project, job.input);
    for (auto _ : state) {
        const PropertyResult result =
            ReadPropertyDatabase(services, database, {job.input, job.chords, job.project, job.parameters});
        // Without properties the result carries the reason in errorText.
        if (!result.properties) state.SkipWithError(result.errorText.c_str());
    }
}
BENCHMARK_CAPTURE(ReadProperties, SeriesT, "Vek-T")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadProperties, SeriesN, "Vek-N")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace trelvapi
