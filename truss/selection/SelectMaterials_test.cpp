/*
 * Checks the selection of pins, webs and chord grades on whole trusses that are meshed, loaded and
 * analysed first. A test changes the records, properties or controls, analyses again if the loads
 * or the shape changed, selects, and then reads the tables. Expected figures are worked by hand
 * where the sum is short. Selection starts from new design tables each time, while the analysis
 * and the changed records stay until something replaces them.
 */
#include "SelectMaterials.h"

#include <gtest/gtest.h>

#include <cmath>

#include "ChordGradeRecords.h"
#include "HalfSpanShear.h"
#include "LayoutSymmetry.h"
#include "SelectPins.h"
#include "WebDemands.h"
#include "platform/testing/ErrorOf.h"
#include "truss/analysis/LayoutAnalysis.h"
#include "truss/checks/DesignData.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadGroups.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

// Turns a load per square foot into one per square inch. Over a width of 24 inches, 125 becomes
// 125 / 144 x 24 = 20.83 per inch of span.
constexpr double psf = 1.0 / 144;

// A meshed truss with its analysis and design tables. The constructor analyses but does not
// select, so a test can still change properties and controls before the first select().
struct SelectedTruss : MeshedTruss {
    SelectedTruss() : MeshedTruss(Fixture::trussR) { analyse(); }

    // The context is put together anew for each call, so a change to the records, options or
    // controls counts from the next call on.
    SelectionContext selection() {
        return {{{services, records, properties, mesh.bearings, model}, analysed}, options, control};
    }

    // Has to run again after a change of load or shape, because select() works from the stored
    // analysis and does not renew it.
    void analyse() {
        analysed =
            analyseLayout(selection(), {ReadLoadGroups(services, job, records),
                                        ReadLoadFactors(services, records.project, records.parameters)});
    }
    MemberDesignTables freshTables() { return SetDesignData(selection(), control.ReactionFlags); }

    // Starts from fresh tables, so that no tube, fork mark or ratio of an earlier selection
    // carries over.
    void select() {
        tables = freshTables();
        SelectMaterials(selection(), tables);
    }

    // The order matters: the mesh follows from the shape, the forces from the mesh, and the
    // materials from the forces. A failed ASSERT leaves this helper, but the test that called it
    // goes on.
    void selectFor(const TrussShape& shape) {
        beginRun(shape);
        ASSERT_TRUE(meshFewestPanels());
        analyse();
        select();
    }

    // Empty when the grades of the nodes cannot be written as one record for each chord.
    std::optional<MaterialSelection> materials() {
        return SetupChordMaterials(services, model, records.input, tables, false);
    }

    // Holds for a web that has been given a tube, so after select() and not on fresh tables.
    const WebMaterialRow& tubeOf(int web) const {
        return properties.WebMaterialTable[tables.Webs[web].MaterialRow];
    }

    AnalysedLayout analysed;
    MemberDesignTables tables;
};

TEST(WebDemands, FollowFromTheShearUnderHalfTheLiveLoad) {
    HalfLoadedSpan span{.span = 288,
                        .panelCount = 12,
                        .panelLength = 24,
                        .liveLoad = 125 * psf * 24,
                        .deadLoad = 15 * psf * 24};
    // The live load is 20.83 x 288 = 6000 in all, and an eighth of it is 750. Half a panel of dead
    // load adds 2.5 x 24 / 2 = 30.
    EXPECT_NEAR(WebDesignShear(span), 780.0, 0.05);

    HalfLoadedSpan pitched = span;  // 750 + (1 - 125 / 280) x 10000 x 0.1 x 13 / 12 - 280
    pitched.ridgeSlope = std::asin(0.1);
    pitched.chordForce = 10000;
    EXPECT_NEAR(WebDesignShear(pitched), 1069.7, 0.05);

    span.panelCount = 11;
    span.panelLength = 288.0 / 11;
    // With an odd number of panels a whole panel of dead load counts: 750 + 2.5 x 26.18 = 815.5.
    EXPECT_NEAR(WebDesignShear(span), 815.5, 0.05);

    const double cosine = 14.5 / std::hypot(12, 14.5);
    // The full demand is 780 / 0.770 = 1012.5. Swapping the two forces swaps the demands, a force
    // of 0.5 is too small to favour a sense so that both get the full demand, and a force of 1014,
    // above the full demand, leaves none in the other sense.
    const std::pair<BySense<double>, BySense<double>> cases[] = {
        {{0, 500}, {513.2, 1012.5}},
        {{500, 0}, {1012.5, 513.2}},
        {{0, 1014}, {0, 1012.5}},
        {{0, 0.5}, {1012.5, 1012.5}},
    };
    for (const auto& [forces, demands] : cases) {
        for (Sense sense : bothSenses)
            EXPECT_NEAR(webDemands(780, cosine, forces)[sense], demands[sense], 0.05);
    }
}

