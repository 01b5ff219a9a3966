/*
 * Checks the shear, hole, bearing and point load answers of `properties` against small product
 * tables with hand-worked results. The fixture loads two joist depths and one beam through use(),
 * and a test that needs other records calls use() again, which also renumbers the products.
 * Queries name a product by its number, counted from 1 through the groups in the order listed.
 * Bearing lengths travel through an array that the caller passes in: a call reads what is there
 * and may raise it, so a test starts with an empty array unless it is about that carry-over.
 */
#include "ProductsTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;

// The flanges of 1.5 in leave a web of 11.875 - 2 x 1.5 = 8.875 in, which decides when a hole is
// too high. LongHoleShear is the start value of the long hole rule, 500 - 11.6 x length.
const PhysicalProductRecord joist{
    .SectionCode = iSection, .FlangeThickness = 1.5f, .LongHoleMaxLength = 18, .LongHoleShear = 500};
// The four reactions and the four lengths share one order: short bearing, long bearing, then short
// and long again with web stiffeners. At an end, 1.75 in carry 1000, or 1200 with stiffeners.
constexpr ProductRecord elevenInches{.Depth = 11.875f,
                                     .ExtReaction = {1000, 1400, 1200, 1700},
                                     .IntReaction = {1900, 2500, 2300, 3000},
                                     .ExtBearing = {1.75f, 4, 1.75f, 4},
                                     .IntBearing = {3.5f, 5.25f, 3.5f, 5.25f},
                                     .Shear = 1420,
                                     .MomentReinforcement = 700,
                                     .ShearReinforcement = 450,
                                     .ReactionReinforcement = 700};
const PhysicalProductRecord beam{.SectionCode = solidSection, .Fcp = 750, .Fv = 265};

class Capacities : public ProductsTest {
protected:
    Capacities() {
        use({{{}, joist, {elevenInches, {.Depth = 14, .Shear = 1710}}},
             {{"GLB"}, beam, {{.Width = 5.125f, .Depth = 24, .ExtBearing = {1.5f}, .IntBearing = {3}}}}});
    }
    // The two joist depths are products 1 and 2, so the beam is 3. A test that calls use() with a
    // single joist depth has its beam at 2.
    const std::int32_t beamIndex = 3;
};

TEST_F(Capacities, ShearOfJoistsAndBeams) {
    EXPECT_FLOAT_EQ(properties.AllowableShear(2, 0, 12.9375f, 1, 0, 0), 1565);  // halfway between two records
    // Each reinforcement adds 450 before the load duration applies: 1.15 x (1420 + 900) = 2668.
    EXPECT_FLOAT_EQ(properties.AllowableShear(1, 0, 11.875f, 1.15f, 2, 0), 1.15f * (1420 + 2 * 450));
    // Two thirds of Fv times the cross section: 2 x 265 / 3 x 5.125 x 24 = 21730.
    const double beamShear = 2 * 265 / 3.0 * 5.125 * 24;
    EXPECT_NEAR(properties.AllowableShear(beamIndex, 5.125f, 24, 1, 0, 480), beamShear, 1);

    // Both groups have the same empty names but records of their own for the flanges. The depth in
    // between must still find its neighbour across the two groups, or there would be nothing to
    // interpolate with.
    use({{{}, joist, {elevenInches}}, {{}, joist, {{.Depth = 14, .Shear = 1710}}}});
    EXPECT_FLOAT_EQ(properties.AllowableShear(2, 0, 12.9375f, 1, 0, 0), 1565) << "with flanges of its own";
}

