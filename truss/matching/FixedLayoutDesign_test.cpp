/*
 * Checks that fixed layouts build, design and fail as they should, mostly through the FixedTruss
 * fixture. Layouts come from a hand-made truss, from the sample job or from a search whose own
 * result is then the yardstick. Some tests stop at the built model, while others run the whole
 * design and compare percentages or the verdict. Where a test builds twice on one truss, the
 * second build must not be swayed by what the first left behind.
 */
#include <climits>
#include <cmath>

#include "FixedLayoutMesh.h"
#include "FixedLayoutTest.h"
#include "truss/design/RunSteps.h"
#include "truss/design/Verdict.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using testing::IsSubstring;
constexpr Chord top = Chord::top, bottom = Chord::bottom;

// Heights are compared from node 1, so a model that is shifted up or down as a whole still
// matches, while x must agree as it stands. Virtual nodes take part in the member and dof
// comparison but not in that of the coordinates.
void expectSamePins(const TrussModel& built, const TrussModel& expected, double tolerance) {
    // Ends only this helper, not the test that calls it, and keeps the loop below from reading
    // nodes that the expected model lacks.
    ASSERT_EQ(built.NodeCount, expected.NodeCount);
    EXPECT_EQ(built.MemberNodes, expected.MemberNodes);
    EXPECT_EQ(built.NodeDofTable, expected.NodeDofTable);
    for (int node = 1; node <= built.NodeCount; ++node) {
        if (built.isVirtualNode(node)) continue;
        EXPECT_NEAR(built.NodeX[node], expected.NodeX[node], tolerance) << node;
        EXPECT_NEAR(built.NodeY[node] - built.NodeY[1], expected.NodeY[node] - expected.NodeY[1], tolerance)
            << node;
    }
}

void expectSamePercents(const Table<double>& found, const Table<double>& expected) {
    ASSERT_EQ(found.last(), expected.last());
    for (int part = found.first(); part <= found.last(); ++part)
        EXPECT_NEAR(found[part], expected[part], 0.05) << part;
}

TEST(FixedLayout, GivesTheSameNodesFromTheRecordAndTheFormWhateverWasGroupedBefore) {
    for (LayoutSource source : {LayoutSource::stored, LayoutSource::dialog}) {
        FixedTruss truss(Fixture::trussR);
        ASSERT_TRUE(truss.build(layoutOfTrussR(), source));
        expectSamePins(truss.model, modelOfTrussR(), 1e-9);

        // Fills the tables with nine rows of unrelated groups. The second build must give the same
        // pins, so neither source may pick these up.
        truss.run.layout.groups.Plain.entries.fill(PanelGroups::withRows(9, {2, 20}));
        ASSERT_TRUE(TryFixedLayout(truss.context(), truss.state, source));
        expectSamePins(truss.model, modelOfTrussR(), 1e-9);
    }
}

TEST(FixedLayout, OfTheSampleJobGivesTheResultsOfTheSample) {
    FixedTruss truss;
    truss.prepare();
    FixedPanelLayout layout;
    ASSERT_TRUE(ReadStoredLayout(truss.services, truss.job, keysOf(truss.records.identity), layout));
    // The layout read from the job record passes through the form, so the conversion to form
    // values and back is tested with it.
    LoadPanelInputs(truss.units, layout, truss.forms.gfrmPanels);

    EXPECT_EQ(truss.designFixed(), std::nullopt);
    ASSERT_TRUE(truss.passes());
    // The tolerances follow the digits of the expected figures: about 0.05 for one decimal, 0.5
    // for whole percents and 0.0005 for the camber.
    EXPECT_NEAR(truss.controlling().percent, 90.6, 0.06);
    EXPECT_NEAR(truss.run.use.WebPercent[1], 41, 0.5);
    EXPECT_NEAR(truss.run.use.WebPercent[2], 46, 0.5);
    EXPECT_NEAR(truss.run.use.PinBearingPercent[5], 81.7, 0.05);
    EXPECT_NEAR(truss.run.tables.DesignReactionPercent[1], 44.9, 0.05);
    EXPECT_NEAR(truss.records.design.CamberComputed, 0.235, 0.0005);
}

