// The ends of a truss: last pins, chord extensions, reactions and bearing plates.
#include <cmath>

#include "BearingPlates.h"
#include "ChecksTest.h"
#include "ChordExtensions.h"
#include "DesignReactions.h"
#include "EndPins.h"
#include "PinFormulas.h"
#include "truss/loads/LoadsTest.h"

namespace trelvapi {
namespace {

// A standard pin takes 2300 lb along the grain, and 1000 across it.
void giveSplitCurves(CheckedTruss& truss) {
    // In the cases below, a row acts as the distance for full strength, the least distance of the
    // curve, and the share of strength left there. Between the two distances the share grows in a
    // straight line. The second row serves the bottom chord under a top bearing.
    SeriesProperties& series = truss.properties.Series;
    series.PTETEN[1] = {3.5, 2, 0.5};
    series.PTETEN[2] = {6, 3, 0.25};
    series.PTEFIX = 1.5;
    series.MinimumPinToEndForce = 500;
    // This finds the end pins and their nodes, so it has to run before checkEndPin, which keeps
    // the node it finds in the record.
    SetPinToEndDesign(truss.checks(), truss.tables);
    std::ranges::fill(truss.tables.NodePinZone, standardPin);
}

// The whole result of the pin is replaced, so no force from the analysis stays beside the given
// ones.
void loadEndPin(CheckedTruss& truss, const EndPin& pin, int designCase, PinForces forces) {
    PanelPointResult& result = truss.cases.PanelPointResults[designCase][pin.PinNode];
    result = {.ForceDifference = forces.alongGrain, .ShearSum = forces.acrossGrain};
}

// Sets up the left end pin by hand and checks it. The returned reference points into the tables,
// so the next call for the same chord overwrites what it shows.
const EndPin& checkEndPin(CheckedTruss& truss, Chord chord, EndKind endCase, double distance,
                          PinForces forces) {
    EndPin& pin = truss.tables.EndPinRecord[chord][End::left];
    pin = {.EndPinForce = forces.alongGrain,
           .GoverningCase = fullCase,
           .PinToEndDistance = distance,
           .EndCase = endCase,
           .PinNode = pin.PinNode};
    // The dead case is cleared, or its analysed force could govern instead of the given one.
    loadEndPin(truss, pin, deadCase, {});
    loadEndPin(truss, pin, fullCase, forces);
    CheckEndSplits(truss.checks(), truss.tables);
    return pin;
}

// The first two webs, with 1602 and 1572 lb at 39.9 degrees, pull the bottom pin outward.
TEST(EndPins, FindTheForceTowardTheChordsEnd) {
    CheckedTruss truss;
    SetPinToEndDesign(truss.checks(), truss.tables);
    for (End end : bothEnds) {
        const EndPin& bottom = truss.tables.EndPinRecord[Chord::bottom][end];
        // 0.6415 is the sine of 39.9 degrees, so the two webs give 3174 * 0.6415 = 2036 lb along
        // the chord.
        EXPECT_NEAR(bottom.EndPinForce, (1602 + 1572) * 0.6415, 2);
        EXPECT_EQ(bottom.GoverningCase, fullCase);
        EXPECT_NEAR(bottom.PinToEndDistance, 9, 1e-6);
        EXPECT_EQ(bottom.PinNode, end == End::left ? 4 : 26);
        EXPECT_EQ(truss.tables.EndPinRecord[Chord::top][end].GoverningCase, std::nullopt);
    }

    truss.records.input.BearingLocation = BearingChords::bottomBottom;
    // A cosine of 0.026 puts the first web about 1.5 degrees from upright, which counts as
    // vertical. The right end keeps its leaning web, so the two ends must now differ.
    truss.model.MemberCos[1] = 0.026;
    SetPinToEndDesign(truss.checks(), truss.tables);
    EXPECT_EQ(truss.tables.EndPinRecord[Chord::top][End::left].EndCase, EndKind::verticalWeb);
    EXPECT_EQ(truss.tables.EndPinRecord[Chord::top][End::right].EndCase, EndKind::slopedWeb);
}

TEST(EndPins, SplitByTheirDistanceFromTheEnd) {
    using enum EndKind;
    // For the top chord under a top bearing, 2.75 in is halfway from 2 to 3.5, which leaves 0.75
    // of 2300 lb, or 1725. From 2 in down to 1.5 a fixed 500 lb remains, so 400 lb give 0.8, while
    // 9000 lb give noCapacityRatio and not 18. A distance of 1.4991 in still passes as 1.5, but
    // 1.4989 does not, even without force. A sloped web or a cantilever at the top chord has no
    // such fixed strength.
    const struct {
        Chord chord;
        EndKind endCase;
        double distance;
        double force;
        double ratio;
    } cases[] = {
        {Chord::top, topBearing, 3.5, 1150, 0.5},
        {Chord::top, topBearing, 2.75, 1725, 1},
        {Chord::top, topBearing, 1.75, 400, 0.8},
        {Chord::top, topBearing, 1.75, 9000, noCapacityRatio},
        {Chord::top, topBearing, 1.4991, 9.99, 0},
        {Chord::top, topBearing, 1.4989, 0, noCapacityRatio},
        {Chord::top, slopedWeb, 1.75, 400, noCapacityRatio},
        {Chord::top, verticalWeb, 1.75, 400, 0.8},
        {Chord::top, cantilever, 1.75, 0, noCapacityRatio},
        {Chord::bottom, topBearing, 4, 1150, 1},
        {Chord::bottom, topBearing, 2.9, 0, noCapacityRatio},
        {Chord::bottom, slopedWeb, 4, 1150, 0.5},
        {Chord::bottom, slopedWeb, 1.75, 400, 0.8},
        {Chord::bottom, verticalWeb, 1, 9000, 0},
    };
    // The bottom chord under a top bearing keeps 0.25 of its strength at 3 in and all of it at 6,
    // so 4 in leave 0.5, or 1150 lb, and 2.9 in leave none. Under a sloped web it follows the
    // first row, and at a vertical web no split is counted, whatever the force.
    CheckedTruss truss;
    giveSplitCurves(truss);
    for (const auto& c : cases) {
        EXPECT_NEAR(checkEndPin(truss, c.chord, c.endCase, c.distance, {c.force, 0}).EndSplitRatio, c.ratio,
                    1e-9)
            << &c - cases;
    }
    // Hankinson's formula joins the two directions: a resultant of 1529.7 lb times (0.9615 / 2300
    // + 0.0385 / 1000) is 0.6983. The sign of the force across the grain makes no difference.
    EXPECT_NEAR(checkEndPin(truss, Chord::top, topBearing, 4, {1500, -300}).EndPinBearingRatio, 0.6983,
                0.0001);
}

// The dead load counts with 0.9, and the full load, which moves, with 1.25; but a chord that is cut short
// carries 500 lb for any time.
TEST(EndPins, AreJudgedInTheCaseThatIsWorstForItsDuration) {
    // In the first row, 1035 / 0.9 = 1150 exceeds 1150 / 1.25 = 920, so the dead load governs, at
    // 1035 / 2070 = 0.5. In the third row the dead load governs by duration too, 444 against 360,
    // yet the ratio is 450 / 500 = 0.9 from the full load. The last row splits worst under dead
    // load but bears worst under full load, at 1150 / 2875 = 0.4 along the grain and 1150 / 1250 =
    // 0.92 across it.
    const struct {
        double distance;
        PinForces dead, full;
        double splitRatio, bearingRatio;
    } cases[] = {
        {4, {1035, 0}, {1150, 0}, 0.5, 0.5},
        {4, {1035, 0}, {1500, 0}, 1500 / 2875.0, 1500 / 2875.0},
        {1.75, {400, 0}, {450, 0}, 0.9, 0.9},
        {4, {1035, 0}, {1150, 1150}, 0.5, (0.4 + 0.92) / std::sqrt(2)},
    };
    CheckedTruss truss;
    giveSplitCurves(truss);
    truss.setDuration(fullCase, 1.25);
    // The table must reach up to the full case before that case can be indexed below.
    truss.cases.FurtherPinActions.resize(fullCase,
                                         Table<std::vector<PinActions>>::withRows(truss.model.NodeCount));
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        EndPin& pin = truss.tables.EndPinRecord[Chord::top][End::left];
        loadEndPin(truss, pin, deadCase, c.dead);
        // The full load's force is given only as a further action, so the test fails if the checks
        // read nothing but PanelPointResults.
        truss.cases.FurtherPinActions[fullCase][pin.PinNode] = {{c.full.alongGrain, c.full.acrossGrain}};
        SetPinToEndDesign(truss.checks(), truss.tables);
        // 1500 / 1.25 = 1200 is the one full load here that exceeds its dead load divided by 0.9.
        EXPECT_EQ(pin.GoverningCase, c.full.alongGrain == 1500 ? fullCase : deadCase);
        // The distance is set after SetPinToEndDesign, which writes the model's own distance into
        // the record.
        pin.PinToEndDistance = c.distance;
        CheckEndSplits(truss.checks(), truss.tables);
        EXPECT_NEAR(pin.EndSplitRatio, c.splitRatio, 1e-6);
        EXPECT_NEAR(pin.EndPinBearingRatio, c.bearingRatio, 1e-6);
    }
}

TEST(EndPins, TellTheDistanceThatTheyNeed) {
    CheckedTruss truss;
    giveSplitCurves(truss);
    // The pin stands at 2 in, where it has 0.5 of its strength. A force of 1725 lb needs 0.75,
    // which is reached at 2.75 in; 1000 lb need less than the curve's lowest share and get 2 in;
    // 3000 lb exceed the full strength and still get no more than 3.5.
    const auto needed = [&](double along, double across) {
        checkEndPin(truss, Chord::top, EndKind::topBearing, 2, {along, across});
        return RequiredPinToEnd(truss.checks(), truss.tables, End::left, Chord::top);
    };
    EXPECT_DOUBLE_EQ(needed(1725, 0), 2.75);
    EXPECT_DOUBLE_EQ(needed(1000, 0), 2);
    EXPECT_DOUBLE_EQ(needed(3000, 0), 3.5);
    // At 2 in the pin takes 1150 lb along the grain, so its split ratio is 1725 / 1150 = 1.5, and
    // with 500 lb across the grain its bearing ratio is 1.5799. The excess of 0.0799 lengthens
    // 2.75 in to about 2.97.
    EXPECT_NEAR(needed(1725, 500), 2.75 * (1 + 1.5799 - 1.5), 0.001);

    // Under a top bearing, 1725 lb are two thirds of the way from 575 at 3 in to 2300 at 6 in.
    checkEndPin(truss, Chord::bottom, EndKind::topBearing, 4, {1725, 0});
    EXPECT_NEAR(RequiredPinToEnd(truss.checks(), truss.tables, End::left, Chord::bottom), 5, 1e-9);
}

void expectRatios(const std::optional<ExtensionRatios>& found, ExtensionRatios expected) {
    // A missing result ends this helper before it is dereferenced, but the calling test runs on.
    // The tolerances are relative, so an expected ratio of zero must be met exactly.
    ASSERT_TRUE(found);
    EXPECT_NEAR(found->MomentRatio, expected.MomentRatio, 0.001 * expected.MomentRatio);
    EXPECT_NEAR(found->ShearRatio, expected.ShearRatio, 0.001 * expected.ShearRatio);
    EXPECT_NEAR(found->DeflectionRatio, expected.DeflectionRatio, 0.001 * expected.DeflectionRatio);
}

// What a cantilever under a uniform load does to a section, on a floor.
ExtensionRatios uniformly(double load, double length, double moment, double shear, double stiffness) {
    // The last ratio sets the tip's deflection, w * L^4 / (8 * stiffness), against a limit of L /
    // 180. One length cancels, which leaves the cube.
    return {load * length * length / 2 / moment, load * length / shear,
            load * length * length * length / (8 * stiffness) * 180};
}

// These are the moments that the sample's chord takes: at a large pin with rout 6, and as a whole section.
constexpr double routedMoment = 2700 * 1.35193;
constexpr double pinShear = 1300 / 2;
// Modulus of elasticity times moment of inertia, about 3.44 million lb in2.
constexpr double chordStiffness = 2.2e6 * 1.56315;

TEST(ChordExtensions, OfTheSampleCarryTheCeilingAlone) {
    CheckedTruss truss;
    Table<double> lengths = truss.model.MemberLength;
    CheckChordExtensions(truss.checks(), truss.tables, lengths);
    const auto& results = truss.tables.ChordExtensionResults;
    for (End end : bothEnds) {
        expectRatios(results[Chord::top][end], {});
        // The ceiling is a dead load, so bending and shear strength count with 0.9, while the
        // stiffness does not depend on the duration.
        expectRatios(results[Chord::bottom][end],
                     uniformly(0.85647, 9, 0.9 * routedMoment, 0.9 * pinShear, chordStiffness));
    }
    // Member 51 is the right extension of the bottom chord. A length of zero must leave no result
    // at all, unlike the top chord above, which has a result with ratios of zero.
    lengths[51] = 0;
    CheckChordExtensions(truss.checks(), truss.tables, lengths);
    EXPECT_EQ(results[Chord::bottom][End::right], std::nullopt);
}

TEST(ChordExtensions, KeepALoadAtATipThatTheCamberShortens) {
    CheckedTruss truss;
    for (MemberLoad& load : truss.analysed.loads.MemberLoads) {
        if (load.LoadMember != 51) continue;
        // The load stands at 9 in, the member's end in the model, so it lies beyond the tip once
        // the length becomes 8.9.
        load = {.StartPos = 9, .TransverseLoad = -100, .LoadMember = 51, .LoadShape = Shape::atNode};
    }
    Table<double> lengths = truss.model.MemberLength;
    lengths[51] = 8.9;
    CheckChordExtensions(truss.checks(), truss.tables, lengths);
    // The load must move in with the tip: 100 lb at 8.9 in make 890 lb in. The deflection is that
    // of a load at the end, P * L^3 / (3 * stiffness), again divided by L / 180.
    expectRatios(
        truss.tables.ChordExtensionResults[Chord::bottom][End::right],
        {890 / (0.9 * routedMoment), 100 / (0.9 * pinShear), 100 * 8.9 * 8.9 / (3 * chordStiffness) * 180});
}

// The top chord runs 12 in past its support, and 16.5 past its pin, under 8.33 lb/in. For its strength, they
// count 1.2 times.
TEST(ChordExtensions, CountFromTheSupportWithTheWoodThatIsAdded) {
    CheckedTruss truss;
    for (End end : bothEnds) truss.records.input[end].TopChordAdjustment = 12;
    // Mesh and analysis both follow from the input, so they are made anew once the overhang has
    // changed.
    truss.beginRun();
    ASSERT_TRUE(truss.remesh());
    truss.analyse();
    constexpr double loadFactor = 1.2;
    for (const LoadClass loadClass : {LoadClass::dead, LoadClass::live})
        truss.cases.CaseLoadFactors[fullCase][loadClass] = loadFactor;
    // The deflection is left out, since the load factors raise only the loads that strength is
    // judged by.
    const auto factored = [](ExtensionRatios ratios) {
        ratios.MomentRatio *= loadFactor;
        ratios.ShearRatio *= loadFactor;
        return ratios;
    };
    // Only the right end gets added wood. It carries 1000 * 6 = 6000 lb in and 900 lb, with a
    // stiffness of 1e6 * 10 = 1e7.
    truss.properties.ChordReinforcementTable[End::right] = {.E = 1e6, .Fb = 1000, .AllowableShear = 900};
    truss.properties.ChordReinforcementSections[End::right] = {.SectionModulus = 6, .MomentOfInertia = 10};

    const double load = 50 * 24 / 144.0;
    // On a level chord the cantilever is the 12 in past the support. With a slope it is measured
    // from the pin, at 16.5 in, less 2.25 for type 0 and 0.875 for type 11. Type 22 takes the full
    // 16.5 in, and the strengths and stiffnesses of chord and added wood are summed; for type 31
    // the added wood carries alone.
    const struct {
        int supportType;
        double slope;
        ExtensionRatios ratios;
    } cases[] = {
        {0, 0, uniformly(load, 12, routedMoment, pinShear, chordStiffness)},
        {0, 0.02, uniformly(load, 16.5 - 2.25, routedMoment, pinShear, chordStiffness)},
        {11, 0.02, uniformly(load, 16.5 - 0.875, routedMoment, pinShear, chordStiffness)},
        {22, 0.02, uniformly(load, 16.5, 4823.4 + 6000, 612 + 900, chordStiffness + 1e7)},
        {31, 0, uniformly(load, 12, 6000, 900, 1e7)},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.supportType);
        truss.records.input.RightEnd.ReinforcementIndex = c.supportType;
        truss.records.chords.TrussChordSlope[Segment::topRight] = c.slope;
        CheckChordExtensions(truss.checks(), truss.tables, truss.model.MemberLength);
        expectRatios(truss.tables.ChordExtensionResults[Chord::top][End::right], factored(c.ratios));
        // The left end must keep the ratios of the first row throughout, which shows that the
        // right end's support and slope do not leak into it.
        expectRatios(truss.tables.ChordExtensionResults[Chord::top][End::left], factored(cases[0].ratios));
    }

