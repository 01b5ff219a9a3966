// From the job file's groups to the analysis cases, on Truss R.
#include "MemberLoads.h"

#include <cmath>

#include "LoadsTest.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

using enum LoadType;

// Runs both steps on the truss as it stands: stored groups to a load list, the list to tables.
// After a change to the truss a test needs a new Built.
struct Built {
    explicit Built(LoadedTruss& truss)
        : list(BuildTrussLoadList(truss.loadContext(), truss.storedGroups())),
          tables(BuildMemberLoads(truss.loadContext(), list)) {}

    // The loads that are no base loads: member, shape, start, end, axial and transverse load.
    std::vector<std::array<double, 6>> groupLoads() const {
        std::vector<std::array<double, 6>> rows;
        const auto rounded = [](double value) { return std::round(value * 100) / 100; };
        // The loop has no bound of its own. It ends at the first case of another group, which the
        // unit cases with group 0 provide.
        for (int number = 1; tables.AnalysisCases[number].CaseGroup == 1; ++number) {
            for (const MemberLoad& load : tables.loadsOf(number)) {
                if (load.IsBaseLoad) continue;
                rows.push_back({1.0 * load.LoadMember, 1.0 * numberOf(load.LoadShape), rounded(load.StartPos),
                                rounded(load.EndPos), rounded(load.AxialLoad), rounded(load.TransverseLoad)});
            }
        }
        return rows;
    }

    // The weight of uniform loads on level chords.
    double weight(int group, std::optional<LoadClass> loadClass = {}) const {
        double sum = 0;
        for (int number = 1; number <= tables.AnalysisCaseCount(); ++number) {
            const AnalysisCase& analysed = tables.AnalysisCases[number];
            if (analysed.CaseGroup != group || analysed.CaseClass != loadClass.value_or(analysed.CaseClass))
                continue;
            // Gravity is negative, so subtracting gives a positive weight. The difference is a
            // length just for distributed loads, since EndPos of a concentrated one counts from
            // the member's end.
            for (const MemberLoad& load : tables.loadsOf(number))
                sum -= load.TransverseLoad * (load.EndPos - load.StartPos);
        }
        return sum;
    }

    std::string cases() const {
        std::string text;
        // Writes class/type, as 2/1 for live load on the span. Dropping the leading blank needs at
        // least one case.
        for (const AnalysisCase& analysed : tables.AnalysisCases)
            text += " " + std::to_string(numberOf(analysed.CaseClass)) + "/" +
                    std::to_string(numberOf(analysed.CaseType));
        return text.substr(1);
    }

    // Must stand before tables: members are initialised in this order, and BuildMemberLoads works
    // on the finished list.
    TrussLoadList list;
    MemberLoadTables tables;
};

TEST(MemberLoads, TheBaseLoadsComeInPiecesAndCoverTheWholeFloor) {
    LoadedTruss truss;
    const Built built(truss);
    // Dead load comes as whole truss and two end pieces, live load as span and two end pieces,
    // then the unit case of the bottom chord.
    EXPECT_EQ(built.cases(), "1/0 1/4 1/5 2/1 2/4 2/5 0/9");
    EXPECT_NEAR(built.weight(1), 2686.2, 0.1);
    EXPECT_EQ(built.list.Groups[1].LoadGroupComment, "Application loads");
    truss.records.parameters.ConcentratedLoadRequirement = 2000;
    EXPECT_TRUE(Built(truss).cases().ends_with("2/5 0/8 0/9"));

    truss.store({enteredGroup(4, {{.type = roaming, .to = 99, .dead = 1, .live = 1}}, 12)});
    const Built grouped(truss);
    EXPECT_NEAR(grouped.weight(1), 2686.2 / 2, 0.1);
    // The roaming load adds its empty 1/0 and 2/1 behind the base load's cases; the last 1/0 opens
    // the group that the engine adds.
    EXPECT_TRUE(grouped.cases().starts_with("1/0 1/4 1/5 2/1 2/4 2/5 1/0 2/1 1/0"));
    EXPECT_EQ(grouped.list.BaseGroupIndex, 2);
}

