/*
 * Exercises the reading of property data from the SQL tables to the finished Properties. A
 * FloorTruss is built with an optional batch of SQL changes, a test alters its input, parameters
 * or request, and the next call of properties() or read() must show the effect. Each call answers
 * for the truss's present state, so a setting carries over to later checks until it is set back.
 * properties() gives the tables, while read() also gives the error text. AdjustAngleGeometry and
 * StarterWebAllowed are called directly, with no database behind them.
 */
#include "PropertyDatabase.h"

#include "PropertiesTest.h"
#include "StarterWebs.h"

namespace trelvapi {
namespace {

// Every tube has a rout beside every other, alone and at both clips, and the chord has strength there.
void expectRoutsForEveryTube(const Properties& read) {
    // The last grade stands for the weakest, so a rout that leaves strength here is taken to leave
    // some in the grades before it.
    const ChordMaterialRow& weakest = read.ChordMaterialTable[read.ChordMaterialTable.last()];
    for (const Table<RoutEntry>& tube : read.RoutTable) {
        for (const RoutEntry& entry : tube) {
            for (int pin : {standardPin, largePin})
                EXPECT_GT(weakest.TensionCapacity[pin][entry.Rout[pin]], 0);
        }
        // Entry 0 of a tube is the tube alone. Its EndRout holds one rout for each end, and these
        // are tested with the large pin only.
        for (int rout : tube[0].EndRout) EXPECT_GT(weakest.TensionCapacity[largePin][rout], 0);
    }
}

TEST(PropertyDatabase, ServesEveryOfferedSeriesUnderEveryMethodAndCode) {
    FloorTruss truss;
    // The last number is how many chord grades the series must offer, whatever the method and
    // code: 4 for Vek-T and 5 for Vek-N.
    for (const auto& [series, clip, grades] : {std::tuple{"Vek-T", 101, 4}, {"Vek-N", 201, 5}}) {
        for (DesignMethod method : bothMethods) {
            for (const TableEntry& code : truss.services.texts.entries("BuildingCodesForCBO")) {
                SCOPED_TRACE(series + (", method " + std::to_string(numberOf(method))) + ", " + code.Text);
                truss.project.DesignMethodologyID = method;
                truss.project.ProjectBuildingCode = code.DIndex;
                truss.chooseSeries(series, clip);
                const Properties read = truss.properties();
                EXPECT_EQ(read.ChordMaterialTable.size(), grades);
                // A double chord has no Tarrow constants, so its table must be empty; any other
                // series needs one row for each grade.
                EXPECT_EQ(read.TarrowConstantTable.size(), read.Series.DoubleChord ? 0 : grades);
                EXPECT_EQ(read.WebLabelList.size(), 5);
                expectRoutsForEveryTube(read);
            }
        }
    }
    // A combination that lacked rows would have left a message, so one check after the loops
    // covers them all.
    EXPECT_TRUE(truss.messages().empty());
}

TEST(PropertyDatabase, WorksOutTheCapacitiesOfAGrade) {
    FloorTruss truss(Fixture::sample);
    // The second pass, at 0.9, shows which values follow the wood factor: capacities and pin
    // forces scale with it, while E, the center length and the panel sizes must stay as they are.
    for (double wood : {1.0, 0.9}) {
        truss.parameters.WoodReductionFactor = wood;
        const Properties read = truss.properties();
        ASSERT_EQ(read.ChordMaterialTable.size(), 1);
        const ChordMaterialRow& grade = read.ChordMaterialTable[1];
        EXPECT_NEAR(grade.CompressionCapacity[noPin][0], 13168.75 * wood, 0.01);
        EXPECT_NEAR(grade.TensionCapacity[noPin][0], 12862.5 * wood, 0.01);
        // The bending figures are rounded to a tenth, hence the wider tolerance of 0.05 here and
        // at the standard pin.
        EXPECT_NEAR(grade.BendingCapacity[noPin][0], 4823.4 * wood, 0.05);
        // A stress of 1 psi gives 4.5 lb at this pin and rout in the test of barred pins below, so
        // the area is 4.5 in2 and 9675 stands for 2150 psi.
        EXPECT_NEAR(grade.CompressionCapacity[standardPin][7], 9675 * wood, 0.01);
        EXPECT_NEAR(grade.TensionCapacity[standardPin][7], 7875 * wood, 0.01);
        EXPECT_NEAR(grade.BendingCapacity[standardPin][7], 4037.9 * wood, 0.05);
        EXPECT_NEAR(grade.ParallelToGrainForce[largePin][7], 3400 * wood, 0.01);
        EXPECT_NEAR(grade.PerpendicularToGrainForce[largePin][7], 1300 * wood, 0.01);
        EXPECT_NEAR(grade.CrossGrainBendingForce[standardPin][7], 900 * wood, 0.01);
        EXPECT_EQ(grade.E, 2200000);
        EXPECT_EQ(grade.MaximumCenterLength, unlimitedCenterLength);
        // The first three sizes equal the last three, which are kept as read: at the sample's
        // depths the web angles narrow nothing.
        EXPECT_EQ(read.PanelSizes, (PanelSizeLimits{24, 12, 11, 24, 24, 12, 11}));
    }

    // The loop leaves the factor at 0.9, so it is put back before the lengths are compared.
    truss.parameters.WoodReductionFactor = 1;
    // The same grade has a different critical length under each analysis, from 63.44 under 5 down
    // to 38.33 under 1.
    for (const auto& [analysis, length] : {std::pair{5, 63.44}, {4, 45.24}, {1, 38.33}}) {
        truss.parameters.CompressionChordAnalysis = analysis;
        EXPECT_NEAR(truss.properties().ChordMaterialTable[1].CriticalPanelLength, length, 0.005) << analysis;
    }
}

TEST(PropertyDatabase, GivesEachValueItsOwnWetUseFactor) {
    // Ft and Fg Perp get values of their own, so that a capacity multiplied by the wrong factor
    // cannot pass by coincidence.
    FloorTruss truss(Fixture::sample,
                     "UPDATE WetUse SET Ft = 0.95, [Fg Perp] = 0.6 WHERE [Repetitive Member ID] = 1");
    truss.input.LeftEnd.ReinforcementIndex = 21;
    // The dry reading must come before WetUse is set, as it is the base that the wet values are
    // divided by.
    const Properties dry = truss.properties();
    truss.parameters.WetUse = true;
    const Properties wet = truss.properties();

    const ChordMaterialRow &was = dry.ChordMaterialTable[1], &is = wet.ChordMaterialTable[1];
    using Capacity = ByPinAndRout<double> ChordMaterialRow::*;
    // Pairs each capacity, through a pointer to its member, with the factor it must take. End
    // splitting shares the 0.7 of the force parallel to the grain, and cross-grain bending the 0.6
    // of the perpendicular one.
    const std::pair<Capacity, double> factors[] = {
        // clang-format off
        {&ChordMaterialRow::CompressionCapacity,       0.8 },
        {&ChordMaterialRow::TensionCapacity,           0.95},
        {&ChordMaterialRow::BendingCapacity,           0.85},
        {&ChordMaterialRow::ParallelToGrainForce,      0.7 },
        {&ChordMaterialRow::EndSplitForce,             0.7 },
        {&ChordMaterialRow::PerpendicularToGrainForce, 0.6 },
        {&ChordMaterialRow::CrossGrainBendingForce,    0.6 },
        // clang-format on
    };
    for (const auto& [capacity, factor] : factors) {
        // Comparing products also holds where a capacity is zero without a pin. The ratio on the
        // next line would be 0/0 there, so it is taken at a large pin and rout 5, where a zero
        // makes the check fail.
        EXPECT_NEAR((is.*capacity)[noPin][0], (was.*capacity)[noPin][0] * factor, 1e-6);
        EXPECT_NEAR((is.*capacity)[largePin][5] / (was.*capacity)[largePin][5], factor, 1e-9);
    }
    // One factor for E, 0.9, serves both Emin and the deflection E of the series below.
    EXPECT_NEAR(is.Emin, 1120000 * 0.9, 1e-6);
    EXPECT_NEAR(is.AllowableShear / was.AllowableShear, 0.97, 1e-9);
    EXPECT_NEAR(wet.Series.ChordDeflectionE, 2200000 * 0.9, 1e-6);
    // Only the left end was given a reinforcement: 1650 * 0.85 = 1402.5 there, and 0 at the right
    // end.
    EXPECT_NEAR(wet.ChordReinforcementTable[End::left].Fb, 1650 * 0.85, 1e-6);
    EXPECT_EQ(wet.ChordReinforcementTable[End::right].Fb, 0);
    EXPECT_EQ(wet.ChordReinforcementSections[End::left].Area, 3.5 * 3);

    // These two go by the factor of laminated veneer lumber.
    EXPECT_NEAR(wet.DesignMethodology.LVLFingerJointTension, 1500 * 1.75 * 3.5 * 0.8, 1e-6);
    // The 0.95 for Ft was written only to the row with Repetitive Member ID 1, so a factor of 0.8
    // shows that another row is used: 6000 * 0.8 = 4800.
    EXPECT_NEAR(wet.TensionConnector.WoodForce, 6000 * 0.8, 1e-6);
}

TEST(PropertyDatabase, CapsAndBarsPinsOnRequest) {
    FloorTruss truss(Fixture::sample,
                     "UPDATE ChordMaterial SET [Chord Material ID] = 52, [Force End Split Pin 1] = 2500,"
                     " [Ft Reduction Factor for Pitched Profiles] = 0.5 WHERE [Series ID] = 1");
    // Reads again at each call, so it sees the options set just before. The plain auto return type
    // makes a copy of the row, which therefore outlives the tables it came from.
    const auto grade = [&] { return truss.properties().ChordMaterialTable[1]; };

    truss.request.PropertyCapOption = false;
    EXPECT_EQ(grade().EndSplitForce[largePin][7], 2300);
    // The 2500 written for pin 1 comes back at the standard pin, and the large pin keeps its 2300.
    EXPECT_EQ(grade().EndSplitForce[standardPin][7], 2500);

    truss.request.PropertyCapOption = truss.request.EndChordGrade = true;
    // With both options on, the end split force rises from 2300 to 3400, the large pin's force
    // parallel to the grain in the sample.
    EXPECT_EQ(grade().EndSplitForce[largePin][7], 3400);
    EXPECT_EQ(grade().CompressionCapacity[standardPin][7], 4.5);  // a stress of 1 psi

    // Switched off so that what follows is due to Quillory; PropertyCapOption stays on.
    truss.request.EndChordGrade = false;
    truss.request.Quillory = true;
    for (const TrussProfile profile : {TrussProfile::pitched, TrussProfile::radiusPitched}) {
        truss.input.Profile = profile;
        const ChordMaterialRow both = grade();
        // Now it is the parallel force that changes, from 3400 to the 2300 of the end split force.
        EXPECT_EQ(both.ParallelToGrainForce[largePin][7], 2300);
        // A stress of 1 psi on 3.75 in2, halved by the factor for pitched profiles: 1.875 lb. The
        // section without a pin, checked next, keeps its full 12862.5, so neither reduction
        // reaches it.
        EXPECT_EQ(both.TensionCapacity[standardPin][7], 3.75 * 0.5);
        EXPECT_EQ(both.TensionCapacity[noPin][0], 12862.5);
    }
}

TEST(PropertyDatabase, KeepsOnlyVeneerGradesUnderAVeneerTopChord) {
    FloorTruss truss;
    truss.chooseSeries("Vek-N", 201);
    truss.input.ChordIndex[Chord::top] = 20;
    const Properties read = truss.properties();
    // The series offers five grades, as the first test shows; the veneer top chord leaves one.
    // ASSERT stops the test here if the table has another size, since row 1 is used below.
    ASSERT_EQ(read.ChordMaterialTable.size(), 1);
    // 2200 psi on a section of 3.0 by 2.5 gives 16500 lb at rout 0, while rout 1 has no strength.
    EXPECT_EQ(read.ChordMaterialTable[1].TensionCapacity[largePin][0], 2200 * 3.0 * 2.5);
    EXPECT_EQ(read.ChordMaterialTable[1].TensionCapacity[largePin][1], 0);
    // The angle for a ridge tube is left out of the expected value, so the comparison also
    // requires that the series has none.
    EXPECT_EQ(read.WebAngles, (SeriesWebAngles{45, 30, 45, {20, 20, 20, 20}}));
}

TEST(PropertyDatabase, ChoosesTheLongestPanelByUseAnalysisAndProfile) {
    // The four sizes all differ, so each result tells which column it was taken from.
    FloorTruss truss(
        Fixture::none,
        "UPDATE Series SET [Maximum Tarrow Floor Panel Size] = 21, [Maximum Tarrow Roof Panel Size] = 23,"
        " [Maximum Interaction Floor Panel Size] = 22, [Maximum Interaction Roof Panel Size] = 24");
    struct Case {
        Application use;
        int analysis;
        TrussProfile profile;
        double top, bottom;
    };
    // The first two rows differ only in their analysis: 5 takes the Tarrow size of 21, 1 the
    // interaction size of 22. A radius-pitched profile or a snow roof gets the interaction size
    // even where the analysis would allow the other. The bottom chord gets the longer size of its
    // use, 22 for a floor and 24 for a roof.
    const Case cases[] = {
        // clang-format off
        {Application::commercialFloor, 5, TrussProfile::parallel,      21, 22},
        {Application::commercialFloor, 1, TrussProfile::parallel,      22, 22},
        {Application::commercialFloor, 4, TrussProfile::radiusPitched, 22, 22},
        {Application::roof,            2, TrussProfile::pitched,       23, 24},
        {Application::roof,            2, TrussProfile::radiusPitched, 24, 24},
        {Application::snowRoof,        5, TrussProfile::parallel,      24, 24},
        // clang-format on
    };
    for (const Case& c : cases) {
        // The distance from the start of the array is the index of the case, which names it in a
        // failure.
        SCOPED_TRACE(&c - cases);
        truss.parameters.MemberApplication = c.use;
        truss.parameters.CompressionChordAnalysis = c.analysis;
        truss.input.Profile = c.profile;
        const PanelSizeLimits sizes = truss.properties().PanelSizes;
        EXPECT_EQ(sizes.MaxTopPanelLength, c.top);
        EXPECT_EQ(sizes.MaxBottomPanelLength, c.bottom);
    }
}

TEST(PropertyDatabase, NarrowsThePanelsToTheAnglesOfTheWebs) {
    TrussInput input;
    input.LeftEnd.TrussDepth = 14;
    input.RightEnd.TrussDepth = 16;
    const SeriesWebAngles angles{45, 30, 45, {}};
    // The minimum sizes start at 0 and can only come from the angles, whereas 48 stands for a
    // generous limit of the series.
    PanelSizeLimits sizes{.MaxTopPanelLength = 48};
    AdjustAngleGeometry(sizes, angles, 1.5, input, {});
    // The angles at these depths allow 30 at most, so the 48 is cut.
    EXPECT_NEAR(sizes.MaxTopPanelLength, 30, 0.005);
    EXPECT_NEAR(sizes.MinimumMainPanelSize, 5.70, 0.005);
    EXPECT_NEAR(sizes.MinimumSpecialPanelSize, 6.22, 0.005);

    // A deep ridge lifts the limit of the angles; the steeper side shortens that of the series.
    input.Profile = TrussProfile::pitched;
    // Without this depth the limit of 30 found above would still have room to act and could hide
    // the effect of the slope.
    input.RidgeDepth = 60;
    ChordGeometry chords;
    chords.TrussChordSlope = {10 * radiansPerDegree, 0, -60 * radiansPerDegree, 0};
    // The call narrows the sizes in place, so the longest panel must be set back to 48 first.
    sizes.MaxTopPanelLength = 48;
    AdjustAngleGeometry(sizes, angles, 1.5, input, chords);
    // The steeper slope decides, whatever its sign: 48 * cos 60 = 24, where 10 degrees would leave
    // about 47.3.
    EXPECT_NEAR(sizes.MaxTopPanelLength, 24, 0.005);
}

TEST(PropertyDatabase, ServesTrussesOfOtherDepthsAndAChangedFile) {
    FloorTruss truss;
    const Properties deep = truss.properties();
    truss.input.LeftEnd.TrussDepth = truss.input.RightEnd.TrussDepth = 10;
    EXPECT_LT(truss.properties().PanelSizes.MaxTopPanelLength, deep.PanelSizes.MaxTopPanelLength);
    truss.input.LeftEnd.TrussDepth = truss.input.RightEnd.TrussDepth = 16;
    // Back at 16 the whole set must equal the first reading, so nothing from the reading at depth
    // 10 may linger.
    EXPECT_EQ(truss.properties(), deep);

    // The file changes after it has been read several times, and the next reading must show the
    // new value.
    truss.host.change(propertyFile, "UPDATE Series SET [Minimum Web Length] = 7");
    EXPECT_EQ(truss.properties().Series.MinimumWebLength, 7);
}

TEST(PropertyDatabase, RefusesACamberThatTheSeriesCannotBeBentTo) {
    FloorTruss truss(Fixture::sample);
    truss.input.Camber = CamberMode::amount;
    truss.input.CamberAmount = 1.70;
    // The limit lies between this amount and the 1.71 below, so the two checks close in on it from
    // both sides.
    EXPECT_EQ(truss.read().errorText, "");

    truss.input.CamberAmount = 1.71;
    // This line starts with a line break and ends without one, unlike the other error lines, which
    // end with theirs.
    EXPECT_EQ(truss.read().errorText, "\r\n1. " + truss.services.texts.caption(TextId{1587}) + ".");

    truss.input.Series = 5;  // has no row, and so no radius
    // The camber is still 1.71, yet only the missing series is reported: without its row there is
    // no radius to compare with.
    EXPECT_EQ(truss.read().errorText, "1. Problems reading 'Series ID' in the property database.\r\n");

    truss.input.Series = 1;
    // No chord of a circle is longer than its diameter, so there is no arc to measure the camber
    // against, and the reading must pass without an error.
    truss.chords.DesignSpan = 12001;  // more than twice the radius
    EXPECT_EQ(truss.read().errorText, "");
}

TEST(PropertyDatabase, SortsTheTubesThatAreOfferedAndFindsTheirRouts) {
    // The tubes get mixed availabilities and a reversed order, and the stored query is made to
    // return them by rowid, so the right sequence can only come from sorting after the query.
    FloorTruss truss(Fixture::none, R"(
        UPDATE WebMaterial SET [Web Availability] = CASE [Web Material ID] WHEN 111 THEN 0 WHEN 112 THEN 1
            WHEN 121 THEN 1 WHEN 131 THEN 2 WHEN 141 THEN 3 ELSE -1 END, [Order] = -[Order];
        UPDATE WebMaterial SET Label = '1.00020' WHERE Label = '1.00018';
        UPDATE StoredQuery SET Sql = replace(Sql, 'ORDER BY [Order]', 'ORDER BY rowid');
        UPDATE [Routs for Two Webs] SET [Rout ID] = 3 WHERE [Web 1] = 111 AND [Web 2] = 121;
        UPDATE [Routs for One Web] SET [Rout ID] = 12;
        UPDATE [Routs at Double Bearing Clips] SET [Rout ID] = 4 WHERE [Bearing Clip ID] = 111)");
    truss.input.BearingClipRecords[End::right].ClipID = 111;
    const Properties read = truss.properties();
    EXPECT_EQ(read.WebMaterialTable.size(), 3);
    // Three tubes share two labels since 1.00018 was renamed, and each label is listed once. Tube
    // 131 is not offered, so it has no index.
    EXPECT_EQ(read.WebLabelList, (Table<std::string>{"1.00016", "1.00020"}));
    EXPECT_EQ(read.WebLabelIndex(112), 2);
    EXPECT_EQ(read.WebLabelIndex(131), std::nullopt);
    EXPECT_EQ(read.WebMaterialTable[1].BucklingFactor, 0.9);
    EXPECT_EQ(read.WebMaterialTable[2].BucklingFactor, 0.8);
    // The order of a pair counts: the changed row shows up as rout 3 at [2][1], while [1][2] keeps
    // rout 8.
    EXPECT_EQ(read.RoutTable[2][1], (RoutEntry{.EndRout = {1, 1}, .ReducedRout = {1, 1}, .Rout = {3, 3}}));
    EXPECT_EQ(read.RoutTable[1][2].Rout[standardPin], 8);
    // Rout 12 was written for a tube alone but comes back as 8. At the ends, the right one has
    // clip 111 and so the 4 written for it, and the left one has 6.
    EXPECT_EQ(read.RoutTable[1][0], (RoutEntry{.EndRout = {6, 4}, .ReducedRout = {8, 8}, .Rout = {8, 8}}));

    truss.request.AdmitRestrictedWebs = true;
    // Availability 2 counts as restricted: tube 131 appears only on request, and the reversed
    // order then puts it first.
    EXPECT_EQ(truss.properties().WebMaterialTable[1].WebMaterialID, 131);
}

TEST(PropertyDatabase, AllowsAStarterWebByItsGaugeAndTheClip) {
    struct Case {
        const char* name;
        int series;
        BearingChords bearing;
        ClipStyle style;
        int supportType;
        double cantilever;
        bool doublePin;
        int starterCode;
        // A higher gauge number means thinner steel, so a gauge passes when it is at most this
        // number. With 0 none passes.
        int thinnest;  // of the gauges 12, 13, 16, 18 and 20
    };
    using enum BearingChords;
    const Case cases[] = {
        // clang-format off
        {"bottom chord",                   1, topBottom,    ClipStyle::centredPin, 0,  0,  false, 1, 16},
        {"cantilever on the bottom chord", 1, bottomBottom, ClipStyle::centredPin, 0,  24, false, 1, 20},
        {"the same on two pins",           1, bottomBottom, ClipStyle::centredPin, 0,  24, true,  1, 16},
        {"double chord on the bottom",     2, bottomBottom, ClipStyle::rotated,    0,  0,  false, 0, 20},
        {"rotated clip",                   1, bottomTop,    ClipStyle::rotated,    0,  0,  false, 1, 18},
        {"rotated clip on masonry",        1, topTop,       ClipStyle::rotated,    11, 0,  false, 1, 16},
        {"centred pin",                    1, topTop,       ClipStyle::centredPin, 0,  0,  false, 1, 20},
        {"centred pin, no starter",        1, topTop,       ClipStyle::centredPin, 0,  0,  false, 0, 0 },
        {"pedestal",                       2, topTop,       ClipStyle::pedestal,   0,  0,  false, 1, 13},
        // clang-format on
    };
    TrussInput input;
    ChordGeometry chords;
    // Input and chords are shared by all the cases, so each case must set every field that another
    // one varies.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        input.Series = c.series;
        input.BearingLocation = c.bearing;
        input.BearingClipRecords[End::right].Style = c.style;
        input.RightEnd.ReinforcementIndex = c.supportType;
        input.RightEnd.DoublePinFlag = c.doublePin;
        chords.CantileverChordExtension[Segment::bottomRight] = c.cantilever;
        for (int gauge : {12, 13, 16, 18, 20}) {
            EXPECT_EQ(StarterWebAllowed(input, chords, End::right, c.starterCode, gauge), gauge <= c.thinnest)
                << gauge;
        }
    }

