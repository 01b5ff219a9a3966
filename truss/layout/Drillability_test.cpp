/*
 * Runs CheckDrillability on level trusses and compares the obstacle, the NotDrillable mark and the
 * warnings. Most tests lay special lengths among panels of 24, so that a head stands at 24 and the
 * room on the two bars can be followed by hand. The others deal with the panel limits, the waiver
 * and the ridge.
 */
#include "Drillability.h"

#include "LayoutTest.h"

namespace trelvapi {
namespace {

using Lines = std::vector<std::string>;

// The head blocks 23 to 25 on the lower bar, and a special takes 1 to either side.
struct Drillability : LayoutTest {
    // Ten panels of 24 keep that the main length whatever the specials are. The top chord has
    // nothing else, so the specials are the bottom chord's alone.
    void layWithSpecials(std::vector<double> panels) {
        panels.insert(panels.begin(), 5, 24);
        panels.insert(panels.end(), 5, 24);
        layBottomPanels(panels);
    }
    bool check() {
        // Starts each check without the warnings of the one before.
        found = {};
        return CheckDrillability(context, {found, form.lstOverLoaded}, form.chkRelaxDrillConstraints)
            .has_value();
    }
    std::string noRoomFor(double length) const {
        return units.lengthText(length) + " panel cannot be drilled together with the other panels";
    }

