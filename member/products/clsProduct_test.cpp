/*
 * Drives a clsProduct through choosing an item, stepping to further sizes, reading capacities and
 * filling hangers, and compares each result with numbers that can be worked by hand. Most tests
 * share the fixture's one candidate, so a setting made early in a test still holds further down.
 * Profile, sizes and plies are mostly set first, then a category and item are chosen, and names or
 * capacities are read last.
 */
#include "clsProduct.h"

#include "ProductsTest.h"
#include "member/hangers/CHangerVAZ.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class Candidate : public CatalogueTest {
protected:
    clsProduct candidate{properties};

    void choose(const char* category, const char* item) {
        candidate.Category(category);
        candidate.Item(item);
    }
};

TEST_F(Candidate, StepsToTheLargestSizeAndStaysThere) {
    choose("Vek-I", "210");
    EXPECT_EQ(candidate.Depth(1), 9.5f);
    // Both ends follow each step because no depth was fixed; at 11.875 the rating is 1187.5.
    for (const float depth : {11.875f, 14.0f, 16.0f}) {
        EXPECT_TRUE(candidate.TryNextCategory());
        EXPECT_EQ(candidate.Depth(1), depth);
        EXPECT_EQ(candidate.Depth(2), depth);
        EXPECT_EQ(candidate.OtimizedRating(), 100 * depth);
    }
    // A failed step must leave the last size in place, so the checks below still find 16 at both
    // ends.
    EXPECT_FALSE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.Depth(1), 16);
    EXPECT_EQ(candidate.Depth(2), 16);
    EXPECT_EQ(candidate.ProductName(), "16 INCH Vek-I 210");
}

TEST_F(Candidate, KeepsToFixedSizes) {
    candidate.Width(3.5f);
    candidate.Depth(2, 11.25f);  // a parallel member has one depth
    candidate.Multiple(2);
    candidate.Tributary(2);
    choose("ZQ..", "Kestrum");
    EXPECT_EQ(candidate.Depth(1), 11.25f);
    EXPECT_EQ(candidate.ProductName(), "3.5 x 11.25 INCH Kestrum");
    EXPECT_FLOAT_EQ(candidate.DepthWithRatio(), 11.25f / 3.5f / 2);
    // 100 x 2 plies x 3.5 x 11.25 is 7875, which the tributary of 2 halves to 3937.5.
    EXPECT_DOUBLE_EQ(candidate.OtimizedRating(), 100 * 2 * 3.5 * 11.25 / 2);
    // Width and depth are both fixed, so there is no other size to step to.
    EXPECT_FALSE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.Depth(1), 11.25f);
}

TEST_F(Candidate, HasADepthAtEachEndOfATaperedMember) {
    candidate.Profile(taperedProfile);
    candidate.Depth(1, 14);
    candidate.Depth(2, 11.875f);
    choose("Vek-I", "210");
    EXPECT_EQ(candidate.ProductName(), "14-11.875 INCH Vek-I 210");
    EXPECT_EQ(candidate.DepthAtX(), 11.875f);
    EXPECT_DOUBLE_EQ(candidate.AllowableShear(1), 1425);  // 120 x 11.875, not that of the deeper end
    // The middle is (14 + 11.875) / 2 = 12.9375 deep, which gives about 3493.
    EXPECT_NEAR(candidate.AllowableMoment({}), 0.9 * 300 * 12.9375, 1);  // in its middle
    EXPECT_EQ(candidate.Hanger(2)->jHeight(0), 11.875);

    // An empty item leaves the item open. The depths are still fixed, so the next step changes the
    // item to 240 and not the size.
    candidate.Item("");
    EXPECT_TRUE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.ProductName(), "14-11.875 INCH Vek-I 240");
    EXPECT_NEAR(candidate.AllowableMoment({}), 0.9 * 400 * 12.9375, 1);  // that of the new item

    choose("Vek-I", "210");
    candidate.Profile(pitchedProfile);
    candidate.Depth(1, 9.5f);
    candidate.Depth(2, 14);
    candidate.Depth(3, 16);
    // The profile and depths changed after the choice, so the search is started again here. Depth
    // 3 is the middle of the pitched member, and the 14 given for end 2 does not show in the name.
    candidate.TryFirstCategory();
    EXPECT_EQ(candidate.ProductName(), "9.5-16-9.5 INCH Vek-I 210");  // its ends are alike
}