    // For a moment the chord carries ten times as much, so that its strength goes by the dead load; but its
    // pin no more than 1.33 times as much, and it bends no less.
    truss.setDuration(fullCase, 10);
    CheckChordExtensions(truss.checks(), truss.tables, truss.model.MemberLength);
    // The shear still goes by the full load, as 1.2 / 1.33 is far more than the dead load's share.
    ExtensionRatios ratios = factored(uniformly(load, 12, routedMoment, 1.33 * pinShear, chordStiffness));
    // Dividing by the load factor gives the plain full load; the dead load is a fifth of it, 10 of
    // 50 lb/ft2, and its strength counts with 0.9. That leaves 0.222 of the plain ratio, against
    // 1.2 / 10 = 0.12 for the full load.
    ratios.MomentRatio /= loadFactor * 5 * 0.9;
    expectRatios(truss.tables.ChordExtensionResults[Chord::top][End::left], ratios);
}

// 6000 lb on a square of 30 in are 200 lb/in, besides the dead load, of which a truss carries half where the
// next one is near. The floor's load bends the tips more.
TEST(ChordExtensions, CarryTheConcentratedLoadOfAFloorAtTheirTips) {
    for (const auto& [spacing, load] : {std::pair{24.0, 100.0}, {32.0, 200.0}}) {
        SCOPED_TRACE(spacing);
        CheckedTruss truss;
        truss.records.input.ApplicationOCSpacing = spacing;
        for (End end : bothEnds) truss.records.input[end].TopChordAdjustment = 12;
        truss.records.parameters.ConcentratedLoadRequirement = 6000;
        truss.beginRun();
        ASSERT_TRUE(truss.remesh());
        truss.analyse();
        CheckChordExtensions(truss.checks(), truss.tables, truss.model.MemberLength);
        ExtensionRatios ratios =
            uniformly(load + 10 * spacing / 144, 12, routedMoment, pinShear, chordStiffness);
        // The deflection is expected from 50 lb/ft2 alone, 8.33 lb/in at a spacing of 24 in, where
        // strength goes by 100 + 1.67 lb/in. Moment and shear are passed as 1 because their ratios
        // are dropped here.
        ratios.DeflectionRatio = uniformly(50 * spacing / 144, 12, 1, 1, chordStiffness).DeflectionRatio;
        for (End end : bothEnds) expectRatios(truss.tables.ChordExtensionResults[Chord::top][end], ratios);
    }
}

