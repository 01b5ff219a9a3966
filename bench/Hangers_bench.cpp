// Reading and filtering the largest answer that the hanger service may give.
#include <benchmark/benchmark.h>

#include "member/hangers/CHangerVAZ.h"
#include "member/hangers/testing/SampleService.h"
#include "member/services/Services.h"

namespace selvara {
namespace {

// With so many hangers, each of another model; 12,000 are 4 MB.
void QueryHangers(benchmark::State& state) {
    const HangerList samples = sampleHangers();
    HangerList offered;
    for (int i = 0; i < state.range(); ++i)
        offered.emplace_back(samples[i % samples.size()]).model += "-" + std::to_string(i);
    const platform::WebAnswer answer{200, "OK", answerWith(offered)};

    platform::ScriptedHost host;
    useSampleService(host);
    host.web = [&](const platform::WebRequest&) { return answer; };
    Services services(host);
    services.application.VAZ_Token("t-1");
    CHangerVAZ query;
    query.jType(0, otherIJoist);
    for (auto _ : state) query.GetHangers(services);
    state.SetBytesProcessed(state.iterations() * std::ssize(answer.body));
}
BENCHMARK(QueryHangers)->Arg(120)->Arg(1'200)->Arg(12'000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace selvara
