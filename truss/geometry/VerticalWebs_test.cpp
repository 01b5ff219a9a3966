#include "VerticalWebs.h"

#include "MeshTest.h"
#include "WebAngles.h"

namespace trelvapi {
namespace {

struct VerticalWebs : MeshTest {
    // Meshes ten top panels of 28.45 where the depth allows them, so that the first diagonals run 14.225.
    void meshWithDepths(double left, double right) {
        TrussShape shape{.profile = left == right ? TrussProfile::parallel : TrussProfile::tapered,
                         .left = withVerticalWeb,
                         .right = withVerticalWeb};
        shape.left.depth = left;
        shape.right.depth = right;
        beginRun(shape);
        mesh.request.BasePanelCount = 10;
        ASSERT_TRUE(remesh());
    }

    double firstDiagonalRun() const { return model.NodeX[5] - model.NodeX[3]; }
};

TEST_F(VerticalWebs, PinsMoveOnlyWhereTheDiagonalLacksRoom) {
    meshWithDepths(16, 16);  // 44.5 degrees
    EXPECT_NEAR(firstDiagonalRun(), 14.225, thousandth);

    meshWithDepths(22, 22);  // 34.8 degrees; two equal panels make it 46.1
    expectClosed();
    EXPECT_NEAR(firstDiagonalRun(), 0.75 * 28.45, thousandth);
    EXPECT_NEAR(model.NodeX[25] - model.NodeX[23], 0.75 * 28.45, thousandth);

    meshWithDepths(20, 20);  // 37.6 degrees; equal panels would lay it too flat, so it is tilted
    expectClosed();
    EXPECT_NEAR(MemberAngle(model, 4, 5), 41, thousandth);  // 39 falls short in its last digits
}

TEST_F(VerticalWebs, FailureAtTheRightEndTakesBackTheLeft) {
    meshWithDepths(22, 40);
    expectClosed();
    EXPECT_NEAR(firstDiagonalRun(), 14.225, 0.1);

    mesh.request.CurrentTemplate = 1;
    mesh.currentTemplate().length({Segment::topLeft, 1}) = 28;
    EXPECT_FALSE(remesh());
}

TEST_F(VerticalWebs, NoPinMovesIntoAPanelThatIsTooShort) {
    meshWithDepths(12, 12);  // 41 degrees would leave 9.1 in
    expectClosed();
    EXPECT_NEAR(firstDiagonalRun(), model.MainPanelLength / 2, thousandth);
    EXPECT_EQ(InsertVerticalWebs(context()), MeshObstacle::verticalWeb);
}

TEST_F(VerticalWebs, ApexOfAScissorsTrussStaysOnePin) {
    TrussShape shape{
        .profile = TrussProfile::scissors, .left = withVerticalWeb, .slope = 0.5, .ridgeDepth = 17};
    shape.ridgeShift = -112;  // the apex is the foot of the first diagonal, which lies too flat
    beginRun(shape);
    ASSERT_TRUE(meshFewestPanels());
    ASSERT_EQ(model.RidgeNode, 6);
    expectClosed();
}

TEST_F(VerticalWebs, CamberLeansTheWebUpToThreeQuartersOfAnInch) {
    meshWithDepths(16, 16);
    for (double shift : {0.74, 0.76}) {
        mesh.request.CamberEndShift = {shift, shift};
        ASSERT_TRUE(remesh());
        EXPECT_NEAR(model.NodeX[4] - model.NodeX[3], shift, thousandth);
        EXPECT_NEAR(model.NodeX[25] - model.NodeX[24], shift, thousandth);
        EXPECT_EQ(InsertVerticalWebs(context()).has_value(), shift >= 0.75);
    }
}

// 39 + 42 + 14 degrees of slope are more than a right angle.
TEST_F(VerticalWebs, SlopeWithoutRoomStopsTheRunAfterAHundredMeshes) {
    beginRun({.right = withVerticalWeb, .slope = 2.9});
    ASSERT_TRUE(meshFewestPanels());
    while (mesh.VerticalWebFailureCount[End::right] < 100)
        ASSERT_TRUE(InsertVerticalWebs(context()).has_value());
    EXPECT_FALSE(control.DesignStopFlag);

    for (int more = 0; more < 2; ++more) InsertVerticalWebs(context());
    EXPECT_TRUE(control.DesignStopFlag);
    ASSERT_EQ(display.lstOverLoaded.ListCount(), 1);
    EXPECT_EQ(display.lstOverLoaded.List(0), services.texts.caption(TextId{34552}));
}

}  // namespace
}  // namespace trelvapi
