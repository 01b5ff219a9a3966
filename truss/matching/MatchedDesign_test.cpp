/*
 * Runs whole matched designs and compares them with the truss they are matched to. A test first
 * has designOther design that other truss into the job, then enters a second one and calls either
 * designMatched for the whole run or enterMatched and MatchToTruss for the first step alone.
 * Results are read from the fixture's shared records, run, model and forms, and messages from the
 * host, which gives the answers queued in host.answers. The next design overwrites these, so a
 * test that compares two runs copies the first before it starts the second.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "FixedLayoutDesign.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/layout/PanelInputs.h"
#include "truss/records/ModelQuestions.h"
#include "truss/testing/MatchedTruss.h"

namespace trelvapi {
namespace {

using enum MatchingMode;

constexpr EndShape onTop{.depth = 20}, onBottom{.bearing = Chord::bottom, .depth = 20};
constexpr TrussShape of24Feet{.left = onTop, .right = onTop},
    of26Feet{.left = onTop, .right = onTop, .span = 312};

// The top chord rises 6 from the left end to the right one; this is the slope that a matched truss
// has to take over.
constexpr TrussShape tapered24Feet{.profile = TrussProfile::tapered, .left = onTop, .right = {.depth = 26}};

// ridgeShift counts from the middle of the span. Going from 257 to 282 lowers it by 12.5, and 282
// / 2 - 12.5 is 128.5, just as 257 / 2 was.
TrussShape withSpan(TrussShape shape, double span) {
    shape.ridgeShift -= (span - shape.span) / 2;  // the ridge keeps its distance from the left
    shape.span = span;
    return shape;
}

// How far a chord's pins lie from the inner bearing pin of that end. The outermost pin there comes first.
std::vector<double> pinsOf(const TrussModel& model, const TrussInput& input, Chord chord, End from) {
    std::vector<double> places;
    for (int node = 3; node <= model.NodeCount - 2; ++node) {
        if (model.isVirtualNode(node) || isTopChord(input, node) != (chord == Chord::top)) continue;
        // Inward is positive from either end, so a pin on an overhang, outside the bearing, gets a
        // negative distance.
        places.push_back(inward(from) * (model.NodeX[node] - model.NodeX[innerSupportNode(model, from)]));
    }
    std::ranges::sort(places);
    return places;
}

struct Matching : testing::Test, MatchedTruss {
    Matching() { load(Application::residentialFloor, 30); }

    // Expects one of our pins at every pin of the other truss that lies within these distances from that end.
    void expectSamePins(End from, double nearest, double furthest) const {
        // This looks in one direction only: a pin of ours that the other truss lacks is not
        // noticed.
        for (Chord chord : bothChords) {
            const std::vector<double> ours = pinsOf(model, records.input, chord, from);
            for (double theirs : pinsOf(other.model, other.records.input, chord, from)) {
                if (theirs < nearest || theirs > furthest) continue;
                const auto distance = [&](double place) { return std::abs(place - theirs); };
                // The nearest of our pins is compared. There must be at least one to choose from,
                // so callers make sure first that the design passes.
                EXPECT_NEAR(std::ranges::min(ours, {}, distance), theirs, 0.005);
            }
        }
    }

    std::string text(int number) const { return services.texts.caption(TextId{number}); }
    std::vector<std::string> asked() const {
        std::vector<std::string> texts;
        for (const auto& question : host.asked) texts.push_back(question.text);
        return texts;
    }

    const MessageRoutine::Shown shown{services.messages, host};
    quenmar::cfrmDesign& form = forms.gfrmDesign;
};

TEST_F(Matching, PutsThePinsWhereTheOtherTrussHasThem) {
    constexpr EndShape plumb{.bearing = Chord::bottom, .depth = 20, .verticalWeb = true};
    constexpr EndShape overhang{.depth = 20, .cantilever = 48},
        lowOverhang{.bearing = Chord::bottom, .depth = 20, .cantilever = 48};
    constexpr TrussShape pitched{.profile = TrussProfile::pitched,
                                 .left = {.depth = 26},
                                 .right = {.depth = 22},
                                 .ridgeDepth = 32,
                                 .span = 312};
    struct Case {
        const char* name;
        TrussShape shape;
        double span;
        std::vector<MatchingMode> modes;
    };
    // clang-format off
    const Case cases[] = {
        {"26 ft to 24 ft",       of24Feet,                                         312, {leftEnd, rightEnd, centrePanels}},
        {"on the bottom chord",  {.left = onBottom, .right = onBottom},            312, {leftEnd, rightEnd, centrePanels}},
        {"sloped, on both",      {.left = onTop, .right = onBottom, .slope = 2},   264, {leftEnd, rightEnd, centrePanels}},
        {"vertical webs",        {.left = plumb, .right = plumb},                  312, {leftEnd, rightEnd}},
        {"left overhang",        {.left = overhang, .right = onTop},               312, {leftEnd, centrePanels}},
        {"right overhang",       {.left = onTop, .right = lowOverhang},            312, {rightEnd, centrePanels}},
        {"tapered",              tapered24Feet,                                    312, {leftEnd, rightEnd}},
        {"two unlike pitches",   pitched,                                          336, {leftEnd, rightEnd}},
    };
    // clang-format on
    for (const Case& c : cases) {
        // The other truss is designed once for each shape and serves every mode listed for it.
        ASSERT_TRUE(designOther(c.shape)) << c.name;
        for (MatchingMode mode : c.modes) {
            // A matched centre belongs to neither end, so it is measured from the left bearing
            // pin, from 96 to 192, the middle third of 24 feet. For a matched end the range starts
            // at -96, which takes in the pins of a 48 inch overhang.
            SCOPED_TRACE(c.name + (", mode " + std::to_string(numberOf(mode))));
            EXPECT_EQ(designMatched(mode, withSpan(c.shape, c.span)), std::nullopt);
            // The empty answer above is not enough: a search that finds no layout gives it too.
            EXPECT_TRUE(passes());
            if (passes())
                expectSamePins(matchedEnd(mode).value_or(End::left), mode == centrePanels ? 96 : -96, 192);
        }
    }
}

// Each pass of the clip moves its pin: the layout that is stored must be the one that has settled.
TEST_F(Matching, APedestalAtTheFreeEndKeepsTheSpanWhenTheLayoutIsLocked) {
    const TrussShape shape{.left = {.depth = 26}, .right = {.depth = 26, .clip = 204}, .series = 2};
    ASSERT_TRUE(designOther(shape));
    designMatched(leftEnd, withSpan(shape, 312));
    ASSERT_TRUE(passes());

    records.input.Matching = independent;
    records.input.Camber = CamberMode::standard;
    // A copy, taken before prepare() and the second run can touch the records.
    const FixedPanelLayout layout = records.design.PanelLayout;
    prepare();
    LoadPanelInputs(units, layout, forms.gfrmPanels);
    options.FixedLayoutRequested = true;
    AutomatedAnalysis(context(), fixedLayoutDesign(context()));
    ASSERT_TRUE(run.isFinished);
    // The span between the supports is 7 less than the span of the truss, as 281 is for 288, so
    // 312 has to give 305.
    EXPECT_NEAR(LayoutDesignSpan(model, records.input, run.mesh.bearings), 305, 0.02);
}

TEST_F(Matching, StretchesThePanelsOfATrussThatBearsDifferently) {
    ASSERT_TRUE(designOther({.left = onTop, .right = onBottom}));
    // Only the first step is needed here, since the main panels are settled before a layout is
    // searched for. If the match is refused, value() throws and the test fails.
    const auto mainPanelFor = [&](const EndShape& right) {
        enterMatched(leftEnd, {.left = onTop, .right = right, .span = 312});
        return MatchToTruss(context()).value().layout.MatchedMainPanelLengths[Segment::topLeft];
    };
    const double alike = mainPanelFor(onBottom);
    // Only the bearing at the far end differs between the two calls. With a CamberUnit of 0.001, a
    // main panel of 24 would become 24.024.
    EXPECT_NEAR(mainPanelFor(onTop) / alike, 1 + other.records.design.CamberUnit, 0.00005);
}

TEST_F(Matching, BendsBothTrussesToOneRadiusAndTellsThePlant) {
    ASSERT_TRUE(designOther(of24Feet));
    // At one radius the camber grows with the square of the span. If the pins were 281 apart, the
    // 24 inches more would give (305 / 281) squared, about 1.18 times the camber.
    const double betweenPins = other.records.chords.DesignSpan;
    const double expected =
        other.records.design.CamberComputed * std::pow((betweenPins + 24) / betweenPins, 2);
    for (const auto& [mode, note] :
         {std::pair{camber, "* MATCH CAMBER TO TRUSS A"}, {leftEnd, "* MATCH LEFT END TO TRUSS A"}}) {
        EXPECT_EQ(designMatched(mode, of26Feet), std::nullopt);
        ASSERT_TRUE(passes());
        EXPECT_NEAR(records.design.CamberComputed, expected, 1e-6);
        EXPECT_EQ(records.design.ShopNotes.ProgramNotes[2], note);
    }
}

TEST_F(Matching, ASlopedTopChordRunsOnToTheFreeEnd) {
    // Both trusses rise 1 in 25: the first over 281 between its supports, the second over 125 to its ridge.
    const TrussShape tapered{.profile = TrussProfile::tapered, .left = onTop, .right = {.depth = 31.24}};
    ASSERT_TRUE(designOther(tapered));
    designMatched(leftEnd, withSpan(tapered, 313));
    // The rise of 11.24 over 281 is 0.04 per inch, so 25 inches more of span add 1 to the depth of
    // 31.24. The form has to show the new depth as well.
    EXPECT_NEAR(records.input.RightEnd.TrussDepth, 32.24, 1e-9);
    EXPECT_NEAR(units.readLength(forms.gfrmGeneral.txtDepth[2].Text()).value, 32.24, 1e-9);

    const TrussShape pitched{.profile = TrussProfile::pitched,
                             .left = {.depth = 24},
                             .right = {.depth = 24},
                             .ridgeDepth = 29,
                             .span = 257};
    ASSERT_TRUE(designOther(pitched));
    designMatched(rightEnd, withSpan(pitched, 282));
    ASSERT_TRUE(passes());
    // The rise of 5 over 125 is also 0.04. With the right end matched, the 25 inches are added
    // left of the ridge, and the left end is 29 - 150 / 25 = 23 deep.
    EXPECT_NEAR(records.input.LeftEnd.TrussDepth, 23, 1e-9);
    // withSpan entered the ridge 128.5 from the left. Matching the right end moves it, so that it
    // is 128.5 from the right instead.
    EXPECT_NEAR(records.input.RidgeLocation, 128.5 + 25, 0.02);

    TrussShape tooShort = pitched;
    // A ridge that stays 128.5 from the right end would be only 21.5 from the left one.
    tooShort.span = 150;
    EXPECT_EQ(designMatched(rightEnd, tooShort), RunStop{StopReason::input});
    EXPECT_EQ(asked().back(), text(40615));
}

TEST_F(Matching, RefusesAnEndThatTheSlopeMakesTooShallow) {
    const TrussShape tapered{
        .profile = TrussProfile::tapered, .left = {.depth = 28}, .right = {.depth = 16}, .span = 216};
    ASSERT_TRUE(designOther(tapered));
    // The top chord falls 12 over the 209 between the supports of the first truss. Over 329 it
    // falls 18.9, and 28 - 18.9 leaves 9.1.
    EXPECT_EQ(designMatched(leftEnd, withSpan(tapered, 336)), RunStop{StopReason::input});  // 9.1 deep
    EXPECT_FALSE(run.isFinished);
    EXPECT_NE(asked().back().find("depth"), std::string::npos) << asked().back();
    // The depth is the entered one again, not the 9.1 that was worked out from the slope.
    EXPECT_EQ(records.input.RightEnd.TrussDepth, 16);
}

TEST_F(Matching, TheDepthThatTheSlopeReplacesHasNoSayInTheDesign) {
    ASSERT_TRUE(designOther(tapered24Feet));
    TrussShape shape = withSpan(tapered24Feet, 312);
    designMatched(leftEnd, shape);
    ASSERT_TRUE(passes());
    // The second run reuses run.mesh, so the first result has to be copied.
    const MeshRecords first = run.mesh;

    shape.right.depth = 15;
    designMatched(leftEnd, shape);
    ASSERT_TRUE(passes());
    // These are compared exactly, without a tolerance: if the entered depth of 15 had entered into
    // the calculation anywhere, the last digits could differ.
    EXPECT_EQ(run.mesh.ends, first.ends);
    EXPECT_EQ(model.NodeX, first.model.NodeX);
}

TEST_F(Matching, ARunThatEndsEarlyLeavesTheShapeAsEnteredAndNoModel) {
    // Lets a case interfere at three points where the design calls its view: when it asks whether
    // to stop, after a stage, and when it shows the materials.
    struct Watcher : DesignView {
        bool stopWanted() override { return stops; }
        void pauseAfterStage() override { afterStage(); }
        void showMaterials() override { afterSetUp(); }

        bool stops = false;
        std::function<void()> afterStage = [] {}, afterSetUp = [] {};
    } watcher;
    view = &watcher;

    const auto breakOff = [] { throw platform::Error(platform::errOverflow, "Overflow"); };
    const auto lift = [&] { run.control.ReactionFlags.NegativeReactionsFound = true; };
    // showMaterials may also be called before the search. The stop button is enabled during the
    // search, so the event waits for that. It is captured by value because the parameter is gone
    // by the time the view is called.
    const auto inSearch = [&](std::function<void()> event) {
        watcher.afterSetUp = [this, event] {
            if (form.cmdStopDesignProcess.Enabled) event();
        };
    };
    struct Case {
        const char* name;
        std::function<void()> provoke;
        std::string lastMessage;
    };
    // clang-format off
    const Case cases[] = {
        {"cancelled",              [&] { host.answers = {platform::answerOK, platform::answerCancel}; }, text(40600)},
        {"an error at the start",  [&] { watcher.afterStage = breakOff; },                               text(40604)},
        {"an error in the search", [&] { inSearch(breakOff); },                                          text(40606)},
        {"a support only lifts",   [&] { inSearch(lift); },                 NegativeReactionsText(services.texts).words},
        {"no layout",              [&] { load(Application::residentialFloor, 100, 40); },                text(40600)},
        {"stopped",                [&] { watcher.stops = true; },                                        text(40600)},
    };
    // clang-format on
    ASSERT_TRUE(designOther(tapered24Feet));
    // Each case that is not stopped overwrites this, so at the end it holds the count of "no
    // layout". That case has to stay directly before "stopped", which then runs with the same
    // load, and "stopped" has to stay last.
    int meshesOfWholeSearch = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        watcher = {};
        // A button left enabled by the case before would set off the event too early.
        form.cmdStopDesignProcess.Enabled = false;
        c.provoke();
        designMatched(leftEnd, withSpan(tapered24Feet, 336));

        // Where 40600 is expected, the question about the longer span was the last message, and
        // the run added none of its own.
        EXPECT_EQ(asked().back(), c.lastMessage);
        EXPECT_FALSE(run.isFinished || model.DesignPasses || IsMeshValid(model, records.input));
        // The slope of the other truss would have made this end about 27.02 deep, 20 + 6 * 329 /
        // 281, so 26 shows that the entered depth was put back.
        EXPECT_EQ(records.input.RightEnd.TrussDepth, 26);
        EXPECT_EQ(units.readLength(forms.gfrmGeneral.txtDepth[2].Text()).value, 26);
        if (!watcher.stops) meshesOfWholeSearch = model.MeshRunCount;
    }
    // The stopped run must have tried fewer meshes than the one that searched to the end in vain.
    EXPECT_LT(model.MeshRunCount, meshesOfWholeSearch);
}

TEST_F(Matching, ALockedLayoutTakesTheCamberAndKeepsItsPins) {
    ASSERT_TRUE(designOther(of24Feet));
    designMatched(camber, of26Feet);
    ASSERT_TRUE(passes());
    // Both are kept as copies, because the run with the locked layout writes to the same model and
    // records.
    const TrussModel found = model;
    const double matchedCamber = records.design.CamberComputed;

    // From here on the panels just found are the fixed layout, and only the camber is taken from
    // the other truss.
    options.FixedLayoutRequested = records.design.PanelsLocked = true;
    DesignContext inWork = context();
    inWork.matchTo = MatchToTruss(inWork).value().matchTo;
    EXPECT_EQ(AutomatedAnalysis(inWork, fixedLayoutDesign(inWork)), std::nullopt);
    ASSERT_TRUE(passes());
    EXPECT_TRUE(records.design.PanelsLocked);
    EXPECT_NEAR(records.design.CamberComputed, matchedCamber, 1e-4);
    // The loop reads both models by the same node number, so the test has to end here if the
    // counts differ.
    ASSERT_EQ(model.NodeCount, found.NodeCount);
    for (int node = 1; node <= model.NodeCount; ++node)
        EXPECT_NEAR(model.NodeX[node], found.NodeX[node], 0.002);
}

TEST_F(Matching, CancelLeavesTheTrussInWorkAndNoModel) {
    struct : DesignView {
        void show(const std::function<void(platform::Canvas&)>& draw) override { draw(picture); }
        platform::RecordingCanvas picture;
    } watching;
    view = &watching;
    ASSERT_TRUE(designOther(of24Feet));
    enterMatched(leftEnd, of26Feet);
    const TrussInput entered = records.input;

    // Cancel answers the very first question, the one about the panels. The picture of them must
    // be complete by then, and the message that follows is the report of the cancelling.
    host.answers = {platform::answerCancel};
    EXPECT_FALSE(MatchToTruss(context()));
    EXPECT_EQ(asked(), (std::vector{text(40616), text(40601)}));
    EXPECT_TRUE(watching.picture.finished);
    EXPECT_EQ(records.input, entered);
    EXPECT_FALSE(IsMeshValid(model, records.input));
    EXPECT_FALSE(job.ReadFromDesignedCopy);
}

TEST_F(Matching, AFailureIsNamedAndLeavesTheInput) {
    // Each statement damages the stored truss in one way, and the number is that of the message it
    // has to lead to.
    const std::pair<const char*, int> cases[] = {
        {"DELETE FROM TrussIDInfo WHERE MemberTypeIDIndex = 2", 40617},
        {"UPDATE TrussIDInfo_Designed SET Left_SupportWidth = 5.5", 40618},
        {"UPDATE MasterIndex SET MemberTypeID = 'C' WHERE MemberTypeID = 'A'", 40682},
        {"DELETE FROM PanelDesigns", 40620},
        {"UPDATE MasterIndex SET MemberStatus = 1", 40682},
        {"UPDATE PanelDesigns SET Quantity = 40", 40623},
    };
    for (const auto& [damage, reason] : cases) {
        SCOPED_TRACE(damage);
        ASSERT_TRUE(designOther(of24Feet));
        enterMatched(leftEnd, of26Feet);
        const TrussInput entered = records.input;

        // The checks between here and the rollback are EXPECTs, so a failed one does not skip it
        // and the damage is undone before the next case.
        job.JobDB.file().run({"SAVEPOINT undamaged"});
        job.JobDB.file().run({damage});
        EXPECT_FALSE(MatchToTruss(context()));
        // Only the start is compared, as more words may follow the text.
        EXPECT_TRUE(asked().back().starts_with(text(reason))) << asked().back();
        EXPECT_EQ(records.input, entered);
        job.JobDB.file().run({"ROLLBACK"});
    }
}

TEST_F(Matching, KeepsTheSlopeOfTheTrussInWork) {
    const TrussShape sloped{.left = onTop, .right = onTop, .slope = 3};
    ASSERT_TRUE(designOther(sloped));
    enterMatched(leftEnd, withSpan(sloped, 312));
    records.chords = {};  // as after reading its input copy
    ASSERT_TRUE(MatchToTruss(context()));
    // A slope of 3 is 3 in 12, or 0.25. With the chords emptied, the angle can only come from the
    // input.
    EXPECT_NEAR(records.chords.ChordSlopeAngle[Segment::bottomLeft], std::atan(0.25), 1e-9);
}

TEST_F(Matching, AsksBeforeATrussThatCarriesMore) {
    struct Case {
        double span, spacing;
        std::optional<int> question;
    };
    ASSERT_TRUE(designOther(of24Feet));
    // A span of 294 or a spacing of 25 is let through, but half an inch more of either brings its
    // own question.
    for (const Case& c : {Case{294, 25, {}}, {294.5, 24, 40600}, {288, 25.5, 40602}}) {
        SCOPED_TRACE(c.span);
        records.input.ApplicationOCSpacing = c.spacing;
        // OK accepts the panels, and Cancel is for the second question. Where none is asked, it is
        // left over and the run finishes.
        host.answers = {platform::answerOK, platform::answerCancel};
        // Cancel during the design comes back as a stop that carries text 40601. It is not shown
        // here, so the question remains the last message.
        EXPECT_EQ(designMatched(leftEnd, withSpan(of24Feet, c.span)),
                  c.question ? std::optional(RunStop{StopReason::user, text(40601)}) : std::nullopt);
        EXPECT_EQ(asked().back(), text(c.question.value_or(40616)));
        EXPECT_EQ(run.isFinished, !c.question);
    }
}

TEST_F(Matching, SaysSoWhenNoLayoutCarriesTheLoad) {
    ASSERT_TRUE(designOther(of24Feet));
    load(Application::residentialFloor, 100, 40);
    // Finding nothing is not a stop. The answer is empty, and the form's comment is what tells the
    // user.
    EXPECT_EQ(designMatched(leftEnd, withSpan(of24Feet, 400)), std::nullopt);
    EXPECT_FALSE(run.isFinished || model.DesignPasses);
    EXPECT_EQ(form.txtComment.Text(), text(40009));
    EXPECT_EQ(form.lstPanels.ListCount(), 0);
}

TEST_F(Matching, AVerticalWebNeedsNoCamber) {
    constexpr EndShape plumb{.bearing = Chord::bottom, .depth = 20, .verticalWeb = true};
    const TrussShape shape{.left = plumb, .right = onBottom};
    ASSERT_TRUE(designOther(shape));
    // This changes the stored design after it was made, so that the match reads a camber of 0 and
    // must accept it.
    job.JobDB.file().run({"UPDATE TrussIDInfo_Designed SET CamberComputed = 0"});
    designMatched(leftEnd, withSpan(shape, 312));
    EXPECT_TRUE(passes());
}

}  // namespace
}  // namespace trelvapi
