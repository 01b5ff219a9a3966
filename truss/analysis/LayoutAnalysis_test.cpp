// The design cases of the sample trusses. Their forces come from separate plane-frame programs.
#include <cmath>

#include "AnalysisTest.h"
#include "Deflections.h"
#include "SupportReactions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

using enum LoadType;
constexpr int dead = 1, deadAndLive = 2;  // the design cases of a floor

// The combinations of a group, each with its pattern where that is above 1.
std::string casesOf(const AnalysedLayout& layout, int group = 1) {
    // Combination 2 under the third pattern reads "2.3", and under full load just "2". A
    // combination may appear twice, as it can have more than one row.
    std::string text;
    for (const DesignCase& row : layout.cases.DesignCases) {
        if (row.GroupPosition != group) continue;
        text += (text.empty() ? "" : " ") + std::to_string(row.LoadCombinationID);
        if (row.PatternNumber > Pattern::full) text += "." + std::to_string(numberOf(row.PatternNumber));
    }
    return text;
}

// The top chord of the plain truss reaches from -2.5 to 291.5. A load of 1 lb/in on its 294 in
// brings 147 lb to each support, a figure that many expectations below build on.
EnteredLoad everywhere(LoadClass loadClass, double live) {
    return {.type = uniform, .from = -2.5, .to = 291.5, .live = live, .liveClass = loadClass};
}

TEST(DesignCases, OfTrussR) {
    LoadedTruss truss;
    const LoadCaseTables cases = analysed(truss).cases;
    EXPECT_EQ(cases.DesignCases, (Table<DesignCase>{{1, 1, LoadClass::dead, 1, Pattern::deadLoad},
                                                    {2, 2, LoadClass::live, 1, Pattern::full}}));
    EXPECT_EQ(cases.LiveDeflectionCase, deadAndLive);
    // Half of 294 in at 10 psf, or 1.667 lb/in, is 245 lb, and half of 283.5 in at 5 psf on the
    // bottom chord is 118.1 lb. The live load of 40 psf adds 6.667 * 147 = 980 lb.
    expectReactions(cases.DesignReactions[dead], 363.1, 363.1);
    expectReactions(cases.DesignReactions[deadAndLive], 1343.1, 1343.1);
    for (const auto& [member, force] : {std::pair{45, 6559}, {31, -6476}, {1, 1605}, {2, -1577}})
        EXPECT_NEAR(cases.MemberCaseResults[deadAndLive][member].AxialForce, force, 0.6) << member;
    EXPECT_NEAR(cases.PeakLiveDeflection, 0.797, 0.0005);
    // The peak belongs to all 55 psf, of which 15 are dead load. The camber is one and a half
    // times that share: 1.5 * 15 / 55 * 0.797 = 0.326 in.
    EXPECT_NEAR(cases.CamberComputed, 1.5 * 15 / 55 * cases.PeakLiveDeflection, 1e-4);

    EXPECT_TRUE(cases.MemberCaseResults[deadAndLive][31].InteriorChordFlag);
    EXPECT_NEAR(cases.MemberCaseResults[deadAndLive][31].PanelUniformLoad, 50 * 24 / 144.0, 0.001);
    EXPECT_EQ(cases.ChordBendingTable[deadAndLive][45], BySense<double>{});
    EXPECT_EQ(cases.PanelPointBendingTable[deadAndLive][14], BySense<double>{});
    EXPECT_EQ(cases.ShortPanelLength[3], 24);
    EXPECT_EQ(cases.NodeKind[2], PanelPointCheckKind::chordEnd);

    // A pin gives the chord what its webs bring: both lie 12 along and 14.5 across.
    const double web = std::hypot(12, 14.5);
    // The end pin has a single web. At pin 4 one web pulls and the next pushes, so their parts
    // along the chord add up to about 2029 lb, while those across it nearly cancel and leave about
    // 22 lb.
    EXPECT_NEAR(cases.PinForceTable[deadAndLive][3], 1605 * 12 / web, 1);
    EXPECT_NEAR(cases.PinForceTable[deadAndLive][4], (1605 + 1577) * 12 / web, 1);
    EXPECT_NEAR(cases.PinShearTable[deadAndLive][4], (1605 - 1577) * 14.5 / web, 1);
    const auto members = cases.MemberCaseResults[deadAndLive];
    EXPECT_NEAR(cases.PanelPointResults[deadAndLive][5].ChordForce, members[26].AxialForce, 1e-6);
    EXPECT_NEAR(cases.PanelPointResults[deadAndLive][6].ChordForce, members[41].AxialForce, 1e-6);
}

TEST(DesignCases, OfTheSample) {
    LoadedTruss truss(Fixture::sample);
    const LoadCaseTables cases = analysed(truss).cases;
    expectReactions(cases.DesignReactions[dead], 365.4, 365.4);
    expectReactions(cases.DesignReactions[deadAndLive], 1347.1, 1347.1);
    // The camber moment of -79 relieves the bottom chord after the ceiling has been taken off: 272
    // - 20 = 252 in the panel becomes 173, and 210 at the pin becomes 131. The boost of 1.3
    // applies before the camber is subtracted, so the boosted moment is 273 - 79 = 194 and not 1.3
    // * 131.
    const std::tuple<const char*, double, double> values[] = {
        {"web 1", cases.WebAxialTable[2][1][Sense::tension], 1602},
        {"web 2", cases.WebAxialTable[2][2][Sense::compression], 1572},
        {"top force", cases.ChordAxialTable[2][31][Sense::compression], 6502},
        {"top moment", cases.ChordBendingTable[2][31][Sense::compression], 447},
        {"bottom force", cases.ChordAxialTable[2][45][Sense::tension], 6585},
        {"bottom moment less ceiling", cases.MemberCaseResults[2][45].PanelMoment, 272 - 20},
        {"and less camber", cases.ChordBendingTable[2][45][Sense::tension], 173},
        {"pin force", cases.PanelPointForceTable[2][14][Sense::tension], 6585},
        {"pin moment", cases.PanelPointMomentTable[2][14][Sense::tension], 210},
        {"less camber", cases.PanelPointBendingTable[2][14][Sense::tension], 131},
        {"boosted", cases.PanelPointMomentBoostTable[2][14], 1.3 * 210 - 79},
        {"camber moment", cases.CamberMoment, -79},
    };
    for (const auto& [name, value, expected] : values) EXPECT_NEAR(value, expected, 0.8) << name;
    EXPECT_NEAR(cases.CamberComputed, 0.235, 0.0005);

    const DeflectionResults deflections = CheckDeflection(truss.model, truss.records.input, cases);
    // Downward deflections are negative here, though the peak in the case tables is positive.
    // Nothing lifts node 14, so its upward extreme stays empty.
    EXPECT_NEAR(deflections.PeakDeflection, -0.575, 0.0005);
    EXPECT_NEAR(deflections.DeflectionExtremes[*deflections.PeakDeflectionNode].Downward.Live, -0.417, 0.001);
    EXPECT_EQ(deflections.DeflectionExtremes[14].Upward, DeflectionExtreme{});
}

TEST(DesignCases, FollowTheChordsThatAreBuilt) {
    LoadedTruss truss;
    truss.carry({{.type = roaming, .to = 288, .live = 300}});
    // Rows 1 and 2 of the material table serve the top and the bottom chord, so changing their
    // moduli is enough to build another truss. The factor of 1 lets the modulus count in full.
    const auto withChords = [&](double top, double bottom) {
        for (const auto& [row, modulus] : {std::pair{1, top}, {2, bottom}}) {
            truss.properties.ChordMaterialTable[row].E = modulus * 1e6;
            truss.properties.ChordMaterialTable[row].k_moe = 1;
        }
        return analysed(truss, {.Webs = {}, .MainGrades = {1, 2}, .NodeGrades = {}});
    };
    for (const auto& [top, bottom, total] :
         {std::tuple{2.3, 2.3, 0.701}, {1.8, 2.0, 0.838}, {1.5, 1.5, 1.043}}) {
        const LoadCaseTables cases = withChords(top, bottom).cases;
        EXPECT_NEAR(cases.PeakLiveDeflection, total, 0.0005);

        // The camber moment and the sag under the roaming load are expected from the modulus of
        // the top chord, but from no more than 2.0e6. The first truss, with 2.3e6 in both chords,
        // is thus held to 2.0e6.
        const double modulus = std::min(top, 2.0) * 1e6, chord = 0.984375;
        EXPECT_NEAR(cases.CamberMoment, -8 * cases.CamberComputed * modulus * chord / (288 * 288), 1e-6);
        // The inertia of two chords about the middle of the truss: their own, and 5.25 in² each at
        // half of 14.5 in, which is 5.25 * 14.5² / 2 = 552.
        const double stiffness = modulus * (2 * chord + 5.25 * 14.5 * 14.5 / 2);
        // Case 4 lacks the roaming load that case 2 has, and sagging is negative, so the
        // difference is the sag from 300 lb at midspan: PL³/48EI for bending and a second term for
        // the webs. At 2.0e6 this makes about 0.16 in.
        EXPECT_NEAR(cases.PanelPointResults[4][15].Deflection - cases.PanelPointResults[2][15].Deflection,
                    300 * (std::pow(288, 3) / (48 * stiffness) + 72 / (0.075 * 1.1e7)), 1e-6);
    }
    // The analysis leaves its input as it was, so the same materials must give exactly the same
    // layout again.
    EXPECT_TRUE(withChords(1.8, 2.0) == withChords(1.8, 2.0));
}