TEST(MemberLoads, PartitionsAreDeadLoadOnlyInCanada) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 0.25, .TCPartLoad = 0.125};
    // 0.25 + 0.125 psi at a spacing of 24 make 9 lb/in on the 294 inches of the top chord. The
    // Canadian code parts them into 6 live and 3 dead.
    EXPECT_NEAR(Built(truss).weight(1, LoadClass::live), 9 * 294, 1e-9);
    truss.records.project.ProjectBuildingCode = canadianBuildingCode;
    EXPECT_NEAR(Built(truss).weight(1, LoadClass::live), 6 * 294, 1e-9);
    EXPECT_NEAR(Built(truss).weight(1, LoadClass::dead), 3 * 294, 1e-9);
}

TEST(MemberLoads, PartitionsCountOnAFloorWithoutLiveLoad) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {.TCPartLoad = 0.125};
    // The partitions' 0.125 * 24 = 3 lb/in must survive a live load of 0.
    EXPECT_NEAR(Built(truss).weight(1), 3 * 294, 1e-9);
}

// Member 27 runs from 24.5 to 48.5, and member 40 of the bottom chord from 12.5 to 36.5.
TEST(MemberLoads, StandWhereTheyWereEntered) {
    struct Case {
        const char* name;
        EnteredLoad load;
        // In the order of groupLoads; for the shapes 0 and 1 the fourth number counts from the
        // member's end.
        std::vector<std::array<double, 6>> rows;
        bool stops = false;
    };
    // At 30.5 a load is 6 from the start of member 27 and 18 from its end, so the lever rule gives
    // the pins 750 and 250 of 1000. Load per inch of spacing is 10 * 24 = 240, load per area 0.5 *
    // 24 = 12 lb/in. A header's load goes to the nearer pin, and from midway to the right one. A
    // taper from 10 to 30 splits into a uniform 10 and a rising 20; one from 10 to -30 crosses
    // zero after a quarter, at 6, where a falling and a rising part meet.
    const Case cases[] = {
        {"at its position", {.from = 30.5, .dead = 1000}, {{27, 1, 6, 18, 0, -1000}}},
        {"per inch of spacing",
         {.from = 30.5, .live = 10, .units = lineLoadUnits},
         {{27, 1, 6, 18, 0, -240}}},
        {"on the bottom chord",
         {.from = 30.5, .live = 50, .chord = LoadedChord::bottom},
         {{40, 1, 18, 6, 0, -50}}},
        {"by the lever rule",
         {.from = 30.5, .dead = 1000, .appliedTo = appliedAtPanelPoints},
         {{27, 1, 0, 24, 0, -750}, {27, 1, 24, 0, 0, -250}}},
        {"beyond the first pin",
         {.from = -2, .dead = 1000, .appliedTo = appliedAtPanelPoints},
         {{25, 0, 3, 0, 0, -1000}},
         true},
        {"beyond the last pin",
         {.from = 291, .dead = 9, .appliedTo = appliedAtPanelPoints},
         {{38, 0, 0, 3, 0, -9}},
         true},
        {"nearest pin", {.from = 36, .dead = 1000, .appliedTo = appliedOnHeader}, {{27, 0, 0, 24, 0, -1000}}},
        {"midway", {.from = 36.5, .dead = 1000, .appliedTo = appliedOnHeader}, {{27, 0, 24, 0, 0, -1000}}},
        {"per area, over a pin",
         {.type = uniform, .from = 42.5, .to = 50.5, .dead = 0.5, .units = areaLoadUnits},
         {{27, 2, 18, 24, 0, -12}, {28, 2, 0, 2, 0, -12}}},
        {"growing",
         {.type = tapered, .from = 24.5, .to = 48.5, .dead = 10, .deadAtEnd = 30},
         {{27, 2, 0, 24, 0, -10}, {27, 3, 0, 24, 0, -20}}},
        {"dying away",
         {.type = tapered, .from = 36.5, .to = 60.5, .live = 20},
         {{27, 2, 12, 24, 0, -10}, {27, 4, 12, 24, 0, -10}, {28, 4, 0, 12, 0, -10}}},
        {"through zero",
         {.type = tapered, .from = 24.5, .to = 48.5, .dead = 10, .deadAtEnd = -30},
         {{27, 4, 0, 6, 0, -10}, {27, 3, 6, 24, 0, 30}}},
        {"a kind that carries nothing", {.type = LoadType{7}, .from = 30, .dead = 5}, {}},
    };
    LoadedTruss truss;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        truss.carry({c.load});
        const Built built(truss);
        EXPECT_EQ(built.groupLoads(), c.rows);
        EXPECT_EQ(built.tables.LoadPlacementStop, c.stops);
    }
}

