// What the input refuses: each value with its own text, and with the earlier one still in place.
#include <cmath>

#include "ApplyHangers.h"
#include "InputTest.h"

namespace selvara {
namespace {

// Runs each setter through one helper, so that every expected error is also a check that the
// record and the spans were left alone.
class Refusals : public InputTest {
protected:
    // The error that ends the steps, which must have changed nothing then; empty when they are taken.
    template <class Steps>
    std::string refusal(Steps steps) {
        // The setters change the working copy in place, so a copy has to be taken before the steps
        // run.
        const clsInput before = input.InputDetail().Clone(bookmarkCopy);
        // The length comes from the geometry, which the record does not include. A setter that
        // changed the spans before it threw would go unnoticed without it.
        const float length = input.OverallInputLength();
        const std::string error = platform::errorTextOf(steps);
        EXPECT_TRUE(error.empty() || !input.InputDetail().HasChanged(before)) << error;
        EXPECT_TRUE(error.empty() || input.OverallInputLength() == length) << error;
        return error;
    }
};

// The steps build on each other: a value that is taken stays for the lines after it, and the last
// check adds up what is left.
TEST_F(Refusals, OfSpansAndOverhangs) {
    EXPECT_EQ(refusal([&] { input.Span(1, -1); }), "33793: Span length cannot be less than zero.");
    // The input's own check passes over zero and negative lengths, as a span need not exist. This
    // refusal comes from the geometry, which is tried on a copy before the record is written.
    EXPECT_EQ(refusal([&] { input.Span(1, 0); }), "33794: Span length is too short.");
    EXPECT_EQ(refusal([&] { input.Span(1, 1.5f); }), "33794: Span length is too short.");
    EXPECT_EQ(refusal([&] { input.Span(1, 2); }), "");
    // The general limit for a joist is 60 ft; 72 is taken because the fixture's user is an
    // engineer.
    EXPECT_EQ(refusal([&] { input.Span(1, 72); }), "");
    EXPECT_EQ(refusal([&] { input.Span(1, 72.5f); }), "33795: Span length is too long.");
    EXPECT_EQ(refusal([&] { input.Span(6, 10); }), "9: Subscript out of range");

    EXPECT_EQ(refusal([&] { input.OHLeft(-1); }), "33796: Overhang length cannot be less than zero.");
    EXPECT_EQ(refusal([&] { input.OHLeft(0.25f); }), "33797: Overhang length is too short.");
    EXPECT_EQ(refusal([&] { input.Overhang(0, 0.5f); }), "");
    EXPECT_EQ(refusal([&] { input.Overhang(1, 20); }), "");
    EXPECT_EQ(refusal([&] { input.OHRight(20.5f); }), "33798: Overhang length is too long.");
    // 72 + 0.5 + 20 ft: the refused 72.5 and 20.5 have left no trace.
    EXPECT_EQ(input.OverallInputLength(), 92.5f);
}

TEST_F(Refusals, OfSpansDependOnTheUserAndTheProduct) {
    // Without the engineer's permission the limit for the same joist falls from 72 to 60 ft.
    useSalesUser();
    EXPECT_EQ(refusal([&] { input.Span(1, 60); }), "");
    EXPECT_EQ(refusal([&] { input.Span(1, 60.5f); }), "33795: Span length is too long.");
    // A truss has limits of its own, 3 to 70 ft, so 2.5 ft is now too short although a joist may
    // have it, and this user may go beyond 60.
    input.IsLattica(true);
    EXPECT_EQ(refusal([&] { input.Span(1, 2.5f); }), "33794: Span length is too short.");
    EXPECT_EQ(refusal([&] { input.Span(1, 70); }), "");
    EXPECT_EQ(refusal([&] { input.Span(1, 70.5f); }), "33795: Span length is too long.");
}

TEST_F(Refusals, OfLoads) {
    // The setters below act on the current load, so there has to be one first.
    input.AddLoad("U");
    EXPECT_EQ(refusal([&] { input.StartingLocation(-0.001f); }), "33874: Location cannot be less than zero.");
    EXPECT_EQ(refusal([&] { input.EndingLocation(16.001f); }),
              "33876: Location must be less than the member length.");
    EXPECT_EQ(refusal([&] { input.EndingLocation(16); }), "");
    EXPECT_EQ(refusal([&] { input.StartingLiveLoad(9999); }), "");
    EXPECT_EQ(refusal([&] { input.StartingLiveLoad(10000); }),
              "33878: Load is too large. The limit is 9999.");
    EXPECT_EQ(refusal([&] { input.StartingLiveLoad(-10000); }), "33878: Load cannot be less than -9999.");

    // Only the end of a load must not be taken away by what else it holds.
    input.StartingLiveLoad(0);
    // Taken because the value is checked with an ending live load and a start of 0: the sum is
    // -50, not 0.
    input.EndingDeadLoad(-50);
    EXPECT_EQ(refusal([&] { input.EndingLiveLoad(50); }),
              "33879: Live and dead loads cannot both be zero nor sum to zero.");
    // Zero is taken although the end and the start now sum to nothing, since the rule on sums
    // skips a value of 0.
    input.EndingDeadLoad(0);
    input.StartingDeadLoad(-50);
    // The same pair of 50 and -50 passes here, because the starting setters hand no starting load
    // to the check and the sum is not looked at.
    EXPECT_EQ(refusal([&] { input.StartingLiveLoad(50); }), "");

    // The new row becomes the current one, and as a point load it has the higher limit of 99999.
    input.AddLoad("P");
    EXPECT_EQ(refusal([&] { input.StartingDeadLoad(99999); }), "");
    EXPECT_EQ(refusal([&] { input.StartingDeadLoad(100000); }),
              "33878: Load is too large. The limit is 99999.");
}

TEST_F(Refusals, OfTheUse) {
    EXPECT_EQ(refusal([&] { input.TypeUse("Wall"); }), "34308: Invalid member type.");
    EXPECT_EQ(refusal([&] { input.Glued(); }), "");
    EXPECT_EQ(refusal([&] { input.Profile(taperedProfile); }), "34306: Tapered profile is not allowed.");
    // The change of use turns both answers round: a roof joist may be tapered but not glued.
    input.TypeUse(roofJoist);
    EXPECT_EQ(refusal([&] { input.Glued(); }), "34305: Glued criteria is not allowed.");
    EXPECT_EQ(refusal([&] { input.Profile(taperedProfile); }), "");
    EXPECT_EQ(input.InputDetail().Profile, "Tapered");
    // The use is still a roof joist here, so it is the category alone that rules out the tapered
    // profile.
    for (const char* solid : {"GLB..", "ZQ..", ""}) {
        input.Category(solid);
        EXPECT_EQ(refusal([&] { input.Profile(taperedProfile); }), "34306: Tapered profile is not allowed.");
    }
}

TEST_F(Refusals, OfTheSpacing) {
    EXPECT_EQ(refusal([&] { input.Tributary(-1); }), "34309: Tributary must be a positive number.");
    // A spacing of 0 is taken while the member has no loads. It is refused below, once there is
    // one row with UseOC and one without.
    EXPECT_EQ(refusal([&] { input.Tributary(0); }), "");
    input.AppendLoad({.EndLocation = 16, .UseOC = true}, 1);
    input.AppendLoad({.EndLocation = 16}, 1);
    EXPECT_TRUE(refusal([&] { input.Tributary(0); }).starts_with("34310: Choose one spacing."));
}

TEST_F(Refusals, OfHolesGoByTheWebOfTheDesign) {
    input.AppendHole({.Height = 4, .Width = 4, .Location = 8});
    EXPECT_EQ(refusal([&] { input.CheckHoleErrors(); }), "");
    // The typed value comes without its cell, so the row and column have to be set before the
    // check.
    input.CurrentHoleRow(1);
    input.CurrentHoleCol(holeHeightColumn);
    // The typed 9.0 is only checked and not stored. The maximum of 8.875 is 3 less than the
    // fixture's depth of 11.875.
    EXPECT_EQ(refusal([&] { input.CheckHoleErrors(9.0); }),
              "33802: Hole height exceeds maximum of  8.875\".");
}

TEST_F(Refusals, OfSlopesAreToldAndLeaveNone) {
    struct Case {
        TypeUseIndex use;
        float slope, taken;
        const char* told;
    };
    // 12 in 12 is a ratio of exactly 1 and still allowed; 13 in 12 is about 1.08. NAN fails every
    // comparison, so it is caught only because the check asks whether the slope is not within the
    // limit.
    const Case cases[] = {
        {floorJoist, 0, 0, ""},
        {floorJoist, 4, 0, "Slope must be zero for floors."},
        {roofJoist, 12, 12, ""},
        {roofJoist, 13, 0, "Slope must be between 0 in 12 and 12 in 12."},
        {roofJoist, NAN, 0, "Slope must be between 0 in 12 and 12 in 12."},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.slope);
        // The host gathers its questions over all cases; without this, front() would return the
        // text of an earlier one.
        host.asked.clear();
        // The use comes first, since whether a slope is allowed depends on the design being a
        // floor.
        input.TypeUse(c.use);
        input.Slope(c.slope);
        EXPECT_EQ(input.InputDetail().Slope, c.taken);
        EXPECT_EQ(host.asked.empty() ? "" : host.asked.front().text, c.told);
    }
}

TEST_F(Refusals, NoHangerIsLookedForWithASlopeThatIsNoNumber) {
    input.InputDetail().AppMemUse = "Snow Roof Joist";
    // Written straight into the record, as the setter would have told the user and stored 0
    // instead. Here applyInput() has to throw.
    input.InputDetail().Slope = NAN;
    EXPECT_EQ(platform::errorTextOf([&] { input.applyInput(); }),
              "33801: Slope must be between 0 in 12 and 12 in 12.");
    EXPECT_EQ(HungEnd(input, properties, 2).code(hangerSlope), 0);
}

}  // namespace
}  // namespace selvara