TEST(DesignCases, AreThoseOfTheClassesOfAGroup) {
    struct Case {
        DesignMethod method;
        EnteredLoad load;
        const char* combinations;
        double lastReaction;  // from 363.1 dead, 980 live and 147 for each lb/in
    };
    using enum DesignMethod;
    // An upward wind of 2 lb/in takes 294 lb from each end. By allowable stress the last case
    // leaves 0.6 * (363.1 - 294) = 41.5 lb, and by limit states 326.8 - 411.6 = -84.8 lb, an
    // uplift.
    const Case cases[] = {
        {allowableStress, everywhere(LoadClass::snow, 2), "1 2 3 8", 363.1 + 0.75 * (980 + 294)},
        {allowableStress, everywhere(LoadClass::roof, 2), "1 2 4 9", 363.1 + 0.75 * (980 + 294)},
        {allowableStress, everywhere(LoadClass::wind, 2), "1 2 5 10", 363.1 + 0.75 * 980 + 0.45 * 294},
        {allowableStress, everywhere(LoadClass::wind, -2), "1 2 5 10 12", 0.6 * (363.1 - 294)},
        {limitStates, everywhere(LoadClass::live, 2), "1 2", 1.25 * 363.1 + 1.5 * (980 + 294)},
        {limitStates, everywhere(LoadClass::wind, -2), "1 2 5 5 10 10 17 17", 0.9 * 363.1 - 1.4 * 294},
        {limitStates, everywhere(LoadClass::earthquake, 2), "1 2 13 15", 363.1 + 294},
    };
    LoadedTruss truss;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.combinations);
        truss.records.project.DesignMethodologyID = c.method;
        truss.carry({c.load});
        const AnalysedLayout layout = analysed(truss);
        EXPECT_EQ(casesOf(layout), c.combinations);
        EXPECT_EQ(casesOf(layout, 2), "1 2");
        // The last two cases are the dead and live cases of the second group, which has the
        // application loads alone. Two rows before the end is therefore the last case of the
        // entered loads.
        EXPECT_NEAR(layout.cases.DesignReactions[layout.cases.DesignCaseCount() - 2][1].vertical,
                    c.lastReaction, 0.1);
    }
}

TEST(DesignCases, SnowAndRoofLoadComeOneAfterTheOther) {
    LoadedTruss truss;
    truss.carry({everywhere(LoadClass::snow, 5), everywhere(LoadClass::roof, 2)});
    const AnalysedLayout layout = analysed(truss);
    ASSERT_EQ(casesOf(layout), "1 2 3 4 8 9");
    // Cases 3 and 4 each hold the dead load with just one of the two: 5 lb/in of snow bring 735 lb
    // to an end, and 2 lb/in of roof load 294 lb. No case adds both.
    EXPECT_NEAR(layout.cases.DesignReactions[3][1].vertical, 363.1 + 735, 0.1);
    EXPECT_NEAR(layout.cases.DesignReactions[4][1].vertical, 363.1 + 294, 0.1);
}

TEST(DesignCases, ByLimitStatesALiftingCompanionLightensTheDeadLoad) {
    LoadedTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    truss.carry({everywhere(LoadClass::live, -10), everywhere(LoadClass::snow, 2)});
    const AnalysedLayout layout = analysed(truss);
    ASSERT_EQ(casesOf(layout), "1 2 2 3 3 8 8 18");
    // Case 5 is the second row of combination 3, with snow as the leading load. The floor's 980 lb
    // and the 1470 lb that lift count by 1 together, the snow by 1.5 and the dead load by only
    // 0.9, which leaves 277.8 lb.
    EXPECT_NEAR(layout.cases.DesignReactions[5][1].vertical, 0.9 * 363.1 + (980 - 1470) + 1.5 * 294, 0.1);
}

TEST(DesignCases, ByLimitStatesASmallLiftDoesNotLightenAHeavyDeadLoad) {
    LoadedTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    truss.carry({{.type = point, .from = 144.5, .dead = 2000}, {.type = point, .from = 144.5, .live = -20}});
    // Half of 2000 lb joins the dead load of 363.1, which keeps its factor of 1.25. The 10 lb that
    // the small live load would lift are left out of the largest reaction, about 3174 lb.
    EXPECT_NEAR(largestReaction(analysed(truss), End::left, true).Value, 1.25 * (363.1 + 1000) + 1.5 * 980,
                0.1);
}

TEST(DesignCases, AnUpwardBaseLoadIsNotLost) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {.TCDeadLoad = -1 / 24.0};
    // Base loads are entered for each square inch. At 24 in spacing -1/24 makes -1 lb/in, so -147
    // lb at each end, and the sign has to survive.
    expectReactions(analysed(truss).cases.DesignReactions[dead], -147, -147);
}

TEST(DesignCases, ABottomChordThatStopsShortCarriesAllItsLoad) {
    LoadedTruss truss(Fixture::sample);
    truss.records.parameters.BaseLoads = {};
    const TrussInput& input = truss.records.input;
    const double from = input.LeftEnd.BottomChordEnd, to = input.RightEnd.BottomChordEnd;
    // The load covers just the length of the bottom chord, so half of its 10 lb/in must arrive at
    // each support with nothing cut off at the ends.
    truss.carry({{.type = uniform, .from = from, .to = to, .dead = 10, .chord = LoadedChord::bottom}});
    expectReactions(analysed(truss).cases.DesignReactions[dead], 5 * (to - from), 5 * (to - from));
}

// All pins together carry the whole load, and each end its half.
TEST(DesignCases, HaveTheReactionsOfAllPins) {
    constexpr EndShape doublePins{.bearing = Chord::bottom, .cantilever = 48, .doublePins = true};
    LoadedTruss truss({.left = doublePins, .right = doublePins});
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.from = 144, .dead = 1000}});
    const AnalysedLayout layout = analysed(truss);
    for (const End end : bothEnds) EXPECT_NEAR(reactionInCase(layout, end, dead, true).Value, 500, 5);
    // Without this check the test would also pass if one pin at each end carried everything.
    // Reaction 4 is the further pin of the right support.
    EXPECT_GT(std::abs(layout.cases.DesignReactions[dead][4].vertical), 1);
}

// A job file may ask for two pins where there is no cantilever, and gets one.
TEST(DesignCases, FollowThePinsThatAreBuilt) {
    LoadedTruss truss;
    // The flag is set after the truss was meshed, so the model still has one pin at each end. The
    // reaction must come from the pins of the model.
    truss.records.input.LeftEnd.DoublePinFlag = true;
    const AnalysedLayout layout = analysed(truss);
    for (End end : bothEnds) EXPECT_NEAR(reactionInCase(layout, end, deadAndLive, true).Value, 1343.1, 0.1);
}

TEST(DesignCases, AClassThatGovernsNoneCountsInNone) {
    LoadedTruss truss;
    RunLoads run = runLoadsOf(truss);
    // Combination 2 now asks for wind, and no wind acts on this truss, so it yields no case. The
    // live load then has no case for its deflection, and the peak must be zero instead of being
    // read from a missing row.
    run.factors.Combinations[2].CombinationFactor[LoadClass::wind] = 1;
    const AnalysedLayout layout = analyseLayout(truss.loadContext(), run);
    EXPECT_EQ(casesOf(layout), "1");
    EXPECT_EQ(layout.cases.LiveDeflectionCase, std::nullopt);
    EXPECT_EQ(layout.cases.PeakLiveDeflection, 0);
}