    quenmar::cfrmDesign& form = forms.gfrmDesign;
    Findings found;
};

TEST_F(Drillability, SpecialsNeedRoomOnOneOfTheBars) {
    struct Case {
        const char* name;
        std::vector<double> specials;
        bool relaxed, refused;
    };
    // With 23.2 on the upper bar, 22.6 wants 21.6 to 23.6 and is blocked on both. 23.205 drills
    // like 23.2, and 22.004 reaches to 23.004, which only touches the head. The two rows of four
    // are one the reverse of the other, since either direction may succeed.
    const Case cases[] = {
        // clang-format off
        {"one length",             {},                       false, false},
        {"on the upper bar",       {23.2},                   false, false},
        {"on neither",             {23.2, 22.6},             false, true },
        {"the same one twice",     {23.2, 24, 23.205},       false, false},
        {"touching the head",      {23.2, 22.004},           false, false},
        {"beside another special", {20, 20.5, 21},           false, true },
        {"four from the left",     {18, 16.5, 19.5, 15},     false, false},
        {"four from the right",    {15, 19.5, 16.5, 18},     false, false},
        {"two are let through",    {23.2, 22.6, 22.8},       true,  false},
        {"three are not",          {23.2, 22.6, 22.8, 23.4}, true,  true },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        layWithSpecials(c.specials);
        options.RelaxDrillSearch = c.relaxed;
        EXPECT_EQ(check(), c.refused);
        EXPECT_EQ(layout.NotDrillable, c.refused);
        // These are search layouts, which give no reasons even when refused.
        EXPECT_TRUE(found.warnings.empty());
    }
}

TEST_F(Drillability, AFinalLayoutIsNotRelaxedAndGetsItsReasons) {
    layWithSpecials({23.2, 22.6, 22.8});
    options.RelaxDrillSearch = control.FixedLayoutDesigned = true;
    input.Matching = MatchingMode::leftEnd;
    EXPECT_TRUE(check());
    // From the left 23.2 takes the upper bar, from the right 22.8 does. Two fail either way, and
    // the tie keeps the left run and this order.
    EXPECT_EQ(wordsOf(found.warnings), (Lines{noRoomFor(22.6), noRoomFor(22.8)}));
    EXPECT_EQ(found.warnings[1].kind.value().MessageID, 50021);
    EXPECT_EQ(linesOf(form.lstOverLoaded),
              Lines{"Matching layout cannot be drilled.  Continuing to next layout"});
}

TEST_F(Drillability, AWaiverLastsUntilALayoutNeedsNone) {
    layWithSpecials({23.2, 22.6});
    options.RelaxDrillLocked = true;
    form.chkRelaxDrillConstraints.Value = 1;
    // The obstacle is still there, and so is the waiver; only the mark stays off.
    EXPECT_TRUE(check() && options.RelaxDrillLocked);
    EXPECT_FALSE(layout.NotDrillable);

    layWithSpecials({});
    // check has to come first, as it clears the two values read after it.
    EXPECT_FALSE(check() || options.RelaxDrillLocked || form.chkRelaxDrillConstraints.Value);
}

TEST_F(Drillability, ADoubleChordHasBothHeadsOnBothBars) {
    input.Series = 2;
    properties.Series.DoubleChord = true;
    properties.Series.DrillHeads[End::right] = properties.Series.DrillHeads[End::left] = {{1, 1}, {1, 1}};
    // The heads at 18 and 24 block 17 to 19 and 23 to 25 on both bars. 21 wants 20 to 22 and fits
    // between them, while 23.2 and 17.5 reach into a head and have no other bar to go to.
    for (const auto& [special, refused] : {std::pair{21.0, false}, {23.2, true}, {17.5, true}}) {
        layWithSpecials({18, 18, 18, special});
        EXPECT_EQ(check(), refused) << special;
    }
}

TEST_F(Drillability, PanelsBeyondTheirLimitsRuleOutTheLayout) {
    struct Case {
        std::vector<double> top, bottom;
        Lines reasons;
    };
    // 24.69 and 24.71 lie on either side of 24.5 plus the allowance of 0.2. The 9.5 keeps the
    // minimum of 8 for specials but not the 10 of its bearing, so it has one reason.
    const Case cases[] = {
        {{24.69, 24.69, 24.69}, {24.69, 24.69}, {}},
        {{24, 24, 24}, {24.71, 24.71}, {"24.7100\" main panel is longer than the maximum of 24.5000\"."}},
        {{11.9, 11.9, 11.9}, {24, 24}, {"11.9000\" main panel is shorter than the minimum of 12.0000\"."}},
        {{24, 24, 24, 24}, {24, 24, 30}, {"30.0000\" panel is longer than the maximum of 24.5000\"."}},
        {{24, 24, 24, 24}, {24, 24, 7}, {"7.0000\" panel is shorter than the minimum of 8.0000\"."}},
        {{24, 24, 9.5},
         {24, 24},
         {"At the right end, the bearing panel must be at least " + units.lengthText(10) + "."}},
    };
    properties.PanelSizes.MinimumMainPanelSizeAsRead = 12;
    properties.PanelSizes.MinimumSpecialPanelSizeAsRead = 8;
    options.FixedLayoutRequested = true;
    input.LeftEnd.DoublePinFlag = true;  // without a cantilever there is no panel beyond the pins
    for (const Case& c : cases) {
        layPanels(c.top, c.bottom);
        EXPECT_EQ(check(), !c.reasons.empty());
        // Breaking a limit is an obstacle without being a lack of room.
        EXPECT_FALSE(layout.NotDrillable);
        EXPECT_EQ(wordsOf(found.warnings), c.reasons);
    }
}

TEST_F(Drillability, RidgePanelsAreDrilledWithoutTheirConnector) {
    layWithSpecials({23.2});
    input.Profile = TrussProfile::pitched;
    input.RidgeConnector = {.BoltToPin = 0.5, .PinToPin = 1};
    model.RidgeHinge = model.RidgeNode = 15;
    properties.Series.MinimumRidgePanelLength = 25;
    control.FixedLayoutDesigned = true;
    // Each ridge panel counts as 24 - 0.5 - 1 = 22.5 on the drill, but as the whole 24 against the
    // minimum of 25. Its stretch of 21.5 to 23.5 then blocks 23.2, which starts at 22.2.
    EXPECT_TRUE(check());  // 22.5 has taken the upper bar
    EXPECT_EQ(wordsOf(found.warnings),
              (Lines{noRoomFor(23.2), "The ridge panels must be at least " + units.lengthText(25) + "."}));
}

}  // namespace
}  // namespace trelvapi
