// The walks over the panels, pins and webs of a truss. In the sample the top chord is the members 25 to 38
// and the odd nodes.
#include <cmath>

#include "BridgingPins.h"
#include "ChecksTest.h"
#include "ControlTexts.h"
#include "PanelChecks.h"
#include "PinChecks.h"
#include "WebChecks.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"
#include "truss/testing/TrussShape.h"

namespace trelvapi {
namespace {

using platform::errorOf;
using enum Sense;

// The tests analyse a small truss, alter its forces, capacities or routs, run the checks and
// compare the ratios, governing cases and texts that are left in the design tables. `checks()`
// makes a new context at every call, so the strengths follow a change in the properties at once.
// What `setUp` derives from the cases does not: it has to run again, and it replaces the tables,
// with all that a test has written there. This function runs the chord checks, then each web with
// the material row chosen by `setUp`, and last the pins as they would be at bridging.
void checkAll(CheckedTruss& truss) {
    for (Chord chord : bothChords) {
        for (const auto check :
             {CheckPinBearings, CheckCrossGrainBending, CheckPins, CheckPanels, CheckParallelToGrain}) {
            check(truss.checks(), truss.tables, chord);
        }
    }
    for (int web = 1; web <= truss.model.WebMemberCount; ++web) {
        CheckWebs(truss.checks(), truss.tables, web, truss.tables.Webs[web].MaterialRow);
    }
    CheckPinsAtBridging(truss.checks(), truss.tables);
}

// The new shape takes effect through a new run and a new mesh. `analyse` comes last because it
// reads that mesh, and it ends with `setUp`, so the design tables are ready for the new truss on
// return.
void reshape(CheckedTruss& truss, const TrussShape& shape) {
    giveShape(shape, truss.records.input);
    truss.beginRun();
    ASSERT_TRUE(truss.remesh());
    truss.analyse();
}

// Leaves the panel this force and no moment, under full load alone.
void loadPanel(CheckedTruss& truss, int member, Sense sense, double force) {
    // Both senses of force and moment are cleared in every case, or an old action of another case
    // could still govern the panel.
    for (int designCase = 1; designCase <= truss.cases.DesignCaseCount(); ++designCase) {
        truss.cases.ChordAxialTable[designCase][member] =
            truss.cases.ChordBendingTable[designCase][member] = {};
    }
    // This drops the further actions of all panels, not just of this one, since they would be
    // rated beside the force that is set below.
    truss.cases.FurtherPanelActions.clear();
    truss.cases.ChordAxialTable[fullCase][member][sense] = force;
}

// Without a design case there is no governing case to name. Each of these checks must then throw
// instead of leaving a ratio of 0, which would read as a part without load.
TEST(Checks, RefuseAPartThatNoDesignCaseLoads) {
    CheckedTruss truss;
    truss.cases.DesignCases.clear();
    for (const auto check : {CheckPinBearings, CheckPins, CheckPanels})
        EXPECT_EQ(errorOf([&] { check(truss.checks(), truss.tables, Chord::top); }), platform::errIndex);
}

// The chord does not go on beyond a support, so nothing holds that end of the panel against buckling.
TEST(Checks, APanelAtASupportIsWeakerThanOneBetweenOthers) {
    CheckedTruss truss;
    // The three panels carry the same force, so a difference in their ratios comes from how their
    // ends are held. Members 26 and 37 lie one panel in from the ends of the chord, and 31 is well
    // inside it.
    for (const int member : {26, 31, 37}) loadPanel(truss, member, compression, 5000);
    checkAll(truss);
    const auto ratio = [&](int member) { return truss.tables.ChordMemberDesign[member].CompressionRatio; };
    EXPECT_GT(ratio(26), 1.05 * ratio(31));
    EXPECT_NEAR(ratio(37), ratio(26), 1e-6);
}

TEST(Checks, RateTheSample) {
    CheckedTruss truss;
    checkAll(truss);
    const MemberDesignTables& tables = truss.tables;
    EXPECT_NEAR(tables.ChordMemberDesign[31].CompressionRatio, 0.386, 0.001);
    EXPECT_NEAR(tables.ChordMemberDesign[45].TensionRatio, 0.548, 0.001);
    // The web ratios are written as force over capacity: 1602 lb of 3900 lb in tension for web 1,
    // and 1572 lb of 3400 lb in compression for web 2.
    EXPECT_NEAR(tables.Webs[1].TensionRatio, 1602 / 3900.0, 0.001);
    EXPECT_NEAR(tables.Webs[2].CompressionRatio, 1572 / 3400.0, 0.001);
    EXPECT_NEAR(tables.PanelPointDesign[5].PinBearingRatio, 0.817, 0.001);
    EXPECT_NEAR(tables.PanelPointDesign[5].ParallelGrainRatio, 0.796, 0.001);
    EXPECT_NEAR(tables.PanelPointDesign[14].TensionPinRatio, 0.869, 0.001);
    // The root is that of about 2072, so the interior length is near 0.548 * 3.5 * 45.5 = 87.3. At
    // the left support it is 50 times the width of 3.5, which is 175.
    EXPECT_NEAR(tables.MaximumUnbracedLength.Interior, 0.548 * 3.5 * std::sqrt(2.2e6 * 6.125 / 6502), 0.1);
    EXPECT_EQ(tables.MaximumUnbracedLength.AtSupport[End::left], 50 * 3.5);

    EXPECT_EQ(tables.TransitionRange, (ByEnd<int>{2, 23}));
    // Pin size and rout change at different nodes: 3, 4, 26 and 27 have the large pin, but only 3
    // and 27 have rout 8.
    for (int node = 3; node <= 27; ++node) {
        EXPECT_EQ(tables.NodePinZone[node], node < 5 || node > 25 ? largePin : standardPin) << node;
        EXPECT_EQ(tables.NodeRout[node], node == 3 || node == 27 ? 8 : 7) << node;
    }
    // Web 24 runs from node 26 to node 27, so only its right end meets a support, and the left one
    // has no value.
    EXPECT_EQ(tables.Webs[24].EndSupport, (ByEnd<std::optional<End>>{std::nullopt, End::right}));

    // The texts name the check, sense and pin that the ratios above came from, so they can be
    // asked for only after `checkAll`.
    const ControlWords words = readControlWords(truss.services.texts);
    const auto pinText = [&](int node, PinCheck check) {
        return NodeControlText(words, truss.services.messages, truss.model, truss.records.input, tables, node,
                               check);
    };
    EXPECT_EQ(pinText(16, PinCheck::combinedLoad), "Btm Pin 07, combined load, tension, standard pin");
    EXPECT_EQ(pinText(3, PinCheck::bearing), "Top Pin 01, pin bearing, large pin");
    EXPECT_EQ(WebControlText(words, truss.properties, tables, 2), "Web 02 , compression, 1.00016 transition");
    EXPECT_EQ(ChordControlText(words, truss.model, tables, 31),
              "Top chord panel 06 , combined load, compression");
}

TEST(Bridging, WeakensThePinOfARowUntilTheRowMoves) {
    CheckedTruss truss;
    checkAll(truss);
    BridgingState bridging{
        .BridgingRows = {{16}, {10, BridgingOffset::beforePin}, {22, BridgingOffset::afterPin}}};
    const auto apply = [&] {
        ApplyBridgingToPins(truss.model, truss.records.input, truss.properties, bridging, truss.tables);
    };
    // It is applied twice on purpose: a second call must start again from the pin without a row,
    // and not take the rout from 7 to 6 and then on to 5.
    apply();
    apply();
    EXPECT_NEAR(truss.tables.PanelPointDesign[16].TensionPinRatio, 0.906, 0.001);
    EXPECT_EQ(truss.tables.NodeRout[16], 6);
    // A row beside the pin leaves the rout as it was. In the text below, node 10 is pin 4 and node
    // 22 is pin 10, since a bottom pin's number is (node - 2) / 2.
    EXPECT_EQ(truss.tables.NodeRout[10], 7);
    EXPECT_EQ(BridgingRowsText(truss.services.texts, truss.model, truss.records.input, bridging),
              "7, 4 Lt, 10 Rt");

    CheckPinsAtBridging(truss.checks(), truss.tables);
    // The row still stands at node 16 and the stored ratio is 0.906, yet the percentage without
    // bridging must remain 86.9. The flag chooses between the two values whatever rows are set.
    EXPECT_NEAR(PanelRatioPercent(truss.tables, 16, false), 86.9, 0.1);
    EXPECT_NEAR(PanelRatioPercent(truss.tables, 16, true), 90.6, 0.1);

    // When the row has moved to node 14, node 16 must get back both its rout of 7 and its first
    // ratio.
    bridging.BridgingRows = {{14}};
    apply();
    EXPECT_NEAR(truss.tables.PanelPointDesign[16].TensionPinRatio, 0.869, 0.001);
    EXPECT_EQ(truss.tables.NodeRout[16], 7);
}

TEST(Bridging, CountsOnlyRealPins) {
    CheckedTruss truss;
    const TrussInput& input = truss.records.input;
    // Node 8 thereby stops being a real pin. The positions then run 4, 6, 10, so the second is
    // node 6 and the third skips to node 10.
    truss.model.CentrePinTable[Segment::bottomLeft] = 8;
    EXPECT_EQ(CountBridgingPositions(truss.model, input), 11);
    EXPECT_EQ(BridgingRowNode(truss.model, input, Chord::bottom, 2), 6);
    EXPECT_EQ(BridgingRowNode(truss.model, input, Chord::bottom, 3), 10);
    // Position 3 is node 10, which the list holds twice. The answer is the later of the two,
    // counted from 1. Position 1 is node 4, which the next list does not hold, so nothing is
    // found.
    EXPECT_EQ(FindBridgingNode(truss.model, input, 3, {10, 6, 10, 8}), 3);
    EXPECT_EQ(FindBridgingNode(truss.model, input, 1, {10, 6}), std::nullopt);
}

// A lower rout number means a wider rout. Web n runs from node n + 2 to node n + 3, so the flag on
// web 3 acts on node 6, and those on webs 6 and 7 meet at node 9.
TEST(SetRoutes, WidensTheRoutForForksAndHardware) {
    CheckedTruss truss;
    Table<WebDesign>& webs = truss.tables.Webs;
    webs[3].SideFlag[End::right] = 1;
    webs[6].SideFlag[End::right] = webs[7].SideFlag[End::left] = 1;
    // Node 11 starts with rout 7 and loses 2 for the header and 1 for the clip, which gives 4. At
    // node 13 a header of 9 would lead below the table, and the result stops at 1.
    truss.analysed.loads.NodeRouts[11] = {.Header = 2, .InvertedClip = 1};
    truss.analysed.loads.NodeRouts[13].Header = 9;
    truss.properties.RoutTable[1][0].EndRout[End::right] = 5;
    // Only the routs are set anew. `setUp` would make new tables and lose the side flags that were
    // written above.
    SetRoutes(truss.checks(), truss.tables);
    // One flagged side takes the rout from 7 to 6, but two at the same node take it to 1. Node 27
    // follows the end rout of the rout table, while node 3 keeps its 8.
    for (const auto& [node, rout] : {std::pair{6, 6}, {9, 1}, {11, 4}, {13, 1}, {3, 8}, {27, 5}}) {
        EXPECT_EQ(truss.tables.NodeRout[node], rout) << node;
    }
}

TEST(Checks, FailOnAMissingRoutOrAForceThatIsNoNumber) {
    CheckedTruss truss;
    // The empty row passes `setUp` unnoticed and shows only when a pin check needs a capacity from
    // it.
    truss.properties.RoutTable[1][1] = {};
    truss.setUp();
    EXPECT_EQ(errorOf([&] { CheckPins(truss.checks(), truss.tables, Chord::bottom); }),
              platform::errDivisionByZero);
    // A force that is no number is refused earlier, in `setUp`, before any check is run.
    truss.cases.WebAxialTable[deadCase][5][tension] = NAN;
    EXPECT_EQ(errorOf([&] { truss.setUp(); }), platform::errOverflow);
}

// A roaming load brings the force along the grain, which relieves the pin, at another place than that across
// it.
TEST(Checks, APinBearsHardestWithNothingAlongTheGrain) {
    CheckedTruss truss;
    truss.cases.PinForceTable[fullCase][9] = 1000;
    truss.cases.PinShearTable[fullCase][9] = 2000;
    truss.cases.FurtherPinActions.resize(fullCase, Table<std::vector<PinActions>>::withRows(9));
    // The force across the grain is as large as the one above, but nothing along the grain goes
    // with it. Its sign must not matter: the expected ratio is 2000 over the capacity across the
    // grain.
    truss.cases.FurtherPinActions[fullCase][9] = {{.alongGrain = 0, .acrossGrain = -2000}};
    truss.setUp();
    CheckPinBearings(truss.checks(), truss.tables, Chord::top);
    const double acrossGrain =
        truss.properties.ChordMaterialTable[1]
            .PerpendicularToGrainForce[truss.tables.NodePinZone[9]][truss.tables.NodeRout[9]];
    EXPECT_NEAR(truss.tables.PanelPointDesign[9].PinBearingRatio, 2000 / acrossGrain, 1e-9);
}

TEST(GoverningCase, WeighsTheDurationAndIsTheFirstOfEqualOnes) {
    CheckedTruss truss;
    const auto loadPin = [&](double dead, double full) {
        truss.cases.PinForceTable[deadCase][9] = truss.cases.PinShearTable[deadCase][9] = dead;
        truss.cases.PinForceTable[fullCase][9] = truss.cases.PinShearTable[fullCase][9] = full;
        // The governing cases depend on the forces, so they have to be found again before the pins
        // are rated.
        truss.setUp();
        CheckPinBearings(truss.checks(), truss.tables, Chord::top);
        return std::array{truss.tables.PinParallelForceCase[9], truss.tables.PinPerpendicularForceCase[9],
                          truss.tables.PinBearingCase[9][standardPin]};
    };
    // Cases are compared by force over duration factor. 850 / 0.9 = 944 is less than 1000, so full
    // load governs. 950 / 0.9 = 1056 is more, and dead load does. Without any force the first case
    // is named, not none.
    EXPECT_EQ(loadPin(850, 1000), (std::array{2, 2, 2}));
    EXPECT_EQ(loadPin(950, 1000), (std::array{1, 1, 1}));
    EXPECT_EQ(loadPin(0, 0), (std::array{1, 1, 1}));
    // The case of the concentrated load no longer counts for the force along the grain or for the
    // bearing, but still does for the force across it. Hence the middle value alone stays 2.
    truss.cases.SafeLoadCheckCase = fullCase;
    EXPECT_EQ(loadPin(850, 1000), (std::array{1, 2, 1}));
}

TEST(SetDesignData, TestsTheReactionsOnceInARun) {
    CheckedTruss truss;
    for (ByEnd<double>& reactions : truss.cases.EndReactions) reactions[End::left] = -10;
    // The constructor has already run `setUp`, so the reactions count as tested and the uplift
    // written above goes unseen until the flags are cleared.
    truss.setUp();
    EXPECT_FALSE(truss.control.ReactionFlags.NegativeReactionsFound);
    truss.control.ReactionFlags = {};
    truss.setUp();
    EXPECT_EQ(truss.control.ReactionFlags, (ReactionTest{true, true}));
    // With negative reactions the design data stop short, and 0 stands for a governing case that
    // was not looked for.
    EXPECT_EQ(truss.tables.WebGoverningCase[1][tension], 0);
}

TEST(SetDesignData, StartsFromTheGradeThatIsAskedFor) {
    CheckedTruss truss(Fixture::trussR);
    // Both chords ask for index 12, which is found in row 3. The bottom chord may have several
    // grades and so starts from row 1 instead. Index 99 is in no row and throws.
    truss.records.input.ChordIndex = {12, 12};
    truss.records.input.MultiGradeChord = {false, true};
    truss.setUp();
    EXPECT_EQ(truss.tables.ChordMaterialBySide, (ByChord<int>{3, 1}));
    truss.records.input.ChordIndex[Chord::top] = 99;
    EXPECT_EQ(errorOf([&] { truss.setUp(); }), platform::errIndex);
}

TEST(CheckPanels, ChooseTheMethod) {
    CheckedTruss truss(Fixture::trussR);
    const ChordMemberRecord* panel = nullptr;
    const auto by = [&](int method) {
        truss.records.parameters.CompressionChordAnalysis = method;
        truss.setUp();
        checkAll(truss);
        // The address is taken anew at every call because `setUp` replaces the tables.
        panel = &truss.tables.ChordMemberDesign[31];
        return panel->CompressionRatio;
    };
    const double nds = by(5);
    EXPECT_FALSE(panel->TarrowValueFound);
    EXPECT_DOUBLE_EQ(panel->PanelDepth, 14.5);

    // The table is asked at 100 plf, where the eight grid points around 6476 lb on a panel of 24 give 125.2.
    const double byTable = by(0);
    EXPECT_TRUE(panel->TarrowValueFound);
    EXPECT_NEAR(byTable, 100 / 125.2, 0.002);
    // Method 2 rates by both ways and keeps the larger ratio. Method 3 is unknown for this profile
    // and throws, but is accepted further down for a radius pitched truss.
    EXPECT_EQ(by(2), std::max(byTable, nds));
    EXPECT_EQ(platform::errorTextOf([&] { by(3); }),
              std::to_string(errEngine) + ": Unknown compression chord analysis (pins).");

    // With no uniform load under full load, the table cannot be used, and method 0 falls back on
    // the result of method 5.
    truss.cases.MemberCaseResults[fullCase][31].PanelUniformLoad = 0;
    EXPECT_EQ(by(0), nds);
    EXPECT_FALSE(panel->TarrowValueFound);

    truss.records.input.Profile = TrussProfile::radiusPitched;
    EXPECT_EQ(by(3), nds);
    EXPECT_GT(by(1), nds);
}

// A chord of two pieces of 1.25 in may go 95 in without a brace. At 84.8 in its Euler stress is 200 psi, by
// which 1200 lb use all its strength: 9 % of what crushes the wood.
TEST(CheckPanels, BraceTheBottomChordForTheLeastForceThatNeedsIt) {
    // The same 1200 lb needs a brace on the pair, but not on the single piece of 3.5 in. The last
    // spacing, 175, is 50 times that width.
    const struct {
        bool hasPair;
        double force;
        std::optional<double> spacing;
    } cases[] = {{true, 0, {}}, {true, 700, {}}, {true, 1200, 84.8}, {false, 1200, {}}, {false, 1800, 175}};
    CheckedTruss truss;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.force);
        truss.properties.Series.DoubleChord = c.hasPair;
        truss.properties.Series.ChordWidth = c.hasPair ? 2.5 : 3.5;
        loadPanel(truss, 45, compression, c.force);
        CheckPanels(truss.checks(), truss.tables, Chord::bottom);
        const std::optional<double> spacing = bottomBraceSpacing(truss.checks(), truss.tables, 1);
        EXPECT_EQ(spacing.has_value(), c.spacing.has_value());
        EXPECT_NEAR(spacing.value_or(0), c.spacing.value_or(0), 0.2);
    }
}

