/*
 * Runs SetUpDesign on sample trusses in a given mesh and compares chosen rows, uses and listed
 * overloads with expected numbers; the tests of the result list and of vibration start from the
 * same designs. OneLayout builds a fresh run for each set-up, first as a trial and then, for the
 * final design, once more as a fixed layout. Tests that alter the records or truss.properties do
 * so before the set-up; those that alter run do so after it and call only the step under test,
 * since a new set-up would wipe the change.
 */
#include "SetUpDesign.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "DesignResultList.h"
#include "DesignTest.h"
#include "Vibration.h"
#include "platform/testing/ErrorOf.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadGroups.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

// Turns pounds per square foot into pounds per square inch, as a square foot has 144 square
// inches: 48 * psf is one third.
constexpr double psf = 1.0 / 144;

// A truss in the layout of main panels, without a search.
struct OneLayout : MeshedTruss {
    using MeshedTruss::MeshedTruss;

    void setUpTrial() {
        // Assigned in place, so design and any reference that a test holds into run stay valid. It
        // also empties designed.Webs, which keeps the materials of an earlier set-up out of the
        // analysis below.
        run = {};
        run.control.DesignCapacityLimit = limit;
        run.properties = properties;
        run.loads.groups = ReadLoadGroups(services, job, records);
        run.loads.factors = ReadLoadFactors(services, records.project, records.parameters);
        run.words = readControlWords(services.texts);
        run.mesh = mesh;
        analyseMesh(design);
        SetUpDesign(design);
    }

    // The trial comes first because the second analysis works with the webs and main grades that
    // it has stored. Only the second pass, with FixedLayoutDesigned, confirms materials under
    // their own forces and places bridging on the pins.
    void setUpFinal() {
        setUpTrial();
        run.control.FixedLayoutDesigned = true;
        analyseMesh(design);
        SetUpDesign(design);
    }

    std::vector<int> mainGrades() const {
        return {grades[Chord::top].DataMain, grades[Chord::bottom].DataMain};
    }
    Lines overloads() const { return linesOf(forms.gfrmDesign.lstOverLoaded); }

    // Copied into the run by each set-up, so a test changes it here and not in run.control.
    double limit = 100.5;
    DesignRun run;
    DesignView view;
    const UnitCosts unitCosts;
    const DesignContext design{services, units,   forms,   PropertyDB, unitCosts,
                               job,      records, options, run,        view};
    // Refers to the stored design, not to the run: it shows what keepMaterials has written, and a
    // test that locks materials writes its own grades through it.
    ByChord<ChordGradeRecord>& grades = records.design.Materials.Chords;
};

// Gives the places in rising order and an empty list when the value is absent, so a test can name
// all places at once and notice one too many.
std::vector<int> placesOf(const Table<int>& table, int value) {
    std::vector<int> places;
    for (int place = table.first(); place <= table.last(); ++place) {
        if (table[place] == value) places.push_back(place);
    }
    return places;
}

// Takes a pointer to a member, so that one helper serves both PinZones and MaterialRow. The values
// keep the order of the webs.
Table<int> ofWebs(const DesignRun& run, int WebDesign::*field) {
    Table<int> values;
    for (const WebDesign& web : run.tables.Webs) values.add(web.*field);
    return values;
}

TEST(SetUpDesign, RatesEveryPartOfTheSample) {
    OneLayout truss(Fixture::sample);
    const LayoutUse& use = truss.run.use;
    truss.setUpTrial();
    // The trial leaves bridging out of the pins. The final design expects 90.6 for the same pin,
    // so the pair of numbers shows that ratePins adds the bridging to a fixed layout only.
    EXPECT_NEAR(use.PinPercent[16], 86.9, 0.05);

    truss.setUpFinal();
    EXPECT_EQ(placesOf(ofWebs(truss.run, &WebDesign::PinZones), 3), (std::vector{2, 23}));
    EXPECT_EQ(placesOf(truss.run.tables.NodePinZone, largePin), (std::vector{3, 4, 26, 27}));
    EXPECT_NEAR(use.WebPercent[1], 41, 0.5);
    EXPECT_NEAR(use.WebPercent[2], 46, 0.5);
    EXPECT_NEAR(use.PanelPercent[31], 38.6, 0.05);
    EXPECT_NEAR(use.PanelPercent[45], 54.8, 0.05);
    EXPECT_NEAR(use.PinBearingPercent[5], 81.7, 0.05);
    EXPECT_NEAR(use.ParallelGrainPercent[5], 79.6, 0.05);
    EXPECT_NEAR(use.PinPercent[14], 86.9, 0.05);
    EXPECT_NEAR(use.PinPercent[16], 90.6, 0.05);  // with the row of bridging
    EXPECT_EQ(truss.run.tables.NodeRout[16], 6);
    EXPECT_NEAR(truss.run.tables.DesignReactionPercent[1], 44.9, 0.05);
    EXPECT_EQ(truss.overloads(), Lines{});
}