TEST(MemberLoads, TheDeckTakesOutTheThrustOfAngledAndAxialLoads) {
    // The load enters at the pin at 48.5, the end of member 27, with 100 * cos 30 = 86.6 along the
    // chord and 100 * sin 30 = 50 across it.
    const auto angledTo = [](int direction, bool slotted = false) {
        return EnteredLoad{.type = angled,
                           .from = 48,
                           .live = 100,
                           .appliedTo = direction,
                           .angle = 30 * radiansPerDegree,
                           .slotted = slotted};
    };
    // Left is negative along the chord, up is positive across it. A slotted brace keeps its thrust
    // but loses the 50 across, and so raises no uplift flag. An axial load pulls outward: negative
    // at the left end, positive at the right.
    const std::pair<EnteredLoad, std::array<double, 6>> cases[] = {
        {angledTo(appliedDownLeft), {27, 0, 24, 0, -86.6, -50}},
        {angledTo(appliedDownRight), {27, 0, 24, 0, 86.6, -50}},
        {angledTo(appliedUpLeft), {27, 0, 24, 0, -86.6, 50}},
        {angledTo(appliedUpRight), {27, 0, 24, 0, 86.6, 50}},
        {angledTo(appliedUpRight, true), {27, 0, 24, 0, 86.6, 0}},
        {{.type = axial, .live = 588}, {25, 0, 0, 3, -588, 0}},
        {{.type = axial, .live = 588, .chord = LoadedChord::bottom, .end = End::right},
         {51, 0, 9, 0, 588, 0}},
    };
    LoadedTruss truss;
    for (const auto& [load, atNode] : cases) {
        truss.carry({load});
        const Built built(truss);
        const auto rows = built.groupLoads();
        // One row at the node and one for each top chord member from 25 to 38, even when the load
        // is on the bottom chord.
        ASSERT_EQ(rows.size(), 15u);
        EXPECT_EQ(std::ranges::count(rows, atNode), 1);
        // The deck holds back the thrust evenly over 294 inches, against its direction: 86.6 / 294
        // = 0.29 and 588 / 294 = 2 lb/in. The tolerance covers the rounding of the rows.
        for (const auto& row : rows) EXPECT_TRUE(row == atNode || std::abs(row[4] + atNode[4] / 294) < 0.01);
        EXPECT_EQ(built.list.Groups[1].GroupUpliftFlags[LoadClass::live], atNode[5] > 0);
    }
}

TEST(MemberLoads, AnAxialLoadEntersACantileveredChordAtTheSupport) {
    LoadedTruss truss({.left = {.bearing = Chord::bottom, .cantilever = 48}, .right = {.cantilever = 48}});
    const TrussModel& model = truss.model;
    for (End end : bothEnds) {
        const bool left = end == End::left;
        truss.carry({{.type = axial,
                      .live = 500,
                      .chord = left ? LoadedChord::bottom : LoadedChord::top,
                      .end = end}});
        const MemberLoadTables tables = Built(truss).tables;
        const auto load = std::ranges::find(tables.MemberLoads, Shape::atNode, &MemberLoad::LoadShape);
        ASSERT_NE(load, tables.MemberLoads.end());
        const MemberEnds& nodes = model.MemberNodes[load->LoadMember];
        // The member beside the support meets the pin with its end on the left and with its start
        // on the right.
        EXPECT_TRUE(model.isBearingPin(left ? nodes.end : nodes.start));
    }
}