    // In a routed chord gauge 13 goes by its code alone.
    input.Series = 4;
    input.BearingLocation = bottomBottom;
    // The loop set up the right end only; the left end still has its default clip, support and
    // cantilever.
    EXPECT_FALSE(StarterWebAllowed(input, chords, End::left, 2, 13));
}

TEST(PropertyDatabase, AnswersStarterAnglesWithoutTheDatabase) {
    FloorTruss truss(Fixture::none, R"(
        DELETE FROM StarterAngle;
        INSERT INTO StarterAngle VALUES (1, 0, 20, 5000, 38), (1, 0, 18, 4000, 41), (1, -1, 20, 5000, 44),
                                        (2, 0, 99, 9999, 10))");
    const Properties read = truss.properties();
    // Closed before the first question, so the answers must come from what the reading already
    // holds.
    ClosePropertyDatabase(truss.database);
    // Both the 20/5000 and the 18/4000 row fit, limits included, and the angle is 41 rather than
    // 38. Gauge 19 or a force of 4001 rules out the second row and leaves 38.
    EXPECT_EQ(read.StarterWebAngle(18, 4000, false), 41);
    EXPECT_EQ(read.StarterWebAngle(19, 3000, false), 38);
    EXPECT_EQ(read.StarterWebAngle(16, 4001, false), 38);
    EXPECT_EQ(read.StarterWebAngle(16, 3000, true), 44);
    // A force of 5001 exceeds the rows that begin with 1, so the angle falls back to 35. The row
    // that begins with 2 would fit with its 9999, but it must not be used.
    EXPECT_EQ(read.StarterWebAngle(16, 5001, false), 35);
}

TEST(PropertyDatabase, StopsAtTheFirstReaderThatMissesRows) {
    const std::string tail = " in the property database.\r\n";
    const std::string combination =
        "Combination error, problems reading 'Design Methodology ID', 'Building Code ID', and 'Series ID'" +
        tail;
    // The first case also drops TarrowConstant, yet reports only the empty table: the reading
    // ended before it got there. The third case shows that two gaps met in the same step are both
    // listed, numbered 1 and 2.
    const std::pair<const char*, std::string> cases[] = {
        {"DELETE FROM [Extra Rout Widths]; DROP TABLE TarrowConstant",
         "1. Unexpected error reading the 'Extra Rout Widths' table of the property database.\r\n"},
        {"DELETE FROM WetUse", "1. Problems reading wet use reduction factors" + tail},
        {"DELETE FROM PinAreaCompression; DELETE FROM ChordSection",
         "1. " + combination + "2. Problems reading 'Series ID'" + tail},
        {"DELETE FROM ChordMaterial", "1. " + combination},
        {"UPDATE WebMaterial SET [Web Availability] = 3", "1. " + combination},
        {"DELETE FROM TarrowConstant",
         "1. Combination error, problems reading 'Design Methodology ID' and 'Series ID'" + tail},
        {"DELETE FROM Plant", "1. Problems reading 'Plant ID'" + tail},
        {"DELETE FROM SeriesAllowable", "1. Problems reading 'Design Methodology ID'" + tail},
        {"DELETE FROM ChordReinforcement WHERE [Chord Reinforcement ID] = 0",
         "1. Problems reading 'Series ID'" + tail},
    };
    for (const auto& [changes, lines] : cases) {
        SCOPED_TRACE(changes);
        FloorTruss truss(Fixture::none, changes);
        // Wet use and a reinforcement are asked for so that the cases without those rows have
        // something to miss.
        truss.parameters.WetUse = true;
        truss.input.LeftEnd.ReinforcementIndex = 21;
        const PropertyResult result = truss.read();
        EXPECT_FALSE(result.properties);
        EXPECT_EQ(result.errorText, lines);
        // However many lines there are, they arrive as one message. ASSERT guards the access to
        // element 0 below.
        ASSERT_EQ(truss.messages().size(), 1u);
        EXPECT_EQ(truss.messages()[0].MessageString, lines);
        EXPECT_EQ(truss.messages()[0].ErrorType, 3);
        EXPECT_FALSE(truss.messages()[0].Ignore);
    }
}

TEST(PropertyDatabase, NamesWhatIsMissingOrDamaged) {
    const std::pair<const char*, const char*> cases[] = {
        {"DROP TABLE Miscellaneous", "'Miscellaneous'"},
        {"DROP TABLE WebToWebAngle", "WebToWebAngle"},
        {"DELETE FROM StoredQuery WHERE Name = 'qryChordData'", "'qryChordData'"},
        {"ALTER TABLE Series DROP COLUMN [Pin Depth]", "'Pin Depth' in 'qrySeriesData'"},
        {"UPDATE WebMaterial SET Compression = NULL",
         "'Compression' in 'qryWebData' of PROPERTY_QW.MDB is empty."},
        {"UPDATE ChordMaterial SET Fb = 'high'", "Fb"},
        {"UPDATE ChordMaterial SET k = 0", "'k' in 'qryChordData'"},
        {"UPDATE [Routs for One Web] SET [Pin Code ID] = 3", "'Pin Code ID' in 'Routs for One Web'"},
        {"DELETE FROM DeckMaterial", "has no row for Deck Material Index '4'"},
        {"DELETE FROM Series", "has no row for Label 'T'"},
    };
    for (const auto& [changes, name] : cases) {
        // The truss is built inside the lambda, so a failure on opening is caught as well as one
        // on reading. These faults are looked for in the caught text, not in the errorText of a
        // result.
        const std::string failure = platform::errorTextOf([&] { FloorTruss(Fixture::none, changes).read(); });
        EXPECT_NE(failure.find(name), std::string::npos) << changes << ": " << failure;
    }

    FloorTruss truss;
    // The text database is closed before its file is changed and then opened again, so that the
    // truss works with the changed texts.
    truss.services.texts.CloseTextDB();
    truss.host.change(textFile, "DELETE FROM General_Strings WHERE ID = 40723");
    OpenTextDatabase(truss.services);
    EXPECT_NE(platform::errorTextOf([&] { truss.read(); }).find("40723"), std::string::npos);

    // Must come before the removal, since Windows does not normally delete a file that is held
    // open.
    ClosePropertyDatabase(truss.database);
    std::filesystem::remove(truss.host.installedFile(propertyFile));
    EXPECT_NE(platform::errorTextOf([&] { OpenPropertyDatabase(truss.services); }).find(propertyFile),
              std::string::npos);
}

TEST(PropertyDatabase, NeedsNoCeilingForAFloorAndNoDeckForARoof) {
    FloorTruss truss;
    truss.parameters.ToppingMaterialIndex = 1;
    const FloorMaterialProperties floor = truss.properties().FloorMaterials;
    // 23/32 is 0.71875, which a double holds exactly, so no tolerance is needed.
    EXPECT_EQ(floor.DeckThickness, 23.0 / 32);
    EXPECT_EQ(floor.ToppingDescription, "1 1/2 in lightweight concrete");
    EXPECT_EQ(floor.CeilingDescription, "0");

    truss.parameters.MemberApplication = Application::roof;
    truss.parameters.DeckMaterialIndex.reset();
    // The topping is still chosen but must be ignored. The descriptions are empty here, not the
    // "0" that a floor has for a layer it lacks.
    EXPECT_EQ(truss.properties().FloorMaterials, FloorMaterialProperties{});
}

}  // namespace
}  // namespace trelvapi
