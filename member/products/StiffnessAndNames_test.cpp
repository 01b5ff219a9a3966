/*
 * Checks what the product data answers about deflection stiffness, shear stiffness, cost and
 * names, on a small set of products that the fixture puts in place before each test. Records are
 * addressed by a number that counts from 1 through the depths of all products: the joist holds 1
 * and 2, the solid beam 3 and the open web 4. The tests share the fixture's properties object, and
 * one of them changes the design method and then loads the products again before it goes on.
 */
#include "ProductsTest.h"

namespace selvara {
namespace {

class StiffnessAndNames : public ProductsTest {
protected:
    StiffnessAndNames() { useProducts(); }
    void useProducts() {
        const PhysicalProductRecord joist{
            .SectionCode = iSection, .FlangeWidth = 2.5f, .FlangeThickness = 1.5f, .MOE = 1.8f};
        // Stiffnesses are entered in millions: EI 250 is read back as 250e6, and K 20.4 as 20.4e6.
        use({
            {{"", "", "", "", "", "%d Vek-I 210"},
             joist,
             {{.Depth = 9.5f, .K = 1000}, {.Depth = 11.875f, .K = 2000, .EI = {250}, .CostValue = 3}}},
            {{"", "", "2.0E", "", "", "%W x %d Kestrum %g"},
             {.SectionCode = solidLVL, .MOE = 2},
             {{.Width = 1.75f, .Depth = 14, .K = 20.4f}}},
            {{"", "", "", "", "", "%nw by %nd"},
             {.SectionCode = openWebSection},
             {{.Width = 1.75f, .Depth = 12}}},
        });
    }
};

TEST_F(StiffnessAndNames, AFloorDeckStiffensJoists) {
    struct Case {
        const char* name;
        int plies;
        float spacing;  // feet
        bool glued;
        int deck;
        double expected;  // millions
    };
    const Case cases[] = {
        {"glued", 1, 1.3333f, true, 4, 329.77},
        {"nailed", 1, 1.3333f, false, 4, 294.32},
        {"no more than 24 in acts", 1, 3, true, 4, 356.11},
        {"no deck", 2, 0, true, 4, 500},
        {"deck of unknown material", 1, 1.3333f, true, 5, 250},
    };
    // Record 2 has an EI of 250 for one ply, so the surplus is the deck's share: 79.77 when glued
    // and 44.32 when nailed. Without spacing there is no deck to add, and two plies give 2 x 250 =
    // 500.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_NEAR(properties.DeflectionEI(2, 11.875f, c.plies, c.spacing, c.glued, c.deck) / 1e6,
                    c.expected, 0.05);
    }
    // Neither the two plies nor the deck change this answer: record 3 gives its MOE of 2 million.
    EXPECT_FLOAT_EQ(properties.DeflectionEI(3, 14, 2, 1, true, 4), 2e6f);  // a beam's modulus

    properties.DesignsMethod(NBC2015);
    useProducts();
    // Of this total, 500 comes from the two plies and 65.88 from the deck.
    EXPECT_NEAR(properties.DeflectionEI(2, 11.875f, 2, 1.3333f, true, 6) / 1e6, 565.88, 0.05);
}

TEST_F(StiffnessAndNames, ShearStiffnessAndCost) {
    EXPECT_FLOAT_EQ(properties.DeflectionK(2, 10.6875f), 1500e6f);  // halfway between two depths
    EXPECT_FLOAT_EQ(properties.DeflectionK(3, 10), 20.4e6f);
    // Between the same two depths this gives less than the linear 1500.
    EXPECT_NEAR(properties.InterpolateCubedDepth(2, 10.6875f, 1000, 2000), 1443, 1);
    // The cost of 3 is spread over the spacing, 3 / 1.5 = 2; a spacing of 0 leaves it undivided.
    EXPECT_EQ(properties.CostFactor(2, 1.5f), 2);
    EXPECT_EQ(properties.CostFactor(2, 0), 3);
}

TEST_F(StiffnessAndNames, NamesFollowTheTemplate) {
    // A width or depth of 0 stands for the record's own size, while a given width replaces it, as
    // 3.5 does below. A depth text is trimmed and takes the place of the number. The %nw form
    // rounds to one decimal, so 1.75 reads 1.8.
    EXPECT_EQ(properties.ProductName(2, 0, 0, ""), "11.875 INCH Vek-I 210");
    EXPECT_EQ(properties.ProductName(2, 0, 14, " 11.875-14 "), "11.875-14 INCH Vek-I 210");
    EXPECT_EQ(properties.ProductName(3, 3.5f, 0, ""), "3.5 x 14 INCH Kestrum 2.0E");
    EXPECT_EQ(properties.ProductName(4, 0, 0, ""), "1.8 by 12");
    EXPECT_EQ(properties.Grade(3), "2.0E");
    EXPECT_EQ(properties.Grade(0), "");
}

}  // namespace
}  // namespace selvara
