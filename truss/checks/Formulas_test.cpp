// The formulas against the published ones, worked by hand for the sample's grade and tube.
#include <gtest/gtest.h>

#include <cmath>

#include "CantileverActions.h"
#include "MemberDesignTables.h"
#include "PanelFormulas.h"
#include "PinFormulas.h"
#include "WebFormulas.h"
#include "platform/testing/ErrorOf.h"
#include "truss/testing/ReadyTruss.h"

namespace trelvapi {
namespace {

using platform::errorOf;

// Expected values are written to four decimals, so they may be off by 0.00005; the rest is room
// for floating-point error.
constexpr double lastDigit = 0.00006;

const Properties& sample() {
    // Built once, on first use, and kept to the end of the run, so the references that grade() and
    // the tests take from it stay valid.
    static const Properties properties = ReadyTruss().properties;
    return properties;
}

const ChordMaterialRow& grade() {
    return sample().ChordMaterialTable[1];
}

TEST(PanelFormulas, CombineCompressionAndBending) {
    // A copy, so that the shared sample stays unchanged. 38.33 lies between the panels of 24 and
    // 48 inches, which puts the two linear rows on either side of it.
    ChordMaterialRow byOldestRule = grade();
    byOldestRule.CriticalPanelLength = 38.33;
    const auto panel = [&](double length, Restraint restraint = Restraint::inner) {
        return ChordPanel{sample(), byOldestRule, length, restraint};
    };
    // Nine tenths of the wood lower the limit to 0.9 x 11711 = 10540 lb, so 11000 lb is too much
    // here, though it is below the full Euler load.
    ChordPanel ofReducedWood = panel(48);
    ofReducedWood.woodReduction = 0.9;
    // The six rows after the first each change one thing in it, so a failing row points to one
    // factor or formula.
    const struct {
        const char* name;
        decltype(&CheckPanelNDS68) formula;
        ChordPanel panel;
        StrengthFactors factors;
        double force;
        double ratio;
    } cases[] = {
        {"Cp 0.9336, amplification 0.8933", CheckPanelNDS2001, panel(24), {}, 5000, 0.2582},
        {"snow", CheckPanelNDS2001, panel(24), {.duration = 1.15}, 5000, 0.2090},
        {"far apart", CheckPanelNDS2001, panel(24), {.spacing = 0.95}, 5000, 0.2810},
        {"repetitive", CheckPanelNDS2001, panel(24), {.repetitive = 1.15}, 5000, 0.2461},
        {"end panel", CheckPanelNDS2001, panel(24, Restraint::weakerOfBoth), {}, 5000, 0.2828},
        {"edition of 2001", CheckPanelNDS2001Alt, panel(24), {}, 5000, 0.2583},
        {"linear", CheckPanelNDS68, panel(24), {}, 5000, 0.4626},
        {"linear, a long column", CheckPanelNDS68, panel(48), {}, 5000, 0.6784},
        {"beyond the Euler load of 11711", CheckPanelNDS2001, panel(48), {}, 12000, noCapacityRatio},
        {"beyond nine tenths of it", CheckPanelNDS2001, ofReducedWood, {}, 11000, noCapacityRatio},
        {"the same by 2001", CheckPanelNDS2001Alt, panel(48), {}, 12000, noCapacityRatio},
    };
    for (const auto& c : cases)
        EXPECT_NEAR(c.formula(c.panel, {c.force, 400}, c.factors), c.ratio, lastDigit) << c.name;
}

TEST(PanelFormulas, LimitTensionByJointsAndConnectors) {
    const ForceAndMoment load{5000, 400};
    EXPECT_NEAR(CheckTensionPanel(grade(), load, {}), 0.4717, lastDigit);
    EXPECT_NEAR(CheckTensionPanel(grade(), load, {.spacing = 0.95, .lengthEffect = 0.9}), 0.5516, lastDigit);
    // The wood limit grows with duration: 5000 / (1.15 x 6000) = 0.7246, and bending adds 0.0721.
    EXPECT_NEAR(CheckTensionPanel(grade(), load, {.duration = 1.15}, {.wood = 6000}), 0.7967, lastDigit);
    // The steel limit does not grow: 5000 / 5500 = 0.9091 exceeds the wood's 0.7246, and the same
    // 0.0721 for bending makes 0.9812.
    EXPECT_NEAR(CheckTensionPanel(grade(), load, {.duration = 1.15}, {6000, 5500}), 0.9812, lastDigit);
}

TEST(PanelFormulas, GiveTheUnbracedLength) {
    // Twice the force divides the length by the root of 2, from 111.3 to 78.7, as in Euler's
    // formula. At 12000 lb that rule would give 64.3, but the expected length is only 54.0. Other
    // rows reach the bounds: 24 below, and above it the span or 50 times the width of 3.5.
    const struct {
        double force;
        double span;
        DesignMethod method;
        double length;
    } cases[] = {
        {4000, 286, DesignMethod::allowableStress, 111.3},
        {8000, 286, DesignMethod::allowableStress, 78.7},
        {12000, 286, DesignMethod::allowableStress, 54.0},  // above two thirds of the strength
        {14000, 286, DesignMethod::allowableStress, 24},
        {0, 286, DesignMethod::allowableStress, 50 * 3.5},
        {4000, 100, DesignMethod::allowableStress, 100},
        {8000, 286, DesignMethod::limitStates, 1.2 * 78.72},
    };
    for (const auto& c : cases) {
        EXPECT_NEAR(MaximumUnbracedLength({sample(), grade()}, c.force, {}, c.method, c.span), c.length, 0.06)
            << c.force;
    }
}

// With Cp = P / (2150 x 6.125) the Euler stress is 2150 Cp (1 - 0.8 Cp) / (1 - Cp) = 0.822 Emin / (L
// / 3.5)^2.
TEST(PanelFormulas, GiveTheLargestDistanceBetweenBraces) {
    // For 5000 lb, Cp = 5000 / 13169 = 0.3797, and the stress is 816 x 0.696 / 0.620 = 916 psi, as
    // the first row's name says.
    const struct {
        const char* name;
        ForceAndMoment load;
        double span;
        double spacing;
    } cases[] = {
        {"an Euler stress of 916 psi", {5000, 0}, 286, 110.9},
        {"with bending, 971 psi", {5000, 400}, 286, 107.8},
        {"no column is 50 times as long as wide", {2000, 0}, 286, 175},
        {"nor longer than the truss", {5000, 0}, 100, 100},
        {"too much even for the deck's fasteners", {12500, 0}, 286, 24},
    };
    for (const auto& c : cases) {
        EXPECT_NEAR(LargestBraceSpacing({sample(), grade(), 24}, c.load, {}, CheckPanelNDS2001, 1, c.span),
                    c.spacing, 0.2)
            << c.name;
    }
}

TEST(PinFormulas, RateTheNetSection) {
    const DrilledChord chord{grade(), standardPin, 7};
    // Squared: 0.5168 x 0.5168 + 0.0743 = 0.3414. Linear, in the next check: 0.5168 + 0.0743 =
    // 0.5911.
    EXPECT_NEAR(CheckPinSquared(chord, {5000, 300}, {}), 0.3414, lastDigit);
    EXPECT_NEAR(CheckPinLinear(chord, {5000, 300}, {}), 0.5911, lastDigit);

    // The ratio is made of 0.5168 squared and 0.0743, and the editions differ in which factor goes where.
    const StrengthFactors factors{.repetitive = 1.15, .spacing = 0.95};
    // Spacing divides both parts, before the first is squared, and the repetitive factor only the
    // second: 0.26708 / 0.9025 + 0.0743 / 1.0925 = 0.3639.
    EXPECT_NEAR(CheckPinSquared(chord, {5000, 300}, factors), 0.3639, lastDigit);
    // Here the repetitive factor divides both parts and spacing neither: 0.26708 / 1.3225 + 0.0743
    // / 1.15 = 0.2666.
    EXPECT_NEAR(CheckPinSquaredAlt(chord, {5000, 300}, factors), 0.2666, lastDigit);

    EXPECT_NEAR(CheckTensionPin(chord, {5000, 0}, {}, 12), 0.6349, lastDigit);
    // Just under 12 the ratio becomes 0.6349 / 0.9, while 12 itself still gets the full capacity.
    EXPECT_NEAR(CheckTensionPin(chord, {5000, 0}, {}, 11.9), 0.7055, lastDigit);
    EXPECT_NEAR(CheckTensionPin({grade(), standardPin, 6}, {5000, 0}, {}, 12), 0.6625, lastDigit);
}

TEST(PinFormulas, RateTheWoodAroundThePin) {
    const DrilledChord chord{grade(), standardPin, 7};
    const PinForces forces{1500, 300};
    EXPECT_NEAR(PinBearingRatio(chord, forces, {}), 0.6983, lastDigit);
    // The capped duration counts: 0.6983 / 1.33 is about 0.525, where 1.6 would give 0.436.
    EXPECT_NEAR(PinBearingRatio(chord, forces, {.duration = 1.6, .cappedDuration = 1.33}), 0.5251, lastDigit);
    EXPECT_EQ(PinBearingRatio(chord, {}, {}), 0);
    EXPECT_NEAR(CrossGrainBendingRatio(chord, forces, {}), 0.3333, lastDigit);
    EXPECT_NEAR(ParallelToGrainRatio(chord, forces, {}), 0.6522, lastDigit);
}

TEST(Formulas, RefuseWhatIsNoNumber) {
    const DrilledChord withoutRout{grade(), standardPin, 0};
    // A rout of 0 is an error even without a load, so an undefined ratio cannot pass as 0.
    EXPECT_EQ(errorOf([&] { CheckTensionPin(withoutRout, {}, {}, 24); }), platform::errDivisionByZero);
    EXPECT_EQ(errorOf([&] { PinBearingRatio(withoutRout, {1500, 300}, {}); }), platform::errDivisionByZero);
    EXPECT_EQ(errorOf([&] {
                  CheckPanelNDS2001({sample(), grade(), 24}, {NAN, 400}, {});
              }),
              platform::errOverflow);

    ChordMaterialRow withoutColumnConstant = grade();
    // A zero constant must end in the same error as a force that is no number, not in a ratio that
    // looks usable.
    withoutColumnConstant.NDS2005.Kc = 0;
    EXPECT_EQ(errorOf([&] {
                  CheckPanelNDS2001({sample(), withoutColumnConstant, 24}, {5000, 400}, {});
              }),
              platform::errOverflow);
}

TEST(WebFormulas, FollowTheColumnCurve) {
    const WebMaterialRow& tube = sample().WebMaterialTable[1];
    for (const auto& [length, capacity] : {std::pair{18.576, 3418.0}, {40, 1622}, {60, 721}}) {
        const auto by = [&, length = length](DesignMethod method) {
            return ColumnCapacity(tube, sample().Miscellaneous, method, length);
        };
        // Capacities are given in whole pounds, hence 0.6; times 1.44 their rounding grows to
        // 0.72, hence 0.9.
        EXPECT_NEAR(by(DesignMethod::allowableStress), capacity, 0.6);
        EXPECT_NEAR(by(DesignMethod::limitStates), 1.44 * capacity, 0.9);
    }
}

TEST(WebFormulas, TakeTheLeastOfTubeColumnAndEnd) {
    WebMaterialRow plain = sample().WebMaterialTable[1];
    plain.FlattenCompression = 2000;
    WebMaterialRow forked = plain;
    forked.SplitOrForkTensionWeb = 1;
    // The least of tube (3400), column and flattened end (2000) governs, but never less than 25: a
    // column of 10 still gives 25. A fork and a tube made for it must go together, since either
    // one without the other drops to 25. Tension stays 3900 throughout.
    const struct {
        const WebMaterialRow& tube;
        TubeEnds ends;
        double column;
        double compression;
    } cases[] = {
        {plain, {}, 3418, 3400},
        {plain, {}, 1622, 1622},
        {plain, {}, 10, 25},
        {plain, {.flattened = true}, 3418, 2000},
        {plain, {.forked = true}, 3418, 25},
        {forked, {}, 3418, 25},
        {forked, {.forked = true}, 3418, 3400},
    };
    for (const auto& c : cases)
        EXPECT_EQ(WebCapacity(c.tube, c.ends, c.column), (BySense<double>{c.compression, 3900}));
}

TEST(CantileverActions, AgreeWithClosedForms) {
    const Overhang left{.support = 10, .tip = 0, .stiffness = 1000};
    const Overhang right{.support = 4, .tip = 14, .stiffness = 1000};
    const auto load = [](Shape shape, double start, double end) {
        return MemberLoad{.StartPos = start, .EndPos = end, .TransverseLoad = -6, .LoadShape = shape};
    };
    // The load acts downward as -6, so the actions come out negative and the checks turn their
    // sign. Both overhangs are 10 long: the uniform load gives 6 x 10^4 / 8 / 1000 = 7.5. A point
    // load right over the support still counts as shear, while a node load on the pin gives
    // nothing.
    const struct {
        const char* name;
        Overhang overhang;
        MemberLoad load;
        CantileverActions downward;
    } cases[] = {
        {"uniform, also behind the support: wl^4/8", left, load(Shape::uniform, 0, 14), {300, 60, 7.5}},
        {"the same at the right", right, load(Shape::uniform, 0, 14), {300, 60, 7.5}},
        {"largest at the support: wl^4/30", left, load(Shape::rising, 0, 10), {100, 30, 2}},
        {"largest at the tip: 11wl^4/120", left, load(Shape::falling, 0, 10), {200, 30, 5.5}},
        {"half of a triangle", left, load(Shape::rising, 0, 20), {50, 15, 1}},
        {"at the tip: Pl^3/3", right, load(Shape::atNode, 14, 0), {60, 6, 2}},
        {"in the middle: 5Pl^3/48", right, load(Shape::point, 9, 5), {30, 6, 0.625}},
        {"over the support", right, load(Shape::point, 4, 10), {0, 6, 0}},
        {"behind the support", right, load(Shape::point, 3, 11), {}},
        {"on the pin", left, load(Shape::atNode, 10, 0), {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const CantileverActions actions = cantileverActions(c.overhang, c.load);
        EXPECT_NEAR(-actions.moment, c.downward.moment, 1e-9);
        EXPECT_NEAR(-actions.shear, c.downward.shear, 1e-9);
        EXPECT_NEAR(-actions.deflection, c.downward.deflection, 1e-9);
    }
}

}  // namespace
}  // namespace trelvapi
