/*
 * Checks the rounding of trial ratios, the choice of the controlling part and the range of parts
 * that can fail a truss. The fixture tests design the sample once, then overwrite single
 * percentages and judge again without a new analysis.
 */
#include "ControllingCheck.h"

#include <utility>

#include "DesignTest.h"

namespace trelvapi {
namespace {

using ControllingCheck = DesignTest<Fixture::sample>;

TEST(RatioOfTrial, IsRoundedToHundredths) {
    EXPECT_EQ(ratioOfTrial(ControllingPart{.percent = 100.5049}), 100.5);
    EXPECT_EQ(ratioOfTrial(std::nullopt), 999);
}

TEST_F(ControllingCheck, NamesTheFirstOfTheLargestAboveTheLimit) {
    ASSERT_EQ(design(), std::nullopt);
    // Also checks at each call that DesignPasses and `controlling` agree. An empty text means that
    // the layout passed.
    const auto verdict = [&] {
        judgeTrial(records.chords, run);
        const std::optional<ControllingPart>& part = run.control.controlling;
        EXPECT_EQ(model.DesignPasses, !part);
        return part ? controlText(context(), *part) : "";
    };
    // The values set here stay in place, so each later one has to beat or equal those before it.
    run.use.PanelPercent[31] = 100.5;
    EXPECT_EQ(verdict(), "");
    run.use.PanelPercent[31] = 100.51;
    EXPECT_TRUE(holds(verdict(), "100.51, Top chord panel 06"));
    run.use.CrossGrainPercent[7] = 101.2;
    EXPECT_TRUE(holds(verdict(), "101.20, Top Pin 03"));
    // Equal to the pin's 101.2, yet the web is named because webs are gathered first.
    run.use.WebPercent[5] = 101.2;
    EXPECT_TRUE(holds(verdict(), "101.20, Web 05"));

    // A limit of the caller's own changes nothing.
    EXPECT_FALSE(FindControllingCheck(run, 150));
    EXPECT_EQ(controlling().percent, 101.2);
}

// The sample has 24 webs, the pins 3 to 27, and the panels 26 to 37 and 40 to 50.
TEST_F(ControllingCheck, FailsATrussByAnyCheckFromItsFirstPartToItsLast) {
    ASSERT_EQ(design(), std::nullopt);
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
            // The old value is put back after the check, so that only one part is overloaded at a
            // time and a failure can be traced to it.
            const double before = std::exchange(c.percents[part], 101);
            judgeTrial(records.chords, run);
            EXPECT_FALSE(model.DesignPasses) << &c - cases << ": " << part;
            c.percents[part] = before;
        }
    }
}

}  // namespace
}  // namespace trelvapi