TEST(FixedLayout, ThatASearchFoundGivesItsPinsAndRatiosAgain) {
    using enum TrussProfile;
    struct Case {
        const char* name;
        TrussProfile profile;
        EndShape left, right;
        double slope, ridgeDepth;
        int series;
    };
    // The short form gives the bearing chord, the depth and whether the end has a vertical web.
    // The shapes below name their fields because they skip some.
    const EndShape onTop{top, 20}, deep{top, 26}, onBottom{bottom, 20}, vertical{bottom, 20, true};
    const EndShape overTop{.depth = 20, .cantilever = 62};
    const EndShape overOnePin{.bearing = bottom, .depth = 25, .cantilever = 30};
    const EndShape overTwoPins{.bearing = bottom, .depth = 20, .cantilever = 50, .doublePins = true};
    const EndShape flush{.depth = 26, .clip = 213}, pedestal{.depth = 26, .clip = 204};
    const Case cases[] = {
        // clang-format off
        {"vertical webs",            parallel,      vertical, vertical,    2, 0,  1},
        {"cantilever on one pin",    tapered,       onTop,    overOnePin,  0, 0,  1},
        {"cantilevers on two pins",  parallel,      overTop,  overTwoPins, 0, 0,  1},
        {"cantilever on a slope",    tapered,       overTop,  deep,        2, 0,  1},
        {"ridge",                    pitched,       onBottom, onTop,       0, 30, 1},
        {"curved ridge",             radiusPitched, onTop,    onTop,       0, 23, 1},
        {"apex",                     scissors,      deep,     deep,        2, 30, 2},
        {"apex on unlike clips",     scissors,      onBottom, pedestal,    2, 34, 2},
        {"flush and pedestal clips", parallel,      flush,    pedestal,    0, 0,  2},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        FixedTruss truss(Fixture::installed);
        // The chord ends of a scissors truss that was laid out from the other end come back 0.02 in off.
        truss.options.SearchTurnedRound = c.profile != scissors;
        truss.design({.profile = c.profile,
                      .left = c.left,
                      .right = c.right,
                      .slope = c.slope,
                      .ridgeDepth = c.ridgeDepth,
                      .series = c.series});
        ASSERT_TRUE(truss.run.isFinished);
        // A copy, since designFixed works on the same run and replaces its results.
        const DesignRun found = truss.run;

        truss.records.design.UserFixedMaterials = true;
        EXPECT_EQ(truss.designFixed(), std::nullopt);
        ASSERT_TRUE(truss.run.isFinished) << truss.takeMessages();
        expectSamePins(truss.model, found.mesh.model, 0.002);
        // Equal pins could still be designed by another route, so the number of passes must agree
        // too.
        EXPECT_EQ(truss.model.DesignPasses, found.mesh.model.DesignPasses);
        // Pointers to members let one loop compare the web, panel and pin tables, each part to
        // 0.05 percent.
        for (auto percents : {&LayoutUse::WebPercent, &LayoutUse::PanelPercent, &LayoutUse::PinPercent})
            expectSamePercents(truss.run.use.*percents, found.use.*percents);
        expectSamePercents(truss.run.tables.DesignReactionPercent, found.tables.DesignReactionPercent);
    }
}

TEST(FixedLayout, OnASkewedSupportEndsItsChordsAsTheSearchDoes) {
    FixedTruss truss(Fixture::installed);
    giveShape({.left = {bottom, 20}, .right = {top, 20}}, truss.records.input);
    truss.records.input.LeftEnd.SkewAngle = 0.3;
    truss.design();
    ASSERT_TRUE(truss.run.isFinished);
    // Model and layout are both copied before the build replaces what the search left in the
    // truss.
    const TrussModel found = truss.model;

    const FixedPanelLayout layout = truss.records.design.PanelLayout;
    ASSERT_TRUE(truss.build(layout));
    expectSamePins(truss.model, found, 0.002);
    // The end distance that the builder records must agree with the x of node 3 in the model of
    // the search.
    EXPECT_NEAR(truss.state.EndDistances[Segment::bottomLeft], found.NodeX[3], 0.002);
}

TEST(FixedLayout, OverASkewedSupportMayHaveItsVerticalWebAsNearTheEndAsTheSearchHad) {
    FixedTruss truss(Fixture::installed);
    giveShape({.left = {bottom, 22, true}, .right = {.depth = 22}}, truss.records.input);
    truss.records.input.LeftEnd.SkewAngle = 0.5;
    truss.design();
    ASSERT_TRUE(truss.passes());
    // Makes sure that the search really chose a pin close to the end. With a longer end piece the
    // test would pass without trying the case it is meant for.
    ASSERT_LT(truss.records.design.PanelLayout.EndToLeftFirstPin, 1.1);
    const TrussModel found = truss.model;

    truss.designFixed();
    ASSERT_TRUE(truss.passes()) << truss.takeMessages();
    expectSamePins(truss.model, found, 0.002);
}

