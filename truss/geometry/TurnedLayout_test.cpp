/*
 * Checks that a mirrored truss, meshed and turned back, gives the same mesh as the truss meshed
 * directly. Each case builds both trusses from the same fixture, saves the direct result, lets
 * takeTurnedLayout overwrite it and compares the two. Numbering and supports must agree exactly,
 * while computed lengths may differ by a thousandth.
 */
#include "TurnedLayout.h"

#include "MeshTest.h"

namespace trelvapi {
namespace {

using enum TrussProfile;

TrussShape mirrored(TrussShape shape) {
    // Slope and ridge shift have a direction along the truss, so exchanging the ends also reverses
    // their signs. Depths and profile stay as they are.
    std::swap(shape.left, shape.right);
    shape.slope = -shape.slope;
    shape.ridgeShift = -shape.ridgeShift;
    return shape;
}

// Main panels lie alike from either end, so that a mesh of the truss itself must be the same.
TEST(TurnedLayout, IsThatOfTheTrussItself) {
    // The cases vary what has to be exchanged: bearing chords, slope, cantilevers, double pins,
    // depths and ridges. Unequal ends matter most, since a forgotten exchange would not show
    // between equal ones.
    const std::pair<const char*, TrussShape> cases[] = {
        {"parallel", {}},
        {"an end on each chord", {.right = onBottomChord}},
        {"sloped", {.left = onBottomChord, .right = onBottomChord, .slope = 2}},
        {"vertical web", {.left = onBottomChord, .right = withVerticalWeb}},
        {"cantilever on the top chord", {.left = topCantilever, .right = onBottomChord}},
        {"cantilever on two pins", {.left = onTwoPins, .right = {.depth = 16}}},
        {"tapered", {.profile = tapered, .right = {.depth = 24}}},
        {"pitched", {.profile = pitched, .right = topCantilever, .ridgeDepth = 28}},
        {"rounded ridge", {.profile = radiusPitched, .ridgeDepth = 19}},
    };
    for (const auto& [name, shape] : cases) {
        SCOPED_TRACE(name);
        MeshedTruss turned(Fixture::trussA), truss(Fixture::trussA);
        turned.beginRun(mirrored(shape));
        truss.beginRun(shape);
        ASSERT_TRUE(turned.remesh() && truss.remesh());

        // Model and bearings are copied by value, because the call below writes over those of this
        // truss.
        const TrussModel own = truss.model;
        const BearingState bearings = truss.mesh.bearings;
        ASSERT_EQ(takeTurnedLayout(truss.context(), turned.mesh, turned.records.chords), std::nullopt);
        const TrussModel& model = truss.model;
        EXPECT_EQ(model.MemberNodes, own.MemberNodes);
        EXPECT_EQ(model.NodeDofTable, own.NodeDofTable);
        EXPECT_EQ(model.SupportNodes, own.SupportNodes);
        EXPECT_EQ(model.CentrePinTable, own.CentrePinTable);
        EXPECT_EQ(model.RidgeHinge, own.RidgeHinge);
        EXPECT_NEAR(model.MainPanelLength, own.MainPanelLength, thousandth);
        ASSERT_EQ(model.NodeCount, own.NodeCount);
        for (int node = 1; node <= own.NodeCount; ++node) {
            EXPECT_NEAR(model.NodeX[node], own.NodeX[node], thousandth) << node;
            // Heights are compared relative to node 1, so the two meshes may put their zero at
            // different levels.
            EXPECT_NEAR(model.NodeY[node] - model.NodeY[1], own.NodeY[node] - own.NodeY[1], thousandth)
                << node;
        }
        for (const End end : bothEnds) {
            EXPECT_NEAR(truss.mesh.bearings.BearingPinDepth[end], bearings.BearingPinDepth[end], thousandth);
            EXPECT_NEAR(truss.mesh.bearings.BearingOffset[end], bearings.BearingOffset[end], thousandth);
            // Compared exactly, since a capacity is only handed from one end to the other and not
            // computed again.
            EXPECT_EQ(truss.mesh.bearings.ClipCapacity[end], bearings.ClipCapacity[end]);
        }
    }
}

}  // namespace
}  // namespace trelvapi