TEST(MemberLoads, ReplacingLoadsLeaveTheRestToTheBaseLoads) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {.TCDeadLoad = 0.125};
    const auto replacing = [](double from, double to) {
        return EnteredLoad{.type = uniform, .from = from, .to = to, .replaces = true};
    };
    const EnteredLoad anywhere{.type = roaming, .from = 110, .to = 200, .live = 1, .replaces = true};
    // Out of order, overlapping and with a gap of 0.000004, below positionTolerance, the stretches
    // still cover 10 to 60 and 90 to 100, in sum 60 inches. The roaming load replaces nothing,
    // although it is marked so.
    truss.carry(
        {replacing(90, 100), replacing(10, 20), replacing(20.000004, 60), replacing(30, 40), anywhere});
    EXPECT_NEAR(Built(truss).weight(1), 3 * (294 - 60), 1e-9);
}

TEST(MemberLoads, ARoofIsAlsoLoadedOnEachHalf) {
    LoadedTruss truss;
    truss.records.parameters.MemberApplication = Application::snowRoof;
    truss.records.parameters.ApplicationLoadTYPE = LoadClass::snow;
    truss.records.parameters.BaseLoads = {.TCLiveLoad = 0.25, .TCDeadLoad = 0.125};
    const Built built(truss);
    ASSERT_EQ(built.list.Groups.size(), 3);
    EXPECT_EQ(built.list.Groups[2].Loads[2].LoadStartLocation, 147);
    EXPECT_EQ(built.list.Groups[3].Loads[2].LoadStartLocation, 3);
    for (int group : {2, 3}) {
        // Snow of 6 lb/in lies on one half of the 288 inches between the supports and on neither
        // end piece; dead load covers the full 294.
        EXPECT_NEAR(built.weight(group, LoadClass::snow), 6 * 144, 1e-9);
        EXPECT_NEAR(built.weight(group, LoadClass::dead), 3 * 294, 1e-9);
    }
}

TEST(MemberLoads, AnEccentricClipPutsACoupleOnlyOnAMemberThatIsThere) {
    LoadedTruss truss;
    for (BearingClipRecord& clip : truss.records.input.BearingClipRecords) {
        clip.Eccentricity = 1;
        clip.MomentArm = 4;
    }
    const Built built(truss);
    EXPECT_TRUE(built.cases().ends_with("0/9 0/10 0/11"));
    // Cases 1 to 6 are base load and 7 is the unit load, so 8 and 9 are the couples. A reaction of
    // 1 lb at an eccentricity of 1 makes 1 / 4 = 0.25 lb at a moment arm of 4, and the right end
    // mirrors the left.
    EXPECT_EQ(built.tables.loadsOf(8)[1], (MemberLoad{false, 4, 20, 0, -0.25, 26, Shape::point}));
    EXPECT_EQ(built.tables.loadsOf(9)[1], (MemberLoad{false, 20, 4, 0, -0.25, 37, Shape::point}));

    // The flags alone add no second pin to the model, so no further couples appear.
    truss.records.input.LeftEnd.DoublePinFlag = truss.records.input.RightEnd.DoublePinFlag = true;
    EXPECT_TRUE(Built(truss).cases().ends_with("0/9 0/10 0/11")) << "still one pin at each end";
}

TEST(MemberLoads, HeadersClipsAndBridgingNarrowTheirPins) {
    LoadedTruss truss;
    truss.properties.ExtraRouts = {3, {9, 4}, 5};
    truss.records.design.Bridging.BridgingRows = {{16}};
    truss.carry({{.from = 1, .dead = 1, .appliedTo = appliedOnHeader},
                 {.from = 50, .dead = 1, .appliedTo = appliedOnHeader},
                 {.from = 50, .dead = 1, .appliedTo = appliedOnInvertedClip},
                 {.from = 288, .dead = 1, .appliedTo = appliedOnInvertedClip}});
    const Table<ExtraRouts> routs = Built(truss).tables.NodeRouts;
    EXPECT_EQ(routs[3], (ExtraRouts{0, 1, 0}));
    // The header and the inverted clip at 50 share this pin, and each fills its own field.
    EXPECT_EQ(routs[7], (ExtraRouts{0, 4, 5}));
    EXPECT_EQ(routs[16], (ExtraRouts{3, 0, 0}));
    EXPECT_EQ(routs[27], (ExtraRouts{0, 0, 2}));
}