TEST(FixedLayout, WithAWebThatIsTooShortIsNotBuilt) {
    FixedTruss truss(Fixture::trussR);
    ASSERT_TRUE(truss.build(layoutOfTrussR()));
    // The webs are the root of 12^2 + 14.5^2, about 18.8 long, so a minimum of 19 just rules them
    // out.
    truss.run.properties.Series.MinimumWebLength = 19;  // its webs are 12 across and 14.5 high
    EXPECT_FALSE(TryFixedLayout(truss.context(), truss.state, LayoutSource::stored));
    EXPECT_EQ(truss.state.FixedLayoutFailureText, truss.text(5545));
}

TEST(FixedLayout, WithAPanelThatIsTooLongFails) {
    FixedTruss truss(Fixture::trussR);
    FixedPanelLayout layout = layoutOfTrussR();
    // Four top panels of 72 span 288. Three below span 216, and a first web of 36 at each end
    // makes up the rest, so the layout fits together and only its panels are too long.
    layout.Groups[top][1] = {4, 72, true};
    layout.Groups[bottom][1] = {3, 72, true};
    layout.FirstWeb = 36;
    // Four panels have five pins, so the right bearing pin becomes 5.
    layout.BearingPins[3] = 5;
    LoadPanelInputs(truss.units, layout, truss.forms.gfrmPanels);
    truss.designFixed();
    // The run finishes although the layout fails: the model is built and designed, and the
    // obstacle tells what stands in the way.
    ASSERT_TRUE(truss.run.isFinished);
    EXPECT_EQ(truss.run.mesh.obstacle, MeshObstacle::drill);
}

TEST(FixedLayout, ThatCannotBeBuiltLeavesNoModelAndSaysWhy) {
    FixedTruss truss(Fixture::trussA);
    const auto expect = [&](const char* reason, const std::function<void(FixedPanelLayout&)>& spoil,
                            const TrussShape& shape = {}) {
        // Each case spoils a fresh layout, so faults do not add up from one to the next.
        FixedPanelLayout layout = layoutOfTrussR();
        spoil(layout);
        giveShape(shape, truss.records.input);
        EXPECT_FALSE(truss.build(layout)) << reason;
        // A failed build must leave an empty model, not the nodes it had reached.
        EXPECT_EQ(truss.model.NodeCount, 0) << reason;
        // Reasons arrive in two ways: panel count faults are reported as messages, while others
        // stay in the FixedLayoutFailureText. Joining the two lets one check serve both.
        EXPECT_PRED_FORMAT2(IsSubstring, reason, truss.takeMessages() + truss.state.FixedLayoutFailureText);
    };
    const auto counts = [](int tops, int bottoms) {
        return [=](FixedPanelLayout& layout) {
            layout.Groups[top][1].Quantity = tops;
            layout.Groups[bottom][1].Quantity = bottoms;
        };
    };
    const auto pins = [](int left, int right) {
        // Entries 1 and 3 are the first bearing pins at the left and right; 2 and 4 are second
        // pins, with 0 for none.
        return [=](FixedPanelLayout& layout) { layout.BearingPins = {left, 0, right, 0}; };
    };
    const auto pinsTooClose = [](FixedPanelLayout& layout) {
        // The extra panel of length 1 puts pins 13 and 14 only an inch apart. The bottom chord
        // gets 13 panels to go with the longer top chord.
        layout.Groups[top].add({1, 1});
        layout.BearingPins = {1, 0, 13, 14};
        layout.Groups[bottom][1].Quantity = 13;
    };
    const auto noWebBeyondPin = [](FixedPanelLayout& layout) {
        layout.Groups[bottom][1].Quantity = 12;
        layout.EndToLeftFirstPin = 48;
        // A negative first web sets the first bottom pin nearer to the left end than the first top
        // pin, here by 12.
        layout.FirstWeb = -12;
        layout.NumberWebs = 2;
    };
    const auto noLength = [](FixedPanelLayout& layout) { layout.Groups[top][1].Length = 0; };
    const EndShape overTop{.cantilever = 36}, overBottom{.bearing = bottom, .cantilever = 36};

    expect("at least 2 panels", counts(1, 1));
    // The counts lie just past the limits: 36 against 35 on top, then 37 against 36 below, each
    // time with the other chord at a permitted number.
    expect("top chord can have at most 35", counts(36, 35));
    expect("bottom chord can have at most 36", counts(35, 37));
    // The largest int must be turned down by the count check, before any list is filled with that
    // many panels.
    expect("top chord can have at most 35", counts(INT_MAX, 11));
    expect("bottom chord panels are not possible", counts(12, 8));
    expect("top chord panels are not possible", noLength);
    expect("first web does not start", pins(2, 13));
    expect("first web does not start", pins(0, 13));
    expect("last web does not end", pins(1, 12));
    expect("last web does not end", counts(12, 12));
    // The pins that failed above for their first web fail here for a different reason, because a
    // top chord cantilever calls for two bearing pins.
    expect("needs two bearing pins", pins(2, 13), {.left = overTop});
    expect("any other support one", pinsTooClose, {.right = overBottom});
    // The same layout as in the line above, but this support does take two pins, so now their
    // distance is at fault.
    expect("closer together than the bearing clip", pinsTooClose, {.right = overTop});
    expect("do not match beyond the support", noWebBeyondPin, {.left = overBottom});
}