TEST(SetUpDesign, ChoosesTheMaterialsOfTrussR) {
    OneLayout truss(Fixture::trussR);
    const DesignRun& run = truss.run;
    truss.setUpTrial();
    // All 29 nodes start in row 1 of the chord grades; the final design below moves the main
    // grades to rows 3 and 2.
    EXPECT_EQ(run.tables.NodeChordRow, Table<int>::withRows(29, 1));

    truss.setUpFinal();
    EXPECT_EQ(placesOf(run.tables.NodePinZone, largePin), (std::vector{3, 4, 5, 25, 26, 27}));
    // Webs 1, 2, 23 and 24 are expected in zone 2, webs 3 and 22 in zone 3 and the other 18 in
    // zone 1. The same table serves for the material rows, which have equal numbers here.
    auto zones = Table<int>::withRows(24, 1);
    zones[1] = zones[2] = zones[23] = zones[24] = 2;
    zones[3] = zones[22] = 3;
    EXPECT_EQ(ofWebs(run, &WebDesign::PinZones), zones);
    EXPECT_EQ(ofWebs(run, &WebDesign::MaterialRow), zones);  // the lightest tube, in its three forms
    const double webPercents[] = {66.9, 60.7, 53.5, 48.5};
    for (int web = 1; web <= 4; ++web) EXPECT_NEAR(run.use.WebPercent[web], webPercents[web - 1], 1);

    EXPECT_EQ(truss.mainGrades(), (std::vector{3, 2}));
    EXPECT_NEAR(run.use.PinBearingPercent[6], 97, 3);
    EXPECT_NEAR(std::ranges::max(run.use.PanelPercent), 88, 3);
    EXPECT_NEAR(run.use.PinPercent[15], 77, 3);
    EXPECT_NEAR(run.use.PinPercent[14], 95, 3);
    EXPECT_NEAR(run.use.PinPercent[16], 97, 3);
}

TEST(SetUpDesign, GivesAHeavierChordTwoGrades) {
    OneLayout truss(Fixture::trussR);
    truss.records.parameters.BaseLoads.TCLiveLoad = 48 * psf;
    truss.setUpFinal();
    EXPECT_EQ(placesOf(ofWebs(truss.run, &WebDesign::PinZones), 3), (std::vector{5, 20}));
    // The heavier load leaves the top chord in one grade, row 2, while the bottom chord takes row
    // 1 at the five nodes listed below.
    EXPECT_EQ(truss.grades[Chord::top], (ChordGradeRecord{false, 2, 2, 0, 0}));
    EXPECT_EQ(truss.grades[Chord::bottom], (ChordGradeRecord{true, 2, 1, 4, 8}));
    EXPECT_EQ(placesOf(truss.run.tables.NodeChordRow, 1), (std::vector{10, 12, 14, 16, 18}));

    // Without a minimum length for the center, node 10 drops out of the list, so it was the
    // minimum that took row 1 that far. The change is made in truss.properties, as each set-up
    // copies that into the run.
    truss.properties.ChordMaterialTable[1].MinimumCenterLength = 0;
    truss.setUpFinal();
    EXPECT_EQ(placesOf(truss.run.tables.NodeChordRow, 1), (std::vector{12, 14, 16, 18}));
}