TEST(WebDemands, HoldForHeavyFloorsOnRequest) {
    SelectedTruss truss;
    // Analyses again for each load, as the demands are read from the analysis. Web 12 is one of
    // the two in the middle of 24.
    const auto demandAtMidspan = [&](double liveLoad) {
        truss.records.parameters.BaseLoads.TCLiveLoad = liveLoad * psf;
        truss.analyse();
        return CalcWebAxialForces(truss.selection())[12][Sense::compression];
    };
    // The rule starts at 125: one pound less gives the web no demand at all.
    EXPECT_EQ(demandAtMidspan(124), 0);
    EXPECT_NEAR(demandAtMidspan(125), 1012.5, 0.05);

    truss.select();
    EXPECT_GT(truss.tables.Webs[12].TensionRatio, 0);

    // Without the live load case there is nothing to halve, and the table comes back with its 24
    // rows, all zero.
    truss.analysed.cases.LiveDeflectionCase.reset();
    EXPECT_EQ(CalcWebAxialForces(truss.selection()), Table<BySense<double>>::withRows(24));
    truss.options.WebForceOption = false;
    // The new analysis inside demandAtMidspan replaces the one whose case was reset above, so the
    // zero here comes from the option alone.
    EXPECT_EQ(demandAtMidspan(125), 0);
}

TEST(SelectWebs, TakesTheFirstTubeWithinTheLimitOrElseTheBest) {
    SelectedTruss truss;
    truss.select();
    EXPECT_EQ(truss.tubeOf(1).Label, "1.00018");
    // At 67 % the first tube is over a limit of 65, so the search goes on to the next that carries
    // the web.
    truss.control.DesignCapacityLimit = 65;  // the web stands at 67 %
    truss.select();
    EXPECT_EQ(truss.tubeOf(1).Label, "1.00016");

    // Now no tube comes within the limit. The search runs through the whole table and keeps the
    // tube with the smallest ratio, here the one of double strength, although it is overloaded at
    // 1.605.
    for (WebMaterialRow& tube : truss.properties.WebMaterialTable)
        tube.Tension = tube.Label == "1.00016" ? 1000 : 500;
    truss.select();
    EXPECT_EQ(truss.tubeOf(1).Label, "1.00016");
    EXPECT_NEAR(truss.tables.Webs[1].TensionRatio, 1.605, 0.01);
}

TEST(SelectWebs, StopsAtAWebThatNoTubeSuits) {
    SelectedTruss truss;
    // The web on the right support then finds no tube that may stand there, and the selection ends
    // in an error instead of leaving the web without a tube.
    for (WebMaterialRow& tube : truss.properties.WebMaterialTable) tube.StarterAllowed[End::right] = false;
    EXPECT_EQ(platform::errorTextOf([&] { truss.select(); }),
              std::to_string(errEngine) + ": No web material suits one of the webs.");
}

TEST(SelectWebs, ForksTheEndsThatTakeAnotherTubeIn) {
    SelectedTruss truss;
    // Checks the marks and the tube together: a web with a mark at either end must have a forked
    // tube, and one without marks must not.
    const auto expectForks = [&](int web, ByEnd<int> forks) {
        EXPECT_EQ(truss.tables.Webs[web].SideFlag.entries, forks.entries) << "web " << web;
        EXPECT_EQ(truss.tubeOf(web).SplitOrForkTensionWeb != 0, forks != ByEnd<int>{}) << "web " << web;
    };
    truss.select();
    expectForks(1, {0, 0});
    EXPECT_EQ(truss.tables.FlattenedEndWebs, (std::vector{1, 1, 24, 24}));  // clip 102 has a centred pin

    // A special compression web, between two that are forked toward it
    for (WebMaterialRow& tube : truss.properties.WebMaterialTable) {
        if (tube.Label == "1.00018") tube.Compression = 1500;
        if (tube.Label == "1.00016") tube.SpecialCompressionWeb = 2;
    }
    truss.select();
    EXPECT_EQ(truss.tubeOf(2).Label, "1.00016");
    // Web 2 is the special one, so web 1 is forked at its right end and web 3 at its left. Web 5
    // is no neighbour of it and stays plain.
    expectForks(1, {0, 1});
    expectForks(3, {1, 0});
    expectForks(5, {0, 0});

    // The thickest tube at a support
    truss.prepare();
    // Of all the tubes, this leaves those of gauge 13 for the right support. Web 24 stands there,
    // so its fork is at the left end, away from the bearing.
    for (WebMaterialRow& tube : truss.properties.WebMaterialTable)
        tube.StarterAllowed[End::right] = tube.Gauge == 13;
    truss.select();
    expectForks(24, {1, 0});

    // Between double chords
    truss.selectFor({.series = 2});
    // The first and the last web are forked at their inner ends, which mirror each other.
    expectForks(1, {0, 1});
    expectForks(truss.model.WebMemberCount, {1, 0});
    EXPECT_TRUE(truss.tables.FlattenedEndWebs.empty());
}

