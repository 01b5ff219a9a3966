// What a user waits for after pressing Design: the analysis of the member, and the search for products that
// work.
#include <benchmark/benchmark.h>

#include "member/analysis/clsAnalysisEngine.h"
#include "member/design/clsDesign.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"
#include "member/products/clsSystem.h"
#include "platform/testing/ScriptedHost.h"

using namespace selvara;

namespace {

struct Program {
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    clsHoles holes;
    clsDesign design{services, properties};

    Program(TypeUseIndex use, std::initializer_list<float> spans) {
        properties.DesignsMethod(IBC2021);
        for (const float span : spans) geometry.Span(geometry.UpperSpanBound() + 1, span);
        design.Geometry(&geometry);
        design.Holes(&holes);
        design.TypeUse(use);
        design.DeflectionCriteriaLL(360);
        design.DeflectionCriteriaTL(240);
    }

    // Pounds per inch, with the spacing in feet.
    void run(float live, float dead, bool perSpacing) {
        design.MoveFirst();
        design.LookupItem();
        clsAnalysisEngine analysis(system, services.texts);
        design.Analysis(&analysis);
        analysis.DesignMethod(IBC2021);
        geometry.LoadObject(analysis);
        analysis.AppendLoad({.StartLL = live,
                             .EndLL = live,
                             .StartDL = dead,
                             .EndDL = dead,
                             .EndLocation = geometry.OverallLength() * 12,
                             .LoadDurationIndex = Floor,
                             .UseOC = perSpacing});
        analysis.DoAnalysis({.OC = design.Tributary(), .MemberWeight = design.UniformWeight()});
        geometry.LoadObject(design);
        design.DoDesign();
    }
};

// All spacings and plies are open, and every joist that is on offer. At the wide ones none works.
void ThreeSpanFloor(benchmark::State& state) {
    Program program(floorJoist, {18, 20, 16});
    program.design.Category("Vek-I");
    for (auto _ : state) program.run(40 / 12.0f, 15 / 12.0f, true);
    state.counters["candidates"] = program.design.ProductCount();
}
BENCHMARK(ThreeSpanFloor)->Unit(benchmark::kMillisecond);

// No beam carries this, so that all sizes of every category are tried in all plies.
void EveryBeam(benchmark::State& state) {
    Program program(floorBeam, {20});
    program.design.Tributary(1);
    for (auto _ : state) {
        for (const char* category : {"ZQ..", "SS..", "GLB.."}) {
            program.design.MoveFirst();
            program.design.Category(category);
            program.run(600, 200, false);
        }
    }
}
BENCHMARK(EveryBeam)->Unit(benchmark::kMillisecond);

}  // namespace