TEST(CheckPanels, TakeTheWeakerGradeAndItsFingerJoint) {
    CheckedTruss truss;
    Table<ChordMaterialRow>& grades = truss.properties.ChordMaterialTable;
    grades.add(grades[1]);
    grades[2].TensionCapacity[noPin][0] = 10000;
    truss.properties.DesignMethodology.LVLFingerJointTension = 8000;
    truss.properties.DesignMethodology.LSLFingerJointTension = 6250;
    loadPanel(truss, 45, tension, 5000);
    // Only node 16, at an end of panel 45, gets the second grade, so the panel lies between two
    // grades and the weaker must count: 5000 / 10000 = 0.5.
    truss.tables.NodeChordRow[16] = 2;
    const auto ratio = [&] {
        CheckPanels(truss.checks(), truss.tables, Chord::bottom);
        return truss.tables.ChordMemberDesign[45].TensionRatio;
    };
    EXPECT_DOUBLE_EQ(ratio(), 0.5);
    // The finger joint now makes the first grade the weaker: 5000 / 8000 = 0.625. With the other
    // material it is rated by the LSL value, 5000 / 6250 = 0.8.
    grades[1].RepetitiveMemberID = Lumber::lvl;
    EXPECT_DOUBLE_EQ(ratio(), 0.625);
    grades[1].ChordMaterialID = 52;
    EXPECT_DOUBLE_EQ(ratio(), 0.8);

    truss.records.input.SpliceTensionConnector = true;
    truss.model.SpliceMember = 45;
    // The connector at the splice takes 5000 lb in the wood, which gives a ratio of 1. A steel
    // force of 0 sets no limit.
    truss.properties.TensionConnector = {.WoodForce = 5000, .SteelForce = 0};
    EXPECT_DOUBLE_EQ(ratio(), 1);
}