TEST(LayoutSymmetry, NeedsTheSameEndsAndPanels) {
    const struct {
        const char* name;
        TrussShape shape;
        bool isSymmetric;
    } cases[] = {
        {"parallel", {}, true},
        {"on the bottom chord", {.left = {Chord::bottom}, .right = {Chord::bottom}}, true},
        {"on different chords", {.left = {Chord::bottom}}, false},
        {"one cantilever", {.left = {.cantilever = 36}}, false},
        {"tapered", {.profile = TrussProfile::tapered, .right = {.depth = 20}}, false},
        {"pitched", {.profile = TrussProfile::pitched, .ridgeDepth = 24}, true},
        {"ridge off centre", {.profile = TrussProfile::pitched, .ridgeDepth = 24, .ridgeShift = 28}, false},
    };
    // One truss serves all the cases. The lengths changed below do not reach them, because each
    // case begins a new run and meshes again.
    MeshedTruss truss(Fixture::trussA);
    const auto isSymmetric = [&] {
        return TestLayoutSymmetry(truss.model, truss.records.input, truss.records.chords);
    };
    // The first member is the end piece of the chord, and its length is left out of the
    // comparison. Five members further in, a difference of 0.00001 is enough to break the
    // symmetry.
    truss.model.MemberLength[truss.model.firstMember(Chord::top)] += 1;
    EXPECT_TRUE(isSymmetric());
    truss.model.MemberLength[truss.model.firstMember(Chord::top) + 5] += 0.00001;
    EXPECT_FALSE(isSymmetric());

    for (const auto& c : cases) {
        truss.beginRun(c.shape);
        ASSERT_TRUE(truss.meshFewestPanels()) << c.name;
        EXPECT_EQ(isSymmetric(), c.isSymmetric) << c.name;
    }
}

TEST(SelectChords, SubstitutesWhileTheChordPasses) {
    using Change = void (*)(SelectedTruss&);
    // Rows count down the chord material table, so a higher number is a weaker grade. In a final
    // layout the top chord gets to row 3 and the bottom chord to row 2; the other cases each alter
    // one condition of that.
    const struct {
        const char* name;
        Change change;
        int topRow, bottomRow;
    } cases[] = {
        {"final", [](SelectedTruss&) {}, 3, 2},
        {"in the search", [](SelectedTruss& t) { t.control.FixedLayoutDesigned = false; }, 1, 1},
        {"a series that does not",
         [](SelectedTruss& t) { t.properties.Series.SubstituteChordMaterial = false; }, 1, 1},
        {"one that keeps its top chord", [](SelectedTruss& t) { t.records.input.Series = 10; }, 1, 2},
        {"a grade on request only",
         [](SelectedTruss& t) { t.properties.ChordMaterialTable[3].ChordMaterialID = 52; }, 2, 2},
        {"too weak from the start",
         [](SelectedTruss& t) {
             t.records.input.ChordIndex = {11, 12};
         },
         3, 3},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // A new truss for each case, because the changes reach into the property tables and would
        // otherwise pile up.
        SelectedTruss truss;
        truss.control.FixedLayoutDesigned = true;
        truss.records.input.MultiGradeChord = {};
        // Runs after the flag for a final layout is set, so that the case of the search can clear
        // it again.
        c.change(truss);
        truss.select();
        const MaterialSelection materials = truss.materials().value();
        // A chord in one grade repeats its row for both grades and has 0 for both transition pins.
        EXPECT_EQ(materials.Chords[Chord::top], (ChordGradeRecord{false, c.topRow, c.topRow, 0, 0}));
        EXPECT_EQ(materials.Chords[Chord::bottom], (ChordGradeRecord{false, c.bottomRow, c.bottomRow, 0, 0}));
    }
}

