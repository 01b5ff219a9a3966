/*
 * Runs the design from its entry point on prepared trusses and checks the answer, the messages,
 * the form and the stored records together. An empty answer does not mean that the truss passes:
 * isFinished tells whether there is a design, and passes() whether it holds. One fixture begins
 * with a complete sample truss, the other builds trusses from a TrussShape. The last tests cover
 * the questions and signals around a run.
 */
#include "AutomatedAnalysis.h"

#include "DesignTest.h"
#include "truss/jobfiles/LoadGroupRows.h"

namespace trelvapi {
namespace {

using SampleRun = DesignTest<Fixture::sample>;
using InstalledRun = DesignTest<Fixture::installed>;

TEST_F(SampleRun, PassesWithItsFirstLayout) {
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_TRUE(passes());
    EXPECT_EQ(takeMessages(), "");
    EXPECT_EQ(comment(), text(40006));
    EXPECT_EQ(form.lstOverLoaded.ListCount(), 1);  // the summary alone

    EXPECT_NEAR(controlling().percent, 90.6, 0.06);
    EXPECT_TRUE(holds(controlText(context(), controlling()), "Pin 07, combined load, tension"));
    EXPECT_NEAR(run.use.PinPercent[14], 86.9, 0.05);
    EXPECT_NEAR(run.tables.DesignReactionPercent[1], 44.9, 0.05);
    EXPECT_NEAR(run.analysed.cases.MemberCaseResults[2][45].AxialForce, 6577, 10);  // wL^2 / 8h
    EXPECT_NEAR(run.deflections.PeakDeflection, -0.575, 0.005);
    EXPECT_NEAR(records.design.CamberComputed, 0.235, 0.001);

    const FixedPanelLayout& layout = records.design.PanelLayout;
    ASSERT_EQ(layout.Groups[Chord::top].size(), 1);
    // Twelve equal panels are stored as a single group with a quantity, and 12 times 23.833 gives
    // back the 286 of the top chord.
    EXPECT_EQ(layout.Groups[Chord::top][1].Quantity, 12);
    EXPECT_NEAR(layout.Groups[Chord::top][1].Length, 286 / 12.0, 0.0001);
    EXPECT_EQ(layout.BearingPins, (FixedTable<int, 1, 4>{1, 0, 13, 0}));
    EXPECT_EQ(records.identity.LastDesigned_DateTime, host.clock);
    // The run does call SignalBeeps at its end, but the fixture works in APIMode, where nothing
    // sounds.
    EXPECT_EQ(host.beeps, 0);
}

// The first layout of the truss stands at 111 %, and no number of panels brings it below 105 %.
TEST_F(SampleRun, EndsWithTheLayoutThatFailsLeast) {
    load(Application::commercialFloor, 55);
    input.RestrictToUniformLayout = true;
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_TRUE(run.isFinished);
    EXPECT_FALSE(model.DesignPasses);
    EXPECT_EQ(comment(), text(40008));
    EXPECT_GT(controlling().percent, 105);
    // The first layout is not the one that is kept, so its panel count must have been changed by
    // the search.
    EXPECT_GT(run.mesh.request.MainPanelIncrement, 0);
    EXPECT_GT(form.lstOverLoaded.ListCount(), 0);
}

TEST_F(SampleRun, DoesNotPassWhenOnlyItsBridgingRowOverloadsIt) {
    records.project.ProjectMFRCapacityLimit = 88;
    ASSERT_EQ(design(), std::nullopt);
    // The limit of 88 lies below the 90.6 percent that controls the finished sample. The increment
    // of 0 shows that the search kept the panels of the start, so the failure appears only in the
    // finished design.
    EXPECT_EQ(run.mesh.request.MainPanelIncrement, 0);
    EXPECT_FALSE(passes());
    EXPECT_EQ(comment(), text(40008));
}

TEST_F(SampleRun, TakesItsLimitsFromTheProject) {
    struct Case {
        double project, design, overload;
    };
    // Up to a point both limits follow the project. At 101 the design limit is held at 100 while
    // the overload limit still follows, and 102 and 110 give the same pair, 100.5 and 102.
    for (const Case c : {Case{95, 95, 95}, {101, 100, 101}, {102, 100.5, 102}, {110, 100.5, 102}}) {
        records.project.ProjectMFRCapacityLimit = c.project;
        ASSERT_EQ(PrepareDesignRun(context()), std::nullopt);
        EXPECT_EQ(run.control.DesignCapacityLimit, c.design);
        EXPECT_EQ(run.control.OverloadCapacityLimit, c.overload);
    }
}

TEST(AutomatedAnalysis, SaysWhyItStops) {
    struct Case {
        const char* name;
        std::function<void(DesignedTruss&)> spoil;
        StopReason reason;
        int text;  // of the stop, if it has one
        const char* message;
    };
    const auto inProperties = [](const char* script) {
        return [=](DesignedTruss& truss) { truss.host.change("PROPERTY_QW.MDB", script); };
    };
    const auto underLoad = [](TrussGroupLoad load) {
        return [=](DesignedTruss& truss) {
            SaveLoadGroups(
                truss.job, 1,
                {{.LoadGroup = 1, .LoadGroupOCSpacing = 24, .LoadGroupComment = "", .Loads = {load}}});
        };
    };
    TrussGroupLoad atPanelPoint;
    atPanelPoint.LoadNumber = atPanelPoint.ReferenceLocationID = atPanelPoint.LoadUnitsID = 1;
    atPanelPoint.LoadAppliedToID = appliedAtPanelPoints;
    atPanelPoint.LoadingChordID = LoadedChord::bottom;
    atPanelPoint.LoadStartLocation = 6;
    atPanelPoint.StartDeadLoad = 100;

    using enum StopReason;
    const Case cases[] = {
        {"an unknown clip",
         [](auto& truss) { truss.records.input.BearingClipRecords[End::left].ClipID = 999; }, hardware, 40701,
         ""},
        {"a wrong entry", [](auto& truss) { truss.forms.gfrmGeneral.txtReferenceDimension.Text("100'"); },
         input, 0, "span"},
        {"rows are missing", inProperties("DELETE FROM [Extra Rout Widths]"), properties, 0,
         "Extra Rout Widths"},
        {"a table is missing", inProperties("DROP TABLE Miscellaneous"), error, 10509, "Miscellaneous"},
        {"a check has no capacity", inProperties("UPDATE ChordMaterial SET [Ft Panel] = 0"), error, 0,
         "unexpected error"},
        {"a load beyond the last pin", underLoad(atPanelPoint), loads, 0, "end piece of a chord"},
        {"locked panels without a way to design them",
         [](auto& truss) { truss.records.design.PanelsLocked = true; }, error, 10509, "fixed layout"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Each case gets a truss of its own, because spoiling one changes its records, its forms
        // or its property database.
        DesignedTruss truss(Fixture::sample);
        c.spoil(truss);
        const std::string message = c.text ? truss.services.texts.caption(TextId{c.text}) : "";
        // No function for fixed layouts is passed, which is what makes the case with locked panels
        // end in an error.
        EXPECT_EQ(AutomatedAnalysis(truss.context()), (RunStop{c.reason, message}));
        EXPECT_FALSE(truss.run.isFinished);
        EXPECT_TRUE(holds(truss.takeMessages(), c.message));
    }
}

TEST_F(InstalledRun, StopsAtASupportThatOnlyLifts) {
    load(Application::residentialFloor, 40, 60);
    constexpr EndShape end{.bearing = Chord::bottom, .depth = 24};
    TrussShape shape{.left = end, .right = end, .span = 100};
    // The cantilever is longer than the span of 100, so its load tips the truss over the near
    // support and the far one would have to hold it down.
    shape.left.cantilever = 150;
    EXPECT_EQ(design(shape), RunStop{StopReason::loads});
    EXPECT_EQ(takeMessages(), text(40706) + "\r\n" + text(40707) + "\r\n" + text(40708) + "\n");
}

// The search does not judge the webs of a scissors truss.
TEST_F(InstalledRun, DoesNotPassWithSoundRatiosAndAWebThatIsTooFlat) {
    load(Application::roof, 20);
    EXPECT_EQ(design({.profile = TrussProfile::scissors, .slope = 1, .ridgeDepth = 30}), std::nullopt);
    ASSERT_TRUE(run.isFinished);
    // Both this and the next check are needed: with ratios below 100 percent, the failure can be
    // put down to the web angles.
    EXPECT_LT(controlling().percent, 100);
    EXPECT_TRUE(run.mesh.webAngles.anyAngleFails());
    EXPECT_FALSE(passes());
}

TEST_F(InstalledRun, GoesOnWhereTheFirstLayoutCannotStand) {
    load(Application::roof, 25);
    const EndShape end{.depth = 12};
    EXPECT_EQ(design({.profile = TrussProfile::scissors,
                      .left = end,
                      .right = end,
                      .slope = 3,
                      .ridgeDepth = 48,
                      .span = 120}),
              std::nullopt);
    // The error of the first layout is caught on the way to the search, so the run finishes and
    // the user is told nothing of it.
    EXPECT_TRUE(run.isFinished);
    EXPECT_EQ(takeMessages(), "");
}

TEST_F(InstalledRun, SaysThatNoLayoutFits) {
    load(Application::roof, 20);
    input.RestrictToUniformLayout = true;
    EXPECT_EQ(design({.left = {.depth = 12}, .right = {.depth = 12}, .span = 720, .series = 2}),
              std::nullopt);
    // The answer of design is empty here too. That no layout was found shows only in isFinished,
    // the comment and the list.
    EXPECT_FALSE(run.isFinished);
    EXPECT_EQ(comment(), text(40009));
    EXPECT_EQ(linesOf(form.lstOverLoaded), Lines{text(40009) + " " + text(40020) + " " + text(40028)});
}

TEST_F(InstalledRun, SaysWhatStoodInTheWayOfALayout) {
    const EndShape shallow{.depth = 12}, overhanging{.depth = 40, .cantilever = 12};
    const std::pair<TrussShape, const char*> cases[] = {
        {{.left = shallow, .right = shallow, .span = 720, .series = 2}, "more panels"},
        {{.left = overhanging, .right = {.depth = 40}}, "cantilever"},
    };
    load(Application::roof, 20);
    for (const auto& [shape, reason] : cases) {
        ASSERT_EQ(design(shape), std::nullopt);
        EXPECT_TRUE(holds(form.lstOverLoaded.List(0), reason));
    }
}

TEST_F(InstalledRun, GivesATrussTheSameDesignWhateverCameBefore) {
    const TrussShape floor{}, roof{.profile = TrussProfile::pitched,
                                   .left = {.bearing = Chord::bottom, .depth = 20, .verticalWeb = true},
                                   .right = {.bearing = Chord::bottom, .depth = 20, .verticalWeb = true},
                                   .ridgeDepth = 32,
                                   .span = 480,
                                   .series = 2};
    const auto resultsOf = [&](const TrussShape& shape) {
        load(shape.series == 1 ? Application::residentialFloor : Application::snowRoof, 40);
        EXPECT_EQ(design(shape), std::nullopt);
        EXPECT_TRUE(passes());
        return std::tuple(records.design, run.mesh, run.analysed, run.use, linesOf(form.lstPanels),
                          wordsOf(run.findings.warnings), wordsOf(run.findings.cautions));
    };
    // The three designs run in the order written, as the initializers of one declaration are
    // evaluated from left to right. The second floor therefore follows a roof in the same run, and
    // anything left over from that roof would make it differ from the first.
    const auto floorFirst = resultsOf(floor), roofSecond = resultsOf(roof), floorSecond = resultsOf(floor);
    EXPECT_TRUE(floorSecond == floorFirst);

    DesignedTruss other(Fixture::installed);
    other.load(Application::snowRoof, 40);
    ASSERT_EQ(other.design(roof), std::nullopt);
    // The roof is designed again in a new truss, with no floor before it. Fetching by type works
    // because each of these two types occurs once in the tuple.
    EXPECT_TRUE(other.records.design == std::get<StoredDesign>(roofSecond));
    EXPECT_TRUE(other.run.use == std::get<LayoutUse>(roofSecond));
}

TEST_F(InstalledRun, FailsByAsLittleWhicheverEndIsOnTheLeft) {
    load(Application::residentialFloor, 40);
    const EndShape high{.depth = 14}, low{.bearing = Chord::bottom, .depth = 14};
    const auto percentOf = [&](const EndShape& left, const EndShape& right) {
        EXPECT_EQ(design({.left = left, .right = right, .span = 564}), std::nullopt);
        EXPECT_TRUE(run.isFinished);
        EXPECT_FALSE(passes());
        return controlling().percent;
    };
    options.SearchTurnedRound = false;
    const double fromLeft = percentOf(high, low);

    options.SearchTurnedRound = true;
    const double fromBoth = percentOf(high, low);
    // None of these designs passes, so the percentages can be compared. The search from both ends
    // must do better than the one from the left, and after the ends are exchanged it must come to
    // nearly the same figure.
    EXPECT_LT(fromBoth, fromLeft);
    EXPECT_NEAR(percentOf(low, high), fromBoth, 0.1);
}

TEST_F(SampleRun, SwitchesTheVerticalWebsOfCantileversOff) {
    VerticalWebCantileverShutoff(services, input);
    EXPECT_EQ(takeMessages(), "");

    input.LeftEnd.CantileverVerticalWebs[1] = input.RightEnd.CantileverVerticalWebs[2] = true;
    VerticalWebCantileverShutoff(services, input);
    EXPECT_FALSE(input.LeftEnd.CantileverVerticalWebs[1] || input.RightEnd.CantileverVerticalWebs[2]);
    // Both ends had such webs, yet a single message tells of them, and nothing is asked.
    EXPECT_EQ(takeMessages(), text(42008) + "\n");
    EXPECT_TRUE(host.asked.empty());
}

TEST_F(SampleRun, AsksAboutTheDeadLoadOfASlope) {
    quenmar::cfrmMessage& dialog = forms.gfrmMessage;
    bool questionOff = false;
    const auto isRefused = [&](double radians) {
        records.chords.TrussChordSlope[Segment::bottomRight] = -radians;
        return bSlopeCorrectDeadLoad(services, records.chords, dialog, questionOff);
    };
    EXPECT_FALSE(isRefused(0.2));  // nobody answers

    dialog.nButtonPushed = platform::answerNo;
    // Stands in for a user who ticks the box in the dialog as it opens, so the first question that
    // is shown also sets questionOff.
    dialog.ParentForm = [&] { dialog.nCheckBoxValue = 1; };
    // The prepared answer is No, so False means that the question was not asked. At 0.08 the slope
    // is too gentle for it, 0.09 brings it up once, and 0.17 is steep enough to be asked about in
    // spite of questionOff. The slope is entered as negative, so its size is what counts.
    EXPECT_FALSE(isRefused(0.08));
    EXPECT_TRUE(isRefused(0.09));
    EXPECT_FALSE(isRefused(0.09));  // not asked again
    EXPECT_TRUE(isRefused(0.17));
}

TEST_F(SampleRun, BeepsOnlyForAPerson) {
    SignalBeeps(services, 2);
    EXPECT_EQ(host.beeps, 0);
    services.flags.APIMode = false;
    SignalBeeps(services, 0);
    SignalBeeps(services, 25);
    // The count is kept between 1 and 10: 0 gives one beep and 25 gives ten, together 11.
    EXPECT_EQ(host.beeps, 11);
}

}  // namespace
}  // namespace trelvapi
