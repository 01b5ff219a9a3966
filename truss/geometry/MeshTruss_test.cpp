/*
 * Lays out trusses of many shapes and compares the nodes, members, supports and reported obstacles
 * with worked numbers. Tests on the fixture set a shape with beginRun or meshes, may then change
 * the request, the input or the series, and lay the truss out in the shared model through remesh,
 * meshFewestPanels or MeshTruss. Node numbers alternate between the chords from left to right, so
 * neighbours on one chord are two apart. Members are numbered webs first, then top chord, then
 * bottom chord.
 */
#include "MeshTest.h"
#include "WebAngles.h"
#include "truss/services/ErrorTraps.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using Mesh = MeshTest;
using enum TrussProfile;

TEST(MeshOfFixture, SampleHasTwelveEqualPanelsWhoseWebsPass) {
    MeshedTruss truss(Fixture::sample);
    const TrussModel& model = truss.model;
    EXPECT_EQ(truss.mesh.request.BasePanelCount, 12);
    ASSERT_EQ(model.NodeCount, 29);
    ASSERT_EQ(model.WebMemberCount, 24);
    for (int member = 1; member <= model.MemberCount; ++member) {
        // Webs take the numbers 1 to 24, the top chord 25 to 38 and the bottom chord 39 to 51. The
        // first and last member of a chord are its pieces beyond the end pins; the rest are main
        // panels of 286 / 12 = 23.833.
        const bool isTopEnd = member == 25 || member == 38, isBottomEnd = member == 39 || member == 51;
        const double length = member <= 24 ? 18.576 : isTopEnd ? 4.25 : isBottomEnd ? 9 : 286 / 12.0;
        EXPECT_NEAR(model.MemberLength[member], length, thousandth) << member;
    }
    EXPECT_NEAR(MemberAngle(model, 3, 4), 39.90, 0.005);
    CheckWebAngles(truss.context(), {}, WebChecks::firstFailure);
    EXPECT_FALSE(truss.mesh.webAngles.anyAngleFails());
}

TEST(MeshOfFixture, TrussRIsTheModelWrittenByHand) {
    const MeshedTruss truss(Fixture::trussR);
    const TrussModel byHand = modelOfTrussR();
    ASSERT_EQ(truss.model.NodeCount, byHand.NodeCount);
    for (int node = 1; node <= byHand.NodeCount; ++node) {
        EXPECT_NEAR(truss.model.NodeX[node], byHand.NodeX[node], thousandth) << node;
        EXPECT_NEAR(truss.model.NodeY[node], byHand.NodeY[node], thousandth) << node;
    }
    EXPECT_EQ(truss.model.MemberNodes, byHand.MemberNodes);
    EXPECT_EQ(truss.model.MemberKind, byHand.MemberKind);
    EXPECT_EQ(truss.model.NodeDofTable, byHand.NodeDofTable);
    EXPECT_EQ(truss.model.NodeWebMembers, byHand.NodeWebMembers);
    EXPECT_EQ(truss.model.NodeChordMembers, byHand.NodeChordMembers);
    EXPECT_DOUBLE_EQ(truss.model.MemberModulus[1], 29e6);
    EXPECT_DOUBLE_EQ(truss.model.MemberModulus[25], 2e6);
    EXPECT_NEAR(truss.model.MemberInertia[25], 0.984375, 1e-4);
}

TEST_F(Mesh, ParallelOnTheTopChord) {
    expectNodes({{2, 9.425, -14.5}, {24, 278.075, -14.5}});  // 9 beyond its pins, as a minimum allows
    ASSERT_TRUE(meshes({}));
    // Ten panels fill the 278.5 between the bearing pins at 4.5 and 283, 27.85 each. The bottom
    // pins stand half a panel further in: 4.5 + 13.925 = 18.425.
    expectNodes({{1, 0, 0}, {3, 4.5, 0}, {23, 283, 0}, {25, 287.5, 0}});
    expectNodes({{2, 3.5, -14.5}, {4, 18.425, -14.5}, {22, 269.075, -14.5}, {24, 284, -14.5}});
    EXPECT_EQ(model.SupportNodes, (ByEnd<SupportPins>{{{{3, {}}, {23, {}}}}}));
    // 25 nodes have 75 freedoms, of which three are held: x and y at node 3 and y at node 23.
    // Nodes 1 and 2 use up the numbers 1 to 6, so the rotation of node 3 gets 7.
    EXPECT_EQ(model.DofCount, 72);
    EXPECT_EQ(model.NodeDofTable[3], (NodeFreedoms{0, 0, 7}));
    EXPECT_EQ(model.NodeDofTable[23], (NodeFreedoms{65, 0, 66}));
}