TEST(UserMaterials, GiveTheRatiosOfTheDesignThatChoseThem) {
    SelectedTruss truss;
    // In a final layout the chords may get cheaper grades than those they start from, so the test
    // also covers grades that the seeding alone would not give.
    truss.control.FixedLayoutDesigned = true;
    for (const double liveLoad : {48, 100}) {  // two grades; no standard pins
        truss.records.parameters.BaseLoads.TCLiveLoad = liveLoad * psf;
        truss.analyse();
        truss.select();
        // Tables from a final selection are good for holdMaterials only. They are put aside, and
        // fresh ones take their materials and get ratios that can be compared.
        const MemberDesignTables chosen = std::exchange(truss.tables, truss.freshTables());
        holdMaterials(truss.selection(), truss.tables, chosen);

        MemberDesignTables applied = truss.freshTables();
        ASSERT_TRUE(ApplyUserMaterials(truss.selection(), applied, truss.materials().value()));
        EXPECT_EQ(applied.NodeChordRow, truss.tables.NodeChordRow);
        EXPECT_EQ(applied.NodePinZone, truss.tables.NodePinZone);
        // Equal percentages show that both ways lead through the same checks, with the same tubes,
        // pins and grades.
        EXPECT_EQ(percentagesOf(truss.model, applied), percentagesOf(truss.model, truss.tables));
    }
}

TEST(UserMaterials, CarryAsMuchWithAForkUnderACantilever) {
    SelectedTruss truss;
    truss.selectFor({.profile = TrussProfile::scissors,
                     .left = {.depth = 20, .cantilever = 70},
                     .right = {.depth = 20},
                     .slope = 2,
                     .ridgeDepth = 20,
                     .span = 340,
                     .series = 2});
    // A small compression is forced on web 6 in each design case. This has to come after the
    // analysis, which would overwrite it, and before the selection that reads it.
    LoadCaseTables& cases = truss.analysed.cases;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase)
        cases.WebAxialTable[designCase][6][Sense::compression] = 50;
    truss.select();
    // These two hold the case in place: web 6 has its right end on the left support and has a
    // forked tube. Without them the comparison below could pass on an ordinary web.
    ASSERT_EQ(truss.tables.Webs[6].EndSupport[End::right], End::left);
    ASSERT_EQ(truss.tubeOf(6).SplitOrForkTensionWeb, 1);

    MemberDesignTables applied = truss.freshTables();
    ASSERT_TRUE(ApplyUserMaterials(truss.selection(), applied, truss.materials().value()));
    // The whole entry is compared, marks as well as ratios, so the marks that rateWebs sets for
    // the time of its check must be gone again.
    EXPECT_EQ(applied.Webs[6], truss.tables.Webs[6]);
}

TEST(ChordGradeRecords, NeedTheEndGradeAtBothEnds) {
    SelectedTruss truss;
    truss.select();
    // Gives the other grade to one end of the bottom chord only. A record has one end grade for
    // both ends, so there is no answer but a message.
    for (int node = 2; node <= 8; node += 2) truss.tables.NodeChordRow[node] = 2;
    EXPECT_FALSE(truss.materials());
    EXPECT_EQ(truss.takeMessages(), truss.services.texts.caption(TextId{615}) + "\n");

    // With the far end in the same grade the record can be written: row 2 at the ends, row 1
    // between them, and the transitions at pins 4 and 8.
    for (int node = 20; node <= 28; node += 2) truss.tables.NodeChordRow[node] = 2;
    EXPECT_EQ(truss.materials().value().Chords[Chord::bottom], (ChordGradeRecord{true, 2, 1, 4, 8}));
}

TEST(ChordGradeRecords, OfferTheThirdPinFromEachSupport) {
    MeshedTruss truss(Fixture::trussR);
    const auto pins = [&](Chord chord) {
        const auto pin = [&](End side) {
            // No node has the number 0, so it can stand for a pin that is not there, as on the
            // empty mesh below.
            return DefaultGradeTransitionPin(truss.model, truss.records.input, chord, side).value_or(0);
        };
        return std::pair{pin(End::left), pin(End::right)};
    };
    // Twelve panels have 13 pins, and the third from the right is pin 11. The bottom chord has one
    // pin less, which makes it pin 10.
    EXPECT_EQ(pins(Chord::top), std::pair(3, 11));
    EXPECT_EQ(pins(Chord::bottom), std::pair(3, 10));

    truss.beginRun({.span = 100});  // four panels on top, and three below
    ASSERT_TRUE(truss.meshFewestPanels());
    // Five pins on top have the same third pin from either side. Of the four below, the third from
    // each side would be 3 and 2, which cross, and the end pins 1 and 4 are offered instead.
    EXPECT_EQ(pins(Chord::top), std::pair(3, 3));
    EXPECT_EQ(pins(Chord::bottom), std::pair(1, 4));

    ClearMesh(truss.model);
    EXPECT_EQ(pins(Chord::top), std::pair(0, 0));
}

