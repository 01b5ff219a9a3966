/*
 * Meshes pitched, scissors and rounded trusses with ridges of several depths and compares their
 * nodes, members and freedoms with worked values. Where a test changes the request, the options or
 * the properties, it calls beginRun() first and remesh() last, so that the changes are in place
 * when the mesh is laid. The rounded ridge has a further stage, in which its nodes are shifted
 * after meshing and then put back. The last test needs no mesh and calls the slope and curvature
 * checks directly.
 */
#include "MeshTest.h"
#include "RadiusRidge.h"

namespace trelvapi {
namespace {

using RidgeMesh = MeshTest;
using enum TrussProfile;

TEST_F(RidgeMesh, Pitched) {
    ASSERT_TRUE(meshes({.profile = pitched, .ridgeDepth = 40}));
    // Nodes 3, 5 and 13 lie on one line that climbs (40 - 16) / 140.5 = 0.1708: 4.7579 over
    // 27.8536, and 23.7895 over 139.2678. The right end mirrors the left about 143.75.
    expectNodes({{1, 0, -0.7656},
                 {3, 4.4822, 0},
                 {5, 32.3358, 4.7579},
                 {13, 143.75, 23.7895},
                 {23, 283.0178, 0},
                 {25, 287.5, -0.7656}});
    expectNodes({{2, 3.5, -14.6996}, {4, 18.409, -14.6996}, {22, 269.091, -14.6996}, {24, 284, -14.6996}});
    EXPECT_EQ(model.RidgeHinge, 13);
    // The hinge has 0 for its third freedom, so the count ends at 71, one below the 72 of the
    // probe's straight chords.
    EXPECT_EQ(model.NodeDofTable[13], (NodeFreedoms{35, 36, 0}));
    EXPECT_EQ(model.NodeDofTable[25], (NodeFreedoms{69, 70, 71}));
    EXPECT_EQ(model.DofCount, 71);
    EXPECT_EQ(RidgeNodeRange(model), (ByEnd<int>{26, 27}));
    EXPECT_EQ(RidgeBottomNode(model), 38);
}

TEST_F(RidgeMesh, NeedsAPinNearTheRidgeAndRoomForItsWebs) {
    struct Case {
        double ridgeDepth;
        int morePanels;
        bool accepted;
    };
    // One more panel is refused at both depths, while two more pass at 28 and not at 40, so the
    // count and the depth both matter.
    const Case cases[] = {{40, 1, false}, {40, 2, false}, {28, 1, false}, {28, 2, true}};
    for (const Case& c : cases) {
        beginRun({.profile = pitched, .ridgeDepth = c.ridgeDepth});
        mesh.request.MainPanelIncrement = c.morePanels;
        EXPECT_EQ(remesh(), c.accepted) << c.ridgeDepth << " deep, " << c.morePanels << " more";
    }
}

// The four panels to the left of the ridge share its run. Five more like them and a shorter one fill the
// right side.
TEST_F(RidgeMesh, OffTheMiddleTheRightBearingPanelTakesTheRest) {
    ASSERT_TRUE(meshes({.profile = pitched, .ridgeDepth = 28, .ridgeShift = -27}));
    expectClosed();
    ASSERT_EQ(model.RidgeNode, 11);
    const double panel = (117 - 3.5 - mesh.bearings.BearingOffset[End::left]) / 4;
    // Neighbours on a chord are two apart, so one loop covers the top panels from node 3 to 21 and
    // the bottom ones from 4 to 22, including the one that crosses the ridge from 10 to 12.
    for (int node = 5; node <= 22; ++node) {
        EXPECT_NEAR(model.NodeX[node] - model.NodeX[node - 2], panel, thousandth) << node;
    }
    // From the ridge at 11 to node 23 there are six panels. Five are like the four on the left,
    // which makes nine, and the sixth gets what these leave of the span.
    EXPECT_NEAR(model.NodeX[23] - model.NodeX[21], chords.DesignSpan - 9 * panel, thousandth);
}

TEST_F(RidgeMesh, ProbeLeavesTheChordsStraight) {
    beginRun({.profile = pitched, .ridgeDepth = 28});
    mesh.request.CurrentTemplate = 1;
    mesh.request.PinProbe = true;
    mesh.currentTemplate().length({Segment::topLeft, 1}) = 12;  // the main panels get too long
    ASSERT_TRUE(remesh(Ridge::leftStraight));
    EXPECT_TRUE(IsMeshValid(model, input));
    // Had the pitch been laid, node 13 would stand above node 3, as it does by 23.7895 at a depth
    // of 40.
    EXPECT_NEAR(model.NodeY[13], model.NodeY[3], thousandth);
    EXPECT_EQ(model.DofCount, 72);
}

TEST_F(RidgeMesh, LockedTopChordKeepsItsOwnOverhang) {
    giveShape({.profile = pitched, .left = withVerticalWeb, .right = withVerticalWeb, .ridgeDepth = 28},
              input);
    // Set in the input before beginRun(), which here gets no shape of its own.
    input.LeftEnd.TopChordAdjustment = 12;
    beginRun();
    // Node 2 must stand equally far outside node 1 with the layout free and with it locked.
    for (bool locked : {false, true}) {
        options.FixedLayoutRequested = locked;
        ASSERT_TRUE(remesh());
        EXPECT_NEAR(model.NodeX[1], 0, thousandth);
        EXPECT_NEAR(model.NodeX[2], -12.25, thousandth);
    }
}

TEST_F(RidgeMesh, Scissors) {
    ASSERT_TRUE(meshes({.profile = scissors, .slope = 1, .ridgeDepth = 30}));
    expectNodes({{12, 143.75, -3.0016}, {14, 143.75, -3.0016}, {13, 143.75, 25.4833}});
    const int apex = model.ScissorsApexMember.value();
    EXPECT_EQ(model.MemberNodes[apex], (MemberEnds{12, 14}));
    // Nodes 12 and 14 share one point, so their distance is 0. The member gets this tiny length
    // instead, which keeps a division by it finite.
    EXPECT_EQ(model.MemberLength[apex], 0.00001);
    EXPECT_EQ(model.MemberKind[apex], MemberType::bar);
    EXPECT_EQ(model.DofCount, 71);
}

TEST_F(RidgeMesh, ScissorsKeepTheirSlopesOnUnlikeClips) {
    ASSERT_TRUE(meshes({.profile = scissors, .right = {Chord::bottom, 20}, .slope = 2, .ridgeDepth = 30}));
    const auto tangent = [&](int from, int to) {
        return (model.NodeY[to] - model.NodeY[from]) / (model.NodeX[to] - model.NodeX[from]);
    };
    const int ridge = model.RidgeNode;
    // The top chord climbs with the bottom one and also by the gain in depth: 0.1667 + 14 / 140.5
    // = 0.2663 on the left, but 0.1667 + 10 / 140.5 = 0.2378 on the right, where the truss starts
    // 20 deep.
    EXPECT_NEAR(tangent(ridge - 2, ridge), 2.0 / 12 + (30 - 16) / 140.5, 1e-5);
    EXPECT_NEAR(tangent(ridge, ridge + 2), -2.0 / 12 - (30 - 20) / 140.5, 1e-5);
    // The two bottom nodes beside the ridge coincide, so each slope is taken from one of them
    // outward and not between them.
    EXPECT_NEAR(tangent(ridge - 3, ridge - 1), 2.0 / 12, 1e-5);
    EXPECT_NEAR(tangent(ridge + 1, ridge + 3), -2.0 / 12, 1e-5);
}

TEST_F(RidgeMesh, RoundedRidgeIsShiftedOnceAndPutBack) {
    ASSERT_TRUE(meshes({.profile = radiusPitched, .ridgeDepth = 17}));
    EXPECT_EQ(model.DofCount, 72);
    EXPECT_EQ(RidgeNodeRange(model), std::nullopt);
    const TrussModel kinked = model;
    const double rise = 27.85 / 140.5;  // of one panel

    for (int call = 0; call < 2; ++call) ShiftRadiusRidgeNodes(model, chords);
    EXPECT_NEAR(model.RidgeShift, rise, thousandth);
    // The drop is that of a parabola that leaves the straight chords two panels from the ridge:
    // the rise of one panel, 27.85 / 140.5 = 0.198, at the ridge, and a quarter of it one panel
    // away. The second call must not lower the nodes again.
    expectNodes({{11, kinked.NodeX[11], kinked.NodeY[11] - rise / 4},
                 {13, kinked.NodeX[13], kinked.NodeY[13] - rise},
                 {15, kinked.NodeX[15], kinked.NodeY[15] - rise / 4}});
    // The length of member 10 has to follow the moved node, while member 26 keeps the length it
    // was meshed with.
    EXPECT_NEAR(model.MemberLength[10], NodeDistance(model, 12, 13), 1e-9);
    EXPECT_EQ(model.MemberLength[26], kinked.MemberLength[26]);

    for (int call = 0; call < 2; ++call) RestoreRadiusRidgeNodes(model);
    // Compared exactly, not within a tolerance, so the old values must come back without rounding,
    // and a second call must change nothing.
    EXPECT_EQ(model.NodeY, kinked.NodeY);
    EXPECT_EQ(model.MemberLength, kinked.MemberLength);
    EXPECT_EQ(model.MemberSin, kinked.MemberSin);
}

TEST_F(RidgeMesh, RoundedRidgeSaysWhyItCannotBeBent) {
    // At 22.1 the radius would be too small as well, 111.4 / 0.0868 or about 1283, yet one message
    // is expected: the slopes are reported alone. At 17.4 the slope is 0.00996 and the curvature
    // is what fails.
    const std::pair<double, const char*> cases[] = {
        {22.1, "Unacceptable Radius Pitch Slopes."},     // 6.1 in 140.5 is 0.0434
        {17.4, "Unacceptable Radius Pitch Curvature."},  // 111.4 / (2 x 1.4 / 140.5) is 5590
    };
    for (const auto& [ridgeDepth, message] : cases) {
        beginRun({.profile = radiusPitched, .ridgeDepth = ridgeDepth});
        properties.Series.MinimumRadiusOfCurvature = 6000;
        // The older entry must be gone afterwards, since the count is 1 and the message comes
        // first.
        display.lstOverLoaded.AddItem("before");
        EXPECT_FALSE(remesh());
        ASSERT_EQ(display.lstOverLoaded.ListCount(), 1);
        EXPECT_EQ(display.lstOverLoaded.List(0), message);
    }

    beginRun({.profile = radiusPitched, .ridgeDepth = 17});
    // With the equal panels used above, a depth of 17 gives a radius of 111.4 / (2 / 140.5), about
    // 7826, which is over 6000. It is the changed panels that bring the refusal.
    mesh.request.CurrentTemplate = 34;  // four graded panels at the left end
    mesh.currentTemplate().length({Segment::topLeft, 1}) = 26;
    EXPECT_FALSE(remesh());
    EXPECT_EQ(display.lstOverLoaded.List(0), "Unacceptable Radius Pitch Center Panel Lengths.");
}

TEST(RadiusPitch, SlopesBySeries) {
    EXPECT_EQ(CheckRadiusPitchSlopes(6, {0.0322, 0, -0.0322, 0}), RadiusPitchSlopes::acceptable);
    // A single slope past the limit is enough, and a falling one counts by its size.
    EXPECT_EQ(CheckRadiusPitchSlopes(6, {0.0322, 0, -0.0323, 0}), RadiusPitchSlopes::tooSteep);
    EXPECT_EQ(CheckRadiusPitchSlopes(2, {}), RadiusPitchSlopes::notInSeries);
    EXPECT_FALSE(CheckRadiusPitchCurvature({0.1, 0, -0.1, 0}, 1, 50, 50));
}

}  // namespace
}  // namespace trelvapi