TEST_F(Mesh, CountsOfEachBearing) {
    struct Case {
        const char* name;
        TrussShape shape;
        int nodes, webs, top, bottom;
        // Bearings on different chords leave half a panel over: (286 - 4.5) / 9.5 = 29.6316. On
        // the same chord the count is whole, as in (286 - 1.5) / 10 = 28.45 for two bottom
        // bearings.
        double mainPanel;
    };
    // clang-format off
    const Case cases[] = {
        {"top, top", {}, 25, 20, 12, 11, 27.85},
        {"top, bottom", {.right = onBottomChord}, 24, 19, 11, 11, 29.6316},
        {"bottom, top", {.left = onBottomChord}, 24, 19, 11, 11, 29.6316},
        {"bottom, bottom", {.left = onBottomChord, .right = onBottomChord}, 25, 20, 11, 12, 28.45},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(meshes(c.shape));
        EXPECT_EQ(std::tuple(model.NodeCount, model.WebMemberCount, model.TopChordMemberCount,
                             model.BottomChordMemberCount),
                  std::tuple(c.nodes, c.webs, c.top, c.bottom));
        EXPECT_NEAR(model.MainPanelLength, c.mainPanel, thousandth);
    }
    expectNodes({{2, 0, 0}, {4, 15.725, 0}, {22, 271.775, 0}, {24, 287.5, 0}});
    expectNodes({{1, 0, -14.5}, {3, 1.5, -14.5}, {23, 286, -14.5}, {25, 287.5, -14.5}});
}

TEST_F(Mesh, Tapered) {
    ASSERT_TRUE(meshes({.profile = tapered, .right = {.depth = 24}}));
    EXPECT_NEAR(model.MainPanelLength, 27.8614, thousandth);
    expectNodes(
        {{1, 0, 0}, {3, 4.4995, 0.1281}, {5, 32.3496, 0.921}, {23, 283.0005, 8.057}, {25, 287.5, 8.1851}});
    expectNodes({{2, 3.5, -14.4072}, {4, 18.4245, -14.4072}, {22, 269.0754, -14.4072}, {24, 284, -14.4072}});
}

TEST_F(Mesh, SlopedParallelChordsKeepTheirDepthSquareToThem) {
    ASSERT_TRUE(meshes({.slope = 3}));
    EXPECT_NEAR(DepthAtNode(model, 13), 14.5, thousandth);
    EXPECT_EQ(input.LeftEnd.TrussDepth, 16);
}

TEST_F(Mesh, TemplateWithAFreePanel) {
    mesh.request.CurrentTemplate = 1;
    const Table<TemplatePanel> free = FindZeroOffsetPanels(mesh.currentTemplate(), 30);
    ASSERT_EQ(free, (Table<TemplatePanel>{{Segment::topLeft, 1}}));
    mesh.currentTemplate().length(free[1]) = 22;
    ASSERT_TRUE(remesh());
    // The panel of 22 is mirrored at the right end, from 261 to 283. The other eight share what is
    // left: (278.5 - 2 * 22) / 8 = 29.3125.
    EXPECT_NEAR(model.MainPanelLength, 29.3125, thousandth);
    expectNodes({{3, 4.5, 0},
                 {5, 26.5, 0},
                 {7, 55.8125, 0},
                 {21, 261, 0},
                 {23, 283, 0},
                 {4, 15.5, -14.5},
                 {6, 41.1562, -14.5}});
}

