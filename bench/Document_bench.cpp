// What a designer waits for in a window with a large project file: opening it, selecting, changing and saving
// one member of it, and the same with all its members held.
#include <benchmark/benchmark.h>

#include "LargeProject.h"
#include "member/app/clsArdeno.h"

namespace selvara {
namespace {

struct Window : LargeProject {
    explicit Window(std::int64_t members) : LargeProject(members) { document.DataSource(path); }
    void changeAndSave(std::int32_t member) {
        document.MarkID(member);
        document.InputData().InputDetail().Span[1] += 0.25f;
        document.save();
    }

    clsArdeno document{services, properties};
};

void OpenSelectChangeAndSave(benchmark::State& state) {
    Window window(state.range(0));
    for (auto _ : state) {
        window.document.DataSource(window.path);
        benchmark::DoNotOptimize(window.document.Project().PickList(spansRecord, 1));
        window.changeAndSave(static_cast<std::int32_t>(state.range(0) / 2));
    }
}

void SelectMember(benchmark::State& state) {
    Window window(state.range(0));
    std::int32_t member = 0;
    for (auto _ : state) {
        if (member == state.range(0)) {
            state.PauseTiming();
            window.document.DataSource(window.path);
            member = 0;
            state.ResumeTiming();
        }
        window.document.MarkID(++member);
    }
}

void ChangeAndSaveOneOfAllHeld(benchmark::State& state) {
    Window window(state.range(0));
    for (std::int32_t member = 1; member <= state.range(0); ++member) window.document.MarkID(member);
    for (auto _ : state) window.changeAndSave(static_cast<std::int32_t>(state.range(0) / 2));
}

#define FOR_GROWING_FILES(what) BENCHMARK(what)->Arg(50)->Arg(500)->Arg(5000)->Unit(benchmark::kMillisecond)
FOR_GROWING_FILES(OpenSelectChangeAndSave);
FOR_GROWING_FILES(SelectMember);
FOR_GROWING_FILES(ChangeAndSaveOneOfAllHeld);

}  // namespace
}  // namespace selvara