TEST_F(Capacities, LimitStatesReduceSolidSectionsOnly) {
    properties.DesignsMethod(NBC2015);
    use({{{}, joist, {elevenInches}},
         {{"GLB"}, beam, {{.Width = 5.125f, .Depth = 24, .ExtBearing = {1.5f}}}}});
    // The answers of a joist don't depend on what was asked before it, nor the other way round.
    for (int i = 0; i < 2; ++i) {
        // The joist keeps its full 1420 here, while the beam below is reduced by 0.9. The second
        // pass asks the joist again after the beam.
        EXPECT_FLOAT_EQ(properties.AllowableShear(1, 0, 11.875f, 1, 0, 0), 1420);
        // Beside a long hole: (500 - 11.6 x 17) x 2.37 x 0.74 x 0.9 = 478, and the share of the web is less.
        EXPECT_NEAR(properties.AllowableHoleShear(1, 11.875f, 1, {2, 3, 17}), 312.1, 0.1);
        // At a length of 480 in the beam has 5.125 x 24 x 480 in3, about 0.97 m3, so only the
        // factor 0.9 applies. The 1200 in of the next check make about 2.42 m3, which is past the
        // limit.
        EXPECT_NEAR(properties.AllowableShear(2, 5.125f, 24, 1, 0, 480), 0.9 * 2 * 265 / 3 * 5.125 * 24, 1);
        // Beams of 2 m3 and more lose strength with their volume.
        EXPECT_NEAR(properties.AllowableShear(2, 5.125f, 24, 1, 0, 1200), 15319, 2);
        // Declared inside the loop, so that the second pass starts from zero. Lengths left over
        // from the first pass would hide the 2.93 expected below.
        BearingLengths bearing{};
        EXPECT_NEAR(properties.AllowableReaction(2, {}, 5.125f, 24, 9000, 1, 0, bearing, 0), 9000.01, 0.01);
        EXPECT_FLOAT_EQ(bearing[0], 2.93f);  // 9000 / (0.8 x 750 x 5.125)
        // Uses the array of the call before on purpose: the 2.93 in it has to rise to 3.9.
        properties.AllowableReaction(2, {}, 5.125f, 24, 9000, 1, 6000, bearing, 0);
        EXPECT_FLOAT_EQ(bearing[0], 3.9f);  // the loads near the support need more
    }
    EXPECT_EQ(properties.PointLoadWS(2, 24), 1000);  // not tabulated
}

