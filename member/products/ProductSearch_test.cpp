/*
 * Tests the search through the products by the places and sizes it returns. Most tests use walk(),
 * which strings together the first size of a selection and those that follow, so one line of text
 * shows both what is found and in which order. Others call the search by series, by width or by
 * linked item directly. Places are given as product index, width and depth. The numbers expected
 * depend on the order of the records: 210 begins at 1, 240 at 5 and Kestrum at 9.
 */
#include "ProductsTest.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

class ProductSearch : public CatalogueTest {
protected:
    // All sizes that a design may try, in their order.
    std::string walk(const char* category, const char* item, float fixedWidth = 0, float fixedDepth = 0) {
        ProductPlace place = properties.FindFirstCategory(category, item, fixedWidth, fixedDepth);
        std::string found;
        // The first place is written down before anything is asked about it, so a walk is never
        // empty, even when nothing in the selection is offered.
        do {
            // Joists have a width of 0 here, and only their depth is written.
            found += properties.Item(place.ProductIndex) + " " +
                     (place.Width > 0 ? platform::plain(place.Width) + "x" : "") +
                     platform::plain(place.Depth) + "; ";
        } while (properties.FindNextCategory(place, category, item, fixedWidth, fixedDepth));
        return found;
    }
};

TEST_F(ProductSearch, GoesOnByDepthThenWidthThenItem) {
    struct Case {
        const char *category, *item;
        float width, depth;
        const char* found;
    };
    // A width or depth of 0 is free, and an empty item lets the walk go on to the next one.
    // Kestrum shows the order: both depths at 1.75 come before the first at 3.5.
    const Case cases[] = {
        // clang-format off
        {"Vek-I", "210",     0,    0,     "210 9.5; 210 11.875; 210 14; 210 16; "                                       },
        {"Vek-I", "",        0,    14,    "210 14; 240 14; "                                                            },
        {"Vek-I", "210",     0,    14,    "210 14; "                                                                    }, // never another item than the chosen one
        {"Vek-I", "",        0,    16,    "210 16; 240 16; "                                                            }, // after the last size of the item before
        {"ZQ..",  "",        0,    0,     "Kestrum 1.75x9.25; Kestrum 1.75x11.25; Kestrum 3.5x9.25; Kestrum 3.5x11.25; "},
        {"ZQ..",  "Kestrum", 0,    9.25f, "Kestrum 1.75x9.25; Kestrum 3.5x9.25; "                                       },
        {"ZQ..",  "",        3.5f, 0,     "Kestrum 3.5x9.25; Kestrum 3.5x11.25; "                                       },
        {"ZQ..",  "Kestrum", 3.5f, 0,     "Kestrum 3.5x9.25; Kestrum 3.5x11.25; "                                       },
        // clang-format on
    };
    for (const Case& c : cases) EXPECT_EQ(walk(c.category, c.item, c.width, c.depth), c.found);
}

TEST_F(ProductSearch, PassesOverWhatIsSwitchedOff) {
    EXPECT_EQ(walk("Vek-I", "", 0, 9.5f), "210 9.5; 240 9.5; ");
    // Switches off the whole item by its name, while the calls further down switch off single
    // sizes by their ProductID.
    system.Update(true, "240", "", 0);
    EXPECT_EQ(walk("Vek-I", "", 0, 9.5f), "210 9.5; ");
    system.ClearTable();
    EXPECT_EQ(walk("Vek-I", "", 0, 9.5f), "210 9.5; 240 9.5; ");

    // The two rows are the depths 9.5 and 11.875: the last one is switched off first, and then the
    // first.
    platform::Rows rows = system.CustomTable("'Vek-I'", "'210'", "12", "");
    ASSERT_EQ(rows.count(), 2);
    const auto switchOff = [&] {
        system.Update(true, "", "", platform::as<std::int32_t>(rows["ProductID"]));
    };
    rows.last();
    switchOff();
    EXPECT_EQ(walk("Vek-I", "210"), "210 9.5; 210 14; 210 16; ");
    rows.first();
    switchOff();
    EXPECT_EQ(walk("Vek-I", "210"), "210 14; 210 16; ");
    // No other size of 210 is 9.5 deep, so FindFirstCategory() keeps the place it had.
    EXPECT_EQ(walk("Vek-I", "210", 0, 9.5f), "210 9.5; ");  // asked for by itself
}

