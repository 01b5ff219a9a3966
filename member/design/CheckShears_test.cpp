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
        {"falling", {{1200, 0, 0, 12}}, 4800 - (1200 - 98.96) * 0.9896},
        {"a wall", {wall}, 1700 * 11.5 / 12},
        {"a wall under an even load", {wall, {100, 100, 0, 12}}, 1700 * 11.5 / 12 + 100 * (6 - 0.9896)},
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

// 2000 lb stand 15 in from a support, beside 400 lb/ft of dead load.
TEST_F(CheckShears, SpareNothingBesideTheConcentratedLoad) {
    loading.Append({.StartingDL = 400, .EndingDL = 400, .EndLocation = span, .LoadDurationIndex = Floor});
    run();
    design.DoDesign(2000);
    EXPECT_NEAR(std::abs(design.ControlShear()), 2000 * (144 - 15) / 144.0 + 400 * 6, 1);
}

}  // namespace
}  // namespace selvara