// The stronger grade suffers most from the force of the full load, the other from the moment of the dead
// load.
TEST(CheckPanels, FindTheCaseThatGovernsTheGradeInHand) {
    CheckedTruss truss;
    Table<ChordMaterialRow>& grades = truss.properties.ChordMaterialTable;
    grades.add(grades[1]);
    grades[1].TensionCapacity[noPin][0] = grades[2].TensionCapacity[noPin][0] = 10000;
    grades[1].BendingCapacity[noPin][0] = 4000;
    grades[2].BendingCapacity[noPin][0] = 1000;
    loadPanel(truss, 45, tension, 5000);
    // The dead moment is 720. Grade 1 uses 720 / (0.9 * 4000) = 0.2 of its strength in it, less
    // than the 0.5 from tension. Grade 2 uses 720 / (0.9 * 1000) = 0.8, which is more.
    truss.cases.ChordBendingTable[deadCase][45][tension] = 0.9 * 800;
    truss.setUp();
    for (const auto& [grade, ratio, governing] : {std::tuple{1, 0.5, fullCase}, {2, 0.8, deadCase}}) {
        // The grade is changed after `setUp`, which would put row 1 back everywhere. `CheckPanels`
        // must therefore find the governing case of the grade by itself.
        std::ranges::fill(truss.tables.NodeChordRow, grade);
        CheckPanels(truss.checks(), truss.tables, Chord::bottom);
        EXPECT_NEAR(truss.tables.ChordMemberDesign[45].TensionRatio, ratio, 1e-6);
        EXPECT_EQ(truss.tables.ChordPanelGoverningCase[45][tension], governing);
    }
}