TEST(FixedLayout, ARunOnOneThatCannotBeBuiltReportsThatAndSearchesNone) {
    FixedTruss truss(Fixture::trussR);
    FixedPanelLayout layout = layoutOfTrussR();
    // Still 12 panels, so the count check passes, and it is the build that trips over the panel of
    // 0.1.
    layout.Groups[top] = {{1, 0.1}, {11, 24, true}};
    truss.prepare();
    LoadPanelInputs(truss.units, layout, truss.forms.gfrmPanels);

    truss.designFixed();
    EXPECT_FALSE(truss.run.isFinished);
    // The whole text is compared, not a part, so a second message would fail the test. The heading
    // and the reason stand on separate lines of one message.
    EXPECT_EQ(truss.takeMessages(), truss.text(5502) + "\r\n" + truss.text(5546) + "\n");
}

TEST(FixedLayout, ThatIsNotTheTrussEnteredIsNoValidDesign) {
    const auto before = [](double more) {
        // Moves the first pin by changing the end piece only. The limits are bracketed closely:
        // 1.7 passes and 1.8 fails for a chord end, while a pin that is over its support by 1
        // passes at 0.9 and fails at 1.1.
        return [=](FixedPanelLayout& layout) { layout.EndToLeftFirstPin += more; };
    };
    // Takes 1.5 from the first web, which makes a vertical web lean.
    const auto tilt = [](FixedPanelLayout& layout) { layout.FirstWeb -= 1.5; };
    const EndShape onTop{.depth = 22}, overTop{.depth = 22, .cantilever = 44};
    const EndShape pinOverSupport{.depth = 22, .clip = 102};  // by 1
    const EndShape overBottom{.bearing = bottom, .depth = 22, .cantilever = 44}, vertical{bottom, 22, true};
    struct Case {
        const char* name;
        EndShape left;
        std::function<void(FixedPanelLayout&)> change;
        // The number of the text expected among the failure reasons, or empty when the design
        // should work.
        std::optional<int> reason;
    };
    const Case cases[] = {
        // clang-format off
        {"a chord end within half of the support",   onTop,          before(1.7),  {}  },
        {"a longer chord end",                       onTop,          before(1.8),  5549},
        {"a pin that stays over its support",        pinOverSupport, before(0.9),  {}  },
        {"a pin that leaves its support",            pinOverSupport, before(1.1),  5549},
        {"a cantilever within half of the support",  overTop,        before(1.7),  {}  },
        {"a longer cantilever",                      overTop,        before(9),    5549},
        {"a shorter cantilever on the bottom chord", overBottom,     before(-1.8), 5549},
        {"a vertical web",                           vertical,       before(0),    {}  },
        {"a vertical web that leans",                vertical,       tilt,         5550},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        FixedTruss truss(Fixture::installed);
        // The search supplies a layout that suits the left end, so the change made to it is the
        // only departure from the truss entered.
        truss.design({.left = c.left, .right = onTop});
        FixedPanelLayout layout = truss.records.design.PanelLayout;
        c.change(layout);
        LoadPanelInputs(truss.units, layout, truss.forms.gfrmPanels);
        truss.designFixed();
        // Even the layouts with a reason must be built and designed. They are turned down only by
        // the verdict, not by the build.
        ASSERT_TRUE(truss.run.isFinished) << truss.takeMessages();

        const Verdict verdict = judgeDesign(truss.context(), {});
        EXPECT_EQ(verdict.works, !c.reason) << verdict.failureReasons;
        EXPECT_PRED_FORMAT2(IsSubstring, c.reason ? truss.text(*c.reason) : "", verdict.failureReasons);
    }
}