TEST_F(Candidate, IsTheSameJoistWhicheverWayItRises) {
    candidate.Profile(taperedProfile);
    for (const auto& [left, right] : {std::pair{9.5f, 16.0f}, {16.0f, 9.5f}}) {
        SCOPED_TRACE(left);
        candidate.Depth(1, left);
        candidate.Depth(2, right);
        // The first pass ends with Continuous(true), which would otherwise carry over into the
        // second.
        candidate.Continuous(false);
        choose("Vek-I", "210");
        EXPECT_NEAR(candidate.AllowableMoment({}), 0.9 * 300 * 12.75, 1);  // in its middle
        // The middle is 12.75 deep, between the listed 11.875 and 14. The stiffness runs in a
        // straight line between the values of those two: 0.875 / 2.125 of the way gives about
        // 294.6e6. Squaring 12.75 itself would give 292.6e6, well outside the tolerance.
        EXPECT_NEAR(candidate.MOEI(),
                    0.9e6 * 2 * (11.875 * 11.875 + 0.875 / 2.125 * (14 * 14 - 11.875 * 11.875)), 1e3);
        EXPECT_NEAR(candidate.MORK(), 0.9e6 * 0.5 * 12.75, 1);
        EXPECT_DOUBLE_EQ(candidate.AllowableShear(1), 1140);  // 120 x 9.5, at the shallow end
        EXPECT_EQ(candidate.WebDepth(), 6.5f);                // a hole may stand there
        candidate.Continuous(true);  // over an inner support it may be where it is 9.5 in deep
        choose("Vek-I", "210");
        EXPECT_NEAR(candidate.AllowableMoment({}), 0.9 * 300 * 9.5, 1);
    }
}

TEST_F(Candidate, KeepsItsSlopeWhileTheDepthIsOpen) {
    candidate.Profile(taperedProfile);
    // A depth of 0 at end 1 leaves the size open, and the 4 at end 2 is then a rise above it: 9.5
    // + 4 = 13.5, then 11.875 + 4 = 15.875.
    candidate.Depth(1, 0);
    candidate.Depth(2, 4);
    choose("Vek-I", "210");
    EXPECT_EQ(candidate.ProductName(), "9.5-13.5 INCH Vek-I 210");
    EXPECT_TRUE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.ProductName(), "11.875-15.875 INCH Vek-I 210");
    EXPECT_EQ(candidate.offer(), clsProduct::Offer::asAsked);
    // The step to 14 still succeeds although 14 + 4 = 18 is not to be had; only offer() tells the
    // caller so.
    EXPECT_TRUE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.offer(), clsProduct::Offer::otherDepth);  // none is 18 in deep

    candidate.Profile(pitchedProfile);
    candidate.Depth(1, 0);
    candidate.Depth(3, 2);
    choose("Vek-I", "210");
    EXPECT_TRUE(candidate.TryNextCategory());
    EXPECT_EQ(candidate.ProductName(), "11.875-13.875-11.875 INCH Vek-I 210");
}

TEST_F(Candidate, SelectionFollowsTheProductUntilItIsFrozen) {
    choose("Vek-I", "240");
    EXPECT_EQ(candidate.Product(), "240");
    // While this is set, the choice below has no effect and the item stays 240.
    candidate.ReadOnly(true);
    choose("ZQ..", "Kestrum");
    EXPECT_EQ(candidate.Item(), "240");
    candidate.ReadOnly(false);
    candidate.Product("210");  // of the series that was found
    EXPECT_EQ(candidate.Series(), "Vek-I");
    EXPECT_EQ(candidate.Item(), "210");
}

TEST_F(Candidate, PliesCarryTogether) {
    candidate.Multiple(2);
    choose("ZQ..", "Kestrum");
    // The required lengths only grow during a call, so they have to start from zero.
    BearingLengths bearing{};
    EXPECT_NEAR(candidate.AllowableReaction({}, 6000, 1, 0, bearing), 6000.02, 0.005);
    // Two plies of 1.75 bear on 3.5 in; the quotient 2.2857 comes back as 2.29.
    EXPECT_FLOAT_EQ(bearing[0], 2.29f);  // 6000 / 750 / 3.5
    // Two thirds of 285 is 190; over 1.75 x 9.25 that is about 3075.6 for a ply and 6151 for both.
    EXPECT_NEAR(candidate.AllowableShear(1), 2 * 2 * 285 / 3.0 * 1.75 * 9.25, 0.1);
    EXPECT_NEAR(candidate.Weight(), 36 / 144.0 * 3.5 * 9.25, 0.001);
    EXPECT_NEAR(candidate.MOEI(), 2e6 * 3.5 * 9.25 * 9.25 * 9.25 / 12, 100);
    EXPECT_NEAR(candidate.MORK(), 2e6 * 1.75 * 9.25, 1);
    EXPECT_EQ(candidate.FlangeWidth(), 1.75);
    EXPECT_FALSE(candidate.AllowReinforcedOH());
}

