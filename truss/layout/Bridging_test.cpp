/*
 * Checks the number of rows, their places and the tidying of the table on small trusses whose pins
 * lie at known distances. Most tests set a row count in the defaults, run DesignBridging through
 * designed, and compare the whole table. The expected node numbers follow from the spacing of the
 * pins, so a change to the fixture's panels changes them too.
 */
#include "Bridging.h"

#include <filesystem>

#include "LayoutTest.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {
namespace {

using Rows = Table<BridgingRow>;
constexpr BridgingOffset before = BridgingOffset::beforePin, after = BridgingOffset::afterPin;

// Bottom node n lies 12 * (n - 3) from the left bearing pin.
struct Bridging : LayoutTest {
    Bridging() { control.FixedLayoutDesigned = true; }

    Rows designed(int count) {
        // The update has no condition, so whatever row the query finds gives this count. The
        // alternating ceiling values leave rows for trusses with a ceiling and without.
        host.change(defaultsFile,
                    "UPDATE BridgingRowCount SET [Lower Bound Span] = 0, [Direct Ceiling] = rowid % 2, [Row "
                    "Count] = " +
                        std::to_string(count));
        EXPECT_TRUE(DesignBridging(context, records.parameters, bridging));
        EXPECT_EQ(bridging.NumberBridgingRows, bridging.BridgingRows.size());
        return bridging.BridgingRows;
    }

    BridgingState bridging;
};

TEST_F(Bridging, TheCountComesFromTheDefaults) {
    const auto count = [&](int series, double span, bool ceiling = false) {
        return ReadBridgingRowCount(services, series, span, Application::roof, ceiling);
    };
    EXPECT_EQ((std::vector{count(1, 240), count(1, 480), count(2, 480.1), count(11, 300), count(3, 300),
                           count(1, 300, true)}),
              (std::vector<std::optional<int>>{0, 1, 2, 1, 0, 0}));

    std::filesystem::remove(host.installedFile(defaultsFile));
    // Defaults that cannot be opened give no answer, which differs from the 0 of a truss they do
    // not list.
    EXPECT_EQ(count(1, 300), std::nullopt);
    EXPECT_EQ(takeMessages(),
              "The database Defaults_QW could not be opened. No bridging rows are designed.\n");
}

TEST_F(Bridging, RowsKeepNearTheFreeEndsOfTheBottomChord) {
    struct Case {
        const char* name;
        int panels, count;
        Application use;
        Rows rows;
    };
    // Twelve panels span 288, so one row aims at 144, midway between nodes 14 and 16. With five
    // panels both ends choose node 8 and step apart to 6 and 10. With four the left end chooses 8
    // and the right end 6; they change places, and the right one moves on to 10.
    const Case cases[] = {
        // clang-format off
        {"the right one of two middle pins", 12, 1, Application::commercialFloor, {{16}}                 },
        {"60 is the last pin within 78",     12, 2, Application::commercialFloor, {{8}, {22}}            },
        {"108 is the last within 120",       12, 2, Application::roof,            {{12}, {18}}           },
        {"the others between them",          12, 4, Application::commercialFloor, {{8}, {12}, {18}, {22}}},
        {"windows that meet",                5,  2, Application::commercialFloor, {{6}, {10}}            },
        {"windows that cross",               4,  2, Application::commercialFloor, {{6}, {10}}            },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The bottom chord has one full panel less, because its outer pins lie 12 inside the
        // bearings.
        layBottomPanels(std::vector(c.panels - 1, 24.0));
        records.parameters.MemberApplication = c.use;
        EXPECT_EQ(designed(c.count), c.rows);
    }
}

TEST_F(Bridging, RowsAreSpreadWhereTheBottomChordIsHeld) {
    input.RightEnd.IsTopChordBearing = false;
    // The target of 120 is midway between nodes 12 and 14, and the right one wins.
    EXPECT_EQ(designed(3), (Rows{{6}, {14}, {20}}));  // 36 is within 54; then 120 and 204

    input.RightEnd.IsTopChordBearing = true;
    records.parameters.CeilingMaterialIndex = 1;
    EXPECT_EQ(designed(3), (Rows{{10}, {16}, {22}}));
}

TEST_F(Bridging, DoubleChordsTakeTheRowsBesideTheirPins) {
    input.Series = 2;
    EXPECT_EQ(designed(4), (Rows{{8, before}, {12, after}, {18, before}, {22, after}}));
    EXPECT_FALSE(bridging.PinBearing);
    EXPECT_EQ(bridging.BridgingOptions, 2);
}

TEST_F(Bridging, ATargetWithoutAPinNearItAddsNoRow) {
    layPanels({24, 120, 24}, {24, 120});
    // The bottom panel of 120 leaves the middle of the span out of reach of its pins, and the row
    // is dropped instead of going far from its place.
    EXPECT_EQ(designed(1), Rows{});
}

TEST_F(Bridging, ALongCantileverHasARowInEveryLayout) {
    control.FixedLayoutDesigned = false;
    model.SupportNodes[End::left].pin = 9;
    input.LeftEnd.EndConfiguration = SupportGroup::cantilever;
    chords.CantileverChordExtension[Segment::topLeft] = 48;
    // 48 is not more than three depths, but 75 is, and the longer of the two chord extensions
    // counts. The bearing is now at 72, so the target is 42 and node 6, at 36, is nearest.
    EXPECT_EQ(designed(2), Rows{});
    chords.CantileverChordExtension[Segment::bottomLeft] = 75;
    EXPECT_EQ(designed(2), (Rows{{6}}));  // 30 beyond the bearing
}

TEST_F(Bridging, LockedRowsStayWhereTheTrussHasTheirNodes) {
    bridging.BridgingLocationsLocked = true;
    bridging.BridgingRows = {{26}, {28}, {6}};
    // Node 28 is beyond the limit; the others keep their unsorted order, and the count of 1 from
    // the defaults plays no part.
    EXPECT_EQ(designed(1), (Rows{{26}, {6}}));

    model.NodeCount = 0;
    EXPECT_FALSE(DesignBridging(context, records.parameters, bridging));
    EXPECT_EQ(bridging.NumberBridgingRows, std::nullopt);
}

TEST_F(Bridging, ATableIsTidied) {
    struct Case {
        const char* name;
        Rows given, tidied;
    };
    // Nodes 4, 6 and 8 are the first three bottom pins. A row on node 6 therefore cannot move
    // left, while one on node 12 can go to 10.
    const Case cases[] = {
        {"doubles", {{20}, {8}, {20}, {8}, {8}}, {{8}, {20}}},
        {"two in one panel", {{12, before}, {10, after}, {14, after}}, {{10, after}, {14, after}}},
        {"neighbours part", {{12}, {14}}, {{10}, {14}}},
        {"but not on to the first pin", {{6}, {8}}, {{6}, {8}}},
        {"nor on to each other", {{4}, {6}, {8}}, {{4}, {6}, {8}}},
    };
    for (Case c : cases) {
        SplitBridgingTable(model, input, c.given, NeighbourRows::part);
        EXPECT_EQ(c.given, c.tidied) << c.name;
    }
}

}  // namespace
}  // namespace trelvapi
