#include "ControllingCheck.h"

#include <utility>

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

// The sample has 24 webs, the pins 3 to 27, and the panels 26 to 37 and 40 to 50.
TEST_F(ControllingCheck, FailsATrussByAnyCheckFromItsFirstPartToItsLast) {
    ASSERT_EQ(design(), "");
    const struct {
        Table<double>& percents;
        std::vector<int> parts;
    } cases[] = {
        {run.use.WebPercent, {1, 24}},           {run.use.PinPercent, {3, 27}},
        {run.use.ParallelGrainPercent, {3, 27}}, {run.use.CrossGrainPercent, {3, 27}},
        {run.use.PinBearingPercent, {3, 27}},    {run.use.PanelPercent, {26, 37, 40, 50}},
    };
    for (const auto& c : cases) {
        for (int part : c.parts) {
            const double before = std::exchange(c.percents[part], 101);
            FindControllingCheck(context());
            EXPECT_FALSE(model.DesignPasses) << &c - cases << ": " << part;
            c.percents[part] = before;
        }
    }
}

}  // namespace
}  // namespace trelvapi