TEST(DesignCases, CantileversAreLoadedInPatterns) {
    LoadedTruss truss({.left = overhang, .right = overhang});
    truss.records.input.UnbalancedLoadPercent = 100;
    const AnalysedLayout layout = analysed(truss);
    ASSERT_EQ(casesOf(layout), "1 2 2.2 2.3 2.4 2.5");
    // Pattern 1 is the full load in case 2, so each pattern stands one case further on. The
    // remainder is what the reaction holds beside dead load.
    const auto live = [&](int pattern, End end) {
        return reactionInCase(layout, end, pattern + 1, true).Remainder;
    };
    const double chord = truss.records.input.RightEnd.TopChordEnd - truss.records.input.LeftEnd.TopChordEnd;
    EXPECT_NEAR(live(1, End::left), 40 * 24 / 144.0 * chord / 2, 0.5);
    // The second pattern loads the span and the third only the overhangs. Together they are the
    // full load, so their reactions must add up to it.
    EXPECT_NEAR(live(2, End::left) + live(3, End::left), live(1, End::left), 1e-6);
    EXPECT_LT(live(4, End::left), live(2, End::left));
    EXPECT_NEAR(live(4, End::left), live(5, End::right), 0.01);

    // A tip rises most with the span loaded and itself bare, and sinks most with the span bare.
    const DeflectionResults deflections = CheckDeflection(truss.model, truss.records.input, layout.cases);
    const NodeDeflections& tip =
        deflections.DeflectionExtremes[deflections.CantileverTipNodes[End::left].value()];
    // Case 3 is the second pattern, with just the span loaded, and case 4 the third, with the span
    // bare. The collected values count downward, so the upward extreme comes back as their minimum
    // with its sign turned.
    EXPECT_EQ(tip.Upward.Case, 3);
    const LoadCaseValues values =
        CollectLoadCaseValues(truss.model, truss.records.input, layout, deflections);
    EXPECT_DOUBLE_EQ(values.CantileverTips[End::left].Live.Minimum, -tip.Upward.Live);
    EXPECT_EQ(values.CantileverTips[End::left].Live.MaximumCase, 4);
    EXPECT_EQ(values.Span.Live.MaximumCase, 3);

    // At 50 percent half the live load stays on the parts that a pattern relieves. Case 3 then
    // holds all of the second pattern and half of the third, both taken from the layout analysed
    // above at 100 percent.
    truss.records.input.UnbalancedLoadPercent = 50;
    EXPECT_NEAR(reactionInCase(analysed(truss), End::left, 3, true).Remainder,
                live(2, End::left) + live(3, End::left) / 2, 1e-6);
    // With nothing unbalanced the patterns would equal the full load, so none is listed.
    truss.records.input.UnbalancedLoadPercent = 0;
    EXPECT_EQ(casesOf(analysed(truss)), "1 2");
}

TEST(DesignCases, ABareSpanKeepsTheDeadLoadOfItsEndPiece) {
    LoadedTruss truss({.left = overhang});
    truss.records.input.UnbalancedLoadPercent = 100;
    const AnalysedLayout layout = analysed(truss);
    ASSERT_EQ(casesOf(layout), "1 2 2.2 2.3");
    const auto reaction = [&](int designCase) {
        return layout.cases.DesignReactions[designCase][2].vertical;
    };
    // The two patterns share the live load between them, while both must hold the whole dead load.
    // Their sum is therefore the dead case plus the dead and live case; a piece of dead load lost
    // in either would show here.
    EXPECT_NEAR(reaction(3) + reaction(4), reaction(dead) + reaction(deadAndLive), 1e-6);
}

TEST(DesignCases, TheTensionOfACantileverEndsAtItsSupport) {
    LoadedTruss truss({.left = {.cantilever = 36}});
    truss.carry({{.from = 200, .dead = 500}});
    const AnalysedLayout layout = analysed(truss);
    const auto members = layout.cases.MemberCaseResults[dead];
    // The first member of the span at its support. The one before it belongs to the cantilever and
    // is pulled, so the simple rule for interior chords must not hold there though it does in the
    // next member.
    const int firstOfSpan = layout.index.SupportMembers[End::left].inner;
    ASSERT_GT(members[firstOfSpan - 1].AxialForce, 0);
    EXPECT_FALSE(members[firstOfSpan - 1].InteriorChordFlag);
    EXPECT_TRUE(members[firstOfSpan].InteriorChordFlag);
}

TEST(DesignCases, AHoggingPinOfTheBottomChordIsRelievedOfTheCeiling) {
    LoadedTruss truss;
    truss.carry({{.type = uniform, .from = 4, .to = 285, .dead = 20, .chord = LoadedChord::bottom}});
    const LoadCaseTables cases = analysed(truss).cases;
    const double ofCeiling = 40;  // wL²/12 of 5 psf on panels of 24
    // The chord moment at this pin is negative, and so is the camber moment. Camber thus adds to
    // the bending here, where it relieves a sagging chord, and only the 40 of the ceiling is taken
    // off.
    EXPECT_NEAR(cases.PanelPointBendingTable[dead][6][Sense::tension],
                -cases.PanelPointResults[dead][6].ChordMoment - cases.CamberMoment - ofCeiling, 0.1);
}

TEST(DesignCases, CarryTheLoadsOfTheirGroup) {
    LoadedTruss truss;
    truss.carry({{.from = 72.5, .dead = 1000, .appliedTo = appliedOnHeader}});
    LoadCaseTables cases = analysed(truss).cases;
    // The pins stand at 0.5 and 288.5, so a post at 72.5 gives three quarters of its 1000 lb to
    // the left one: 363.1 + 750. Case 4 belongs to the group without the post and keeps the plain
    // reaction.
    expectReactions(cases.DesignReactions[dead], 1113.1, 613.1);
    expectReactions(cases.DesignReactions[deadAndLive], 2093.1, 1593.1);
    expectReactions(cases.DesignReactions[4], 1343.1, 1343.1);
    EXPECT_EQ(cases.PanelPointResults[dead][9].PointLoadTransverse, -1000);
    // Pin 9 stands under the header, and its peak is the greatest shear of its group's cases. Pin
    // 11 bears no such load and so names no case.
    EXPECT_EQ(cases.PinShearPeakCase[9], deadAndLive);
    EXPECT_DOUBLE_EQ(cases.PinShearPeak[9], std::abs(cases.PanelPointResults[deadAndLive][9].ShearSum));
    EXPECT_EQ(cases.PinShearPeakCase[11], std::nullopt);

    // A load that the panel points share reaches the pin through the wood.
    const double underHeader = cases.PinShearTable[dead][9];
    truss.carry({{.from = 72.5, .dead = 1000, .appliedTo = appliedAtPanelPoints}});
    EXPECT_NEAR(analysed(truss).cases.PinShearTable[dead][9], underHeader + 1000, 1e-6);

    // The new load takes the place of the top chord's own loads, but the bottom chord keeps its
    // 118.1 lb: 118.1 + 7 * 147 = 1147.1.
    truss.carry({{.type = uniform, .from = -2.5, .to = 291.5, .dead = 2, .live = 5, .replaces = true}});
    expectReactions(analysed(truss).cases.DesignReactions[deadAndLive], 1147.1, 1147.1);
}

TEST(DesignCases, OtherLoadsEndTheSimpleRulesBesideThem) {
    LoadedTruss truss;
    truss.carry({{.from = 140, .live = 100}, {.from = 140, .live = 100, .chord = LoadedChord::bottom}});
    const LoadCaseTables cases = analysed(truss).cases;
    const auto flags = [&](int designCase, int first, bool MemberCaseResult::*flag) {
        std::string text;
        for (int member = first; member < first + 7; ++member)
            text += cases.MemberCaseResults[designCase][member].*flag ? 'x' : '.';
        return text;
    };
    // The post stands in panel 31, and its neighbours lose the simple rule with it. The post has
    // live load only, so the dead case beside it keeps the rule everywhere. Around the loaded
    // panel 45 of the bottom chord the ceiling rule ends for two panels on either side.
    EXPECT_EQ(flags(deadAndLive, 28, &MemberCaseResult::InteriorChordFlag), "xx...xx");
    EXPECT_EQ(flags(dead, 28, &MemberCaseResult::InteriorChordFlag), "xxxxxxx");
    EXPECT_EQ(flags(dead, 42, &MemberCaseResult::InteriorChordFlag), ".......") << "in tension";
    EXPECT_EQ(flags(deadAndLive, 42, &MemberCaseResult::CeilingFlag), "x.....x");
}