TEST_F(Mesh, ClosesInEveryShape) {
    // clang-format off
    const TrussShape profiles[] = {
        {},
        {.slope = 1},
        {.profile = tapered, .right = {.depth = 24}},
        {.profile = tapered, .left = {.depth = 24}},
        {.profile = pitched, .ridgeDepth = 28},
        {.profile = radiusPitched, .ridgeDepth = 16.5},
        {.profile = scissors, .slope = 1, .ridgeDepth = 24},
    };
    // clang-format on
    // clang-format off
    const std::pair<EndShape, EndShape> ends[] = {
        {{}, {}}, {{}, onBottomChord}, {onBottomChord, {}}, {onBottomChord, onBottomChord},
        {{}, withVerticalWeb}, {withVerticalWeb, {}}, {withVerticalWeb, withVerticalWeb},
        {withVerticalWeb, onBottomChord}, {onBottomChord, withVerticalWeb},
        {topCantilever, {}}, {onBottomChord, topCantilever}, {bottomCantilever, withVerticalWeb},
        {withVerticalWeb, bottomCantilever}, {onTwoPins, onTwoPins},
    };
    // clang-format on
    for (const TrussShape& profile : profiles) {
        for (const auto& pair : ends) {
            SCOPED_TRACE(testing::Message()
                         << "profile " << &profile - profiles << ", ends " << &pair - ends);
            TrussShape shape = profile;
            std::tie(shape.left, shape.right) = pair;
            // The assignment above replaces the whole end shapes, depths included. Without these
            // two lines a tapered profile would lose the depth of 24 that makes it tapered.
            shape.left.depth = profile.left.depth;
            shape.right.depth = profile.right.depth;
            beginRun(shape);
            if (meshFewestPanels()) {
                expectClosed();
            } else {
                ADD_FAILURE() << "no mesh";
            }
        }
    }
}

TEST_F(Mesh, SteepTaperClosesBetweenAVerticalWebAndACantilever) {
    beginRun({.profile = tapered,
              .left = withVerticalWeb,
              .right = {.bearing = Chord::bottom, .depth = 36, .cantilever = 36}});
    ASSERT_TRUE(meshFewestPanels());
    expectClosed();
}

TEST_F(Mesh, ClipsThatMoveTheirPinsOrWebs) {
    beginRun({.left = {.clip = 113}, .right = {.clip = 113}});
    ASSERT_TRUE(meshFewestPanels());
    expectClosed();
    EXPECT_NEAR(MemberAngle(model, 3, 4), 40, 0.01);
    EXPECT_NEAR(model.NodeX[3], PinOffsetBySeries(input), thousandth);
    EXPECT_EQ(chords.ChordCutoff[Segment::topLeft], 0);

    // The pin of a pedestal lies on the line of its web.
    constexpr EndShape onPedestal{.depth = 24, .clip = 204};
    beginRun({.left = onPedestal, .right = onPedestal, .series = 2});
    ASSERT_TRUE(meshFewestPanels());
    expectClosed();
    const BearingClipRecord& clip = input.BearingClipRecords[End::left];
    // The turn is the difference between the clip's angle and the web's. Were both equal, the sine
    // would be 0 and the offset just -CenterlineClipEars. The pin depends on the web and the web
    // on the pin, so agreement within 0.0001 shows that the two have settled.
    const double turn = (clip.RotationAngle - MemberAngle(model, 3, 4)) * radiansPerDegree;
    EXPECT_NEAR(mesh.bearings.BearingOffset[End::left],
                clip.RotationDistance * std::sin(turn) - clip.CenterlineClipEars, 0.0001);
}

TEST_F(Mesh, DependsOnNoMeshBefore) {
    const auto meshTemplate = [&] {
        mesh.request.CurrentTemplate = 1;
        mesh.request.MainPanelIncrement = 1;
        mesh.currentTemplate().length({Segment::topLeft, 1}) = 22;
        EXPECT_TRUE(remesh());
        // The count of runs depends on what was meshed before and would make equal layouts differ
        // in the comparison of whole models.
        model.MeshRunCount = 0;
        return model;
    };
    beginRun({});
    const TrussModel first = meshTemplate();

    const TrussShape onOtherChord{.left = onBottomChord, .right = withVerticalWeb};
    const TrussShape withRidge{.profile = pitched, .ridgeDepth = 28};
    for (const TrussShape& before : {TrussShape{}, onOtherChord, withRidge}) {
        ASSERT_TRUE(meshes(before));
        const TrussModel leftOver = model;
        // beginRun sets up the plain truss again, and then the old model is put back over it.
        // Whatever the other shape has left there, such as a ridge or other supports, must not
        // show in the template's mesh.
        beginRun({});
        model = leftOver;
        EXPECT_TRUE(meshTemplate() == first);
    }
}

