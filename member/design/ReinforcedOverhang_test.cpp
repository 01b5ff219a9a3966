/*
 * Loads the tip of a 2 ft overhang beside a 16 ft span until the joist fails, and checks when
 * reinforcement is offered and what it changes. A first run fails and looks for the sides that
 * would help, TryReinforcedOH tells whether they may be used, and ReinforcedOH(-1) with a second
 * run applies them. What was found outlasts a run, so a changed case starts with ReinforcedOH(-2).
 */
#include "DesignTest.h"

namespace selvara {
namespace {

class ReinforcedOverhang : public DesignTest {
protected:
    ReinforcedOverhang() { build(true); }

    // The member is 18 ft long either way, which puts the right tip at 18.
    void build(bool left) {
        geometry = clsGeometry(services.texts);
        geometry.Span(1, 16);
        left ? geometry.OHLeft(2) : geometry.OHRight(2);
        loading = clsLoading();
        addPointLoad(1500, left ? 0 : 18);  // at the tip
        design.ReinforcedOH(-2);
    }
};

// 1500 lb and 2 ft of 66.7 lb/ft are 1633 lb on a joist that carries 1500 lb, and 600 lb more when
// reinforced.
TEST_F(ReinforcedOverhang, SavesAJoistThatFailsInShear) {
    for (const std::string end : {"left", "right"}) {
        SCOPED_TRACE(end);
        build(end == "left");
        run();
        EXPECT_FALSE(design.OK());
        EXPECT_NEAR(std::abs(design.ControlShear()), 1633.3, 1.6);
        EXPECT_EQ(design.DesignShear().Value, 1500);
        // About the far support, 1500 lb at 18 ft and 1200 lb at 9 ft give 37800 / 16 = 2362.5.
        EXPECT_NEAR(design.ControlReaction(2), 2362.5, 2.4);
        // At the support, 1500 * 2 + 133.3 * 1 = 3133.3.
        EXPECT_NEAR(design.ControlMoment(2), -3133.3, 3);
        const std::string messages = design.Messages(true);
        EXPECT_TRUE(
            messages.starts_with("Web stiffeners tight to top flange are required at point loads of 1500 "));
        EXPECT_TRUE(messages.ends_with("Shear 109%\r\n\r\nSELECT NEW PRODUCT"));

        EXPECT_TRUE(design.TryReinforcedOH());
        design.ReinforcedOH(-1);
        run();
        EXPECT_TRUE(design.OK());
        EXPECT_EQ(design.DesignShear().Value, 2100);
        EXPECT_NE(design.Notes().find("Reinforce " + end +
                                      " cantilever one side per Vostrel™ Installation Detail F10."),
                  std::string::npos);

        design.ReinforcedOH(-2);
        run();
        EXPECT_FALSE(design.OK());
    }
}

TEST_F(ReinforcedOverhang, SavesAJoistThatFailsInBending) {
    joists = {joist(11.875f, 3000, 2000)};
    // The moment of 3133.3 is above 3000 but within the 3300 of a reinforced joist.
    joists[0].MomentReinforcement = 300;
    useProducts();
    for (const std::string end : {"left", "right"}) {
        SCOPED_TRACE(end);
        build(end == "left");
        run();
        EXPECT_TRUE(design.TryReinforcedOH());
        design.ReinforcedOH(-1);
        run();
        EXPECT_TRUE(design.OK());
        EXPECT_EQ(design.DesignMoment(2).Value, 3300);
        EXPECT_NE(design.Notes().find("Reinforce " + end + " cantilever"), std::string::npos);
    }
}

TEST_F(ReinforcedOverhang, NeedsFiveFeetWithoutHoles) {
    // Half the width of the hole, 0.25 ft, comes off its location: 4.95 ft is too near and 5.05 ft
    // is enough.
    for (const auto& [location, offered] : {std::pair{5.2f, false}, {5.3f, true}}) {
        holes.DeleteAllHoles();
        holes.Append({.Shape = roundHole, .Height = 6, .Width = 6, .Location = location});
        design.ReinforcedOH(-2);
        run();
        EXPECT_EQ(design.TryReinforcedOH(), offered) << location;
    }
}

TEST_F(ReinforcedOverhang, IsForShortOverhangsOfSingleJoists) {
    design.Multiple(2);
    // Two plies of 800 lb come to 1600 lb, still short of 1633.3 lb.
    joists[0].Shear = 800;
    useProducts();
    run();
    EXPECT_FALSE(design.OK());
    EXPECT_FALSE(design.TryReinforcedOH());

    design.Multiple(1);
    // This is 25.2 inches, above the 24 that may be reinforced, so no sides are tried.
    geometry.OHLeft(2.1f);
    run();
    EXPECT_FALSE(design.OK());
    EXPECT_FALSE(design.TryReinforcedOH());
}

}  // namespace
}  // namespace selvara
