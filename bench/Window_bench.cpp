// What a designer waits for in the real window, until it is drawn anew: an edit, another type, a design, and
// a large file.
#include <benchmark/benchmark.h>

#include "LargeProject.h"
#include "member/editing/KindEdits.h"
#include "member/editing/SpanEdits.h"
#include "member/trussbridge/BuiltEngine.h"
#include "member/window/frmArdeno.h"
#include "member/workspace/DesignCommand.h"
#include "platform/qt/testing/Desktop.h"

namespace selvara {
namespace {

// Runs the real main window on a generated project file and times it from an action until the
// window has settled. open builds the window, and the benchmarks then edit through its workspace
// or click its buttons. Each action is followed by a wait for the pending work, since without it
// the drawing would be missing from the time or fall into the next pass. The number given to the
// constructor is the number of members for the file.
struct Window : platform::Desktop, LargeProject {
    using LargeProject::LargeProject;

    void open(Tab tab) {
        // A second call replaces the window, which is how OpenWithTree measures a fresh one in
        // each pass. The file is set before the window is shown, and the tab is chosen after that.
        window = std::make_unique<frmArdeno>(services, properties, printer);
        window->DataSource(path);
        show(*window, {1366, 720});
        window->open(tab);
        settle();
    }
    void enterAnotherSpan() {
        // Switches between 16 and 17, so that every call is a real change and the span stays in an
        // ordinary range.
        window->workspace.edit(
            [](Editing member) { enterSpan(member, 1, member.record().Span[1] == 16 ? "17" : "16"); });
    }

    // Declared before the window, which uses it and so has to be destroyed first.
    platform::RecordingPrinter printer;
    std::unique_ptr<frmArdeno> window;
};

void Edit(benchmark::State& state) {
    Window program(state.range(0));
    program.open(Tab::spans);
    for (auto _ : state) {
        program.enterAnotherSpan();
        program.settle();
    }
}

void NextType(benchmark::State& state) {
    Window program(state.range(0));
    program.open(Tab::loads);
    std::int32_t type = 0;
    for (auto _ : state) {
        // Goes through the types from 1 and starts again after the last: with 20 members 0 becomes
        // 1, 19 becomes 20, and 20 becomes 1.
        type = type % state.range(0) + 1;
        // The node is opened inside run of the window, as a user's action would be, and not on the
        // workspace alone.
        program.window->run([&] { program.window->workspace.openNode({NodeKind::type, type}); });
        program.settle();
    }
}

// With the start of the truss engine's process. A ranking tries all series, depths and spacings.
void TrussToItsSheet(benchmark::State& state, bool ranked) {
    Window program(2);
    program.open(Tab::design);
    Workspace& workspace = program.window->workspace;
    workspace.openNode({NodeKind::type, 1});
    workspace.edit([ranked](Editing member) {
        chooseKind(member, Kind::parallelTruss);
        // A ranking leaves product, depth and spacing as chooseKind has set them. The lines below
        // fix all three for a given truss.
        if (ranked) return;
        member.record().Product = "T";
        member.record().Depth = 16;
        member.record().Tributary = 2;
        // Empty lists leave nothing to rank beside the given product, depth and spacing.
        member.output().ProductList = member.output().DepthList = member.output().TributaryList = {};
    });
    for (auto _ : state) {
        // Inside the loop on purpose: every pass gets a new engine, and so pays for its start.
        useBuiltTrussEngine(program.services);
        program.window->run([&] {
            // The results tab is opened only after a successful design; otherwise the check after
            // settle reports the failure.
            if (designMember(workspace)) program.window->open(Tab::results);
        });
        program.settle();
        if (!workspace.results()) state.SkipWithError("There is no design.");
    }
}

void DesignToResults(benchmark::State& state) {
    Window program(state.range(0));
    program.open(Tab::design);
    program.window->workspace.openNode({NodeKind::type, 1});
    for (auto _ : state) {
        // The edit and its drawing are kept out of the time. They give each pass a changed span to
        // design, so that none repeats the design before it.
        state.PauseTiming();
        program.enterAnotherSpan();
        program.settle();
        state.ResumeTiming();
        program.click("cmdToolBar(13)");
        if (!program.window->workspace.results()) state.SkipWithError("There is no design.");
    }
}

void OpenWithTree(benchmark::State& state) {
    Window program(state.range(0));
    for (auto _ : state) program.open(Tab::project);
}

// Real time, because the engine works in a process of its own, whose processor time would not be
// counted here.
BENCHMARK_CAPTURE(TrussToItsSheet, Given, false)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(TrussToItsSheet, Ranked, true)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(Edit)->Arg(20)->Arg(5000)->Unit(benchmark::kMillisecond);
BENCHMARK(NextType)->Arg(20)->Arg(5000)->Unit(benchmark::kMillisecond);
// One size is enough here, as the design concerns a single member.
BENCHMARK(DesignToResults)->Arg(20)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenWithTree)->Arg(5000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace selvara