// Clip 102 carries 2400 lb, and 300 more for each inch of chord beyond its pin.
TEST(FixedLayout, AShorterChordEndLetsTheClipCarryLess) {
    FixedTruss truss(Fixture::trussR);
    const auto capacityWith = [&](double endToFirstPin) {
        FixedPanelLayout layout = layoutOfTrussR();
        layout.EndToLeftFirstPin = endToFirstPin;
        EXPECT_TRUE(truss.build(layout));
        return truss.run.mesh.bearings.ClipCapacity[End::left].Downward.AtFullDuration;
    };
    // Taking the difference removes the 2400 that both have in common and leaves 300 x (3 - 2).
    EXPECT_NEAR(capacityWith(3) - capacityWith(2), 300, 1);
}

// The bearing pins of Truss A stand 278.5 apart, and its ridge midway.
struct PitchedLayout : testing::Test, FixedTruss {
    PitchedLayout() : FixedTruss(Fixture::trussA) {
        giveShape({.profile = TrussProfile::pitched, .ridgeDepth = 30}, records.input);
        // Must follow giveShape: withRidgePinOffBy reads the slope of the top chord, which belongs
        // to the new shape.
        prepare();
    }

    FixedPanelLayout withRidgePinOffBy(double offset) const {
        // Ten panels share the 278.5, so each covers 27.85 across. Dividing by the cosine gives
        // the length along the sloping top chord.
        const double panel = 27.85 / std::cos(records.chords.TrussChordSlope[Segment::topLeft]);
        FixedPanelLayout layout = layoutOfTrussR();
        // The offset is in the first panel only, so every later top pin moves by it. Pin 6 follows
        // five panels, 139.25 across, which is midway between the bearing pins.
        layout.Groups[top] = {PanelGroup{1, panel + offset}};
        layout.Groups[top].add({9, panel, true});
        // Nine panels below begin half a panel in, 13.925, and end half a panel short, which puts
        // each bottom pin midway between two top pins.
        layout.Groups[bottom][1] = {9, 27.85, true};
        layout.EndToLeftFirstPin = 4.5;
        layout.FirstWeb = 13.925;
        layout.BearingPins[3] = 11;
        return layout;
    }
};

TEST_F(PitchedLayout, TakesAPinNearTheRidgeAndSaysSoUnlessItLiesAtIt) {
    EXPECT_TRUE(build(withRidgePinOffBy(0.01)));
    // This is a node number. The message below speaks of pin 6 instead, counted along the top
    // chord.
    EXPECT_EQ(model.RidgeHinge, 13);
    EXPECT_EQ(takeMessages(), "");

    EXPECT_TRUE(build(withRidgePinOffBy(0.2)));
    // The offset of 0.2 runs along the slope, so measured across it is slightly less.
    EXPECT_PRED_FORMAT2(IsSubstring, "Pin 6 is taken as the ridge pin. It lies 0.19", takeMessages());

    state = {};
    EXPECT_FALSE(build(withRidgePinOffBy(-0.3)));
    EXPECT_PRED_FORMAT2(IsSubstring, text(5509) + " -0.30", forms.gfrmDesign.lstOverLoaded.List(0));
}

TEST_F(PitchedLayout, WithoutALeftPinDoesNotGoByTheRidgeOfTheTrussBefore) {
    FixedPanelLayout layout = withRidgePinOffBy(0);
    // This build has to succeed, so that a ridge from it is there for the second build to go by
    // wrongly.
    ASSERT_TRUE(build(layout));
    layout.BearingPins[1] = 0;
    EXPECT_FALSE(build(layout));
    EXPECT_PRED_FORMAT2(IsSubstring, text(5509) + " -100", forms.gfrmDesign.lstOverLoaded.List(0));
}