TEST_F(Mesh, RejectsWhatCannotBeBuilt) {
    struct Case {
        const char* name;
        MeshObstacle obstacle;
        TrussShape shape;
        // Applied after beginRun, so that the shape is set up first. A lambda without captures
        // converts to this pointer and gets the fixture as its argument. Some changes miss a limit
        // narrowly: 27.86 for the bearing panel is just above the main panel of 27.85, and 36
        // panels with two end pieces make 38 top chord members.
        void (*change)(MeshedTruss&);
    };
    using enum MeshObstacle;
    // clang-format off
    const Case cases[] = {
        {"main panel too long", mainPanelLength, {},
         [](MeshedTruss& t) { t.mesh.request.TemplateReduction = 1; }},
        {"main panel too short", mainPanelLength, {},
         [](MeshedTruss& t) { t.mesh.request.MainPanelIncrement = 30; }},
        {"main panel too long under a ridge", mainPanelLength, {.profile = pitched, .ridgeDepth = 28},
         [](MeshedTruss& t) { t.mesh.request.TemplateReduction = 1; }},
        {"no panel left", mainPanelLength, {},
         [](MeshedTruss& t) { t.mesh.request.TemplateReduction = 10; }},
        {"38 top chord members", panelCount, {.span = 700},
         [](MeshedTruss& t) { t.mesh.request.BasePanelCount = 36; }},
        {"bearing panel too short for the clip", bearingPanel, {},
         [](MeshedTruss& t) { t.records.input.BearingClipRecords[End::right].MinBrgPanelLength = 27.86; }},
        {"chord ends at its pin", starterWeb, {.left = onBottomChord}, [](MeshedTruss& t) {
             t.records.input.BearingClipRecords[End::left].PTEFIX = -1;
             t.records.chords.ChordCutoff[Segment::bottomLeft] = 1.9;
         }},
        {"more pins than nodes", endPanelLength, {.left = {.cantilever = 36}},
         [](MeshedTruss& t) { t.records.input.Matching = MatchingMode::leftEnd; }},
        {"web without length", starterWeb, {.left = withVerticalWeb},
         [](MeshedTruss& t) { t.properties.Series.PinDepth = 8; }},
        {"ridge at the bearing", ridge, {.profile = pitched, .ridgeDepth = 28},
         [](MeshedTruss& t) { t.records.input.RidgeDistance = 3; }},
        {"ridge beyond the truss", ridge, {.profile = scissors, .slope = 1, .ridgeDepth = 28},
         [](MeshedTruss& t) { t.records.input.RidgeDistance = 900; }},
    };
    // clang-format on
    services.flags.ProductionMode = false;  // an index out of range would not be trapped
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Set back by hand, since one case switches it to leftEnd and the next ones must not
        // depend on that.
        input.Matching = MatchingMode::independent;
        beginRun(c.shape);
        c.change(*this);
        EXPECT_EQ(MeshTruss(context()), c.obstacle);
        EXPECT_EQ(model.NodeCount, 0);
        EXPECT_FALSE(control.DesignStopFlag);
    }
}

TEST_F(Mesh, RemembersTheFurthestObstacleButNoneOfALayoutThatIsBuilt) {
    // The first failure comes from a check on placed pins, the second from the earlier check of
    // the main panel. So obstacle steps back to mainPanelLength while furthestObstacle keeps
    // bearingPanel. A layout that succeeds clears only obstacle. The clip's own limit is kept here
    // to be put back before that last run.
    const double shortestByClip = input.BearingClipRecords[End::right].MinBrgPanelLength;
    input.BearingClipRecords[End::right].MinBrgPanelLength = 27.86;
    ASSERT_FALSE(remesh());
    mesh.request.TemplateReduction = 1;
    ASSERT_FALSE(remesh());
    EXPECT_EQ(mesh.obstacle, MeshObstacle::mainPanelLength);
    EXPECT_EQ(mesh.furthestObstacle, MeshObstacle::bearingPanel);

    input.BearingClipRecords[End::right].MinBrgPanelLength = shortestByClip;
    mesh.request.TemplateReduction = 0;
    ASSERT_TRUE(remesh());
    EXPECT_EQ(mesh.obstacle, std::nullopt);
    EXPECT_EQ(mesh.furthestObstacle, MeshObstacle::bearingPanel);
}