// 100 lb may stand at the left tip, and up to 4 in from the right one.
TEST(ChordExtensions, HaveARoamingLoadAsNearToTheirTipsAsItGets) {
    CheckedTruss truss;
    for (End end : bothEnds) truss.records.input[end].TopChordAdjustment = 12;
    truss.beginRun();
    ASSERT_TRUE(truss.remesh());
    // The loads have to be saved before the analysis, or it would run without the roaming one.
    SaveLoadGroups(truss.job, truss.records.identity.MemberTypeIDIndex,
                   {enteredGroup(1, {{.type = LoadType::roaming,
                                      .from = truss.records.input.LeftEnd.TopChordEnd,
                                      .to = truss.records.input.RightEnd.TopChordEnd - 4,
                                      .live = 100}})});
    truss.analyse();
    CheckChordExtensions(truss.checks(), truss.tables, truss.model.MemberLength);
    // The zone stops 4 in short of the right tip, so the arm there is 12 - 4 = 8 in. The shear is
    // the same at both ends, as it does not depend on the arm.
    for (const auto& [end, arm] : {std::pair{End::left, 12.0}, {End::right, 8.0}}) {
        ExtensionRatios ratios = uniformly(50 * 24 / 144.0, 12, routedMoment, pinShear, chordStiffness);
        ratios.MomentRatio += 100 * arm / routedMoment;
        ratios.ShearRatio += 100 / pinShear;
        // This is the tip's deflection under a load at a distance a from the support, P * a^2 * (3
        // * L - a) / (6 * stiffness). At a = L it becomes the usual P * L^3 / (3 * stiffness).
        ratios.DeflectionRatio += 100 * arm * arm * (3 * 12 - arm) / (6 * chordStiffness) * 180 / 12;
        expectRatios(truss.tables.ChordExtensionResults[Chord::top][end], ratios);
    }
}

