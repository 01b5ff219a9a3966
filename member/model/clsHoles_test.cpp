/*
 * Drives clsHoles directly: rows go in through Append, and the results are read back from the
 * rows, from the questions about places along the member, and from receivers that record what
 * LoadObject hands them. Each test fills a table of its own. Sizes are inches and locations feet,
 * so many expected values come from converting between the two.
 */
#include "clsHoles.h"

#include <gtest/gtest.h>

#include "RecordingReceivers.h"
#include "clsGeometry.h"
#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

HoleRow hole(HoleShapeCode shape, float height, float width, float location, std::int32_t id = 0) {
    HoleRow row;
    row.Shape = shape;
    row.Height = height;
    row.Width = width;
    row.Location = location;
    row.HoleID = id;
    return row;
}

TEST(Holes, TakeTheirShapeFromTheirSizes) {
    struct Case {
        HoleRow given;
        int shape;
        float width;
    };
    // Equal sides make 6 by 6 a square, and 6 by 8 turns a square into a rectangle. A round hole
    // stays round and its height wins: 3 by 8 ends as 3 by 3.
    const Case cases[] = {
        {hole(rectangularHole, 6, 6, 5), squareHole, 6},
        {hole(squareHole, 6, 8, 5), rectangularHole, 8},
        {hole(roundHole, 3, 8, 5), roundHole, 3},
        {hole(roundHole, 0, 0, 5), roundHole, 0},  // its size comes later
    };
    for (const Case& c : cases) {
        clsHoles holes;
        holes.Append(c.given);
        EXPECT_EQ(holes.row(1).Shape, c.shape);
        EXPECT_EQ(holes.row(1).Width, c.width);
    }
}

// The grid hands over all its rows in their order. A new one in the middle takes the place of an old one,
// which then comes again under its id.
TEST(Holes, SurviveARowThatIsInsertedInTheGrid) {
    clsHoles holes;
    holes.Append(hole(roundHole, 2, 2, 1, 5));
    holes.Append(hole(roundHole, 3, 3, 5, 6));
    int number = 0;
    // EditHole runs before the body of Append and picks the row to replace. The second row has no
    // id, so it overwrites hole 6 and gets -7; the id 6 then finds no row and is added again, and
    // number 4 is added with -8.
    for (const HoleRow& row : {hole(roundHole, 2, 2, 1, 5), hole(roundHole, 1, 1, 3),
                               hole(roundHole, 3, 3, 5, 6), hole(roundHole, 4, 4, 9)})
        holes.Append(row, holes.EditHole(row.HoleID, ++number));
    std::vector<float> diameters;
    std::vector<std::int32_t> ids;
    for (const HoleRow& row : holes.rows()) {
        diameters.push_back(row.Diameter());
        ids.push_back(row.HoleID);
    }
    EXPECT_EQ(diameters, (std::vector<float>{2, 1, 3, 4}));
    EXPECT_EQ(ids, (std::vector<std::int32_t>{5, -7, 6, -8}));
}

TEST(Holes, RefuseNegativeValuesAndKeepTheEarlierOnes) {
    clsHoles holes;
    holes.Append(hole(squareHole, 6, 6, 5));
    const HoleRow before = holes.row(1);
    EXPECT_EQ(platform::errorOf([&] { holes.Height(-1); }), 34640);
    EXPECT_EQ(platform::errorOf([&] { holes.Width(-1); }), 34640);
    EXPECT_EQ(platform::errorOf([&] { holes.Diameter(-1); }), 34640);
    EXPECT_EQ(platform::errorOf([&] { holes.Location(-1); }), 34640);
    EXPECT_EQ(holes.row(1), before);
    holes.Height(4);
    EXPECT_EQ(holes.Width(), 4);
}

TEST(Holes, MoveWithTheEndsOfTheMember) {
    clsHoles holes;
    holes.Append(hole(squareHole, 6, 6, 1.25f, 1));  // from 1 ft on
    holes.Append(hole(squareHole, 6, 6, 1.2f, 2));
    holes.Append(hole(squareHole, 6, 6, 8, 3));
    // Each hole reaches 0.25 ft to either side. The first begins at 1 ft and is cut by only
    // 0.00001 ft, so it stays; the second begins at 0.95 ft and goes.
    holes.AdjustLeftEnd(1.00001f);  // lengths add up to a bit more
    ASSERT_EQ(holes.Count(), 2);
    EXPECT_NEAR(holes.row(1).Location, 0.25, 0.0001);
    EXPECT_NEAR(holes.row(2).Location, 7, 0.0001);
    // The hole at 7 ft ends at 7.25 ft: 0.00002 ft beyond the end passes, 0.05 ft does not.
    holes.AdjustRightEnd(7.24998f);  // or to a bit less
    EXPECT_EQ(holes.Count(), 2);
    holes.AdjustRightEnd(7.2f);
    EXPECT_EQ(holes.Count(), 1);
}

TEST(Holes, AreFoundAlongTheMember) {
    clsHoles holes;
    EXPECT_GT(holes.MinimumHoleToX(5), 1e37f);
    EXPECT_FALSE(holes.IsHoleLocation(60));
    holes.Append(hole(squareHole, 6, 6, 5));
    holes.Append(hole(roundHole, 2, 2, 8));
    EXPECT_EQ(holes.MinimumHoleToX(3.5f), 1.25f);
    EXPECT_EQ(holes.MinimumHoleToX(5.2f), 0);
    struct Case {
        float inches;
        bool found;
        int side;
    };
    // The square hole has its edges at 57 and 63 in, and 63.001 still counts as the edge. The
    // round one counts at 96 in, but has no sides.
    for (const Case& c :
         {Case{57, true, 1}, {63.001f, true, 2}, {60, false, 0}, {96, true, 0}, {97, false, 0}}) {
        SCOPED_TRACE(c.inches);
        EXPECT_EQ(holes.IsHoleLocation(c.inches), c.found);
        EXPECT_EQ(holes.HoleSide(c.inches), c.side);
    }
}

TEST(Holes, AreHandedOverWhereTheDesignMeasuresThem) {
    const StringTable texts(platform::installedData() / "Vostrel/Selvara/texts.txt");
    clsGeometry geometry(texts);
    geometry.Span(1, 10);
    geometry.ClearSpan(true);  // half of 1.75 in of bearing at its left end
    clsHoles holes;
    holes.Append(hole(rectangularHole, 4, 6, 5));
    holes.Append(hole(roundHole, 2, 2, 8));
    RecordingAnalysis beam, openWeb(true);
    RecordingDiagram diagram;
    holes.LoadObject(beam, geometry, 0.5);
    holes.LoadObject(openWeb, geometry, 1);
    holes.LoadObject(diagram);
    // The beam gets inches with the bearing added and the slope divided out, (5 * 12 + 0.875) /
    // 0.5 = 121.75, and numbers from 1 on. The diagram gets the plain feet. The first value is the
    // diameter, 0 unless the hole is round.
    EXPECT_EQ(beam.holes, (std::vector<RecordedHole>{{0, 4, 6, 121.75f, 1}, {2, 2, 2, 193.75f, 2}}));
    EXPECT_TRUE(openWeb.holes.empty());
    EXPECT_EQ(diagram.holes, (std::vector<RecordedHole>{{0, 4, 6, 5, 0}, {2, 2, 2, 8, 0}}));
}

}  // namespace
}  // namespace selvara