TEST(PanelVectors, ASlopingChordHasItsForceInTheMiddle) {
    LoadedTruss truss({.profile = TrussProfile::scissors, .slope = 2, .ridgeDepth = 24});
    const AnalysedLayout layout = analysed(truss);
    const TrussModel& model = truss.model;
    const int member = model.firstMember(Chord::top) + 2;
    const EndForces ends = layout.results.EndForce[1][member];
    // Load on a slope acts partly along the member, so the force changes from one end to the
    // other. Half the difference of the two end forces, taken along the member, is the force at
    // its middle.
    EXPECT_NEAR(layout.results.AxialForce[1][member],
                ((ends.end.x - ends.start.x) * model.MemberCos[member] +
                 (ends.end.y - ends.start.y) * model.MemberSin[member]) /
                    2,
                1e-6);

    // The two nodes at the apex are one pin, between the same two panels.
    const auto nodes = layout.cases.PanelPointResults[deadAndLive];
    EXPECT_EQ(layout.cases.NodeKind[model.RidgeNode - 1], PanelPointCheckKind::ridge);
    EXPECT_EQ(nodes[model.RidgeNode - 1], nodes[model.RidgeNode + 1]);
}

TEST(DesignCases, TheCoupleOfAClipGrowsWithItsReaction) {
    LoadedTruss truss;
    const double plain = analysed(truss).cases.PanelPointResults[deadAndLive][5].ChordMoment;
    truss.records.input.BearingClipRecords[End::left].Eccentricity = 1;
    truss.records.input.BearingClipRecords[End::left].MomentArm = 4;
    const AnalysedLayout layout = analysed(truss);
    const auto members = layout.cases.MemberCaseResults[deadAndLive];
    const int couple = layout.loads.FirstCaseOfType(AnalysisType::firstClipCouple);
    // The frame is solved once for a unit couple, and its moment is scaled by the reaction. The
    // end piece of 3 in at 8.33 lb/in brings 25 lb that do not count towards the couple.
    EXPECT_NEAR(layout.cases.PanelPointResults[deadAndLive][5].ChordMoment - plain,
                layout.results.EndForce[couple][27].start.moment * (1343.1 - 25), 0.1)
        << "without the end piece";
    // The couple enters the chord near the support, so panel 27 loses the simple rule while panel
    // 28 keeps it.
    EXPECT_FALSE(members[27].InteriorChordFlag);
    EXPECT_TRUE(members[28].InteriorChordFlag);
}

TEST(Camber, FollowsItsMode) {
    LoadedTruss truss;
    truss.carry({everywhere(LoadClass::live, 55 * 24 / 144.0)});
    RunLoads run = runLoadsOf(truss);
    run.MatchSpan = 144;
    run.MatchCamber = 0.1;
    // A camber that is matched grows with the square of the span: 0.1 * (288 / 144)² = 0.4. An
    // amount of zero becomes the least camber of 0.001. The entered 55 psf about double the
    // deflection of 0.797, so 50 percent of it gives 0.797 again.
    const std::tuple<CamberMode, double, double> modes[] = {{CamberMode::matched, 0, 0.4},
                                                            {CamberMode::amount, 0.6, 0.6},
                                                            {CamberMode::amount, 0, 0.001},
                                                            {CamberMode::percent, 50, 0.797}};
    for (const auto& [mode, amount, camber] : modes) {
        truss.records.input.Camber = mode;
        truss.records.input.CamberAmount = amount;
        EXPECT_NEAR(analyseLayout(truss.loadContext(), run).cases.CamberComputed, camber, camber / 500);
    }
}

TEST(DesignCases, AnUnloadedTrussHasNone) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {};
    truss.records.parameters.ConcentratedLoadRequirement = 300;
    const AnalysedLayout layout = analysed(truss);
    // The safe load makes the only case there is. It must give neither a reaction nor a deflection
    // to report, so the results below stay empty, and the camber falls back to its least value.
    EXPECT_EQ(layout.cases.SafeLoadCheckCase, 1);
    EXPECT_EQ(layout.cases.CamberComputed, 0.001);
    EXPECT_EQ(largestReaction(layout, End::left, true), EndReaction{});
    EXPECT_EQ(CollectLoadCaseValues(truss.model, truss.records.input, layout, {}), LoadCaseValues{});
}

TEST(SafeLoad, StandsOnEveryPinAndPanelOfALevelFloor) {
    LoadedTruss truss;
    truss.records.parameters.ConcentratedLoadRequirement = 2 * 300;  // one truss carries half
    const AnalysedLayout layout = analysed(truss);
    ASSERT_EQ(layout.cases.SafeLoadCheckCase, 3);
    EXPECT_EQ(layout.groupOf(3).LoadGroup, safeLoadGroup);
    EXPECT_EQ(layout.cases.LoadDurationFactor(3), 1);
    // Compression in the top chord at the pin nearest to midspan.
    EXPECT_NEAR(layout.cases.PanelPointForceTable[3][15][Sense::compression], 3254, 0.6);

    // The moments are PL/8 with fixed ends, on top of what the top chord's dead load does.
    const EndForces unit =
        layout.results.EndForce[layout.loads.FirstCaseOfType(AnalysisType::unitTopChord)][31];
    const double topDead = 10 * 24 / 144.0;
    // Half of 600 lb on a panel of 24 in gives 300 * 24 / 8 = 900 at its fixed ends. Hogging is
    // negative, so it adds to the moment of the dead load at the pin.
    EXPECT_NEAR(layout.cases.PanelPointResults[3][13].ChordMoment, topDead * unit.start.moment - 900, 0.1);
    // In the middle of the panel the dead load gives wL²/8 less what its end moments take away,
    // and these are negative already. The safe load adds another 900.
    EXPECT_NEAR(layout.cases.MemberCaseResults[3][31].PanelMoment,
                topDead * (24 * 24 / 8.0 + (unit.start.moment + unit.end.moment) / 2) + 900, 0.1);
    EXPECT_NEAR(layout.cases.MemberCaseResults[3][31].AxialForce, -1764 - (1490 + 1448) / 2, 1);
    // The bottom chord gets nothing from this case except its ceiling flag.
    EXPECT_EQ(layout.cases.MemberCaseResults[3][45], MemberCaseResult{.CeilingFlag = true});

    // Even the smallest slope of one top chord segment makes the floor no longer level, and the
    // check falls away.
    truss.records.chords.ChordSlopeAngle[Segment::topLeft] = 0.001;
    EXPECT_EQ(analysed(truss).cases.SafeLoadCheckCase, std::nullopt);
}

// Beside the dead load of 10 psf, the pin of a panel of 24 in takes PL/8 = 3 P.
TEST(SafeLoad, IsSharedByTrussesUpTo24InchesApart) {
    struct Case {
        DesignMethod method;
        double spacing, pounds;  // of 1000
    };
    using enum DesignMethod;
    // The limit of 24 in is still shared, so 1000 lb count as 500, but 24.01 in is not. By limit
    // states the load is multiplied by 1.5: 750 lb where it is shared and 1500 where it is not.
    const Case cases[] = {
        {allowableStress, 12, 500},  {allowableStress, 24, 500}, {allowableStress, 24.01, 1000},
        {allowableStress, 32, 1000}, {limitStates, 24, 750},     {limitStates, 32, 1500},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << numberOf(c.method) << " " << c.spacing);
        LoadedTruss truss;
        truss.records.project.DesignMethodologyID = c.method;
        truss.records.input.ApplicationOCSpacing = c.spacing;
        truss.prepare();
        truss.records.parameters.BaseLoads = {};
        truss.records.parameters.ConcentratedLoadRequirement = 1000;
        const LoadCaseTables tables = analysed(truss).cases;
        EXPECT_NEAR(tables.PanelPointResults[*tables.SafeLoadCheckCase][13].ChordMoment, -3 * c.pounds, 0.1);
    }
}

// P/30 on each inch: at the last pin of a chord that ends e beyond it, that is P/30 e^2 / 2.
TEST(SafeLoad, BendsAFreeEndOfTheTopChord) {
    LoadedTruss truss(
        {.left = {.bearing = Chord::bottom, .cantilever = 48}, .right = {.bearing = Chord::bottom}});
    truss.records.parameters.BaseLoads = {};
    truss.records.parameters.ConcentratedLoadRequirement = 6000;
    for (const auto& [spacing, pounds] : {std::pair{24.0, 3000.0}, {32.0, 6000.0}}) {
        SCOPED_TRACE(spacing);
        truss.records.input.ApplicationOCSpacing = spacing;
        const LoadCaseTables cases = analysed(truss).cases;
        for (const End end : bothEnds) {
            const int piece = EndMember(truss.model, Chord::top, end);
            const double length = truss.model.MemberLength[piece];
            // The formula holds only while the load of 30 in covers the whole piece. A longer
            // piece would carry just a part of it at the tip.
            ASSERT_LT(length, 30);
            const double atPin =
                bendingAtPin(cases, *cases.SafeLoadCheckCase, EndMemberNode(truss.model, piece).value());
            EXPECT_NEAR(atPin / (pounds / 30 * length * length / 2), 1, 1e-6) << numberOf(end);
        }
        // The safe load is there to strain the chord and must not be reported as a load on the
        // supports.
        EXPECT_EQ(cases.DesignReactions[*cases.SafeLoadCheckCase], SupportForces{});
    }
}