TEST_F(Candidate, RepetitiveMembersHelpEachOtherUpTo24InchesApart) {
    candidate.Repetitive(true);
    choose("Vek-I", "210");
    // Spacing is in feet, so 2.0 is the 24 inches that still count: 2850 x 1.04 = 2964.
    for (const auto& [spacing, factor] : {std::pair{2.0f, 1.04}, {2.5f, 1.0}}) {
        candidate.Tributary(spacing);
        EXPECT_NEAR(candidate.AllowableMoment({}), 2850 * factor, 1);
    }
    // The last spacing, 2.5, still holds, so no 1.04 enters these sums. One unit adds 700, but
    // five add no more than two would.
    candidate.ReinforcedOH(1);
    EXPECT_NEAR(candidate.AllowableMoment({}, true), 2850 + 700, 1);
    candidate.ReinforcedOH(5);
    EXPECT_NEAR(candidate.AllowableMoment({}, true), 2850 + 2 * 700, 1);
}

TEST_F(Candidate, TellsItsHangersWhatTheyHold) {
    struct Case {
        const char *category, *item;
        int plies;
        std::int32_t type;
        double width;
    };
    const auto request = std::make_shared<CHangerVAZ>();
    for (const Case& c : {Case{"Vek-I", "240", 1, 39, 2.5}, {"ZQ..", "Kestrum", 3, 13, 1.75}}) {
        candidate.Multiple(c.plies);
        choose(c.category, c.item);
        // The same request is filled anew on each pass, and the product keeps it: Hanger(1) below
        // returns that very object. Its width is that of one ply, with the plies told apart.
        candidate.Hanger(1, request);
        EXPECT_EQ(request->jType(0), c.type);
        EXPECT_EQ(request->jWidth(0), c.width);
        EXPECT_EQ(request->jPly(0), c.plies);
    }
    EXPECT_EQ(candidate.Hanger(1), request);
    EXPECT_EQ(platform::errorOf([&] { candidate.Hanger(3); }), platform::errIndex);

    use({{{"SS", "No.2", "", "SS..", "No.2", "Oak"},
          {.CodeFamily = "ICBO", .WebMaterial = "OAK"},
          {{.Depth = 8}}}});
    clsProduct unlisted(properties);
    unlisted.Category("SS..");
    unlisted.Item("No.2");
    unlisted.Hanger(1, request);
    // The request still held 13 from the loop, so 0 shows that the type was written again.
    EXPECT_EQ(request->jType(0), 0);
}

TEST_F(Candidate, WithoutAProductThereIsNoDesign) {
    // Before a choice, these reads give empty or zero values and raise no error.
    EXPECT_TRUE(candidate.DesignOrAnalysisDidNotRun());
    EXPECT_FALSE(candidate.ICrossSection());
    EXPECT_EQ(candidate.WebMaterial(), "");
    EXPECT_EQ(candidate.Weight(), 0);
    choose("Vek-I", "210");
    EXPECT_FALSE(candidate.DesignOrAnalysisDidNotRun());
    EXPECT_EQ(candidate.WebDepth(), 6.5f);
    EXPECT_EQ(candidate.WebMaterial(), "OSB");
    EXPECT_EQ(candidate.PointLoadWS(), 1300);
    EXPECT_EQ(candidate.BearingProperties(4, {}).Reaction, 1560);
}

TEST_F(ProductsTest, ATaperedJoistBearsWhatItsShallowEndDoes) {
    properties.DesignsMethod(IBC2021);
    // A new product and zeroed bearing lengths for each call keep one result from influencing the
    // next.
    const auto allowedReaction = [&](float left, float right) {
        clsProduct candidate(properties);
        candidate.Profile(taperedProfile);
        candidate.Depth(1, left);
        candidate.Depth(2, right);
        candidate.Category("Vek-I");
        candidate.Item("210");
        BearingLengths bearing{};
        return candidate.AllowableReaction({}, 5000, 1, 0, bearing);
    };
    const double shallow = allowedReaction(9.5f, 9.5f);
    // Unless depth matters to the reaction, the equalities below would prove nothing.
    ASSERT_LT(shallow, allowedReaction(14, 14));
    EXPECT_EQ(allowedReaction(9.5f, 14), shallow);
    EXPECT_EQ(allowedReaction(14, 9.5f), shallow);
}

}  // namespace
}  // namespace selvara