TEST(DesignReactions, RateEachBearingPinInItsWorstCase) {
    CheckedTruss truss;
    const Table<double>& percent = truss.tables.DesignReactionPercent;
    ComputeDesignReactions(truss.checks(), truss.tables);
    ASSERT_EQ(percent.size(), 2);
    EXPECT_NEAR(percent[1], 44.9, 0.05);
    EXPECT_NEAR(percent[2], 44.9, 0.05);

    // Two pins at the left; the inner one carries less, and the outer one lifts.
    truss.model.SupportNodes[End::left].secondPin = 5;
    truss.records.input.LeftEnd.DoublePinFlag = true;
    // The inner pin now carries 2000 lb at full duration, which is 1800 under dead load.
    truss.mesh.bearings.InboardClipCapacity[End::left] = 2000;
    // A capacity below 1 lb counts as none, so the 10 lb on this support must give largestPercent
    // and not 2000 percent.
    truss.mesh.bearings.ClipCapacity[End::right].Downward.Maximum = 0.5;
    const auto bear = [&](int support, double dead, double full) {
        truss.cases.DesignReactions[deadCase][support].vertical = dead;
        truss.cases.DesignReactions[fullCase][support].vertical = full;
    };
    bear(1, -50, -50);
    bear(2, 990, 1000);
    bear(3, 0, 10);
    // The rows are started afresh, so the right support moves from row 2 to row 3 and nothing of
    // the first run remains.
    ComputeDesignReactions(truss.checks(), truss.tables);
    EXPECT_EQ(percent[1], 0);
    // The dead load governs with the smaller reaction: 990 / 1800 is 55 percent, while 1000 / 2000
    // is only 50.
    EXPECT_NEAR(percent[2], 55, 0.001);
    EXPECT_EQ(percent[3], largestPercent);
}