// Such a load that was entered stands on 30 in from each of these places.
TEST(SafeLoad, StrainsTheTopChordLikeALoadAnywhere) {
    constexpr double pounds = 3000;
    LoadedTruss truss({.left = {.cantilever = 48}, .right = {.bearing = Chord::bottom}});
    const TrussModel& model = truss.model;
    const double origin = truss.records.input.LeftEnd.TopChordEnd,
                 length = truss.records.input.RightEnd.TopChordEnd - origin;
    truss.records.parameters.ConcentratedLoadRequirement = 2 * pounds;  // one truss carries half
    truss.records.parameters.BaseLoads = {.TCDeadLoad = 160 / 144.0};
    // The safe load case multiplies the dead load by this factor. The comparison below has no such
    // case, so its dead load is entered with 1.25 already in it.
    truss.properties.DesignMethodology.ConcentratedLoadDeadFactor = 1.25;
    const LoadCaseTables anywhere = analysed(truss).cases;
    truss.records.parameters.ConcentratedLoadRequirement = 0;
    truss.records.parameters.BaseLoads = {.TCDeadLoad = 1.25 * 160 / 144};
    auto pins = Table<double>::withRows(model.NodeCount), panels = Table<double>::withRows(model.MemberCount);
    // Walks the load along the top chord in steps of 4 in, entered as dead load so that case 1
    // holds it, and keeps the worst bending of each pin and panel.
    for (double from = 0; from + 30 <= length; from += 4) {
        truss.carry(
            {{.type = uniform, .from = origin + from, .to = origin + from + 30, .dead = pounds / 30}});
        const LoadCaseTables cases = analysed(truss).cases;
        for (int node = 1; node <= model.NodeCount; ++node)
            pins[node] = std::max(pins[node], bendingAtPin(cases, dead, node));
        for (int member = 1; member <= model.MemberCount; ++member)
            panels[member] = std::max(panels[member], bendingInPanel(cases, dead, member));
    }
    // Leaves out the two end pieces. Panels must agree within 2 percent both ways; a pin may come
    // out higher, but not more than 2 percent lower than the worst place that was found.
    for (int member = model.firstMember(Chord::top) + 1; member < model.lastMember(Chord::top); ++member) {
        EXPECT_NEAR(bendingInPanel(anywhere, *anywhere.SafeLoadCheckCase, member) / panels[member], 1, 0.02)
            << member;
        const int pin = model.MemberNodes[member].end;
        if (anywhere.NodeKind[pin] != PanelPointCheckKind::ordinary) continue;
        EXPECT_GE(bendingAtPin(anywhere, *anywhere.SafeLoadCheckCase, pin) / pins[pin], 0.98) << pin;
    }
}

// Cut above the support, a cantilever turns about its bearing pin: the top chord holds it, with the depth
// between the chords as lever. The load stands on the last 30 in.
TEST(SafeLoad, PullsAtTheRootOfACantileverFromItsTip) {
    constexpr double pounds = 1000, depthBetweenChords = 14.5;
    for (const End end : bothEnds) {
        TrussShape shape;
        (end == End::left ? shape.left : shape.right) = {.bearing = Chord::bottom, .cantilever = 60};
        LoadedTruss truss(shape);
        const TrussModel& model = truss.model;
        truss.records.parameters.BaseLoads = {};
        truss.records.parameters.ConcentratedLoadRequirement = 2 * pounds;  // one truss carries half
        const LoadCaseTables cases = analysed(truss).cases;
        double pull = 0;
        for (int panel = model.firstMember(Chord::top) + 1; panel < model.lastMember(Chord::top); ++panel) {
            // The largest pull is sought among the further arrangements. Starting from zero
            // ignores those that only compress a panel.
            for (const ChordActions& actions :
                 furtherActions(cases.FurtherPanelActions, *cases.SafeLoadCheckCase, panel))
                pull = std::max(pull, actions.force);
        }
        const double tip = model.NodeX[model.MemberNodes[EndMember(model, Chord::top, end)].at(end)];
        // The middle of the load lies 15 in from the tip. If the pin were 60 in from the tip, 1000
        // lb would pull with 1000 * 45 / 14.5 = 3103 lb.
        const double lever = std::abs(model.NodeX[model.SupportNodes[end].pin] - tip) - 30.0 / 2;
        EXPECT_NEAR(pull / (pounds * lever / depthBetweenChords), 1, 0.01) << numberOf(end);
    }
}

// Beside its worst places it does much less: where the support of an overhang lets go of it, which only flat
// chords lie on, and as far from a pin as the chord is deep.
TEST(SafeLoad, StandsAtItsWorstPlaceBesideASupport) {
    constexpr double pounds = 1000;
    for (const int series : {1, 2}) {
        SCOPED_TRACE(series);
        LoadedTruss truss({.right = {.topOverhang = 8}, .series = series});
        const TrussModel& model = truss.model;
        const double tip = truss.records.input.RightEnd.TopChordEnd;
        // The last top member is the overhang, so the one before it is the panel just inside the
        // support.
        const int pin = model.SupportNodes[End::right].pin, panel = model.lastMember(Chord::top) - 1;
        truss.records.parameters.ConcentratedLoadRequirement = 2 * pounds;  // one truss carries half
        const LoadCaseTables anywhere = analysed(truss).cases;
        truss.records.parameters.ConcentratedLoadRequirement = 0;
        double bending = 0, shear = 0;
        // A step of a quarter inch finds the worst place closely enough for a tolerance of half a
        // percent. At the last step the load of 30 in ends exactly at the tip.
        for (double from = tip - 70; from <= tip - 30; from += 0.25) {
            truss.carry({{.type = uniform, .from = from, .to = from + 30, .dead = pounds / 30}});
            const LoadCaseTables cases = analysed(truss).cases;
            bending = std::max(bending, bendingAtPin(cases, dead, pin));
            shear = std::max(shear, cases.MemberCaseResults[dead][panel].PanelShear);
        }
        EXPECT_GE(bendingAtPin(anywhere, *anywhere.SafeLoadCheckCase, pin) / bending, 0.995);
        EXPECT_GE(anywhere.MemberCaseResults[*anywhere.SafeLoadCheckCase][panel].PanelShear / shear, 0.995);
    }
}

// How far a pin presses on its chord, by Hankinson's formula for wood that is half as strong across the
// grain.
double pinPressure(const LoadCaseTables& cases, int node) {
    const auto pressure = [](double along, double across) {
        // With P along the grain and Q = P / 2 across it, the formula weighs the part across
        // twice. 3 lb along and 4 across have a resultant of 5 but press like (9 + 2 * 16) / 5 =
        // 8.2. A pin without force would divide by zero, so it is answered first.
        const double resultant = std::hypot(along, across);
        return resultant == 0 ? 0 : (along * along + 2 * across * across) / resultant;
    };
    double most = pressure(cases.PinForceTable[deadAndLive][node], cases.PinShearTable[deadAndLive][node]);
    // The table holds the pin under the full loads; the further actions are the arrangements in
    // which some loads are absent. The worst may be in either.
    for (const PinActions& actions : furtherActions(cases.FurtherPinActions, deadAndLive, node))
        most = std::max(most, pressure(actions.alongGrain, actions.acrossGrain));
    return most;
}

