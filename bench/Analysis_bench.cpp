// How long the analysis of a member takes, and how long a design waits when it asks for another product.
//
// The member has five spans and two overhangs, and carries loads of every type, so that all combinations of
// the 2021 code apply to it.
#include <benchmark/benchmark.h>

#include "member/analysis/clsAnalysisEngine.h"
#include "member/services/Services.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// The order matters: services is built from host, and system from services.
struct Code {
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
};

const AnalysisRun run{.OC = 1.3333f, .MemberWeight = 0.25f, .BasicLoad = 300};

// Sets up the same member for both benchmarks: the supports from left to right, then one
// full-length load for each type from Floor on.
void describe(IAnalysis& analysis) {
    constexpr float spans[] = {180, 216, 144, 192, 168};
    analysis.DesignMethod(IBC2021);
    analysis.LoadDurationDL(0.9f);
    analysis.AppendMember(36, leftOverhang);
    for (float span : spans) analysis.AppendMember(span, spanMember);
    analysis.AppendMember(48, rightOverhang);
    for (std::int16_t type = Floor; type < loadTypeCount; ++type) {
        AnalysisLoad load;
        load.StartLL = load.EndLL = 40 / 12.0f;
        // Dead load comes with one type only, so it is not added again for each of the others.
        if (type == Floor) load.StartDL = load.EndDL = 15 / 12.0f;
        // The whole length: 36 + 900 for the five spans + 48 = 984.
        load.EndLocation = 984;
        load.LoadDurationIndex = type;
        load.LoadDuration = allowableStressDurations[type];
        load.UseOC = true;
        analysis.AppendLoad(load);
    }
}

// Counts the load conditions of all strength and service combinations. The inner walk starts anew
// for each combination, and both use positions kept in the analysis, so the count moves them.
int conditions(IAnalysis& analysis) {
    int count = 0;
    for (AnalysisIndexKind list : {strengthCombinations, serviceCombinations})
        for (analysis.MoveFirst(list); !analysis.IndexEOF(list); analysis.MoveNext(list))
            for (analysis.MoveFirst(walkConditions, list); !analysis.IndexEOF(walkConditions, list);
                 analysis.MoveNext(walkConditions, list))
                ++count;
    return count;
}

void AllCombinations(benchmark::State& state) {
    Code code;
    int patterns = 0;
    for (auto _ : state) {
        // A new engine each time, so that no result is reused; making and describing it is part of
        // the measured time.
        clsAnalysisEngine analysis(code.system, code.services.texts);
        describe(analysis);
        analysis.DoAnalysis(run);
        // The engine lives only inside the loop, so the counting happens here, once as long as it
        // finds any.
        if (patterns == 0) patterns = conditions(analysis);
    }
    state.counters["patterns"] = patterns;
    // The rate is patterns times iterations per second, and kInvert turns it into seconds per
    // pattern: 100 patterns in 2 ms show as 20 microseconds.
    state.counters["time/pattern"] = benchmark::Counter(
        patterns, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(AllCombinations)->Unit(benchmark::kMicrosecond);

// The member is described and fully analysed before the timing starts, so the loop measures only
// the recalculation and one reaction.
void AnotherSpacingAndWeight(benchmark::State& state) {
    Code code;
    clsAnalysisEngine analysis(code.system, code.services.texts);
    describe(analysis);
    analysis.DoAnalysis(run);
    float spacing = 1;
    for (auto _ : state) {
        // Alternates between 2 and 1, with weights of 0.5 and 0.25, so no pass repeats the values
        // of the one before.
        spacing = spacing == 1 ? 2 : 1;
        analysis.CalculateShearsMoments(spacing, spacing / 4);
        benchmark::DoNotOptimize(
            analysis.MaxVerticalReaction(2, totalLoad, spacing, spacing / 4, true, false));
    }
}
BENCHMARK(AnotherSpacingAndWeight)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace selvara