// The sample's chord takes 612 lb, and 0.9 of it under dead load alone.
TEST(CheckPanels, RateTheShearOfTheTopChord) {
    CheckedTruss truss;
    truss.cases.MemberCaseResults[deadCase][31].PanelShear = 500;
    truss.cases.MemberCaseResults[fullCase][31].PanelShear = 520;
    checkAll(truss);
    // The smaller shear governs: 500 / 551 = 0.908 under dead load, against 520 / 612 = 0.850
    // under full load. It is also the largest ratio of the panel, so the control text names shear.
    EXPECT_NEAR(truss.tables.ChordMemberDesign[31].largestRatio(), 500 / (0.9 * 612), 0.001);
    EXPECT_EQ(truss.tables.ChordMemberDesign[45].ShearRatio, 0);
    const ControlWords words = readControlWords(truss.services.texts);
    EXPECT_EQ(ChordControlText(words, truss.model, truss.tables, 31), "Top chord panel 06 , shear");
}

TEST(CheckWebs, RateAtLeastTheForcesThatAreGiven) {
    CheckedTruss truss;
    truss.properties.WebMaterialTable[2].FlattenCompression = 2000;
    truss.tables.FlattenedEndWebs = {1};
    // The given forces are a floor under the analysed ones. The 500 lb in compression is rated
    // against the flattened end, 500 / 2000 = 0.25, while the 1000 lb in tension is less than the
    // 1602 lb that the web has.
    CheckWebs(truss.checks(), truss.tables, 1, 2, {500, 1000});
    EXPECT_DOUBLE_EQ(truss.tables.Webs[1].CompressionRatio, 0.25);
    EXPECT_NEAR(truss.tables.Webs[1].TensionRatio, 1602 / 3900.0, 0.001);
}