// The worst of three posts are some of them: each subset is entered alone. Of the last three, others shear a
// panel most at its right end than at its left one.
TEST(AbsentLoads, LeaveEachPartUnderTheWorstOfTheOthers) {
    const std::vector<EnteredLoad> sets[] = {
        {{.from = 124, .live = 500}, {.from = 177, .live = 200}, {.from = 200, .live = 600}},
        {{.from = 210, .live = 400}, {.from = 232, .live = 100}, {.from = 250, .live = 450}},
    };
    LoadedTruss truss;
    const TrussModel& model = truss.model;
    for (const std::vector<EnteredLoad>& posts : sets) {
        SCOPED_TRACE(posts.front().from);
        // All four tables start at zero and gather the worst over the subsets.
        auto pins = Table<double>::withRows(model.NodeCount),
             panels = Table<double>::withRows(model.MemberCount), pressures = pins, shears = panels;
        // The bits of the number tell which posts are there: subset 5 is 101 in binary, so the
        // first and the third. Subset 0 leaves only the tiny load, which keeps the case numbers
        // the same throughout.
        for (unsigned subset = 0; subset < 8; ++subset) {
            std::vector<EnteredLoad> present{{.from = 100, .dead = 0.001}};  // no group is empty
            for (unsigned post = 0; post < 3; ++post) {
                if (subset & (1u << post)) present.push_back(posts[post]);
            }
            truss.carry(present);
            const LoadCaseTables cases = analysed(truss).cases;
            const auto raise = [](double& most, double value) { most = std::max(most, value); };
            for (int node = 1; node <= model.NodeCount; ++node) {
                raise(pins[node], std::ranges::max(cases.PanelPointBendingTable[deadAndLive][node]));
                raise(pressures[node], pinPressure(cases, node));
            }
            for (int member = 1; member <= model.MemberCount; ++member) {
                raise(panels[member], std::ranges::max(cases.ChordBendingTable[deadAndLive][member]));
                raise(shears[member], cases.MemberCaseResults[deadAndLive][member].PanelShear);
            }
        }
        // Now all posts are entered at once, and a single analysis has to find what the eight
        // found together.
        truss.carry(posts);
        const LoadCaseTables cases = analysed(truss).cases;
        int relieved = 0;
        for (int member = model.firstMember(Chord::top) + 1; member < model.lastMember(Chord::top);
             ++member) {
            const int pin = model.MemberNodes[member].end;
            EXPECT_NEAR(bendingInPanel(cases, deadAndLive, member), panels[member], 0.01 * panels[member] + 1)
                << member;
            EXPECT_NEAR(cases.MemberCaseResults[deadAndLive][member].PanelShear / shears[member], 1, 0.001)
                << member;
            EXPECT_NEAR(bendingAtPin(cases, deadAndLive, pin), pins[pin], 0.001 * pins[pin] + 1) << pin;
            EXPECT_NEAR(pinPressure(cases, pin) / pressures[pin], 1, 0.001) << pin;
            // Counts the pins that some subset bends over 5 percent more than the full loads do.
            // Without at least one, the posts would prove nothing about absent loads.
            relieved += pins[pin] > 1.05 * std::ranges::max(cases.PanelPointBendingTable[deadAndLive][pin]);
        }
        EXPECT_GT(relieved, 0);
    }
}

// Posts relieve these pins, so that a roaming load shears them most without them.
TEST(AbsentLoads, LeaveAPinUnderARoamingLoadAlone) {
    struct Case {
        TrussShape shape;
        End end;
        int inward;    // from the bearing pin
        double place;  // where the load shears the pin most, from there
        std::vector<EnteredLoad> posts;
    };
    const Case cases[] = {
        // clang-format off
        {{.right = {.topOverhang = 11}}, End::right, 0,  1,   {{.from = 246, .live = 750}, {.from = 251, .live = 800}}},
        {{.right = {.topOverhang = 22}}, End::right, -2, 0,   {{.from = 118, .live = 850}, {.from = 175, .live = 700}, {.from = 210, .live = 200}}},
        {{.left = {.topOverhang = 21}},  End::left,  2,  -20, {{.from = 168, .live = 600}, {.from = 169, .live = 350}, {.from = 75, .live = 550}}},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.posts.front().from);
        LoadedTruss truss(c.shape);
        // Nodes of the two chords alternate in their numbers, so a step of 2 leads to the next pin
        // of the same chord.
        const int pin = truss.model.SupportNodes[c.end].pin + c.inward;
        const EnteredLoad alone{.from = truss.model.NodeX[pin] + c.place, .live = 100};
        truss.carry({alone});
        // The reference: the load stands still at its worst place, with no posts on the truss.
        const double shear = analysed(truss).cases.PinShearTable[deadAndLive][pin];

        // The same 100 lb, now free to stand anywhere on the top chord. With the posts entered
        // beside it, the analysis must still find the arrangement in which they are gone.
        EnteredLoad anywhere = alone;
        anywhere.type = roaming;
        anywhere.from = truss.records.input.LeftEnd.TopChordEnd;
        anywhere.to = truss.records.input.RightEnd.TopChordEnd;
        std::vector<EnteredLoad> all = c.posts;
        all.push_back(anywhere);
        truss.carry(all);
        const LoadCaseTables tables = analysed(truss).cases;
        // The table comes first and then the further arrangements, whose shear may have either
        // sign.
        double told = tables.PinShearTable[deadAndLive][pin];
        for (const PinActions& actions : furtherActions(tables.FurtherPinActions, deadAndLive, pin))
            told = std::max(told, std::abs(actions.acrossGrain));
        EXPECT_GE(told / shear, 0.99);
    }
}

// Whether some arrangement presses and bends the panel at least as much as the full loads of the other cases.
bool strainsNoLess(const LoadCaseTables& cases, int panel, const LoadCaseTables& others,
                   int designCase = deadAndLive) {
    const auto own = [&](const LoadCaseTables& of) {
        return ChordActions{.force = of.ChordAxialTable[designCase][panel][Sense::compression],
                            .bending = of.ChordBendingTable[designCase][panel][Sense::compression]};
    };
    // Force and bending must be reached by the same arrangement, as a panel is checked for both
    // together. One pound and one inch-pound are allowed for rounding.
    const auto exceeds = [&](double force, double bending) {
        return force > own(others).force - 1 && bending > own(others).bending - 1;
    };
    // Further actions count compression as negative, while the tables hold it as a positive
    // amount, hence the sign.
    return exceeds(own(cases).force, own(cases).bending) ||
           std::ranges::any_of(
               furtherActions(cases.FurtherPanelActions, designCase, panel),
               [&](const ChordActions& actions) { return exceeds(-actions.force, actions.bending); });
}

// Snow on the right half alone, beside a post of 2000 lb or wind on a part of the bare half.
TEST(AbsentLoads, HalfARoofMayBeBareUnderOtherLoads) {
    LoadedTruss truss;
    truss.records.parameters.MemberApplication = Application::snowRoof;
    truss.records.parameters.ApplicationLoadTYPE = LoadClass::snow;
    // The snow covers the half from 144.5 to 288.5 with the same 6.667 lb/in that the application
    // load of 40 psf gives the whole roof. The post of 2000 lb stands on the snowy half.
    const EnteredLoad post{.from = 176, .dead = 2000}, snow{.type = uniform,
                                                            .from = 144.5,
                                                            .to = 288.5,
                                                            .live = 40 * 24 / 144.0,
                                                            .liveClass = LoadClass::snow};
    const EnteredLoad wind{
        .type = uniform, .from = 120, .to = 168, .dead = 0.001, .live = 60, .liveClass = LoadClass::wind};
    constexpr int snowAlone = 3, snowAndWind = 6;  // of the combinations
    for (const auto& [other, combination] : {std::pair{post, snowAlone}, {wind, snowAndWind}}) {
        SCOPED_TRACE(combination);
        // Division by 144 turns psf into pounds for each square inch, the unit of the base loads.
        const auto casesUnder = [&](double psf, const std::vector<EnteredLoad>& entered) {
            truss.records.parameters.BaseLoads = {
                .TCLiveLoad = psf / 144, .TCDeadLoad = 10 / 144.0, .BCDeadLoad = 5 / 144.0};
            truss.carry(entered);
            return analysed(truss).cases;
        };
        // The first truss has snow everywhere and must find the bare half by itself. The second
        // has no live load of its own and gets the half entered, so it shows what has to be
        // reached.
        const LoadCaseTables cases = casesUnder(40, {other}), halfLoaded = casesUnder(0, {other, snow});
        const auto found = std::ranges::find(cases.DesignCases, combination, &DesignCase::LoadCombinationID);
        // Rows count from 1, so the distance from the beginning needs one more. Where a
        // combination has several rows, this is the first.
        const int designCase = static_cast<int>(found - cases.DesignCases.begin()) + 1;
        for (int web = 1; web <= truss.model.WebMemberCount; ++web) {
            for (const Sense sense : bothSenses)
                EXPECT_GE(cases.WebAxialTable[designCase][web][sense],
                          halfLoaded.WebAxialTable[designCase][web][sense] - 0.5)
                    << web;
        }
        for (int panel = truss.model.firstMember(Chord::top) + 1; panel < truss.model.lastMember(Chord::top);
             ++panel)
            EXPECT_TRUE(strainsNoLess(cases, panel, halfLoaded, designCase)) << panel;
    }
}