TEST(SetUpDesign, GivesTheDeflectionOfTheGradesThatAreBuilt) {
    OneLayout truss(Fixture::trussR);
    truss.setUpFinal();
    // Reads the cases of the last analysis, made with the grades that were settled, so deflections
    // from the trial's stiffness would miss these numbers.
    const DeflectionResults results =
        CheckDeflection(truss.model, truss.records.input, truss.run.analysed.cases);
    const DeflectionExtreme& peak = results.DeflectionExtremes[results.PeakDeflectionNode.value()].Downward;
    constexpr double nailedDeck = 1.1098;
    // The factor is applied to the total alone: a Total near -0.755 gives the -0.838 expected,
    // while Live is compared as it stands. Downward values are negative.
    EXPECT_NEAR(peak.Total * nailedDeck, -0.838, 0.002);
    EXPECT_NEAR(peak.Live, -0.549, 0.002);
    // takeAnalysis writes the camber into the design at each analysis, so the two differ if the
    // design keeps that of an earlier one.
    EXPECT_EQ(truss.records.design.CamberComputed, truss.run.analysed.cases.CamberComputed);
}

TEST(SetUpDesign, TakesAnOverloadedChordBackTowardItsFirstGrade) {
    // At 40 psf and a limit of 100.5 the bottom chord can stay in row 2. A load of 42.5 psf, or a
    // limit of 95 even at 39.5 psf, takes it back to row 1. With a limit of 40 both chords end in
    // row 1 and are still overloaded, so the list of overloads is not empty.
    const struct {
        const char* name;
        double limit, liveLoad;
        std::vector<int> grades;
        bool overloaded;
    } cases[] = {
        {"within the limit", 100.5, 40, {3, 2}, false},
        {"only the row of bridging takes it beyond", 100.5, 42.5, {3, 1}, false},
        {"a limit below 100", 95, 39.5, {3, 1}, false},
        {"dead load alone", 100.5, 0, {4, 4}, false},
        {"all the way", 40, 40, {1, 1}, true},
    };
    OneLayout truss(Fixture::trussR);
    truss.records.input.MultiGradeChord = {};
    for (ChordMaterialRow& grade : truss.properties.ChordMaterialTable) {  // no pin fails in bearing
        for (auto& byRout : grade.ParallelToGrainForce) std::ranges::fill(byRout, 9000);
        for (auto& byRout : grade.EndSplitForce) std::ranges::fill(byRout, 9000);
    }
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // One truss serves all cases; limit and live load are set anew each time, and setUpFinal
        // starts from an empty run.
        truss.limit = c.limit;
        truss.records.parameters.BaseLoads.TCLiveLoad = c.liveLoad * psf;
        truss.setUpFinal();
        EXPECT_EQ(truss.mainGrades(), c.grades);
        EXPECT_EQ(truss.overloads().empty(), !c.overloaded);
    }
}

TEST(SetUpDesign, TakesAWebOnToTheNextTubeWhenItsOwnForceOverloadsIt) {
    OneLayout truss(Fixture::trussR);
    DesignRun& run = truss.run;
    truss.setUpTrial();
    // Changed in run.properties, because SetUpDesign is called alone below and no new set-up
    // copies truss.properties over it.
    for (WebMaterialRow& tube : run.properties.WebMaterialTable) {
        if (tube.Label == "1.00018") tube.Tension = 1500;
    }
    // Only the stored forces are lowered. With them web 1 uses 1445 of 1500, about 96 percent, and
    // the light tube looks sufficient. The analysis under its own forces brings back about 1605,
    // or 107 percent, and strengthenOverloads has to go on to the next tube.
    LoadCaseTables& cases = run.analysed.cases;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase)
        cases.WebAxialTable[designCase][1][Sense::tension] *= 0.9;  // 1445 for 1605 lb
    run.control.FixedLayoutDesigned = true;
    SetUpDesign(truss.design);
    EXPECT_EQ(run.properties.WebMaterialTable[run.tables.Webs[1].MaterialRow].Label, "1.00016");
    EXPECT_LT(run.use.WebPercent[1], 100);
}

TEST(SetUpDesign, BeginsWithoutTheMaterialsOfAnEarlierRun) {
    OneLayout truss(Fixture::trussR);
    truss.setUpTrial();
    // A copy, since the later set-ups overwrite run.analysed. The final design between leaves its
    // materials in the records, and the second trial must give the first result in spite of them.
    const AnalysedLayout first = truss.run.analysed;
    truss.setUpFinal();
    truss.setUpTrial();
    EXPECT_TRUE(truss.run.analysed == first);
}