TEST(Checks, KnowTheRidgeOfAScissorsTruss) {
    CheckedTruss truss(Fixture::trussA);
    reshape(truss, {.profile = TrussProfile::scissors, .slope = 1, .ridgeDepth = 20});
    const TrussModel& model = truss.model;
    const int apex = model.ScissorsApexMember.value();
    for (int member = apex - 3; member <= apex + 3; ++member) loadPanel(truss, member, tension, 3000);
    // `reshape` has run `setUp` already, but the panel forces were changed since, so the governing
    // cases are found once more.
    truss.setUp();
    checkAll(truss);

    const MemberDesignTables& tables = truss.tables;
    EXPECT_EQ(tables.ScissorsPanelCode, 1);
    for (int member = apex - 3; member <= apex + 3; ++member) {
        // The connector covers four panels, from one before the apex member to two after it. There
        // the ratio is exactly 3000 / 6000, and in the other three it must differ.
        const bool inConnector = member >= apex - 1 && member <= apex + 2;
        EXPECT_EQ(tables.ChordMemberDesign[member].TensionRatio == 3000 / 6000.0, inConnector)
            << member - apex;
    }
    for (int node = model.RidgeNode - 2; node <= model.RidgeNode + 2; ++node) {
        EXPECT_EQ(tables.NodePinZone[node], std::abs(node - model.RidgeNode) <= 1 ? largePin : standardPin);
    }
    // The ridge ends a run of panels as a support does: the panel that ends at it counts as an end
    // panel, and the one before that as an inner one.
    const int beforeRidge = model.NodeChordMembers[model.RidgeNode].ending.value();
    EXPECT_EQ(tables.ChordMemberDesign[beforeRidge].PositionCode, PanelKind::endPanel);
    EXPECT_EQ(tables.ChordMemberDesign[beforeRidge - 1].PositionCode, PanelKind::innerPanel);
}

TEST(Checks, KnowTheTwoPinsOfACantilever) {
    CheckedTruss truss(Fixture::trussA);
    reshape(truss, {.left = {.cantilever = 48}, .right = {.bearing = Chord::bottom}});
    checkAll(truss);
    const TrussModel& model = truss.model;
    const SupportPins& pins = model.SupportNodes[End::left];
    const int between = model.NodeChordMembers[pins.pin].starting.value();
    EXPECT_EQ(truss.tables.ChordMemberDesign[between].PositionCode, PanelKind::betweenBearingPins);
    EXPECT_EQ(truss.tables.NodeRout[pins.pin], 6);
    EXPECT_EQ(truss.tables.NodeRout[pins.secondPin.value()], 6);

    const int firstInSpan = model.NodeWebMembers[*pins.secondPin].starting.value();
    // The range on the left is counted from the first web after the second pin, so the webs of the
    // cantilever stay outside it.
    EXPECT_EQ(truss.tables.TransitionRange, (ByEnd<int>{firstInSpan + 1, model.WebMemberCount - 2}));
}

}  // namespace
}  // namespace trelvapi