// Without the post, its panel is pressed and bent as if nobody had entered it. A bare half may bend it more,
// but presses it less.
TEST(AbsentLoads, LeaveTheWholeRoofLoaded) {
    LoadedTruss truss({.span = 240});
    truss.records.parameters.MemberApplication = Application::snowRoof;
    truss.records.parameters.ApplicationLoadTYPE = LoadClass::snow;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 60 / 144.0, .TCDeadLoad = 10 / 144.0};
    const auto casesWith = [&](double post) {
        // The dead load of 0.001 lb keeps the group and its case numbers alike when the post is
        // zero, so both tables may be compared row by row.
        truss.carry({{.from = 20, .dead = 0.001, .live = post, .liveClass = LoadClass::snow}});
        return analysed(truss).cases;
    };
    const LoadCaseTables without = casesWith(0), with = casesWith(100);
    for (int panel = truss.model.firstMember(Chord::top) + 1; panel < truss.model.lastMember(Chord::top);
         ++panel)
        EXPECT_TRUE(strainsNoLess(with, panel, without)) << panel;
}

// Beside the support of an overhang the dead load still pulls one panel at a pin, while the other is pressed.
TEST(SafeLoad, KeepsThePullBesideACompressedPanel) {
    LoadedTruss truss({.left = {.bearing = Chord::bottom, .cantilever = 96}});
    truss.records.parameters.BaseLoads = {.TCDeadLoad = 40 / 144.0};
    truss.records.parameters.ConcentratedLoadRequirement = 10;
    const AnalysedLayout layout = analysed(truss);
    const LoadCaseTables& cases = layout.cases;
    const TrussModel& model = truss.model;
    int found = 0;
    for (int member = model.firstMember(Chord::top) + 1; member < model.lastMember(Chord::top); ++member) {
        const double before = cases.MemberCaseResults[dead][member - 1].AxialForce;
        const double after = cases.MemberCaseResults[dead][member].AxialForce;
        const int pin = model.MemberNodes[member].start;
        // Looks for a pin with at least 100 lb of pull on one side and on the other a compression
        // that is larger by 100 lb: a pull of 500 needs 600 or more. The larger compression alone
        // would hide the pull.
        if (before < 100 || after > -before - 100) continue;
        ++found;
        // Only 5 lb of safe load act on the truss, so the pull in that case must stay close to
        // that of the dead load.
        EXPECT_NEAR(cases.PanelPointResults[*cases.SafeLoadCheckCase][pin].TensionBeside, before, 50);
    }
    // Exactly one pin should meet the condition. If none did, the loop would pass without checking
    // anything.
    EXPECT_EQ(found, 1);
}

// The factor is 1 - log(D / S) / 2, where S are the loads of the standard term: a companion counts by half. 1
// psf are 0.1667 lb/in.
TEST(DurationFactors, FallByLimitStatesWhereDeadLoadIsTheLargerPart) {
    struct Case {
        double deadLoad, liveLoad;  // psf
        std::vector<EnteredLoad> loads;
        int combination;
        double factor;
    };
    const EnteredLoad snow = everywhere(LoadClass::snow, 20 / 6.0), wind = everywhere(LoadClass::wind, 50);
    // A post of 9900 lb right over a support, at 0.5 or 288.5, goes straight into it. Its snow
    // must not make the rest of the truss look lightly loaded with dead load.
    const auto onSupport = [](double from) {
        return EnteredLoad{.from = from, .dead = 900, .live = 9000, .liveClass = LoadClass::snow};
    };
    // The wall is 5.5 in long. From -2.5 or 283.5 it covers a support, but from 4 it stands wholly
    // inside the span and then counts like other loads.
    const auto wallFrom = [](double from) {
        return EnteredLoad{
            .type = uniform, .from = from, .to = from + 5.5, .live = 1600, .liveClass = LoadClass::snow};
    };
    const EnteredLoad anywhere{.type = roaming, .from = -2, .to = 291, .dead = 900};  // lb, beside 2205
    // 45 psf over 20 give 1 - log(2.25) / 2 = 0.824. The formula would give 0.5 for 100 over 10,
    // but the factor stops at 0.65, and 15 over 40 stops at 1. Where 20 psf of snow lead, 10 of
    // live load count as 5, so log(45 / 25) gives 0.872. A post whose snow is not in the
    // combination still adds its 900 lb of dead load: 3105 over 980 lb gives 0.749.
    const Case cases[] = {
        {100, 10, {}, 2, 0.65},
        {45, 20, {}, 2, 0.824},
        {15, 40, {}, 2, 1},
        {45, 20, {wind}, 2, 0.824},
        {45, 20, {wind}, 5, 1.15},
        {45, 0, {everywhere(LoadClass::roof, 20 / 6.0)}, 4, 0.824},
        {45, 10, {snow}, 8, 0.824},
        {45, 10, {snow}, 3, 0.872},
        {45, 10, {snow}, 18, 0.824},
        {240, 100, {snow}, 3, 0.732},  // of a storage area
        {45, 20, {onSupport(0.5)}, 8, 0.824},
        {45, 20, {onSupport(288.5)}, 8, 0.824},
        {45, 20, {onSupport(288.5)}, 2, 0.749},
        {45, 20, {onSupport(0.5)}, 18, 1},  // dead load and snow alone
        {45, 20, {onSupport(288.5)}, 18, 1},
        {45, 10, {snow, onSupport(288.5)}, 3, 0.872},
        {45, 20, {wallFrom(-2.5)}, 8, 0.824},
        {45, 20, {wallFrom(283.5)}, 8, 0.824},
        {45, 20, {wallFrom(4)}, 8, 1},
        {45, 20, {anywhere}, 2, 0.749},
    };
    LoadedTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.deadLoad << " " << c.liveLoad << " " << c.combination);
        truss.records.parameters.BaseLoads = {.TCLiveLoad = c.liveLoad / 144, .TCDeadLoad = c.deadLoad / 144};
        c.loads.empty() ? truss.store({}) : truss.carry(c.loads);
        const LoadCaseTables cases = analysed(truss).cases;
        const auto found =
            std::ranges::find(cases.DesignCases, c.combination, &DesignCase::LoadCombinationID);
        ASSERT_NE(found, cases.DesignCases.end());
        const int designCase = static_cast<int>(found - cases.DesignCases.begin()) + 1;
        EXPECT_NEAR(cases.LoadDurationFactor(designCase), c.factor, 0.002);
    }
}

// The pin of an overhanging truss that hangs from its top chord stands beside the support.
TEST(DurationFactors, CountNoPostOverTheSupportOfAnOverhang) {
    LoadedTruss truss({.left = {.bearing = Chord::top, .cantilever = 48}});
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 20 / 144.0, .TCDeadLoad = 45 / 144.0};
    // If the 9000 lb counted, live load would outweigh dead load and the factor would be 1. It
    // must be the 0.824 of 45 over 20 psf for both posts.
    for (const double post : {1.0, 9000.0}) {
        truss.carry({{.from = 1, .live = post}});
        EXPECT_NEAR(analysed(truss).cases.LoadDurationFactor(deadAndLive), 0.824, 0.002) << post;
    }
}

// With its span bare, a live load q on the left overhang a lifts the right end by q a^2 / 2L, whatever stands
// on the right overhang. The dead load that holds it down counts least.
TEST(SupportReactions, AnOverhangLiftsTheOtherEnd) {
    struct Case {
        DesignMethod method;
        LoadClass pressing;
        double deadFactor, floorFactor, factor;  // of the governing combination
    };
    using enum DesignMethod;
    // The factors give the expected reaction. For snow by limit states the dead load counts 0.9,
    // the floor 1 and the snow 1.5, so 6.667 + 90 = 96.67 lb/in press on the overhang.
    const Case cases[] = {
        {allowableStress, LoadClass::live, 1, 1, 1},
        {allowableStress, LoadClass::snow, 1, 0, 1},
        {allowableStress, LoadClass::wind, 0.6, 0, 0.6},
        {allowableStress, LoadClass::earthquake, 0.6, 0, 0.7},
        {limitStates, LoadClass::live, 0.9, 1.5, 1.5},
        {limitStates, LoadClass::snow, 0.9, 1, 1.5},
        {limitStates, LoadClass::wind, 0.9, 0.5, 1.4},
        {limitStates, LoadClass::earthquake, 1, 0.5, 1},
    };
    LoadedTruss truss({.left = overhang, .right = overhang});
    truss.records.input.UnbalancedLoadPercent = 100;
    const TrussModel& model = truss.model;
    const auto pin = [&](End side) { return model.NodeX[model.SupportNodes[side].pin]; };
    const ChordIndexTables index = truss.loadContext().index;
    const double a = pin(End::left) - model.NodeX[index.ChordEndNodes[Chord::top][End::left]];
    // A load of 1 lb/in on the overhang turns about the left pin with a² / 2, and the span between
    // the pins divides that to give the lift at the right.
    const double lever = a * a / 2 / (pin(End::right) - pin(End::left));
    constexpr double pressing = 60, floor = 40 * 24 / 144.0;
    for (const Case& c : cases) {
        SCOPED_TRACE(numberOf(c.pressing) + 10 * numberOf(c.method));
        truss.records.project.DesignMethodologyID = c.method;
        truss.carry({{.type = uniform,
                      .from = truss.records.input.LeftEnd.TopChordEnd,
                      .to = truss.records.input.RightEnd.TopChordEnd,
                      .live = pressing,
                      .liveClass = c.pressing}});
        const AnalysedLayout layout = analysed(truss);
        // Service reactions hold no factor, so the dead load can be multiplied by the one of the
        // table.
        const double deadLoad = layout.cases.ServiceReactions[dead][2].vertical;
        // The search begins with the dead load alone, and any case may then lower it.
        double least = deadLoad;
        for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase)
            least = std::min(least, leastReactionInCase(layout, End::right, designCase));
        EXPECT_NEAR(least, c.deadFactor * deadLoad - (c.floorFactor * floor + c.factor * pressing) * lever,
                    1);
    }
}