TEST_F(ProductSearch, TheListOfOneCodeFamilyDoesNotServeTheOther) {
    EXPECT_EQ(walk("Vek-I", "", 0, 9.5f), "210 9.5; 240 9.5; ");
    properties.DesignsMethod(NBC2015);
    useCatalogue();  // all of it listed for the United States
    // Nothing is offered under this method. What remains is the first place, which is returned for
    // want of another, and no size follows it.
    EXPECT_EQ(walk("Vek-I", "", 0, 9.5f), "210 9.5; ");
}

TEST_F(ProductSearch, BySeriesNarrowsDownToProductAndGrade) {
    struct Case {
        const char *series, *product, *grade;
        float width, depth;
        ProductPlace found;
    };
    // For 240 the records have no grade to choose, so the size is fitted at once: depth 0 becomes
    // 9.5 at record 5, and 14 leads to record 7. The unknown series ends at record 9 with its
    // sizes unfitted, since that record has a product still to be chosen.
    const Case cases[] = {
        // clang-format off
        {"",        "",        "",     0,    0,  {1, 0, 0}        },
        {"Vek-I",   "",        "",     0,    0,  {1, 0, 0}        }, // the product is still to be chosen
        {"Vek-I",   "240",     "",     0,    0,  {5, 0, 9.5f}     },
        {"Vek-I",   "240",     "",     0,    14, {7, 0, 14}       },
        {"Kestrum", "Kestrum", "2.0E", 3.5f, 0,  {11, 3.5f, 9.25f}},
        {"unknown", "",        "",     0,    0,  {9, 0, 0}        }, // the last series
        // clang-format on
    };
    for (const Case& c : cases)
        EXPECT_EQ(properties.FindFirstSeries(c.series, c.product, c.grade, c.width, c.depth), c.found)
            << c.series << c.product;
    EXPECT_EQ(properties.FindNextSeries({9, 1.75f, 9.25f}, "Kestrum", "", ""),
              (ProductPlace{10, 1.75f, 11.25f}));
}

TEST_F(ProductSearch, StepsWithinRanges) {
    TranslationTables lists = properties.translations();
    lists.WidthCodeTable = {{"W0", "1.75|3.5|5.25|7"}};
    lists.DepthCodeTable = {{"D0", "9.25|10.25|11.25"}};
    lists.WidthTable = {{"ZQ..", "Kestrum", "W0", "D0", "", ""}};
    // One record now stands for four widths and three depths, so the walks below have to step
    // within it instead of moving to another record.
    use({{{"Kestrum", "Kestrum", "", "ZQ..", "Kestrum", ""},
          {.CodeFamily = "ICBO", .SectionCode = solidLVL},
          {{.Width = 1.75f,
            .Depth = 9.25f,
            .MaxWidth = 7,
            .WidthStep = 1.75f,
            .MaxDepth = 11.25f,
            .DepthStep = 1}}}},
        lists);
    // The list has to be rebuilt after the data changes, because the search passes over sizes that
    // the list does not offer.
    ASSERT_TRUE(properties.UpdateProductTable());
    EXPECT_EQ(walk("ZQ..", "Kestrum", 0, 10.25f),
              "Kestrum 1.75x10.25; Kestrum 3.5x10.25; Kestrum 5.25x10.25; Kestrum 7x10.25; ");
    EXPECT_EQ(walk("ZQ..", "Kestrum", 5.25f), "Kestrum 5.25x9.25; Kestrum 5.25x10.25; Kestrum 5.25x11.25; ");

    float width = 0;
    EXPECT_TRUE(properties.GetNextWidth(1, 0, width));
    EXPECT_EQ(width, 1.75f);
    EXPECT_EQ(properties.NextWidth(1, width), 1);
    EXPECT_EQ(width, 3.5f);
    // At the largest width there is no next one, and width must keep its value.
    width = 7;
    EXPECT_FALSE(properties.GetNextWidth(1, 0, width));
    EXPECT_FALSE(properties.GetNextWidth(1, 3.5f, width));
    EXPECT_EQ(width, 7);
}

TEST_F(ProductSearch, ItemsFollowTheirLinks) {
    std::string item;
    // The empty item accepts any name, and is set to that of the linked item.
    EXPECT_EQ(properties.NextItem(1, item), 5);
    EXPECT_EQ(item, "240");
    EXPECT_EQ(properties.NextItem(5, item), 5);  // there is no other
    // The link leads from 210 to record 5, and the fixed depth of 14 from there to record 7.
    EXPECT_EQ(properties.FindNextItem({1, 0, 14}, 14), (ProductPlace{7, 0, 14}));
    // 240 is the last item, so the index says that none follows.
    EXPECT_LE(properties.FindNextItem({5, 0, 14}, 14).ProductIndex, 0);
}

}  // namespace
}  // namespace selvara
