/*
 * Checks floors against the vibration criterion through the same calls as a caller makes:
 * sheathing and joist once, then a reset, the spans and Calc. The tests compare the note, the
 * rating and the messages, and see that a later calculation keeps nothing of an earlier one.
 * Unlike the performance rating, this one is a ratio of design to control, so lower is better.
 */
#include "clsVibration.h"

#include <gtest/gtest.h>

#include "FloorTest.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

class Vibration : public testing::Test {
protected:
    platform::ScriptedHost host;
    Services services{host};
    clsVibration vibration{services};
    FloorCalculation calculation;

    void SetUp() override {
        calculation.Tributary = 16 / 12.0f;
        calculation.Series = "Vek-I 60";
        calculation.NBC = true;
        vibration.Sheathing(4, "24 oc (23/32\", 3/4\")");
        vibration.Check(gluedJoist);
    }
    // Reset clears the spans of the call before; the sheathing and joist from SetUp must outlast
    // it, as they are not set again.
    std::string check(const std::vector<float>& spans) {
        vibration.Reset();
        for (const float length : spans) vibration.AppendMember(length);
        return vibration.Calc(calculation);
    }
};

TEST_F(Vibration, PassesAStiffFloor) {
    EXPECT_EQ(
        check({192}),
        "Meets Canadian Vibration Criteria, based on: 24 oc (23/32\", 3/4\") sheathing, glued and nailed, "
        "no ceiling, no topping, no blocking. Design / Control = 69%");
    EXPECT_NEAR(vibration.Rating(), 0.695, 0.001);
    EXPECT_EQ(vibration.Message() + vibration.Warning(), "");
}

TEST_F(Vibration, WarnsOfAFloorThatSwings) {
    // Spacing grows from 16 to 24 in and the span to 20 ft, which lifts the ratio from 0.695 to
    // 1.708.
    calculation.Tributary = 2;
    EXPECT_EQ(check({240}).substr(0, 13), "Does not meet");
    EXPECT_NEAR(vibration.Rating(), 1.708, 0.002);
    EXPECT_EQ(vibration.Message(), "Vibration controls: 1 kN = 171%, bare truss = 134%.");
    EXPECT_EQ(vibration.Warning(), "Critical vibration control: 171%.");
}

// Live load on one span only, and neighbours that help by no more than a fifth.
TEST_F(Vibration, CountsOnNeighbours) {
    check({192, 192});
    // The same span alone has 0.695.
    EXPECT_NEAR(vibration.Rating(), 0.606, 0.001);
}

TEST_F(Vibration, TheWorstSpanDecides) {
    // The order of the spans must not matter, and two short spans must come out at less than half,
    // which shows that the long one governed.
    check({192, 96});
    const double rating = vibration.Rating();
    check({96, 192});
    EXPECT_NEAR(vibration.Rating(), rating, 0.001);
    check({96, 96});
    EXPECT_LT(vibration.Rating(), rating / 2);
}

TEST_F(Vibration, ForgetsTheProductBefore) {
    calculation.WithPerformance = true;
    check({192});
    EXPECT_NEAR(vibration.Rating(true), 7.381, 0.005);
    // Without spans the check fails after a good one, so both the criterion and the performance
    // rating must be back to nothing.
    EXPECT_EQ(check({}), "Cannot check vibration.");
    for (const bool performance : {false, true}) {
        EXPECT_EQ(vibration.Note(performance), "");
        EXPECT_EQ(vibration.Rating(performance), 0);
    }
    calculation.NBC = calculation.WithPerformance = false;
    check({192});
    EXPECT_EQ(vibration.Note(), "");
    EXPECT_EQ(vibration.Rating(), 0);
}

TEST_F(Vibration, TracesTheDeflectionOfTheBareJoists) {
    host.arguments = "/v";
    host.answers = {platform::answerYes};
    check({192});
    const std::string trace = platform::readFile(host.folder(platform::Folder::documents) / "Vib_out.txt");
    // The text runs from the ceiling code into the deflection, which must be below 1.
    EXPECT_NE(trace.find("\nCeiling\t0\nDefl\t0."), std::string::npos) << trace;
}

}  // namespace
}  // namespace selvara
