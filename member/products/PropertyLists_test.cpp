/*
 * Checks which series, items, widths, depths, plies and pick lists clsProperties gives for
 * hand-made translation tables, and the helpers that take such lists apart. The fixture fills one
 * set of tables and hands it over before a test body runs. A query goes from a line to the codes
 * it names and from there to their entries, so an expected text can be traced by hand.
 */
#include "ProductsTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;

class PropertyLists : public ProductsTest {
protected:
    PropertyLists() {
        lists.SeriesLine = "S1";
        // SeriesLine picks the row S1, so the entry of S0 must not show up among the series. The
        // apostrophe in O'Neil is there for the quoting: a query needs it doubled.
        lists.SeriesCodeTable = {{"S0", "ZQ.."}, {"S1", "Vek-I|Vek-IR|O'Neil"}};
        lists.ProductCodeTable = {{"P0", "165|210"}, {"P1", "Kestrum"}};
        // SS.. names no code and no plies, for the empty list and the 1 of MaximumMultiple. GLB..
        // names P7, which ProductCodeTable lacks, for the error.
        lists.ProductTable = {
            {"Vek-I", "P0", "2"}, {"ZQ..", "P1", "4"}, {"SS..", "", ""}, {"GLB..", "P7", "3"}};
        lists.WidthCodeTable = {{"W0", "1.75|3.5"}, {"W1", "|5.25|7"}};
        lists.DepthCodeTable = {{"D0", "9.5|11.875"}, {"D1", "14"}};
        // A plus sign joins codes. In +W0++W9+W1 the empty parts and the unknown W9 add nothing,
        // which leaves 1.75, 3.5, 5.25 and 7 without a gap, although W1 starts with a separator of
        // its own.
        lists.WidthTable = {{"Vek-I", "165", "", "D0", "", ""},
                            {"Vek-I", "210", "", "D0+D1", "", ""},
                            {"ZQ..", "Kestrum", "+W0++W9+W1", "D1", "", ""}};
        lists.MaxListDepth = 14;
        lists.MaxListWidth = 5.25f;
        lists.DeflectionList = "180|240";
        lists.AllowableStressList = "Duration|Floor";
        lists.LimitStatesList = "Duration|Snow";
        use({}, lists);
    }

    TranslationTables lists;
};

TEST_F(PropertyLists, StandReadyInAQuery) {
    struct Case {
        int option;
        const char *category, *item, *expected;
    };
    const Case cases[] = {
        // clang-format off
        {userSeries,       "",        "",        "'Vek-I','Vek-IR','O''Neil'"},
        {categoryProducts, "Vek-I",   "",        "'165','210'"               },
        {categoryProducts, "unknown", "",        "'165','210'"               }, // as the first one
        {categoryProducts, "SS..",    "",        ""                          },
        {itemWidths,       "ZQ..",    "Kestrum", "1.75,3.5,5.25,7"           },
        {itemWidths,       "Vek-I",   "210",     ""                          },
        {itemDepths,       "Vek-I",   "",        "9.5,11.875,9.5,11.875,14"  },
        {itemDepths,       "Vek-I",   "210",     "9.5,11.875,14"             },
        {itemDepths,       "ZQ..",    "",        "14"                        },
        {itemDepths,       "unknown", "",        "9.5,11.875"                },
        {largestDepth,     "",        "",        "14"                        },
        {largestWidth,     "",        "",        "5.25"                      },
        {13,               "",        "",        ""                          },
        // clang-format on
    };
    for (const Case& c : cases)
        EXPECT_EQ(properties.QueryList(c.option, c.category, c.item), c.expected) << c.option << c.category;
    EXPECT_EQ(errorOf([&] { properties.QueryList(categoryProducts, "GLB.."); }), platform::errIndex);
}

TEST_F(PropertyLists, MostPliesOfACategory) {
    // Vek-IR has no row and shares the 2 of Vek-I. An unknown category gets 4 here, not the 2 of
    // the first row, as a list would.
    const std::pair<const char*, int> cases[] = {{"ZQ..", 4}, {"Vek-IR", 2}, {"SS..", 1}, {"unknown", 4}};
    for (const auto& [category, plies] : cases)
        EXPECT_EQ(properties.MaximumMultiple(category), plies) << category;
}

TEST_F(PropertyLists, FollowTheDesignMethod) {
    properties.DefaultDesignsMethod(IBC2018);
    EXPECT_EQ(properties.DesignsMethod(), IBC2018);
    EXPECT_FLOAT_EQ(properties.LoadDurationDL(), 0.9f);
    EXPECT_EQ(properties.PickList(durationNames), "Duration|Floor");
    EXPECT_EQ(properties.PickList(deflectionLimits), "180|240");
    EXPECT_EQ(properties.PickList(4), "");

    properties.DesignsMethod(NBC2015);
    // The change to a method of Canada loads the installed tables over those of the fixture, so
    // they are put back before the lists are compared.
    use({}, lists);
    EXPECT_EQ(properties.DesignsMethod(), NBC2015);
    EXPECT_FLOAT_EQ(properties.LoadDurationDL(), 0.65f);
    EXPECT_EQ(properties.PickList(durationNames), "Duration|Snow");
}

TEST(CodeLists, LargestValueAndSeparators) {
    EXPECT_EQ(MaxListValue(3, "1.75|5.25"), 5.25f);
    EXPECT_EQ(MaxListValue(7, "1.75,,.5"), 7);
    EXPECT_EQ(errorOf([] { MaxListValue(0, "3 x"); }), platform::errTypeMismatch);
    EXPECT_EQ(NormalizeSeparators(" a b;c "), "a b|c");
    EXPECT_EQ(NormalizeSeparators(" 180 240 "), "180|240");
}

TEST(CodeLists, AvailabilityKeysCountFromOne) {
    AvailabilityLists lists;
    EXPECT_EQ(lists.AddAvailabilityKey("Vek-I"), 1);
    EXPECT_EQ(lists.AddAvailabilityKey("Vek-I|210"), 2);
    // Case and outer blanks do not make a new key, so this finds number 1 again. 0 is left to mean
    // no key.
    EXPECT_EQ(lists.AddAvailabilityKey(" VEK-I "), 1);
    EXPECT_EQ(lists.AddAvailabilityKey(" "), 0);
    EXPECT_EQ(lists.AvailabilityKeyIndex("vek-i|210"), 2);
    EXPECT_EQ(lists.AvailabilityKeyIndex("ZQ.."), 0);
}

}  // namespace
}  // namespace selvara