TEST(Percentages, KeepEachCheckOfAPinApart) {
    SelectedTruss truss;
    truss.select();
    PanelPointRecord& pin = truss.tables.PanelPointDesign[7];
    pin.CompressionPinRatio = 0.25, pin.TensionPinRatio = 0.5;
    pin.PinBearingRatio = 0.75, pin.CrossGrainRatio = 1.25, pin.ParallelGrainRatio = 1.5;
    const LayoutUse use = percentagesOf(truss.model, truss.tables);
    // The larger of the two section ratios, 0.5 over 0.25, gives the 50. The other three checks
    // have percentages of their own.
    EXPECT_EQ(use.PinPercent[7], 50);
    EXPECT_EQ(use.PinBearingPercent[7], 75);
    EXPECT_EQ(use.CrossGrainPercent[7], 125);
    EXPECT_EQ(use.ParallelGrainPercent[7], 150);
}

// Sets one end pin by hand and folds it into the percentages. The tables and the cutoff increase
// live through all calls in a test, so a later call sees what an earlier one left.
class EndPins : public testing::Test, protected SelectedTruss {
protected:
    EndPins() {
        select();
        control.DesignCapacityLimit = 100.5;
    }

    LayoutUse useWith(Chord chord, double bearingRatio) {
        // Clears the other end pins, so that the one set below is the only one that can change the
        // result.
        tables.EndPinRecord = {};
        EndPin& pin = tables.EndPinRecord[chord][End::left];
        pin.EndSplitRatio = 0.8;
        pin.EndPinBearingRatio = bearingRatio;
        pin.GoverningCase = 1;
        pin.PinNode = chord == Chord::top ? 3 : 4;
        LayoutUse use = percentagesOf(model, tables);
        foldInEndPins(services.texts, records.input, control, tables, use, cutoffIncrease);
        return use;
    }

    ByEnd<double> cutoffIncrease;
};

TEST_F(EndPins, OnATopChordBearingOnlyWarnUntilTheLayoutIsFinal) {
    LayoutUse expected = percentagesOf(model, tables);
    // 100.5 % is equal to the limit and not above it, so there is no warning yet.
    EXPECT_EQ(useWith(Chord::top, 1.005), expected);
    expected.CutoffWarning[End::left] =
        "Top chord left end cutoff is too short due to load. - 105.2% - INCREASE CUTOFF LENGTH, IF POSSIBLE.";
    EXPECT_EQ(useWith(Chord::top, 1.052), expected);

    control.FixedLayoutDesigned = true;
    const LayoutUse use = useWith(Chord::top, 1.052);
    EXPECT_NEAR(use.PinBearingPercent[3], 105.2, 1e-9);
    EXPECT_NEAR(use.ParallelGrainPercent[3], 80, 1e-9);
    EXPECT_EQ(use.PinNote[3], "Top chord left end, splitting along the grain");
    EXPECT_EQ(use.CutoffWarning[End::left], "");
    EXPECT_NEAR(tables.PanelPointDesign[3].PinBearingRatio, 1.052, 1e-9);
    EXPECT_EQ(tables.PinParallelForceCase[3], 1);
    // A ratio of 10 would be 1000 %, which is cut to the largest percentage.
    EXPECT_EQ(useWith(Chord::top, 10).PinBearingPercent[3], 999.9);
}

TEST_F(EndPins, OfABottomChordThatBearsAskForMoreChord) {
    useWith(Chord::bottom, 1.052);
    EXPECT_EQ(cutoffIncrease[End::left], 0);

    records.input.LeftEnd.IsTopChordBearing = false;
    useWith(Chord::bottom, 1.06);
    // The ratios have to rise from call to call. The first leaves 1.06 on the node, and an end pin
    // that does not exceed its node is passed over. Each of the two calls adds one inch, hence 2.
    useWith(Chord::bottom, 1.07);
    EXPECT_EQ(cutoffIncrease.entries, (std::array{2.0, 0.0}));
}

}  // namespace
}  // namespace trelvapi
