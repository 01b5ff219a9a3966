/*
 * Tests the panel table lookup and the pin check by comparing capacities in plf with known values.
 * One group reads the installed table at a point of its grid. Another fills the grids with a power
 * law, so that the right answer is known between the points too. A third damages the installed
 * file and expects loading to fail, and the last works out one pin by hand.
 */
#include "Tarrow.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/ReadyTruss.h"

namespace trelvapi {
namespace {

// The table is loaded on the first call and kept for the rest of the run, after the ReadyTruss
// that read it is gone. A test that wants other values changes a copy, as powerLawGrids does.
const PanelTable& installed() {
    static const PanelTable table = ReadyTruss(Fixture::trussA).properties.TarrowPanelTable.value();
    return table;
}

// A panel under 120 plf, with the force of a span of 22 ft that is 18 in deep.
constexpr TarrowPanel onGridPoint{.force = 5280,
                                  .uniformLoad = 10,
                                  .depth = 16.5,
                                  .horizontalLength = 21,
                                  .camber = 0.25,
                                  .designSpan = 286};

// The capacity in plf; 0 when the table has no value.
double capacity(const PanelGrids& grids, const TarrowPanel& panel,
                TarrowConstantRow grade = {.C1 = 1, .C3 = 1}) {
    // The ratio is load over capacity, so load over ratio gives the capacity back. The factor 12
    // turns lb/in into plf: 10 lb/in is 120 plf, and a ratio of 0.625 would mean 192.
    const std::optional<double> ratio = CheckPanelTarrowTable(grids, grade, panel);
    return ratio ? 12 * panel.uniformLoad / *ratio : 0;
}

// The inner grids hold 192, 217 and 233 there, and the breaking loads 276 and 456.
TEST(PanelTable, ServesEveryLoadDuration) {
    // The load tolerance is 0.6 because the expected loads are rounded. A dead load fraction of
    // 0.8 moves the answer from 192 to one that rests on a breaking load: 456 / 1.1996 / 2.3 =
    // 165.3.
    const struct {
        float duration;
        float deadLoadFraction;
        double load;
    } cases[] = {
        {1, 0.3f, 192},      {1.15f, 0.3f, 217},
        {1.25f, 0.3f, 233},  {1.1f, 0.3f, 202.3},  // 192 (217 / 192) ^ 0.427
        {1.2f, 0.3f, 230.0},                       // 217 (233 / 217) ^ 0.817
        {1, 0.8f, 165.3},                          // 456 / 1.1996 / 2.3
    };
    for (const auto& c : cases) {
        TarrowPanel panel = onGridPoint;
        panel.duration = c.duration;
        panel.deadLoadFraction = c.deadLoadFraction;
        EXPECT_NEAR(capacity(installed().InnerPanels, panel), c.load, 0.6) << c.duration;
    }
    EXPECT_NEAR(capacity(installed().EndPanels, onGridPoint), 173, 0.6);
    EXPECT_NEAR(capacity(installed().InnerPanels, onGridPoint, {.C1 = 0.5, .C2 = 1, .C3 = 0.5}),
                5 * std::sqrt(192), 0.1);
}

// Interpolating in logarithms is exact for it.
double powerLaw(double span, double depth, double panel) {
    // Its logarithm is a sum of multiples of the logarithms of span, depth and panel, so a linear
    // interpolation between those has no error of its own.
    return 1e4 * std::sqrt(depth) / span * std::pow(panel, -0.25);
}

PanelGrids powerLawGrids() {
    PanelGrids grids = installed().InnerPanels;
    // The span runs fastest, then the depth, then the panel: 14 spans from 24 by 60, 8 depths from
    // 10.5 by 6, 5 panels from 12 by 9. Point 130 = 4 + 14 + 112 is span 264, depth 16.5, panel
    // 21. Points from 560 on repeat these values.
    for (std::size_t point = 0; point < grids.Allowable100.size(); ++point) {
        const auto index = static_cast<int>(point);
        grids.Allowable100[point] = static_cast<float>(
            powerLaw(24 + 60 * (index % 14), 10.5 + 6 * (index / 14 % 8), 12 + 9 * (index / 112 % 5)));
        // Breaking loads this high keep out of the way, so that the allowable load decides.
        grids.Breaking66[point] = grids.Breaking115[point] = 1e6;
    }
    return grids;
}

TEST(PanelTable, InterpolatesOrTriesAnotherDepth) {
    // The span follows from force and depth as that of a simple beam, sqrt(8 F d / w) with w = 10
    // lb/in. For 5280 lb and 16.5 in it is sqrt(69696) = 264 in, which is a grid point.
    const auto at = [](double depth, double panel = 21, double force = 5280) {
        return powerLaw(std::sqrt(8 * force * depth / 10), depth, panel);
    };
    // The force cases leave the grid by their span: 40 lb gives 23 in, below the first 24, and
    // 50000 lb gives 812 in, beyond the last 804.
    const struct {
        const char* name;
        void (*change)(TarrowPanel&, PanelGrids&);
        double load;
    } cases[] = {
        {"inside a cell", [](auto& p, auto&) { p.depth = 19, p.horizontalLength = 33; }, at(19, 33)},
        {"the last depth, beyond the last panel",
         [](auto& p, auto&) { p.depth = 52.5, p.horizontalLength = 55; }, at(52.5, 55)},
        {"a hole at the next depth",
         [](auto& p, auto& g) { p.depth = 15, g.Allowable100[4 + 14 * (1 + 8 * (1 + 5))] = 0; }, at(22.5)},
        {"too shallow counts as the first depth", [](auto& p, auto&) { p.depth = 2, p.force = 100; },
         at(10.5, 21, 100)},
        {"too deep", [](auto& p, auto&) { p.depth = 53; }, 0},
        {"too little force", [](auto& p, auto&) { p.force = 40; }, 0},
        {"too much force", [](auto& p, auto&) { p.force = 50000; }, 0},
        {"too much camber", [](auto& p, auto&) { p.camber = 1.71; }, 0},
        {"no load on the panel", [](auto& p, auto&) { p.uniformLoad = 0; }, 0},
    };
    for (const auto& c : cases) {
        TarrowPanel panel = onGridPoint;
        PanelGrids grids = powerLawGrids();
        c.change(panel, grids);
        EXPECT_NEAR(capacity(grids, panel), c.load, 0.01) << c.name;
    }
}

TEST(PanelTable, RefusesAFileThatIsCutShortOrMissing) {
    ReadyTruss truss(Fixture::trussA);
    const platform::Path file = truss.host.installedFile(panelTableFile);
    // The content is read before the same file is written again, shorter. Both halves of the test
    // call prepare anew, so the removal must come after the cut.
    platform::writeFile(file, platform::readFile(file).substr(0, 67999));
    EXPECT_EQ(platform::errorOf([&] { truss.prepare(); }), platform::errReadPastEnd);
    std::filesystem::remove(file);
    EXPECT_EQ(platform::errorOf([&] { truss.prepare(); }), platform::errFileNotFound);
}

// 200 psi of bending and 1300 of compression, against 2000 + 1500 * 200 / 1500.
TEST(TarrowPin, ComparesTheStressWithOneBetweenCompressionAndBending) {
    const TarrowConstantRow grade{.A = 2000, .B = 1500};
    const ChordSection net{.Area = 4, .SectionModulus = 1.5};
    // The stresses add to 1500 psi and the allowable is 2200 * 1.25 = 2750, a ratio of 0.545.
    // Without any load the ratio must be 0.
    EXPECT_DOUBLE_EQ(CheckPinTarrowTable(grade, net, {4000, 300}, {.duration = 1.25}), 1500 / (2200 * 1.25));
    EXPECT_EQ(CheckPinTarrowTable(grade, net, {}, {}), 0);
}

}  // namespace
}  // namespace trelvapi