TEST(LoadGroups, AreReadAsChosen) {
    LoadedTruss truss;
    truss.records.input.BuildingCodeRepetitiveMember = truss.records.parameters.RepetitiveMemberIncrease =
        true;
    const EnteredLoad load{.dead = 10, .units = lineLoadUnits};
    truss.store({enteredGroup(2, {load}, 12), enteredGroup(5, {load}, 16)});
    const StoredLoadGroups all = truss.storedGroups();
    EXPECT_FALSE(all.LoadGroupsChosen);
    EXPECT_FALSE(all.Groups[1].RepetitiveFlag);
    EXPECT_TRUE(all.Groups[2].RepetitiveFlag);

    // Choosing group 5 moves it to position 1 but keeps its number. Unscaled, its load stays 10 as
    // entered instead of 10 * 16 = 160.
    const StoredLoadGroups chosen = truss.storedGroups({.chosen = {{5}}, .unscaled = true});
    EXPECT_TRUE(chosen.LoadGroupsChosen);
    ASSERT_EQ(chosen.Groups.size(), 2);
    EXPECT_EQ(chosen.Groups[1].LoadGroup, 5);
    EXPECT_EQ(chosen.Groups[1].Loads[1].StartDeadLoad, 10);
}

// Gives the message of the error that stops the load step, or an empty text when it runs through.
// Other exceptions pass on and fail the test.
std::string refusalOf(LoadedTruss& truss) {
    try {
        // The braces matter: with parentheses this line would declare a variable named truss and
        // build nothing.
        Built{truss};
    } catch (const platform::Error& error) {
        EXPECT_EQ(error.number, errEngine);
        return error.what();
    }
    return "";
}

TEST(LoadGroups, WhatCannotBeAnalysedIsRefusedByItsGroup) {
    const auto of = [](int loadClass) { return EnteredLoad{.live = 1, .liveClass = LoadClass{loadClass}}; };
    // Three entered classes are refused like five, since the base loads enter dead and live in the
    // group as well. The last rows fail for their loads: a live class of 7 or 1, a uniform load on
    // both chords, a point load with an upward direction, and an angled load with none.
    const std::pair<TrussLoadGroup, const char*> cases[] = {
        {enteredGroup(10, {of(2)}), "cannot have the group 10"},
        {enteredGroup(3, std::vector(21, of(2))), "more than 20 loads: 3"},
        {enteredGroup(3, {of(2), of(3), of(4), of(5), of(6)}), "four classes of load: 3"},
        {enteredGroup(3, {of(3), of(5), of(6)}), "four classes of load: 3"},
        {enteredGroup(3, {of(7)}), "application: 3"},
        {enteredGroup(3, {of(1)}), "application: 3"},
        {enteredGroup(3, {{.type = uniform, .to = 9, .dead = 1, .chord = LoadedChord::both}}),
         "application: 3"},
        {enteredGroup(3, {{.dead = 1, .appliedTo = appliedUpLeft}}), "application: 3"},
        {enteredGroup(3, {{.type = angled, .dead = 1}}), "application: 3"},
    };
    LoadedTruss truss;
    for (const auto& [group, ending] : cases) {
        truss.store({group});
        EXPECT_TRUE(refusalOf(truss).ends_with(ending)) << ending;
    }
    // Here the count is what fails: ten groups, each with the number 3, which is no obstacle in
    // the rows above.
    truss.store(Table<TrussLoadGroup>::withRows(10, enteredGroup(3, {of(2)})));
    EXPECT_TRUE(refusalOf(truss).ends_with("cannot have the group 3"));

    truss.carry({of(2)});
    // carry stores a group with a load, so its load rows are deleted afterwards to leave the group
    // empty.
    truss.job.JobDB.run("qryDelLoadGroupDetail_ByType", {{"Enter MemberTypeIDIndex", 1}});
    EXPECT_EQ(refusalOf(truss), "This load group has no loads: 1");
}

}  // namespace
}  // namespace trelvapi