TEST_F(PitchedLayout, ACurvedRidgeMustBeGentleEnoughForTheSeries) {
    // The fixture has prepared another profile, so the shape is given and prepared anew before
    // building.
    giveShape({.profile = TrussProfile::radiusPitched, .ridgeDepth = 20}, records.input);
    prepare();
    ASSERT_TRUE(build(withRidgePinOffBy(0))) << state.FixedLayoutFailureText;
    EXPECT_TRUE(model.RadiusRidgeShiftEnabled);
    // A curved ridge turns on the radius shift and has no hinge node, unlike the ridge in the
    // tests above.
    EXPECT_FALSE(model.RidgeHinge);

    // 4 / 140.5 is 0.02847, and 55.7 divided by that is about 1956, just short of the 2000 now
    // asked for. The same layout was built before the limit was raised.
    run.properties.Series.MinimumRadiusOfCurvature = 2000;  // it has 55.7 / (4 / 140.5), about 1960
    EXPECT_FALSE(TryFixedLayout(context(), state, LayoutSource::stored));
    EXPECT_EQ(forms.gfrmDesign.lstOverLoaded.List(0), text(5532));
    EXPECT_EQ(forms.gfrmDesign.lstOverLoaded.List(1), text(5510));
}

TEST(FixedLayout, OfMatchingTakesBackItsOwnWarningAndNoOther) {
    FixedTruss truss(Fixture::trussR);
    ASSERT_TRUE(truss.build(layoutOfTrussR()));
    truss.options.FixedLayoutRequested = false;
    std::vector<MessageText>& warnings = truss.run.findings.warnings;
    // Set after the first build, so the list holds just this foreign warning when the failing
    // build adds its own.
    warnings = {"Another warning"};
    const auto buildWithRightPin = [&](int pin) {
        // A copy with only the right pin changed, as BuildFixedLayoutMesh puts the panels it is
        // given into the state.
        FixedPanels panels = truss.state.panels;
        panels.BearingPins[3] = pin;
        return withMeshContext(truss.context(), [&](const MeshContext& mesh) {
            return BuildFixedLayoutMesh(mesh, truss.state, panels);
        });
    };

    EXPECT_FALSE(buildWithRightPin(12));
    EXPECT_EQ(wordsOf(warnings), (std::vector{std::string("Another warning"), truss.text(614)}));
    // The right pin is put back, and the successful build must remove warning 614 while leaving
    // the foreign one where it was.
    EXPECT_TRUE(buildWithRightPin(13));
    EXPECT_EQ(wordsOf(warnings), std::vector<std::string>{"Another warning"});
}

// A camber of 0.5 over 288 with the pin lines 14.5 apart: 8 x 14.5 x 0.5 / 288^2.
TEST(FixedLayout, CamberGoesBackToThePointsAndStretchesThePanelsByItsFactor) {
    constexpr double ratio = 0.00069927;
    for (double factor : {0.0, 1.0, -0.5}) {
        SCOPED_TRACE(factor);
        FixedTruss truss(Fixture::trussR);
        ASSERT_TRUE(truss.build(layoutOfTrussR()));
        ASSERT_TRUE(ApplyCamberToFixedLayout(truss.context(), truss.state, 0.5, factor));

        // An inner bottom point, whose panel of 24 is free to stretch.
        const FixedLayoutPoint& point = truss.state.Points[bottom][5];
        // The camber shortens this length to about 23.9832 whatever the factor, even 0, when no
        // rebuild follows.
        EXPECT_NEAR(point.SecondLength, 24 * (1 - ratio), 1e-6);
        // Factor 1 gives about 24.0168 and factor -0.5 about 23.9916, so a negative factor shrinks
        // the panels.
        EXPECT_NEAR(point.PanelLength, 24 * (1 + factor * ratio), 1e-6);
        EXPECT_DOUBLE_EQ(point.DirectionCosine, 1);
        // The first pin stays at 3 and all growth shows at the far end: 288 x 0.00069927 is
        // 0.2014, so factor 1 moves node 27 from 291 to 291.2014.
        EXPECT_NEAR(truss.model.NodeX[3], 3, 1e-9);
        EXPECT_NEAR(truss.model.NodeX[27], 3 + 288 * (1 + factor * ratio), 1e-5);
        EXPECT_EQ(truss.takeMessages(), "");
    }
}

}  // namespace
}  // namespace trelvapi
