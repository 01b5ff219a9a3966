/*
 * Runs whole designs and checks which layouts the search tried, which one it kept and what it told
 * the user. Trials takes the place of the view: it notes the layouts as they are judged, and can
 * ask for a stop. The tests then compare the truss in hand after design() with that record. Loads
 * and options have to be set before design() is called, and they last from one design to the next
 * within a test.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "DesignTest.h"
#include "truss/jobfiles/LoadGroupRows.h"

namespace trelvapi {
namespace {

using SampleSearch = DesignTest<Fixture::sample>;
using Search = DesignTest<Fixture::installed>;

// Keeps what each layout was judged by before the last one was chosen.
struct Trials : DesignView {
    // Puts itself in as the view of the truss, so it must outlive the calls of design() that
    // follow.
    explicit Trials(DesignedTruss& truss) : truss(truss) { truss.view = this; }

    void showMaterials() override {
        // The chosen layout is set up once more at the end. Without this test it would be recorded
        // as a trial of its own.
        if (truss.run.control.FixedLayoutDesigned || truss.model.NodeCount == 0) return;
        // Where the sizes differ, the web results do not belong to the mesh in hand, and a
        // percentage would mean nothing.
        if (truss.run.use.WebPercent.size() != truss.model.WebMemberCount) return;
        const MeshRequest& request = truss.run.mesh.request;
        // Copies are kept, because the next trial overwrites the request and the model.
        seen.push_back({request, truss.model.MeshRunCount, ratioOfTrial(FindControllingCheck(truss.run, 0)),
                        truss.model.NodeX});
    }
    // Unset, it never stops the search. At 0 it asks for a stop before a single trial has been
    // seen.
    bool stopWanted() override { return stopAfter && seen.size() >= *stopAfter; }

    struct Trial {
        MeshRequest request;
        int mesh;
        double percent;
        Table<double> NodeX;
    };
    DesignedTruss& truss;
    std::vector<Trial> seen;
    std::optional<std::size_t> stopAfter;
};

// Takes the span in feet and stores inches: 24 feet become 288. The depth is in inches already.
TrussShape level(int series, double feet, double depth) {
    return {.left = {.depth = depth}, .right = {.depth = depth}, .span = 12 * feet, .series = series};
}

// The depths are those at which a truss of equal panels passes by a simpler model.
TEST_F(Search, FindsADesignForTheUsualTrusses) {
    struct Case {
        Application application;
        double live;
        TrussShape shape;
    };
    using enum Application;
    const Case cases[] = {
        {residentialFloor, 40, level(1, 12, 12)},
        {residentialFloor, 40, level(1, 24, 16)},
        {residentialFloor, 40, level(1, 40, 48)},
        {residentialFloor, 40, level(2, 60, 42)},
        {commercialFloor, 65, level(1, 24, 22)},
        {commercialFloor, 65, level(2, 50, 48)},
        {roof, 20, level(1, 50, 40)},
        {roof, 20, level(2, 32, 14)},
        {snowRoof, 40, level(1, 32, 30)},
        {snowRoof, 40, level(2, 60, 38)},
    };
    records.parameters.GluedFlooring = true;
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << "series " << c.shape.series << ", span " << c.shape.span);
        load(c.application, c.live);
        // Set back to 0 for the other applications, since the records carry over from case to
        // case.
        records.parameters.ConcentratedLoadRequirement = c.application == commercialFloor ? 2000 : 0;
        ASSERT_EQ(design(c.shape), std::nullopt);
        ASSERT_TRUE(passes());

        const double span = records.chords.DesignSpan, depth = run.mesh.bearings.BearingPinDepth[End::left];
        // An area load on trusses 24 in apart is divided by 144 / 24 = 6 to give lb/in. For 40 +
        // 15 psf that is 9.17 lb/in. On a span of 288 and a pin depth of 15, w L^2 / 8 d comes to
        // 6336 lb.
        const double statics = (c.live + 15) / 6 * span * span / (8 * depth);
        double force = 0;
        for (const MemberCaseResult& member :
             run.analysed.cases.MemberCaseResults[*run.analysed.cases.LiveDeflectionCase])
            force = std::max(force, std::abs(member.AxialForce));
        // The largest axial force found by the analysis must lie within 5 % of the chord force of
        // a simple beam, which shows that loads, span and depth reached the model correctly.
        EXPECT_NEAR(force / statics, 1, 0.05);
    }
}

TEST_F(Search, FindsADesignForEveryKindOfRoof) {
    using enum TrussProfile;
    constexpr EndShape onBottom{.bearing = Chord::bottom, .depth = 22};
    constexpr EndShape vertical{.bearing = Chord::bottom, .depth = 22, .verticalWeb = true};
    const std::pair<const char*, TrussShape> cases[] = {
        {"sloped", {.left = onBottom, .right = {.depth = 22}, .slope = 2}},
        {"vertical webs", {.left = vertical, .right = vertical, .series = 2}},
        {"flush clips", {.left = {.clip = 113}, .right = {.clip = 113}}},
        {"cantilevers", {.left = {.cantilever = 36}, .right = {.bearing = Chord::bottom, .cantilever = 36}}},
        {"tapered", {.profile = tapered, .right = {.depth = 32}, .span = 384, .series = 2}},
        {"tapered, its webs too flat until the panels are short",
         {.profile = tapered, .left = {.depth = 12}, .span = 240, .series = 2}},
        {"shallow, with an end on each chord",
         {.left = {.depth = 12}, .right = {.bearing = Chord::bottom, .depth = 12}, .span = 240, .series = 2}},
        {"pitched from shallow ends", {.profile = pitched, .ridgeDepth = 36, .span = 480, .series = 2}},
        {"ridge off the middle",
         {.profile = pitched,
          .left = {.depth = 22},
          .right = {.depth = 22},
          .ridgeDepth = 28,
          .ridgeShift = 10}},
        {"rounded ridge",
         {.profile = radiusPitched, .left = {.depth = 22}, .right = {.depth = 22}, .ridgeDepth = 25}},
    };
    load(Application::roof, 20);
    for (const auto& [name, shape] : cases) {
        SCOPED_TRACE(name);
        // Trusses of series 2 are designed by limit states and the others by allowable stress, so
        // the one list exercises both methods.
        records.project.DesignMethodologyID =
            shape.series == 2 ? DesignMethod::limitStates : DesignMethod::allowableStress;
        ASSERT_EQ(design(shape), std::nullopt);
        EXPECT_TRUE(passes()) << comment();
        EXPECT_EQ(run.mesh.obstacle, std::nullopt);
        for (int web = 1; web <= model.WebMemberCount; ++web) {
            const ForceAtEnd& force = run.analysed.results.EndForce[1][web].start;
            // The force is parallel to the web when these products agree. For a cosine of 0.6 and
            // a sine of 0.8, a force of (300, 400) gives 240 on both sides.
            EXPECT_NEAR(force.x * model.MemberSin[web], force.y * model.MemberCos[web], 0.01)
                << "web " << web << " does not pull along itself, as it is laid out in the end";
        }
        if (!hasRidge(shape.profile)) continue;
        // The ridge distance is measured from the face of the truss, while NodeX counts from
        // elsewhere, so the offset of the bearing is taken off first.
        const double leftFace = model.NodeX[3] - run.mesh.bearings.BearingOffset[End::left];
        EXPECT_NEAR(model.NodeX[model.RidgeNode] - leftFace, input.RidgeDistance, 0.1);
    }
}

TEST_F(SampleSearch, KeepsTheTrialThatFailedLeast) {
    Trials trials(*this);
    load(Application::commercialFloor, 55);
    options.TemplateNumber = 2;
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_FALSE(passes());

    const double least = std::ranges::min(trials.seen, {}, &Trials::Trial::percent).percent;
    // The trial is recognised by its node positions, compared exactly. It is found only if the
    // final mesh repeats a tried layout without the slightest change.
    const auto kept = std::ranges::find(trials.seen, model.NodeX, &Trials::Trial::NodeX);
    ASSERT_NE(kept, trials.seen.end());
    // Makes sure that even the best trial was overloaded, or the test would not be about failures.
    EXPECT_GT(least, 104);
    EXPECT_NEAR(kept->percent, least, 0.02);
}

TEST_F(Search, EndsAtTheFirstPassUnlessAllLayoutsAreWanted) {
    Trials trials(*this);
    load(Application::residentialFloor, 40);
    options.TemplateNumber = 8;
    ASSERT_EQ(design(level(1, 32, 22)), std::nullopt);
    ASSERT_TRUE(passes());
    // Were the increment 1, there would be no smaller number of panels for the templates to try,
    // and their absence below would prove nothing.
    ASSERT_GT(run.mesh.request.MainPanelIncrement, 1);
    // Template 0 marks the trials with main panels only, so the search has ended in its first
    // stage.
    EXPECT_TRUE(
        std::ranges::all_of(trials.seen, [](auto& trial) { return trial.request.CurrentTemplate == 0; }));
    EXPECT_EQ(takeMessages(), "");

    options.SearchAllLayouts = true;
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_TRUE(passes());
    // Although a layout of main panels passes, the search now goes on into the templates.
    EXPECT_GT(trials.seen.back().request.CurrentTemplate, 0);
}

// The two bearing pins of a cantilever are a special length, for which the drill needs room beside the mains.
TEST_F(Search, GoesOnPastALayoutThatCannotBeDrilled) {
    const TrussShape shape{.left = {.depth = 24, .cantilever = 36}, .right = {.depth = 24}, .series = 2};
    load(Application::roof, 20);
    // Keeps the search in its first stage, so that both counts of meshes below come from layouts
    // of main panels.
    input.RestrictToUniformLayout = true;
    ASSERT_EQ(design(shape), std::nullopt);
    ASSERT_TRUE(passes());
    // The count for a drill that fits, to compare with the one after the change.
    const int meshes = model.MeshRunCount;

    host.change(
        "PROPERTY_QW.MDB",
        "UPDATE Series SET [Left Drill Head Lower Bar Right] = 99, [Left Drill Head Upper Bar Right] = 99, "
        "[Left Drill Head Lower Bar Left] = 15, [Left Drill Head Upper Bar Left] = 15");
    ASSERT_EQ(design(shape), std::nullopt);
    // More meshes show that the layout which passed before was turned down and others were tried
    // after it. The flag shows that this did not stop the run.
    EXPECT_GT(model.MeshRunCount, meshes);
    EXPECT_FALSE(run.control.DesignStopFlag);
}

// Its cantilever is too weak, and has no room for panels that would be stronger.
TEST_F(Search, DesignsNoLayoutTwiceInARow) {
    Trials trials(*this);
    load(Application::roof, 300);
    ASSERT_EQ(design({.left = {.depth = 24, .cantilever = 44}, .right = {.depth = 24}, .span = 300}),
              std::nullopt);
    EXPECT_FALSE(passes());
    int templates = 0;
    for (std::size_t next = 1; next < trials.seen.size(); ++next) {
        const Trials::Trial &one = trials.seen[next - 1], &other = trials.seen[next];
        // Pairs with the same mesh are skipped: the view may be shown one layout more than once,
        // which does not make it a second design.
        if (other.request.CurrentTemplate == 0 || one.mesh == other.mesh) continue;
        ++templates;
        EXPECT_NE(one.NodeX, other.NodeX) << "template " << other.request.CurrentTemplate;
    }
    // Without a single pair compared, the loop above would pass while checking nothing.
    EXPECT_GT(templates, 0);
}

// Whatever the panels, such a post is too much for the pin or the panel under it.
TEST_F(Search, TriesTheFewerTemplatesTheWeakerTheyLeaveTheTruss) {
    Trials trials(*this);
    load(Application::residentialFloor, 40);
    TrussGroupLoad post;
    post.LoadNumber = post.ReferenceLocationID = post.LoadUnitsID = 1;
    post.LoadAppliedToID = appliedAtPosition;
    post.DeadLoadClass = LoadClass::dead;
    post.LiveLoadClass = LoadClass::live;
    post.LoadStartLocation = post.LoadEndLocation = 60;
    // So large that the first post meets the comparison whatever its number of trials.
    std::size_t trialsBefore = std::numeric_limits<std::size_t>::max();
    for (const int pounds : {900, 1000, 1400}) {
        SCOPED_TRACE(pounds);
        post.StartLiveLoad = pounds;
        SaveLoadGroups(job, 1,
                       {{.LoadGroup = 1, .LoadGroupOCSpacing = 24, .LoadGroupComment = "", .Loads = {post}}});
        // Only the trials of this post may count.
        trials.seen.clear();
        ASSERT_EQ(design(level(1, 25, 24)), std::nullopt);
        // The search finishes with a layout in hand even though none carries the post.
        EXPECT_TRUE(run.isFinished && !passes());
        // Every heavier post must take less than half the trials of the one before. After 20
        // trials at most 9 are allowed, and after 9 at most 3, as 9 / 2 is 4 in whole numbers. The
        // rule in staysTooWeak works this way: at 350 percent it holds from the 21st weak trial
        // on, at 600 percent from the 11th.
        EXPECT_LT(trials.seen.size(), trialsBefore / 2);
        trialsBefore = trials.seen.size();
    }
}

TEST_F(SampleSearch, EndsWithWhatItHasWhenItIsStopped) {
    Trials trials(*this);
    load(Application::commercialFloor, 55);
    trials.stopAfter = 2;
    ASSERT_EQ(design(), std::nullopt);
    // A stop after some trials is no failure: the best of them is designed to the end, and no
    // message is left.
    EXPECT_TRUE(run.isFinished);
    EXPECT_EQ(trials.seen.back().request.CurrentTemplate, 0);
    EXPECT_EQ(takeMessages(), "");

    // The stop is now wanted before the first layout, so there is nothing to finish with and
    // design() answers the stop itself.
    trials.stopAfter = 0;
    EXPECT_EQ(design(), (RunStop{StopReason::user, text(10008)}));
}

TEST_F(SampleSearch, SaysThatItsTimeWasUp) {
    load(Application::commercialFloor, 55);
    options.SearchTimeLimit = 10;
    // In steps of 4 the stopwatch passes the limit of 10 at the third one, with 12.
    host.stopwatchStep = 4;
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_TRUE(run.isFinished);
    // Running out of time leaves one warning, and the run still finishes with what it has.
    ASSERT_EQ(services.messages.waiting().size(), 1u);
    EXPECT_EQ(services.messages.waiting()[0].ErrorType, mirevo::errtype_Warning);
    EXPECT_EQ(takeMessages(), text(40016) + "\n");
}

}  // namespace
}  // namespace trelvapi
