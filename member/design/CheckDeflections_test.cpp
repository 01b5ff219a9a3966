#include "DesignTest.h"

namespace selvara {
namespace {

class CheckDeflections : public DesignTest {};

// A tip 6 ft beyond a span of 12 ft moves by P a^2 (L + a) / 3EI, and by 8 P a / K in shear.
TEST_F(CheckDeflections, ATipMayMissItsRatioWhenItMovesLittle) {
    struct Case {
        const char* name;
        float load, criterion, deflection;
        bool passes;
    };
    const Case cases[] = {
        {"2a / 1230 of 2a / 600",                100, 600,  0.1171f, true },
        {"2a / 1230 of 2a / 1300, 0.12 in",      100, 1300, 0.1171f, true },
        {"2a / 373 of 2a / 360, though 0.39 in", 330, 360,  0.3865f, true },
        {"2a / 373 of 2a / 600, and 0.39 in",    330, 600,  0.3865f, false},
    };
    geometry.Span(1, 12);
    geometry.OHRight(6);
    design.AppLiveLoad = design.AppDeadLoad = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        loading = clsLoading();
        addPointLoad(c.load, 18);
        design.DeflectionCriteriaLL(c.criterion);
        design.DeflectionCriteriaTL(c.criterion);
        run();
        const LargestDeflection tip = design.MaximumDeflectionLL({.MemberKind = overhangMembers});
        EXPECT_NEAR(tip.Value, c.deflection, 0.0002);
        EXPECT_EQ(tip.Ratio, platform::toInt32(2 * 72 / tip.Value));
        EXPECT_EQ(tip.MemberNumber, 2);
        EXPECT_EQ(design.OK(), c.passes);
    }
    EXPECT_EQ(design.Messages(true), "Product does not meet specified deflection limits.");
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
