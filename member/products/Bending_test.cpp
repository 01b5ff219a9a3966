/*
 * Compares allowable moments with values worked out by hand, for solid sections under allowable
 * stress and limit states design and for I-joists. A test loads a small product table with use and
 * then asks the properties for a moment by product number. The cases are picked so that the
 * branches of the capacity calculation are reached: braced, buckling, too slender, bottom edge,
 * size and volume.
 */
#include "ProductsTest.h"

namespace selvara {
namespace {

class Bending : public ProductsTest {
protected:
    // Replaces the table by a single product, so its number is always 1. The series counts: SS is
    // what makes a solid section sawn lumber. The answer is in foot-pounds, for one ply.
    float moment(const PhysicalProductRecord& physical, const char* series, float width, float depth,
                 const BendingCase& bending, int plies = 1) {
        use({{{series, "", "", "", "", ""}, physical, {{.Width = width, .Depth = depth}}}});
        return properties.AllowableMoment(1, width, depth, bending, 0, plies);
    }
};

// The two moduli differ so that a mix-up shows: allowable stress design buckles by StabilityMOE,
// limit states by MOE.
const PhysicalProductRecord veneer{
    .SectionCode = solidLVL, .Fb = 2900, .FbBottom = 2900, .MOE = 2.0f, .StabilityMOE = 1.9f};
const PhysicalProductRecord sawn{
    .SectionCode = solidSection, .Fb = 900, .FbBottom = 900, .MOE = 1.6f, .StabilityMOE = 1.6f};
const PhysicalProductRecord glulam{
    .SectionCode = solidSection, .Fb = 2400, .FbBottom = 1850, .MOE = 1.8f, .StabilityMOE = 1.6f};
// Differs from the other glulam by its section code only, which halves the exponent of the volume
// factor.
const PhysicalProductRecord southernGlulam{
    .SectionCode = solidSouthernPine, .Fb = 2400, .FbBottom = 1850, .MOE = 1.8f, .StabilityMOE = 1.6f};

TEST_F(Bending, SolidSectionsFollowTheWoodCode) {
    struct Case {
        const char* name;
        PhysicalProductRecord physical;
        const char* series;
        float width, depth;
        BendingCase bending;
        // Plies widen the beam against buckling, yet the moment stays that of one ply.
        int plies;
        double expected;  // ft-lb
    };
    // Unbraced veneer: 144 / 11.875 = 12.1 gives an effective length of 1.63 x 144 + 3 x 11.875 =
    // 270 in and a slenderness of 32.4, so 0.369 of the strength is left. Two plies halve the
    // slenderness to 16.2 and leave 0.927. The glulam has (12 / 24 x 252 / 480) to the power 0.1 =
    // 0.875, and 0.935 for southern pine with 0.05.
    const Case cases[] = {
        {"veneer, braced", veneer, "K", 1.75f, 11.875f, {.MemberLength = 144}, 1, 9944},
        {"veneer, not braced",
         veneer,
         "K",
         1.75f,
         11.875f,
         {.MemberLength = 144, .UnbracedLength = 144},
         1,
         3676},
        {"two plies brace each other",
         veneer,
         "K",
         1.75f,
         11.875f,
         {.MemberLength = 144, .UnbracedLength = 144},
         2,
         9234},
        {"too slender: 0.5 % is left",
         veneer,
         "K",
         1.75f,
         16,
         {.MemberLength = 480, .UnbracedLength = 480},
         1,
         90.22},
        {"bottom edge near supports only",
         veneer,
         "K",
         1.75f,
         11.875f,
         {.CheckBottom = true, .MemberLength = 144, .UnbracedLength = 144},
         1,
         9082},
        {"bottom edge with uplift",
         veneer,
         "K",
         1.75f,
         11.875f,
         {.CheckBottom = true, .MemberLength = 144, .UnbracedLength = 144, .AllowNegLoading = true},
         1,
         3676},
        {"sawn lumber under snow",
         sawn,
         "SS",
         1.5f,
         9.25f,
         {.LoadDuration = 1.15f, .MemberLength = 144},
         1,
         2028},
        {"glued-laminated, by volume", glulam, "GLB", 5.125f, 24, {.MemberLength = 480}, 1, 86081},
        {"its bottom edge",
         glulam,
         "GLB",
         5.125f,
         24,
         {.CheckBottom = true, .MemberLength = 480},
         1,
         86081 * 1850 / 2400.0},
        {"of southern pine", southernGlulam, "GLB", 5.125f, 24, {.MemberLength = 480}, 1, 92035},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_NEAR(moment(c.physical, c.series, c.width, c.depth, c.bending, c.plies), c.expected,
                    c.expected * 0.001);
    }
}

// 1.75 x 7.25 in, free over 20 ft, buckles at 0.609 x 1,900,000 / 1045.4 = 1107 psi: 1414 ft-lb on 15.33 in3.
// Against 2900 psi by 1.071 for size, and by 1.04 more in a row of joists, 0.3472 and 0.3343 are left.
TEST_F(Bending, NoFactorLiftsShallowVeneerAboveItsBucklingMoment) {
    BendingCase free{.MemberLength = 240, .UnbracedLength = 240};
    EXPECT_NEAR(moment(veneer, "K", 1.75f, 7.25f, free), 2900 * 1.071 * 0.3472 * 15.33 / 12, 2);
    // The factor raises only the stress that buckling is measured against; it does not multiply
    // the answer. So the moment falls from 1378 to 1326 ft-lb, and 1326 x 1.04 = 1379 stays below
    // 1414.
    free.RepetitiveFactor = 1.04f;
    EXPECT_NEAR(moment(veneer, "K", 1.75f, 7.25f, free), 2900 * 1.071 * 0.3343 * 15.33 / 12, 2);
}

TEST_F(Bending, LimitStatesHaveTheirOwnStabilityAndResistanceFactor) {
    properties.DesignsMethod(NBC2015);
    PhysicalProductRecord canadianVeneer = veneer, canadianGlulam = glulam;
    canadianVeneer.Fb = 4632;
    canadianGlulam.Fb = 3833;
    struct Case {
        float unbraced;
        double expected;
    };
    // One length for each branch: slenderness 2.7 keeps the full moment, 18.9 lies below the
    // elastic limit of 20.4, 32.7 above it, and 54.6 is beyond 50, where 0.5 % is left.
    for (const Case& c : {Case{0, 14309}, {48, 10836}, {144, 3741}, {400, 71.44}}) {
        SCOPED_TRACE(c.unbraced);
        EXPECT_NEAR(moment(canadianVeneer, "K", 1.75f, 11.875f, {.UnbracedLength = c.unbraced}), c.expected,
                    c.expected * 0.001);
    }
    // The volume factor here goes by width and length, not depth: 1.03 x 1.587 to the power -0.18
    // = 0.948, with the area in square metres.
    EXPECT_NEAR(moment(canadianGlulam, "GLB", 5.125f, 24, {.MemberLength = 480}), 134058, 134);
}

TEST_F(Bending, SawnLumberLosesStrengthWithDepth) {
    struct Case {
        float width, depth;
        double factor;
    };
    // Depths sit on the upper bounds of the table steps, which belong to their step; 13.25 lies
    // beyond the last one.
    for (const Case& c : {Case{1.5f, 3.5f, 1.5},
                          {1.5f, 5.5f, 1.3},
                          {1.5f, 7.25f, 1.2},
                          {3.5f, 7.25f, 1.3},
                          {1.5f, 9.25f, 1.1},
                          {3.5f, 9.25f, 1.2},
                          {3.5f, 11.25f, 1.1},
                          {1.5f, 13.25f, 0.9},
                          {3.5f, 13.25f, 1}}) {
        SCOPED_TRACE(c.depth);
        const double expected = 900 * c.width * c.depth * c.depth / 6 / 12 * c.factor;
        // The wider tolerance leaves room for the stability factor, which stays a little under 1
        // even for a braced beam.
        EXPECT_NEAR(moment(sawn, "SS", c.width, c.depth, {}), expected, expected * 0.002);
    }
}

TEST_F(Bending, JoistsAreTabulatedAndTheirFlangesBuckle) {
    use({{{},
          {.SectionCode = iSection, .FlangeWidth = 2.5f, .Fc = 1800, .Ft = 1600, .MOE = 1.8f},
          {{.Depth = 11.875f, .Moment = 3500, .MomentReinforcement = 700}, {.Depth = 14, .Moment = 4200}}}});
    const auto moment = [&](float depth, const BendingCase& bending, int reinforcement = 0) {
        // A depth above 12 asks for the second record, so 13 in is interpolated between the two:
        // 3500 + 1.125 / 2.125 x 700 = 3870.6.
        return properties.AllowableMoment(1 + (depth > 12), 0, depth, bending, reinforcement, 1);
    };
    const BendingCase braced{.MemberLength = 240, .UnbracedLength = 48};
    BendingCase snow = braced;
    snow.LoadDuration = 1.15f;
    // Slenderness 48 / 2.5 = 19.2 leaves 0.804 of the compression strength; times 1800 / 1600 that
    // is 0.9045 of 3500.
    EXPECT_NEAR(moment(11.875f, braced), 3166, 3);
    // Snow adds about 8 % instead of 15, because the higher stress brings the flange nearer to
    // buckling.
    EXPECT_NEAR(moment(11.875f, snow), 3416, 3);
    EXPECT_NEAR(moment(13, {}), 3870.6, 0.1);
    // Only part of the span counts: 240 x 0.25 x 0.7 = 42 in. The overhang below counts in full,
    // 60 x 1.2 = 72 in.
    EXPECT_NEAR(moment(11.875f, {.CheckBottom = true, .MemberLength = 240, .UnbracedLength = 240}), 3442, 3);
    EXPECT_NEAR(
        moment(11.875f, {.CheckBottom = true, .MemberLength = 60, .Overhang = true, .UnbracedLength = 60}),
        1826, 2);
    // Load duration multiplies the reinforcement as well as the tabulated moment.
    EXPECT_NEAR(moment(11.875f, {.LoadDuration = 1.15f}, 2), 1.15 * (3500 + 2 * 700), 0.1);
}

}  // namespace
}  // namespace selvara
