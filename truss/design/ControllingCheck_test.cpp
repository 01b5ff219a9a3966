#include "ControllingCheck.h"

#include "DesignTest.h"

namespace trelvapi {
namespace {

using ControllingCheck = DesignTest<Fixture::sample>;

TEST(RatioFromControlText, IsTheLeadingNumber) {
    const std::pair<const char*, double> cases[] = {
        {"99.49, Web 05 , tension", 99.49},
        {"120% Vibration violation.", 120},
        {"100 Forced", 100},
        {"95.5 1", 95.5},
        {"abc", 999},
        {"a b", 999},
        {"95.5", 999},
        {" ", 999},
    };
    for (const auto& [text, percent] : cases) EXPECT_EQ(RatioFromControlText(text), percent) << text;
}

TEST_F(ControllingCheck, NamesTheFirstOfTheLargestAboveTheLimit) {
    ASSERT_EQ(design(), "");
    const auto verdict = [&] {
        FindControllingCheck(context());
        EXPECT_EQ(model.DesignPasses, run.control.ControlText.empty());
        return run.control.ControlText;
    };
    run.use.PanelPercent[31] = 100.5;
    EXPECT_EQ(verdict(), "");
    run.use.PanelPercent[31] = 100.51;
    EXPECT_TRUE(holds(verdict(), "100.51, Top chord panel 06"));
    run.use.CrossGrainPercent[7] = 101.2;
    EXPECT_TRUE(holds(verdict(), "101.20, Top Pin 03"));
    run.use.WebPercent[5] = 101.2;
    EXPECT_TRUE(holds(verdict(), "101.20, Web 05"));

    // A limit of the caller's own changes nothing.
    EXPECT_EQ(FindControllingCheck(context(), 150), "");
    EXPECT_EQ(controlling().percent, 101.2);
}

}  // namespace
}  // namespace trelvapi
