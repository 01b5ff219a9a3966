// What the product data costs: loading it, and a search that tries every product of the catalogue.
#include <benchmark/benchmark.h>

#include "member/products/clsProduct.h"
#include "member/products/clsProperties.h"
#include "member/products/clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// Measures the product data in two ways: loading it afresh in each pass, and walking through the
// loaded data by category. Both build on one installed set of services, whose fields are declared
// in the order in which they need each other. The search opens the data before its loop, so that
// its time holds no loading.
struct Installed {
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
};

void LoadProducts(benchmark::State& state) {
    Installed installed;
    for (auto _ : state) {
        // A new object in each pass, so that no pass finds the products of the one before.
        clsProperties products(installed.services, installed.system);
        products.PropFileOpen(0);
        benchmark::DoNotOptimize(products.ProductCount());
    }
}
BENCHMARK(LoadProducts)->Unit(benchmark::kMicrosecond);

void SearchTheCatalogue(benchmark::State& state) {
    Installed installed;
    clsProperties products(installed.services, installed.system);
    products.PropFileOpen(0);
    int tried = 0;
    for (auto _ : state) {
        // Set back in each pass, so that the counter tells the products of one search and not of
        // all iterations.
        tried = 0;
        for (const char* category : {"Vek-I", "Vek-IR", "Vek-QW", "ZQ..", "SS..", "GLB.."}) {
            clsProduct candidate(products);
            candidate.Category(category);
            // Category has already chosen the first candidate, so it is counted before the next is
            // asked for. A category with three candidates counts 3: the first, and two successful
            // steps.
            do ++tried;
            while (candidate.TryNextCategory());
        }
    }
    state.counters["products"] = tried;
}
BENCHMARK(SearchTheCatalogue)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace selvara
