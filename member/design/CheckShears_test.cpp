#include <cmath>

#include "DesignTest.h"

namespace selvara {
namespace {

class CheckShears : public DesignTest {
protected:
    static constexpr float span = 12;

    void SetUp() override {
        beamWeight = 0;
        useProducts();
        useBeam();
        geometry.Span(1, span);
    }
    // Pounds per foot between two places, or pounds at one.
    struct Load {
        float start, end, from, to;
    };
    void carry(const std::vector<Load>& loads, bool turned) {
        loading = clsLoading();
        for (auto [start, end, from, to] : loads) {
            if (turned) {
                std::swap(start, end);
                from = span - std::exchange(to, span - from);
            }
            if (from == to)
                addPointLoad(start, from);
            else
                loading.Append({.StartingLL = start,
                                .EndingLL = end,
                                .StartLocation = from,
                                .EndLocation = to,
                                .LoadDurationIndex = Floor});
        }
    }
};

// The depth is 0.9896 ft. A wall of 1700 lb stands from 3 to 9 in beside the support.
TEST_F(CheckShears, SpareOnlyLoadThatLiesEvenlyOnTheDepthBesideASupport) {
    const Load wall{3400, 3400, 0.25f, 0.75f}, post{1700, 1700, 0.5f, 0.5f};
    struct Case {
        const char* name;
        std::vector<Load> loads;
        double shear;
    };
    const Case cases[] = {
        {"on the whole span", {{500, 500, 0, 12}}, 500 * (6 - 0.9896)},
        {"in two pieces", {{500, 500, 0, 0.5f}, {500, 500, 0.5f, 12}}, 500 * (6 - 0.9896)},
        {"from 3 in on", {{500, 500, 0.25f, 12}}, 500 * 11.75 * 11.75 / 24},
        {"beside a rounded support", {{500, 500, 0.014f, 12}}, 500 * (6 - 0.9896)},
        {"falling", {{1200, 0, 0, 12}}, 4800 - (1200 - 98.96) * 0.9896},
        {"a wall", {wall}, 1700 * 11.5 / 12},
        {"a wall under an even load", {wall, {100, 100, 0, 12}}, 1700 * 11.5 / 12 + 100 * (6 - 0.9896)},
        {"a wall that ends just before the depth", {{1700, 1700, 0, 0.98f}}, 1666 * 11.51 / 12},
        {"a post", {post}, 1700 * 11.5 / 12},
        {"a post under an even load", {post, {100, 100, 0, 12}}, 1700 * 11.5 / 12 + 100 * (6 - 0.9896)},
    };
    for (const Case& c : cases)
        for (const bool turned : {false, true}) {
            SCOPED_TRACE(testing::Message() << c.name << (turned ? ", turned" : ""));
            carry(c.loads, turned);
            run();
            EXPECT_NEAR(std::abs(design.ControlShear()), c.shear, 1);
        }
}

// A load that stands at a from the outer end of one of two equal spans L shears by a / L +
// a (L^2 - a^2) / 4 L^3 beside the inner support, and an even one on both by 5 L / 8.
TEST_F(CheckShears, SpareAnIJoistNoWallBesideAnInnerSupport) {
    design.TypeUse(floorJoist);
    design.Category("Vek-I");
    design.Item("T");
    design.Tributary(2);
    geometry.Span(2, span);
    const double depth = 11.875 / 12, even = 100 * (5 / 8.0 * span - depth);
    struct Case {
        const char* name;
        float slope, wall;  // feet beside the support
        double shear;
        int walls = 1;     // side by side there
        float load = 850;  // psf
        float live = 0;    // psf on both spans
    };
    const Case cases[] = {
        {"no wall", 0, 0, even},
        {"one that weighs next to nothing", 0, 1, even, 1, 0.01f},
        {"a wall of 1 ft", 0, 1, even + 1661.7},
        {"under even live load", 0, 1, 2 * even + 1661.7, 1, 850, 50},
        {"of 16 in", 0, 4 / 3.0f, even + 2196.9},
        {"of 16 in on a slope", 12, 4 / 3.0f, 750 + (2196.9 - 100 * depth) * std::sqrt(0.5)},
        {"two of 16 in", 0, 8 / 3.0f, even + 4228.6, 2},
        {"a load on 30 in", 0, 2.5f, even + 3984.9 - 1700 * depth},
    };
    for (const Case& c : cases)
        for (const bool turned : {false, true}) {
            SCOPED_TRACE(testing::Message() << c.name << (turned ? ", turned" : ""));
            geometry.Slope(c.slope);
            loading = clsLoading();
            loading.Append({.StartingDL = 100, .EndingDL = 100, .EndLocation = 2 * span});
            loading.Append({.StartingLL = c.live,
                            .EndingLL = c.live,
                            .EndLocation = 2 * span,
                            .LoadDurationIndex = Floor,
                            .UseOC = true});
            const float first = turned ? span : span - c.wall, width = c.wall / c.walls;
            for (int i = 0; i < c.walls; ++i)
                loading.Append({.StartingLL = c.load,
                                .EndingLL = c.load,
                                .StartLocation = first + i * width,
                                .EndLocation = first + (i + 1) * width,
                                .LoadDurationIndex = Floor,
                                .UseOC = true});
            run();
            EXPECT_NEAR(std::abs(design.ControlShear()), c.shear, 1);
        }
}

// Dead load on equal spans shears by 5 wL / 8 beside the second of three supports, and by 23 wL / 38 beside
// the last but one of six. There falls a tenth of a drift, which weighs next to nothing; on a slope rounding
// moves it off the support.
TEST_F(CheckShears, SpareLoadOnBothSidesOfASupportWhereATenthOfALoadFalls) {
    struct Case {
        const char* name;
        float slope, span;
        int spans;
        float driftStart;
        double share;
    };
    const Case cases[] = {
        {"just behind it", 4, 12, 2, 7, 5 / 8.0},
        {"just before it", 8, 12, 2, 8, 5 / 8.0},
        {"far along a member", 4, 52, 5, 206, 23 / 38.0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        geometry.RedimSpans(0);
        geometry.Slope(c.slope);
        for (int i = 1; i <= c.spans; ++i) geometry.Span(i, c.span);
        loading = clsLoading();
        loading.Append({.StartingDL = 200, .EndingDL = 200, .EndLocation = c.spans * c.span});
        loading.Append({.StartingDL = 0.1f, .StartLocation = c.driftStart, .EndLocation = c.driftStart + 10});
        run();
        const double depth = 11.875 / 12 * geometry.SlopeCorrection();
        EXPECT_NEAR(std::abs(design.ControlShear()), 200 * (c.share * c.span - depth), 1);
    }
}

// 2000 lb stand 15 in from a support, beside 400 lb/ft of dead load.
TEST_F(CheckShears, SpareNothingBesideTheConcentratedLoad) {
    loading.Append({.StartingDL = 400, .EndingDL = 400, .EndLocation = span, .LoadDurationIndex = Floor});
    run();
    design.DoDesign(2000);
    EXPECT_NEAR(std::abs(design.ControlShear()), 2000 * (144 - 15) / 144.0 + 400 * 6, 1);
}

}  // namespace
}  // namespace selvara