TEST(SetUpDesign, KeepsLockedMaterialsEvenWhenTheyFail) {
    OneLayout truss(Fixture::trussR);
    truss.setUpFinal();
    truss.records.design.UserFixedMaterials = true;
    // Row 3 stands in for the row 2 that the design had chosen for this chord. Pin 14 goes from
    // about 95 percent to 116, yet the grades stay, as locked materials are neither strengthened
    // nor chosen again.
    truss.grades[Chord::bottom] = {false, 3, 3, 0, 0};
    truss.setUpFinal();
    EXPECT_EQ(truss.mainGrades(), (std::vector{3, 3}));
    EXPECT_NEAR(truss.run.use.PinPercent[14], 116, 3);
    EXPECT_TRUE(truss.records.design.Materials.UserFixedMaterials);
}

TEST(SetUpDesign, RefusesLockedMaterialsThatItCannotCheck) {
    // Three ways in which locked materials do not fit: a web with row 0, one web more than the
    // layout has, and a chord grade in row 9. All must end in the same error.
    void (*const faults[])(MaterialSelection&) = {
        [](MaterialSelection& materials) { materials.Webs[7].MaterialRow = 0; },
        [](MaterialSelection& materials) { materials.Webs.add(materials.Webs[1]); },
        [](MaterialSelection& materials) { materials.Chords[Chord::top].DataMain = 9; },
    };
    OneLayout truss(Fixture::trussR);
    truss.setUpFinal();
    const MaterialSelection designed = truss.records.design.Materials;
    truss.records.design.UserFixedMaterials = true;
    for (const auto spoil : faults) {
        // The assignment yields the materials it has just restored, so each fault is put into a
        // sound copy and faults do not add up.
        spoil(truss.records.design.Materials = designed);
        EXPECT_EQ(platform::errorTextOf([&] { truss.setUpTrial(); }),
                  "10000: Problem setting up chord materials.");
    }
}

TEST(SetUpDesign, EndsAtASupportThatOnlyLifts) {
    OneLayout truss(Fixture::trussR);
    truss.setUpTrial();
    LoadCaseTables& cases = truss.run.analysed.cases;
    // The left end lifts in every case. SetUpDesign is then called without analyseMesh, which
    // would work out the true reactions again.
    for (ByEnd<double>& reactions : cases.EndReactions) reactions[End::left] = -10;
    // Cleared so that the flag can only come from the call below. The trial had filled run.use, so
    // the last check shows that it is emptied before the early return.
    truss.run.control.ReactionFlags = {};
    SetUpDesign(truss.design);
    EXPECT_TRUE(truss.run.control.ReactionFlags.NegativeReactionsFound);
    EXPECT_EQ(truss.run.use, LayoutUse{});
}

TEST(DesignResultList, NamesTheOverloadsUntilItIsFull) {
    OneLayout truss(Fixture::sample);
    truss.setUpFinal();
    DesignRun& run = truss.run;
    const auto list = [&](Listing listing = Listing::full) {
        ListDesignResults(truss.design, listing);
        return truss.overloads();
    };
    // A stale value: the first line must name the panel at 120 percent, found anew, and not this
    // web at 130.
    run.control.controlling = {.percent = 130, .part = TrussPart::web, .number = 5};  // of the trial before
    run.mesh.webAngles.ShortWebFlag = true;
    run.use.CutoffWarning[End::right] = "Too short";
    // Exactly at the limit of 100.5 and so absent from the list, while pin 16 at 101 is named. The
    // reaction of 104.26 is shown rounded to 104.3.
    run.use.PinPercent[14] = 100.5;
    run.use.PinPercent[16] = 101;
    run.use.PanelPercent[45] = 120;
    run.tables.DesignReactionPercent[2] = 104.26;
    EXPECT_EQ(
        list(),
        (Lines{"Controlling: 120.00, Bottom chord panel 06 , combined load, tension", "A web is too short.",
               "Too short", "101.0, Btm Pin 07, combined load, tension, standard pin",
               "120.0, Bottom chord panel 06 , combined load, tension", "104.3 Reaction at support 2"}));
    // Progress lists the count of layouts and the short web, but none of the overloads that are
    // still set.
    EXPECT_EQ(list(Listing::progress), (Lines{"Layouts tried: 1", "A web is too short."}));

    run.mesh.webAngles.ShortWebFlag = false;
    run.use.CutoffWarning = {};
    for (int web = 1; web <= 10; ++web) run.use.WebPercent[web] = 110;
    // One line for the controlling part, ten webs and the closing line make 12. Pin 16, panel 45
    // and the reaction are still overloaded but are no longer named.
    EXPECT_EQ(list().size(), 1u + 10 + 1);
    EXPECT_EQ(list().back(), "More overloads are not listed.");

    // Five nodes get two overloads each, yet 10 lines are expected in all, fewer than the 12
    // before.
    for (int node = 5; node <= 9; ++node)
        run.use.PinBearingPercent[node] = run.use.CrossGrainPercent[node] = 110;
    EXPECT_EQ(list().size(), 1u + 4 * 2 + 1);
}

