/*
 * Exercises the loads table from outside: its ends are moved, its checks provoked, and its rows
 * handed to receivers that record what arrives. The cases for moved ends are tables of a load
 * before and after, run through one helper that takes the method to call as a pointer. Each case
 * starts with a fresh 10 ft member and an extra application load, which has to be gone afterwards.
 * The hand-over tests compare the same rows as a beam analysis, an open-web analysis and a diagram
 * receive them.
 */
#include <gtest/gtest.h>

#include "RecordingReceivers.h"
#include "clsGeometry.h"
#include "clsLoading.h"
#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

// Where a load is, and its live load there: start, value, end, value.
using Shape = std::vector<float>;

// Only type, places and live loads are set; the rest keeps the defaults of LoadRow, and a test
// that needs dead load or spacing sets it afterwards.
LoadRow load(const char* type, const Shape& shape) {
    LoadRow row;
    row.TypeCode = type;
    row.StartLocation = shape[0];
    row.StartingLL = shape[1];
    row.EndLocation = shape[2];
    row.EndingLL = shape[3];
    return row;
}

struct EndCase {
    const char* name;
    // For the left end this is how far it moves to the right, for the right end it is the new
    // overall length.
    float change;
    const char* type;
    Shape before, after;  // empty when the load is gone
    float besideTip = 0;
};

// Both adjusting methods have the same signature, so a member pointer lets one helper serve both
// tables.
void check(const EndCase& c, void (clsLoading::*adjust)(float, float)) {
    SCOPED_TRACE(c.name);
    clsLoading loading;
    loading.OverallLength(10);
    loading.Append(load(c.type, c.before));
    // The application row is there to be dropped: it would otherwise show up as the last row and
    // spoil the comparison.
    loading.AppLiveLoad(1, Floor, 10, 40);
    (loading.*adjust)(c.change, c.besideTip);
    EXPECT_FALSE(loading.ApplicationLoadExists());
    // It stays empty when no row is left, which is how a case expects its load to be gone.
    Shape after;
    for (const LoadRow& row : loading.rows())
        after = {row.StartLocation, row.StartingLL, row.EndLocation, row.EndingLL};
    EXPECT_EQ(after, c.after);
}

// Places count from the left end, so an unmoved load gets a new number: cutting 2 ft turns 3 to 5
// into 1 to 3.
TEST(MovedEnds, KeepLoadsInTheirPlaceAtTheLeft) {
    const EndCase cases[] = {
        // clang-format off
        {"the rest of a triangle",          2.5f, "T", {0, 0, 10, 100},        {0, 25, 7.5f, 100}},
        {"and of one that falls to 0",      2,    "T", {0, 110, 10, 0},        {0, 88, 8, 0}     },
        {"a uniform load is cut",           2,    "U", {1, 40, 10, 40},        {0, 40, 8, 40}    },
        {"it stays in its place",           2,    "U", {3, 40, 5, 40},         {1, 40, 3, 40}    },
        {"it is cut off",                   2,    "U", {0, 40, 2, 40},         {}                },
        {"both signs stay",                 2,    "T", {0, -50, 10, 50},       {0, -30, 8, 50}   },
        {"an overhang grew",                -2,   "U", {3, 40, 5, 40},         {5, 40, 7, 40}    },
        {"it goes on to the end",           -2,   "T", {0, 40, 5, 30},         {0, 44, 7, 30}    },
        {"not beyond its zero",             -4,   "T", {0, 20, 10, 120},       {2, 0, 14, 120}   },
        {"a point load is cut off",         2,    "P", {1, 500, 0, 0},         {}                },
        {"one over the support stays",      -2,   "P", {0, 500, 0, 0},         {2, 500, 0, 0}    },
        {"one on a tip moves with it",      -2,   "P", {0, 500, 0, 0},         {0, 500, 0, 0},   0.5f},
        {"also to a shorter overhang",      2,    "P", {0, 500, 0, 0},         {0, 500, 0, 0},   0.5f},
        {"a wall beside it, too",           -2,   "P", {0.25f, 500, 0, 0},     {0.25f, 500, 0, 0}, 0.5f},
        {"another one stays in its place",  2,    "P", {6, 500, 0, 0},         {4, 500, 0, 0},   0.5f},
        {"lengths add up to a bit more",    2,    "P", {1.999999f, 500, 0, 0}, {0, 500, 0, 0}    },
        // clang-format on
    };
    // In the case with 4 ft more, the load rises by 10 per foot from 20, so its zero lies 2 ft
    // beyond the old end. On the 14 ft member it therefore starts at 2 instead of 0. The load at
    // 1.999999 lies at 8.000001 when mirrored, is set to the new length of 8 and so survives at 0.
    for (const EndCase& c : cases) check(c, &clsLoading::AdjustLeftEnd);
}