TEST_F(Mesh, OnlyATemplateIsJudgedByItsWebs) {
    // The webs are about 20.1 long from pin to pin (13.925 across, 14.5 deep), so they all miss
    // 25. Without a template that is let pass.
    properties.Series.MinimumWebLength = 25;
    EXPECT_TRUE(remesh());

    mesh.request.CurrentTemplate = 1;
    mesh.currentTemplate().length({Segment::topLeft, 1}) = 22;
    for (int attempt = 0; attempt < 2; ++attempt) EXPECT_FALSE(remesh());
    ASSERT_EQ(display.lstOverLoaded.ListCount(), 1);
    EXPECT_EQ(display.lstOverLoaded.List(0), "One or more web(s) are too short. A mesh may not be possible.");

    control.FixedLayoutDesigned = true;
    EXPECT_TRUE(remesh());
}

TEST_F(Mesh, ShowsSignsOfLifeWhileLayoutsFail) {
    int refreshes = 0;
    display.listDesignResults = [&] { ++refreshes; };
    display.txtNbrTemplates.BackColor = 0xFFFFFF;
    // The webs of this template stand at about 53 and 45 degrees to the chord, so 60 makes each
    // attempt fail. The loop below relies on failed attempts raising MeshRunCount too.
    properties.WebAngles.MinimumWebChordAngle = 60;
    mesh.request.CurrentTemplate = 1;
    mesh.currentTemplate().length({Segment::topLeft, 1}) = 22;
    while (model.MeshRunCount < 105) ASSERT_FALSE(remesh());
    EXPECT_EQ(refreshes, 1);
    EXPECT_EQ(display.txtNbrTemplates.BackColor, 0x00FF00);  // changed five times
}

TEST_F(Mesh, MissingWebIsReportedAndLeavesTheInputAsItWas) {
    beginRun({.left = {.clip = 113}, .slope = 0.25});
    // Copied after beginRun, so it holds the shape with its clip. The exception leaves in the
    // middle of a mesh, and neither input, cutoff nor node count may keep traces of it.
    const TrussInput entered = input;
    for (WebMaterialRow& row : properties.WebMaterialTable) row.WebMaterialID = 18;
    EXPECT_THROW(remesh(), platform::Error);
    EXPECT_NE(takeMessages().find(services.texts.caption(TextId{50506})), std::string::npos);
    EXPECT_EQ(model.NodeCount, 0);
    EXPECT_TRUE(input == entered);
    EXPECT_EQ(chords.ChordCutoff[Segment::topLeft], 0);
}

TEST_F(Mesh, CantileverOnTwoPins) {
    beginRun({.left = {.cantilever = 48}});
    ASSERT_TRUE(remesh());
    EXPECT_EQ(std::tuple(model.NodeCount, model.WebMemberCount, model.TopChordMemberCount,
                         model.BottomChordMemberCount),
              std::tuple(31, 24, 15, 13));
    // The centre pin, node 8, belongs midway between nodes 6 and 10, at (38.825 + 66.675) / 2 =
    // 52.75, right under bearing pin 9.
    expectNodes({{5, 18.9, 0}, {7, 46.75, 0}, {9, 52.75, 0}, {6, 38.825, -14.5}, {10, 66.675, -14.5}});
    EXPECT_EQ(model.CentrePinTable, (BySegment<std::optional<int>>{std::nullopt, 8}));
    EXPECT_EQ(model.SupportNodes, (ByEnd<SupportPins>{{{{7, 9}, {29, {}}}}}));
    // A centred pin has no freedoms of its own. Of the two bearing pins only the inner one, node
    // 9, is held in x, while node 7 may slide.
    EXPECT_EQ(model.NodeDofTable[8], (NodeFreedoms{-1, -1, -1}));
    EXPECT_GT(model.NodeDofTable[7][Freedom::x], 0);
    EXPECT_EQ(model.NodeDofTable[9][Freedom::x], restrainedFreedom);

    const int betweenPins = *model.NodeChordMembers[7].starting;
    // The chord piece from pin 7 to pin 9 has a hundred millionth of the inertia of the panel
    // after it, so it passes practically no moment between the two pins.
    EXPECT_NEAR(model.MemberInertia[betweenPins] * 1e8, model.MemberInertia[betweenPins + 1], 1e-9);
}

}  // namespace
}  // namespace trelvapi