TEST(DesignResultList, NamesAChordThatIsShorterThanItsPedestalClip) {
    OneLayout truss(Fixture::sample);
    truss.setUpFinal();
    truss.records.input.BearingClipRecords[End::right].Style = ClipStyle::pedestal;
    // Changed after the design, so the list has to compare the lengths itself: 1.25 less the 2
    // needed gives the -0.75 in its text.
    truss.records.chords.ChordCutoffLength[Segment::topRight] = 1.25;  // of 2
    ListDesignResults(truss.design, Listing::full);
    EXPECT_EQ(
        truss.overloads(),
        Lines{"The right top chord cutoff is too short, -0.75\" against the length that the clip needs"});
}

TEST(Vibration, RatesAFloorAndNoRoof) {
    OneLayout truss(Fixture::sample);
    for (const auto& [glued, rating] : {std::pair{false, 1.71}, {true, 2.35}}) {
        truss.records.parameters.GluedFlooring = glued;
        truss.setUpFinal();
        EXPECT_NEAR(CheckVibration(truss.design).value().Performance.Rating, rating, 0.05);
    }
    truss.records.parameters.MemberApplication = Application::roof;
    // The truss is still the one designed as a floor; the application alone makes CheckVibration
    // answer with nothing.
    EXPECT_FALSE(CheckVibration(truss.design));
}

TEST(Vibration, FailsAFloorThatViolatesTheCriterionOrCannotBeChecked) {
    const struct {
        int buildingCode, deck;
        double controllingPercent;
        bool passes;
        // A violation of 148 percent becomes the controlling part only where the rest stays below
        // it: at 90 it is named and warned of, at 150 it fails the design without a word. A floor
        // that cannot be checked fails too, with a warning but no controlling part.
        std::string controlText, warning;
    } cases[] = {
        {1, 5, 90, true, "", ""},
        {7, 4, 90, false, "148% Vibration violation.", "148%"},
        {7, 4, 150, false, "", ""},
        {7, 5, 90, false, "", "Cannot check vibration."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message()
                     << c.buildingCode << ", deck " << c.deck << ", " << c.controllingPercent);
        OneLayout truss(Fixture::sample);
        truss.records.project.ProjectBuildingCode = c.buildingCode;
        truss.records.parameters.DeckMaterialIndex = c.deck;
        truss.setUpFinal();
        // Set by hand, so that a false afterwards can only come from judgeVibration.
        truss.run.mesh.model.DesignPasses = true;

        judgeVibration(truss.design, c.controllingPercent);
        EXPECT_EQ(truss.run.mesh.model.DesignPasses, c.passes);
        const std::optional<ControllingPart>& part = truss.run.control.controlling;
        EXPECT_EQ(part ? controlText(truss.design, *part) : "", c.controlText);
        const Lines warnings = wordsOf(truss.run.findings.warnings);
        // Has to be an ASSERT, since front() on an empty list below would be undefined. For cases
        // without a warning the next line does not reach front().
        ASSERT_EQ(warnings.size(), c.warning.empty() ? 0u : 1u);
        EXPECT_TRUE(c.warning.empty() || holds(warnings.front(), c.warning));
    }
}

TEST(SetUpDesign, RefusesATrussWithoutLoads) {
    OneLayout truss;
    truss.records.parameters.BaseLoads = {};
    EXPECT_THROW(truss.setUpTrial(), platform::Error);
    // The reason is reported before the error is thrown, so the message is there although the
    // set-up never finished.
    EXPECT_EQ(truss.takeMessages(), "The truss carries no load. Enter at least its dead load.\n");
}

}  // namespace
}  // namespace trelvapi