// Blocks carry 3000 lb in wood, more or less by the duration, and 117.9 lb besides. So the worst case need
// neither have the largest reaction nor the largest for its duration.
TEST(DesignReactions, RateBlocksInEveryCase) {
    CheckedTruss truss;
    truss.records.input.LeftEnd.ReinforcementIndex = 21;
    truss.prepare();
    // The snow load is there to give the design a third case, which the assertion below confirms.
    SaveLoadGroups(truss.job, truss.records.identity.MemberTypeIDIndex,
                   {enteredGroup(1, {{.from = 144, .live = 100, .liveClass = LoadClass::snow}})});
    truss.analyse();
    ASSERT_GE(truss.cases.DesignCaseCount(), 3);
    // The analysed reactions are cleared, so cases beyond the three set below cannot govern.
    for (SupportForces& reactions : truss.cases.DesignReactions) reactions = {};
    // The allowables are 2817.9, 3117.9 and 3567.9 lb, which makes 95.5, 95.7 and 83.8 percent.
    // The third case has the largest reaction, and the first the largest one for its duration,
    // 2690 / 0.9 = 2989, yet the second governs, since the 117.9 lb do not grow with the duration.
    for (const auto& [designCase, duration, reaction] :
         {std::tuple{1, 0.9f, 2690}, {2, 1.0f, 2985}, {3, 1.15f, 2990}}) {
        truss.setDuration(designCase, duration);
        truss.cases.DesignReactions[designCase][1].vertical = reaction;
    }
    ComputeDesignReactions(truss.checks(), truss.tables);
    EXPECT_NEAR(truss.tables.DesignReactionPercent[1], 100 * 2985 / 3117.9, 0.01);
}