// A wall all along the trusses holds them down, unless some of them stand elsewhere.
TEST(SupportReactions, ApplicationLoadsLiftAloneOnlyWhereATrussHasNoOthers) {
    LoadedTruss truss({.left = overhang});
    truss.records.input.UnbalancedLoadPercent = 100;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 400 / 144.0, .TCDeadLoad = 5 / 144.0};
    TrussLoadGroup wall = enteredGroup(1, {{.type = uniform, .from = 0, .to = 280, .dead = 10}});
    wall.LoadGroupTrussQuantity = 3;
    truss.store({wall});
    // Three trusses carry the wall. When only three are built, its 2800 lb hold each of them down;
    // the fourth has no wall, so its application loads can lift it by themselves.
    for (const int trusses : {3, 4}) {
        truss.records.input.Quantity = trusses;
        EXPECT_EQ(netUplift(analysed(truss), End::right).Case.has_value(), trusses == 4);
    }
}

TEST(SupportReactions, LiftATrussOnlyWhenNoCaseHoldsItDown) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {};
    // The safe load is large enough to hold the truss down if it were counted, which it must not
    // be.
    truss.records.parameters.ConcentratedLoadRequirement = 9999;
    // Half of -720 lb lifts each end by 360. A live load of 700 lb gives back 350 and still leaves
    // a lift of 10 in every case, but 740 gives 370, so one case holds the truss down and the
    // answer is no.
    for (const auto& [live, lifts] : {std::pair{700.0, true}, {740.0, false}}) {
        truss.carry({{.from = 144.5, .dead = -720, .live = live}});
        EXPECT_EQ(HasNegativeReactions(analysed(truss)), lifts);
    }
}

// Each end carries 500 lb of dead load that roams, and half of 1000 and 600 lb.
TEST(SupportReactions, OfServiceLoadsHoldNoFactorAtAll) {
    LoadedTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = -2.5, .to = 291.5, .dead = 500},
                 {.from = 144.5, .live = 1000},
                 {.from = 144.5, .live = 600, .liveClass = LoadClass::snow}});
    // Live load and snow both count in full, without a factor for a companion: 500 + 500 + 300.
    // The remainder is what is left without the dead load, 800 lb.
    const EndReaction largest = largestReaction(analysed(truss), End::left, false);
    EXPECT_NEAR(largest.Value, 1300, 0.1);
    EXPECT_NEAR(largest.Remainder, 800, 0.1);
}

// Half of 720 lb of dead load holds each end down, against half of 1600 lb of wind.
TEST(SupportReactions, LiftAsTheMethodFactorsThem) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {};
    // By allowable stress 480 - 216 leaves an uplift of 264 lb, by limit states 1120 - 324 leaves
    // 796 lb. The value is negative for a lift.
    for (const auto& [method, uplift] : {std::pair{DesignMethod::allowableStress, 0.6 * 800 - 0.6 * 360},
                                         {DesignMethod::limitStates, 1.4 * 800 - 0.9 * 360}}) {
        truss.records.project.DesignMethodologyID = method;
        truss.carry(
            {{.from = 144.5, .dead = 720}, {.from = 144.5, .live = -1600, .liveClass = LoadClass::wind}});
        EXPECT_NEAR(netUplift(analysed(truss), End::right).Value, -uplift, 0.1);
        // Without wind nothing lifts, and no case is named.
        truss.carry({{.from = 144.5, .dead = 720}});
        EXPECT_FALSE(netUplift(analysed(truss), End::right).Case);
    }
}

// Half of 720 lb of dead load rests on each end. Loads in the middle of the span count there by half.
TEST(SupportReactions, LiveLoadsThatPullTheOtherWayMayBeAbsent) {
    constexpr double middle = 144.5, ofFloor = 980;
    struct Case {
        const char* name;
        double floor;  // psf
        EnteredLoad further;
        double greatest, uplift;
    };
    // In the first case 1600 lb lift and 1920 press at the same place. Taken together they would
    // nearly cancel, but each may be absent: the greatest reaction is 360 + 960 = 1320 lb, and the
    // lift 800 - 360 = 440 lb.
    const Case cases[] = {
        {"beside a load of the group", 0, {.from = middle, .live = 1920}, 360 + 960, 800 - 360},
        {"beside the floor's own", 40, {.from = middle, .dead = 2}, 361 + ofFloor, 800 - 361},
        {"beside other classes", 40, everywhere(LoadClass::snow, 4), 360 + 0.75 * (ofFloor + 588), 800 - 360},
    };
    LoadedTruss truss;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        truss.records.parameters.BaseLoads = {.TCLiveLoad = c.floor / 144};
        truss.carry({{.from = middle, .dead = 720, .live = -1600}, c.further});
        const AnalysedLayout layout = analysed(truss);
        EXPECT_NEAR(largestReaction(layout, End::right, true).Value, c.greatest, 0.1);
        EXPECT_NEAR(netUplift(layout, End::right).Value, -c.uplift, 0.1);
        const auto ofRight = [](const SupportForces& reactions) { return reactions[2].vertical; };
        // The lift must also be found in the tables of the design cases themselves, and not only
        // by the function that searches for it.
        EXPECT_NEAR(ofRight(std::ranges::min(layout.cases.DesignReactions, {}, ofRight)), -c.uplift, 0.1);
    }
}

// The tip's load lifts the right end by its lever, and the span's by half, whatever presses on the span.
TEST(SupportReactions, EveryLoadThatLiftsAnEndCounts) {
    LoadedTruss truss({.left = overhang});
    truss.records.input.UnbalancedLoadPercent = 100;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 40 / 144.0};
    const TrussModel& model = truss.model;
    const double left = model.NodeX[model.SupportNodes[End::left].pin];
    const double span = model.NodeX[model.SupportNodes[End::right].pin] - left, lever = left - 1;
    const double origin = truss.records.input.LeftEnd.TopChordEnd;
    truss.carry({{.from = origin + 1, .live = 1000}, {.from = origin + left + span / 2, .live = -600}});
    // The floor's own live load on the overhang turns about the left pin as well. What it puts on
    // the span would hold the right end down, so it does not appear in the expected lift.
    const double ofFloor = 40 * 24 / 144.0 * left * left / 2;
    // The load of -600 lb at midspan lifts the right end by its half, 300 lb, beside what the
    // overhang does.
    EXPECT_NEAR(netUplift(analysed(truss), End::right).Value, -(1000 * lever + ofFloor) / span - 300, 5);
}

TEST(SupportReactions, ByLimitStatesAreServiceLoadsUnlessAskedFor) {
    LoadedTruss truss(Fixture::sample);
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    const AnalysedLayout layout = analysed(truss);
    // Dead load is 365.4 lb of the 1347.1. With factors that is 1.25 * 365.4 + 1.5 * 981.7 =
    // 1929.3, and the remainder holds the factor as well: 1472.6.
    for (const auto& [factored, value, remainder] :
         {std::tuple{false, 1347.1, 981.7}, {true, 1929.3, 1472.6}}) {
        const EndReaction maximum = largestReaction(layout, End::left, factored);
        EXPECT_NEAR(maximum.Value, value, 0.1);
        EXPECT_NEAR(maximum.Remainder, remainder, 0.1);
    }
}

}  // namespace
}  // namespace trelvapi
