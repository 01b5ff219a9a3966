#include "DesignTest.h"

namespace selvara {
namespace {

class CheckDeflections : public DesignTest {};

// A tip 6 ft beyond a span of 12 ft moves by P a^2 (L + a) / 3EI, and by 8 P a / K in shear.
TEST_F(CheckDeflections, ATipMayMissItsRatioWhenItMovesLittle) {
    struct Case {
        const char* name;
        float load, deadLoad, criterion, deflection;
        bool passes;
    };
    const Case cases[] = {
        // clang-format off
        {"2a / 1230 of 2a / 600",                100, 0,   600,  0.1171f, true },
        {"2a / 1230 of 2a / 1300, 0.12 in",      100, 0,   1300, 0.1171f, true },
        {"2a / 373 of 2a / 360, though 0.39 in", 330, 0,   360,  0.3865f, true },
        {"2a / 373 of 2a / 600, and 0.39 in",    330, 0,   600,  0.3865f, false},
        {"0.49 in with dead load, 0.5 allowed",  100, 318, 600,  0.1171f, true },
        {"0.51 in with dead load",               100, 335, 600,  0.1171f, false},
        // clang-format on
    };
    geometry.Span(1, 12);
    geometry.OHRight(6);
    design.AppLiveLoad = design.AppDeadLoad = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        loading = clsLoading();
        addPointLoad(c.load, 18, c.deadLoad);
        design.DeflectionCriteriaLL(c.criterion);
        design.DeflectionCriteriaTL(c.criterion);
        run();
        const LargestDeflection tip = design.MaximumDeflectionLL({.MemberKind = overhangMembers});
        EXPECT_NEAR(tip.Value, c.deflection, 0.0002);
        EXPECT_EQ(tip.Ratio, platform::toInt32(2 * 72 / tip.Value));
        EXPECT_EQ(tip.MemberNumber, 2);
        EXPECT_EQ(design.OK(), c.passes);
    }
    EXPECT_TRUE(design.Messages(true).starts_with("Product does not meet specified deflection limits."));
}

// A load P in the middle of a span of 16 ft lifts the tip by P L^2 a / 16EI, here by 0.38 in of 0.5 that are
// allowed. The tip's own load lets it sink by 0.324 and 0.338 in, of which 0.333 are allowed, or 2L/n.
TEST_F(CheckDeflections, ATipThatRisesFartherMayStillSinkTooFar) {
    for (const bool left : {false, true})
        for (const auto& [load, ratio, passes] :
             {std::tuple{230.0f, 450.0f, true}, {240.0f, 450.0f, false}, {240.0f, 411.0f, true}}) {
            SCOPED_TRACE(testing::Message() << left << " " << load << " " << ratio);
            geometry = clsGeometry(services.texts);
            geometry.Span(1, 16);
            left ? geometry.OHLeft(6) : geometry.OHRight(6);
            loading = clsLoading();
            addPointLoad(800, left ? 14 : 8);
            addPointLoad(load, left ? 0 : 22);
            design.AppLiveLoad = design.AppDeadLoad = 0;
            design.DeflectionCriteriaLL(ratio);
            design.DeflectionCriteriaTL(400);
            run();
            EXPECT_NEAR(design.MaximumDeflectionLL({upwardDeflection, overhangMembers}).Value, -0.3792,
                        0.0002);
            EXPECT_EQ(design.OK(), passes);
            EXPECT_EQ(design.hasFailingTip(), !passes);
        }
}

// 640 lb in the middle of 20 ft lift the left tip by 0.474 of 0.5 in, and 335 lb on the right one let it sink
// by 0.3 of 0.333 in. Both miss their ratio.
TEST_F(CheckDeflections, TwoTipsMayEachMoveAsFarAsOne) {
    geometry.OHLeft(6);
    geometry.Span(1, 20);
    geometry.OHRight(4.5f);
    addPointLoad(640, 16);
    addPointLoad(335, 30.5f);
    design.AppLiveLoad = design.AppDeadLoad = 0;
    design.DeflectionCriteriaLL(365);
    run();
    EXPECT_NEAR(design.MaximumDeflectionLL({upwardDeflection, overhangMembers}).Value, -0.4740, 0.0002);
    EXPECT_NEAR(design.MaximumDeflectionLL({.MemberKind = overhangMembers}).Value, 0.2998, 0.0002);
    EXPECT_TRUE(design.OK());
}

TEST_F(CheckDeflections, TellsTheLargestInEachDirection) {
    geometry.OHLeft(2);
    geometry.Span(1, 10);
    geometry.Span(2, 16);
    run();
    const LargestDeflection down = design.MaximumDeflectionTL();
    EXPECT_EQ(down.MemberNumber, 3);
    EXPECT_DOUBLE_EQ(down.Allowable, 16 * 12 / 240.0);
    EXPECT_LT(design.MaximumDeflectionTL({.MemberNumber = 2}).Value, down.Value);
    const LargestDeflection up = design.MaximumDeflectionLL({upwardDeflection, overhangMembers});
    EXPECT_LT(up.Value, 0);  // load on the first span lifts the tip
    EXPECT_EQ(up.MemberNumber, 1);
}

}  // namespace
}  // namespace selvara