// Clip 101 carries 3000 lb and at most 3990, upward 800 and 1280. Blocks carry 3000 in wood, 4500 in
// steel, but hold nothing down.
TEST(DesignReactions, AllowWhatClipAndSupportCarry) {
    using enum ReactionKind;
    // On wood the outer pin gets 3000 * 1.25 = 3750 lb and is cut to 3990 at 1.5; the inner one
    // gets 2000 * 1.25 = 2500, but for uplift it uses the clip's 800 * 1.5 = 1200. On steel the
    // duration drops out. Blocks reach their steel limit of 4500 at a duration of 2, where the
    // wood would give 6000, and their uplift falls back to the clip: 800 * 2 = 1600 is cut to
    // 1280.
    const struct {
        int supportType;
        bool steel;
        bool outerPin;
        ReactionKind kind;
        float duration;
        double allowed;
    } cases[] = {
        {0, false, true, downward, 1.25, 3750},
        {0, false, true, downward, 1.5, 3990},
        {0, false, false, downward, 1.25, 2500},
        {0, false, false, uplift, 1.5, 1200},
        {0, true, true, downward, 1, 3990},
        {0, true, false, downward, 1.25, 2000},
        {11, false, true, downward, 1.25, 3750},
        {11, false, true, downward, 2, 4500},
        {21, false, true, downward, 1, 3000 + 100 * -0.25 / 12 + 120},
        {11, false, true, uplift, 1.25, 1000},
        {23, false, true, uplift, 2, 1280},
    };
    CheckedTruss truss;
    TrussEndInput& end = truss.records.input.LeftEnd;
    // The truss is prepared once, with blocks at this end; the loop then changes only the input
    // and the duration that AllowableReaction reads at each call.
    end.ReinforcementIndex = 11;
    truss.prepare();
    truss.mesh.bearings.InboardClipCapacity[End::left] = 2000;
    for (const auto& c : cases) {
        end.ReinforcementIndex = c.supportType;
        end.IsSupportSteel = c.steel;
        truss.setDuration(fullCase, c.duration);
        EXPECT_NEAR(AllowableReaction(truss.checks(), End::left, c.outerPin, fullCase, c.kind), c.allowed,
                    0.01)
            << &c - cases;
    }
}