TEST_F(Capacities, ShearBesideHoles) {
    struct Case {
        const char* name;
        HoleShape hole;
        float loadDuration;
        double expected;
    };
    // A hole is given as shape, height and length. The round one leaves 1420 x (11.875 - 4) /
    // 11.875 = 941.7. At 17 in the long hole rule gives 500 - 11.6 x 17 = 302.8, which governs
    // because it is below the 312.1 of the web. The limit of 1.5 depths is 17.81 in, so 17.9 fails
    // although LongHoleMaxLength is 18. An expected 1 stands for no usable shear.
    const Case cases[] = {
        {"round", {0, 4, 0}, 1, 941.7},
        {"square", {1, 4, 4}, 1, 706.1},
        {"higher than long", {2, 7, 5}, 1, 341.3},
        {"higher than the web", {0, 9, 0}, 1, 1},
        // The hole leaves as much as one of 8.875 in: 1420 x (11.875 - 9.265) / 11.875.
        {"longer than the web is deep", {2, 3, 10}, 1, 312.1},
        {"the same under snow", {2, 3, 10}, 1.15, 358.9},
        {"long", {2, 3, 17}, 1, 302.8},
        {"longer than 1.5 depths", {2, 3, 17.9f}, 1, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_NEAR(properties.AllowableHoleShear(1, 11.875f, c.loadDuration, c.hole), c.expected, 0.1);
    }
    // A depth of 0 gives a plain 0, unlike the 1 of a hole that doesn't fit.
    EXPECT_EQ(properties.AllowableHoleShear(1, 0, 1, {}), 0);
}

TEST_F(Capacities, TooLittleShearBesideAHoleCountsAsNone) {
    use({{{}, joist, {{.Depth = 11.875f, .Shear = 600}}}});
    // 600 x (11.875 - 7.8) / 11.875 = 205.9 still counts, and the 195.8 of the next hole doesn't.
    // The limit moves with the load duration: 200 x 0.9 = 180, so 185.3 passes under dead load.
    EXPECT_NEAR(properties.AllowableHoleShear(1, 11.875f, 1, {0, 7.8f, 0}), 205.9, 0.1);
    EXPECT_EQ(properties.AllowableHoleShear(1, 11.875f, 1, {0, 8, 0}), 1);                   // 195.8
    EXPECT_NEAR(properties.AllowableHoleShear(1, 11.875f, 0.9f, {0, 7.8f, 0}), 185.3, 0.1);  // dead load: 180
}

TEST_F(Capacities, BearingLengthsOfJoists) {
    struct Case {
        const char* name;
        double reaction;
        SupportCase support;
        int reinforcement;
        BearingLengths before;
        double carried;
        BearingLengths needed;
    };
    constexpr float none = noLengthApplies, endless = noLengthSuffices;
    // The first length is the one without web stiffeners, the second the one with them. For 1200
    // the first is 1.75 + 2.25 x (1200 - 1000) / (1400 - 1000) = 2.875, expected as 2.87, while
    // 1.75 in are enough with stiffeners. 1475 is beyond 1400, so only the second remains: 1.75 +
    // 2.25 x 275 / 500 = 2.9875, expected as 2.98. One reinforcement adds 700 to each reaction, so
    // 1720 needs 1.75 + 2.25 x 20 / 400 = 1.86.
    const Case cases[] = {
        // clang-format off
        {"short bearing",               900,  {},                         0, {},        1000,    {1.75f, 0}     },
        {"longer bearing",              1200, {},                         0, {},        1200.01, {2.87f, 1.75f} },
        {"web stiffeners",              1475, {},                         0, {},        1475.01, {none, 2.98f}  },
        {"too much",                    1720, {},                         0, {},        1700,    {none, endless}},
        {"uplift",                      -900, {},                         0, {},        1000,    {1.75f, 0}     },
        {"inside",                      1900, {.ExteriorSupport = false}, 0, {},        1900,    {3.5f, 0}      },
        {"end that an overhang loads",  1900, {.ConsideredAsOH = true},   0, {},        1900,    {3.5f, 0}      },
        {"vented: no stiffeners",       2650, {true, false, false},       0, {},        2650.01, {none, 4.69f}  },
        {"reinforced",                  1720, {},                         1, {},        1720.01, {1.86f, 1.75f} },
        {"lengths never fall",          900,  {},                         0, {3, 2},    1000,    {3, 2}         },
        {"no length applies, for good", 900,  {},                         0, {none, 2}, 1000,    {none, 2}      },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // A copy, because the call writes its results into the array that it reads the earlier
        // lengths from.
        BearingLengths bearing = c.before;
        EXPECT_NEAR(properties.AllowableReaction(1, c.support, 0, 11.875f, c.reaction, 1, 0, bearing,
                                                 c.reinforcement),
                    c.carried, 0.01);
        EXPECT_FLOAT_EQ(bearing[0], c.needed[0]);
        EXPECT_FLOAT_EQ(bearing[1], c.needed[1]);
    }
}

TEST_F(Capacities, ReactionsThatAreNotPublishedCarryNothing) {
    struct Case {
        const char* name;
        std::array<std::int32_t, 4> published;
        double reaction, carried;
        bool isEnough;
    };
    // A published 0 means that there is no such value, and nothing is interpolated towards it.
    // With {1000, 0, 1200, 0} a reaction of 1150 fits under 1200, but 1250 does not and gets 1200
    // as the most that is carried.
    const Case cases[] = {
        {"the short bearing alone", {1000, 0, 0, 0}, 1050, 1000, false},
        {"no web stiffeners", {1000, 1400, 0, 0}, 1450, 1400, false},
        {"no long bearing", {1000, 0, 1200, 0}, 1250, 1200, false},
        {"no long bearing, but stiffeners", {1000, 0, 1200, 0}, 1150, 1200, true},
        {"never without stiffeners", {0, 0, 1200, 0}, 900, 1200, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ProductRecord size = elevenInches;
        size.ExtReaction = c.published;
        use({{{}, joist, {size}}});
        BearingLengths bearing{};
        EXPECT_NEAR(properties.AllowableReaction(1, {}, 0, 11.875f, c.reaction, 1, 0, bearing, 0), c.carried,
                    0.01);
        // A second length below noLengthSuffices means that some support carries the reaction.
        // When none does, the first length must be noLengthApplies as well.
        EXPECT_EQ(bearing[1] < noLengthSuffices, c.isEnough);
        EXPECT_TRUE(c.isEnough || bearing[0] == noLengthApplies);
    }
}

TEST_F(Capacities, BearingPropertiesNameTheStiffenedOnesSecond) {
    // The points alternate between plain and stiffened, short lengths first, whereas the record
    // lists both plain values before the stiffened ones. Point 5 is past the last and gives zeros.
    const float reactions[] = {1000, 1200, 1400, 1700, 0}, lengths[] = {1.75f, 1.75f, 4, 4, 0};
    for (int point = 1; point <= 5; ++point) {
        const BearingPoint found = properties.BearingPropertiesI(point, 1, {}, 11.875f);
        EXPECT_EQ(found.Reaction, reactions[point - 1]);
        EXPECT_EQ(found.Length, lengths[point - 1]);
    }
}

TEST_F(Capacities, PointLoadsAndUnknownProducts) {
    EXPECT_EQ(properties.PointLoadWS(1, 11.875f), 1400);
    EXPECT_EQ(properties.PointLoadWS(2, 14), 1000);  // not tabulated
    // An unknown product has a repetitive factor of 0, but asking for its shear throws errIndex.
    EXPECT_EQ(properties.RepetitiveFactor(99), 0);
    EXPECT_EQ(errorOf([&] { properties.AllowableShear(99, 0, 0, 1, 0, 0); }), platform::errIndex);
    EXPECT_TRUE(properties.AllowReinforcedOH(1));
    // Product 2 lists only a depth and a shear, and so has no reinforcement values.
    EXPECT_FALSE(properties.AllowReinforcedOH(2));
}

}  // namespace
}  // namespace selvara
