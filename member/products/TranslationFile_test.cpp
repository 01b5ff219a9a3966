/*
 * Reads one sample file for several users and compares the tables they get. The sample has shared
 * lines at the top, a product that stands before any USER line, and two blocks that differ only in
 * their product code. Each user should see the shared lists and, of the rest, just the block that
 * fits.
 */
#include "TranslationFile.h"

#include <gtest/gtest.h>

namespace selvara {
namespace {

// Mixed case in s0 and w0+w1 and the ignored line are there on purpose: keys must be found in any
// case, and unknown lines must do no harm.
constexpr const char* file = R"(
0,,,2025-01-15
M,BEAM,,ZQ..;SS..
M,DEFL,,180 240
L,ASD,,Duration;Snow Roof
L,LSD,,Duration;Floor
ignored, whatever, it holds
s0,,,Vek-I;ZQ..
W0,,,1.75;3.5
W1,,,7
D0,,,9.5;11.875
D1,,,24
PRODUCT,Nobody's,P9,9
USER,ENGR,,,
SERIES,S0
PRODUCT,Vek-I,P0,2
WIDTH,210,,D0,,
PRODUCT,ZQ..,P1,4
WIDTH,Kestrum,w0+w1,D0,,
USER,ENGR,GLBONLY,,
SERIES,S1
PRODUCT,GLB..,P2,1
WIDTH,24F,W1,D1,,
)";

TEST(TranslationFile, GivesTheTablesOfTheUsersBlock) {
    const TranslationTables engineer = readTranslationFile(file, {"NWENGR", ""});
    // Days count from 30 December 1899, which makes 15 January 2025 day 45672.
    EXPECT_EQ(engineer.VersionDate.days, 45672);
    EXPECT_EQ(engineer.BeamList, "|ZQ..|SS..|");
    // A space separates the numbers here, yet stays part of Snow Roof in the list with a semicolon
    // below.
    EXPECT_EQ(engineer.DeflectionList, "180|240");
    EXPECT_EQ(engineer.AllowableStressList, "Duration|Snow Roof");
    EXPECT_EQ(engineer.LimitStatesList, "Duration|Floor");
    ASSERT_EQ(engineer.SeriesCodeTable.size(), 1u);
    EXPECT_EQ(engineer.SeriesCodeTable[0].Key, "S0");
    EXPECT_EQ(engineer.SeriesCodeTable[0].Value, "Vek-I|ZQ..");

    EXPECT_EQ(engineer.SeriesLine, "S0");
    // Nobody's product precedes the first USER line and is not counted.
    ASSERT_EQ(engineer.ProductTable.size(), 2u);
    EXPECT_EQ(engineer.ProductTable[1].MaximumMultiple, "4");
    ASSERT_EQ(engineer.WidthTable.size(), 2u);
    EXPECT_EQ(engineer.WidthTable[1].Category, "ZQ..");
    EXPECT_EQ(engineer.WidthTable[1].WidthCode, "W0+W1");
    // The widest entry comes from W1, the second part of the joined code.
    EXPECT_EQ(engineer.MaxListWidth, 7);
    EXPECT_EQ(engineer.MaxListDepth, 11.875f);

    // The same user code with another product code leads to the second block, whose D1 gives the
    // depth of 24.
    const TranslationTables glulamOnly = readTranslationFile(file, {"NWENGR", "GLBONLY"});
    EXPECT_EQ(glulamOnly.SeriesLine, "S1");
    EXPECT_EQ(glulamOnly.MaxListDepth, 24);

    // RESSALES does not contain ENGR, so neither block fits.
    EXPECT_TRUE(readTranslationFile(file, {"RESSALES", ""}).ProductTable.empty());
}

}  // namespace
}  // namespace selvara