// Here the numbers of unmoved loads stay as they are; only what reaches the end, or sits on the
// tip, changes.
TEST(MovedEnds, KeepLoadsInTheirPlaceAtTheRight) {
    const EndCase cases[] = {
        // clang-format off
        {"the first part of a triangle",    7,  "T", {0, 0, 10, 100},        {0, 0, 7, 70}      },
        {"both signs stay",                 9,  "T", {0, -50, 10, 50},       {0, -50, 9, 40}    },
        {"it is cut off",                   8,  "U", {9, 40, 10, 40},        {}                 },
        {"it goes on to the end",           12, "U", {4, 40, 10, 40},        {4, 40, 12, 40}    },
        {"it ended before",                 12, "U", {4, 40, 9, 40},         {4, 40, 9, 40}     },
        {"not beyond its zero",             20, "T", {0, 161, 10, 61},       {0, 161, 16.1f, 0} },
        {"nothing behind a zero",           12, "T", {4, 60, 10, 0},         {4, 60, 10, 0}     },
        {"nothing moved: no digit changes", 10, "T", {0, 0, 10, 33.33f},     {0, 0, 10, 33.33f} },
        {"not yet a whole load",            12, "T", {10, 5, 10, 7},         {10, 5, 10, 7}     },
        {"a point load at the end",         8,  "P", {8, 500, 0, 0},         {8, 500, 0, 0}     },
        {"and one behind it",               8,  "P", {9, 500, 0, 0},         {}                 },
        {"one over the support stays",      12, "P", {10, 500, 0, 0},        {10, 500, 0, 0}    },
        {"one on a tip moves with it",      12, "P", {10, 500, 0, 0},        {12, 500, 0, 0},   0.5f},
        {"also to a shorter overhang",      8,  "P", {10, 500, 0, 0},        {8, 500, 0, 0},    0.5f},
        {"a wall beside it, too",           12, "P", {9.75f, 500, 0, 0},     {11.75f, 500, 0, 0}, 0.5f},
        {"not one that waits for length",   12, "P", {11, 500, 0, 0},        {11, 500, 0, 0},    0.5f},
        {"lengths add up to a bit less",    8,  "P", {8.000001f, 500, 0, 0}, {8, 500, 0, 0}     },
        {"and a load goes on to the end",   12, "U", {4, 40, 9.999999f, 40}, {4, 40, 12, 40}    },
        // clang-format on
    };
    // The 33.33 case moves nothing, yet its row still passes through the calculation of a new end
    // and must come back with the very same digits. The load at 11 ft lies beyond the old end, so
    // it is not taken for one on the tip even with a besideTip of 0.5.
    for (const EndCase& c : cases) check(c, &clsLoading::AdjustRightEnd);
}

TEST(LoadChecks, RefuseWhatNoDesignTakes) {
    // Each call builds a table with one row and the same dead load at both ends, and yields the
    // error text, which is empty when the row passes.
    const auto refusal = [](const char* type, const Shape& shape, float deadLoad, bool replaces) {
        LoadRow row = load(type, shape);
        row.StartingDL = row.EndingDL = deadLoad;
        row.AddOrReplace = replaces;
        clsLoading loading;
        loading.Append(row);
        return platform::errorTextOf([&] { loading.CheckAllLoads(); });
    };
    // Opposite signs between live and dead load are allowed.
    EXPECT_EQ(refusal("U", {0, 10, 10, 10}, -5, false), "");
    // End place 0, an end value of the other sign and a replacing dead load of 0 would all be
    // refused in a distributed row; a point load is let through before these checks.
    EXPECT_EQ(refusal("P", {3, 500, 0, -500}, 0, true), "");
    // Equal places are refused as well, though the text speaks of less.
    EXPECT_EQ(refusal("U", {5, 10, 5, 10}, 0, false),
              "33875: The load ending location can not be less than the load starting location.");
    EXPECT_EQ(refusal("T", {0, 10, 10, -10}, 0, false),
              "33877: Positive and negative loading can not be mixed.");
    EXPECT_EQ(refusal("U", {0, 10, 10, 10}, 0, true),
              "33879: Uniform replacement dead loads cannot be zero.");
    EXPECT_EQ(refusal("T", {0, 10, 10, 20}, 0, true),
              "33879: Tapered replacement dead loads cannot be zero.");
}