// The clip takes a slope of 0.0208; on supports over 3.5 in 0.0104, and over 5.5 in 0.0052.
TEST(BearingPlates, AreNeededByTheSlopeAndTheWidth) {
    // Slopes count by their size in either direction, and 0.02084 still passes where 0.0209 does
    // not. A chord cut back by 0.5 in leaves 3.5 of the 4 in bearing, so the wider limit applies,
    // while one that runs 6 in past gains nothing. A support of 1000 in needs a plate even under a
    // level chord.
    const struct {
        double width;
        double cutoff;
        double slope;
        bool required;
    } cases[] = {
        {3.5, 0, 0.02084, false}, {3.5, 0, -0.0209, true}, {4, -0.5, 0.02, false}, {4, 6, 0.02, true},
        {5.5, 0, -0.0104, false}, {5.6, 0, 0.0104, true},  {1000, 0, 0, true},
    };
    ReadyTruss truss;
    TrussEndInput& end = truss.records.input.RightEnd;
    const auto required = [&](double slope) {
        return BearingPlateRequired(truss.records.input, truss.properties, End::right, slope);
    };
    for (const auto& c : cases) {
        end.SupportWidth = c.width;
        end.TopChordAdjustment = c.cutoff;
        EXPECT_EQ(required(c.slope), c.required) << &c - cases;
    }

    end.SupportWidth = 3.5;
    // Without limits for a falling chord, a slope of 0.01 needs a plate although it is well within
    // 0.0208. At the right end the positive slope is the falling one, so -0.01 keeps its limits.
    truss.properties.Supports[End::right].FallingPlateLimits.reset();
    EXPECT_TRUE(required(0.01));
    EXPECT_FALSE(required(-0.01));
    // At a cantilever the same slope of -0.01 does need a plate.
    end.EndConfiguration = SupportGroup::cantilever;
    EXPECT_TRUE(required(-0.01));
}

}  // namespace
}  // namespace trelvapi
