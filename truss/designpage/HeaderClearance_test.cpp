/*
 * Checks the room that HeaderClearance finds around a header against figures worked out apart from
 * it. A level truss gives fixed numbers for every answer, and a pitched one shows that the depth
 * of the top chord follows its slope on either side of the ridge.
 */
#include "HeaderClearance.h"

#include <gtest/gtest.h>

#include <cmath>

#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

TEST(HeaderClearance, OfALevelTrussAgreesWithAHandCalculation) {
    DesignedTruss truss(Fixture::sample);
    ASSERT_EQ(truss.design(), std::nullopt);

    // The truss is 16 deep, with chords of 1.75, and tubes of 1 in. at 39.90 degrees.
    const HeaderClearance room(truss.records, truss.run,
                               {.node = 9, .topToTop = 4.5, .depth = 5.5, .plyThickness = 1.5});
    // Half of 1.75 is 0.875, rounded to 0.88. The header's bottom then leaves 16 - 4.5 - 5.5 -
    // 1.75 = 4.25 above the bottom chord.
    EXPECT_DOUBLE_EQ(room.topChordHalfDepth(), 0.88);
    EXPECT_DOUBLE_EQ(room.aboveBottomChord(), 4.25);
    EXPECT_NEAR(*room.besideWeb(End::left), 1.53, 0.005);
    EXPECT_DOUBLE_EQ(*room.besideWeb(End::right), 1.53);
    EXPECT_EQ(room.topToTopForWebs(), std::nullopt);

    // Raised by 2, the header loses 2 x tan 39.90 = 1.67 of its room beside the web: 1.53 becomes
    // -0.14, an overlap.
    const HeaderClearance high(truss.records, truss.run, {9, 2.5, 5.5, 1.5});
    EXPECT_DOUBLE_EQ(*high.besideWeb(End::right), -0.14);
    EXPECT_DOUBLE_EQ(*high.topToTopForWebs(), 2.97);
}

TEST(HeaderClearance, FollowsTheTopChordOnBothSidesOfARidge) {
    DesignedTruss truss(Fixture::installed);
    ASSERT_EQ(truss.design({.profile = TrussProfile::pitched, .ridgeDepth = 30, .ridgeShift = 36}),
              std::nullopt);
    ASSERT_TRUE(truss.run.isFinished);
    const TrussModel& model = truss.model;
    const double half = truss.run.properties.Series.ChordDepth / 2;

    for (const int step : {-2, 2}) {
        const int node = model.RidgeNode + step, ridge = model.RidgeNode;
        SCOPED_TRACE(node);
        const double rise =
            (model.NodeY[ridge] - model.NodeY[node]) / (model.NodeX[ridge] - model.NodeX[node]);
        // A sloping chord measures more along a plumb line than square to its length, by the
        // factor hypot(1, rise). The sign of the rise, which changes at the ridge, has no effect
        // on it.
        const double halfDepth = half * std::hypot(1, rise);
        const double headerBottom = model.NodeY[node] + halfDepth - 4.5 - 5.5;

        const HeaderClearance room(truss.records, truss.run, {node, 4.5, 5.5, 1.5});
        EXPECT_NEAR(room.topChordHalfDepth(), halfDepth, 0.005);
        EXPECT_NEAR(room.aboveBottomChord(), headerBottom - (model.NodeY[node + 1] + half), 0.011);
    }
}

}  // namespace
}  // namespace trelvapi