TEST(LoadChecks, FindTheLoadAtAPlace) {
    clsLoading loading;
    loading.Append(load("T", {5, 10, 10, 20}));
    // The line rises by 2 per foot, so 2 ft behind its start it is 10 + 4 = 14.
    EXPECT_EQ(loading.LiveLoad(7), 14);
    // The place is just inside the tolerance before the start. The value is read off the prolonged
    // line, about 9.9998, hence the comparison with a margin.
    EXPECT_NEAR(loading.LiveLoad(4.9999f), 10, 0.001);
    EXPECT_EQ(loading.LiveLoad(4.9f), 0);
    EXPECT_EQ(loading.MaximumUniformLoad(), 20);
    loading.Append(load("P", {3, -500, 0, 0}));
    // The load is negative and counts by its magnitude.
    EXPECT_EQ(loading.MaximumPointLoad(), 500);
}

// A slope of 6 in 12: live load acts on the horizontal, dead load along the member.
TEST(LoadHandOver, ConvertsToTheUnitsOfItsReceiver) {
    const StringTable texts(platform::installedData() / "Vostrel/Selvara/texts.txt");
    clsGeometry geometry(texts);
    geometry.Slope(6);
    geometry.Span(1, 10);
    clsLoading loading;
    // This row is added first, so the analysis gets it first, while the diagram gets it last.
    loading.AppLiveLoad(1, Floor, 10, 40);
    LoadRow row = load("U", {0, 30, 10, 30});
    row.StartingDL = row.EndingDL = 15;
    row.UseOC = true;
    row.LoadDurationIndex = Snow;
    loading.Append(row);
    loading.Append(load("P", {5, 500, 0, 0}));

    RecordingAnalysis beam, openWeb(true);
    RecordingDiagram diagram;
    // The correction for this slope is 12 / sqrt(180), about 0.8944; the numbers expected below
    // follow from it.
    loading.LoadObject(beam, geometry, geometry.SlopeCorrection(), Floor);
    ASSERT_EQ(beam.loads.size(), 3u);
    EXPECT_EQ(beam.loads[0].ApplicationLoad, -1);
    const AnalysisLoad& onSlope = beam.loads[1];
    // 30 / 12 * 0.8944 * 0.8944 = 2 pounds per inch.
    EXPECT_FLOAT_EQ(onSlope.StartLL, 2);
    EXPECT_FLOAT_EQ(onSlope.EndDL, 1.118034f);
    // 120 inches on the horizontal are 120 / 0.8944 = 134.16 along the slope.
    EXPECT_FLOAT_EQ(onSlope.EndLocation, 134.1641f);
    EXPECT_EQ(onSlope.LoadDuration, 1.15f);
    EXPECT_TRUE(onSlope.UseOC);
    // A point load takes the slope only once and no unit of length: 500 * 0.8944.
    EXPECT_FLOAT_EQ(beam.loads[2].StartLL, 447.2136f);

    loading.LoadObject(openWeb, geometry, geometry.SlopeCorrection(), Floor);
    // The open-web analysis gets the values as entered in spite of the slope passed in; only the
    // places turn into inches.
    EXPECT_EQ(openWeb.loads[1].StartLL, 30);
    EXPECT_EQ(openWeb.loads[1].EndLocation, 120);

    // The spacing of 2 doubles the row with UseOC, 30 to 60, and leaves the point load at 500.
    loading.LoadObject(diagram, 2);
    ASSERT_EQ(diagram.loads.size(), 3u);
    EXPECT_EQ(diagram.loads[0].Index, 2);  // the designer's own come first
    EXPECT_EQ(diagram.loads[0].StartLL, 60);
    EXPECT_EQ(diagram.loads[1].StartLL, 500);
    EXPECT_EQ(diagram.loads[2].ApplicationLoad, -1);
}

TEST(HandedOver, SnowAndRoofLoadsActTogetherUnderLimitStates) {
    // Under limit states the application type decides for snow and roof alike: Roof keeps Roof,
    // and both Snow and Floor lead to Snow. Wind is left alone, and without limit states so is
    // everything.
    const struct {
        bool limitStates;
        std::int16_t application, entered, handed;
    } cases[] = {
        {true, Roof, Snow, Roof}, {true, Snow, Roof, Snow},   {true, Floor, Roof, Snow},
        {true, Roof, Wind, Wind}, {false, Floor, Roof, Roof},
    };
    const StringTable texts;
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.application << " " << c.entered);
        clsLoading loading;
        loading.LimitStatesDesign(c.limitStates);
        loading.Append({.StartingLL = 10, .EndingLL = 10, .LoadDurationIndex = c.entered});
        RecordingAnalysis analysis;
        loading.LoadObject(analysis, clsGeometry(texts), 1, c.application);
        EXPECT_EQ(analysis.loads[0].LoadDurationIndex, c.handed);
        // Only the copy handed over is changed; the row keeps the index that was entered.
        EXPECT_EQ(loading.row(1).LoadDurationIndex, c.entered);
    }
}

}  // namespace
}  // namespace selvara
