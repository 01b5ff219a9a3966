/*
 * Tests how clsProperties::UpdateProductTable() fills the ProductList table, by reading the table
 * back with SQL. The fixture loads three products whose sizes can be counted by hand. The first
 * test compares the rows with those sizes, and the second makes the database refuse one row and
 * answers the question about it in both ways. The numbers expected in the tests follow from the
 * fixture's data, so they have to change together.
 */
#include "ProductsTest.h"

namespace selvara {
namespace {

class ProductListRebuild : public ProductsTest {
protected:
    ProductListRebuild() {
        TranslationTables lists;
        lists.BeamList = "|ZQ..|SS..|";
        lists.VersionDate = {45672};
        // S1 puts ZQ.. second, whereas S0 would put it first, so the order shows which code was
        // used.
        lists.SeriesLine = "S1";
        lists.SeriesCodeTable = {{"S0", "ZQ.."}, {"S1", "SS..|ZQ..|Vek-I"}};
        lists.ProductCodeTable = {{"P0", "Another|Kestrum"}};
        lists.ProductTable = {{"ZQ..", "P0", "4"}};
        // Vek-I has four depths and takes its width from the flange. Kestrum has three widths,
        // 1.75 to 5.25, and three depths, 9.25 to 11.25, which makes nine sizes. The last product
        // has no depth and must give no row.
        use(
            {
                {{"Vek-I", "Vek-I", "", "Vek-I", "210", ""},
                 {.CodeFamily = "ICBO",
                  .SectionCode = iSection,
                  .FlangeWidth = 2.5f,
                  .FlangeThickness = 1.5f},
                 {{.Depth = 9.5f, .CostValue = 3}, {.Depth = 11.875f}, {.Depth = 14}, {.Depth = 16}}},
                {{"Kestrum", "Kestrum", "2.0E", "ZQ..", "Kestrum", ""},
                 {.CodeFamily = "NBC", .SectionCode = solidLVL, .Fb = 2900},
                 {{.Width = 1.75f,
                   .Depth = 9.25f,
                   .MaxWidth = 5.25f,
                   .WidthStep = 1.75f,
                   .MaxDepth = 11.25f,
                   .DepthStep = 1,
                   .CostValue = 7}}},
                {{"", "", "", "SS", "No.2", ""},
                 {.CodeFamily = "ICBO"},
                 {{.Width = 1.5f}}},  // without a depth
            },
            lists);
    }

    // The grid is read by column first and then by row: [1][0] is the second column of the first
    // row.
    platform::Grid select(const char* columns, const char* condition) {
        return database.read({std::string("SELECT ") + columns + " FROM ProductList WHERE " + condition})
            .rest();
    }
    int count(const char* condition) {
        return platform::as<std::int32_t>(select("count(*)", condition)[0][0]);
    }

    platform::Database database =
        platform::Database::open(services.application.Path(platform::Folder::commonData) / "Selvara.sys");
};

TEST_F(ProductListRebuild, HoldsEverySizeOfEveryProduct) {
    // This row must be gone afterwards, or the count below would be 14.
    database.run({"INSERT INTO ProductList (Product) VALUES ('of before')"});
    ASSERT_TRUE(properties.UpdateProductTable());
    EXPECT_EQ(count("1"), 4 + 9);
    EXPECT_EQ(count("Series = 'Vek-I' AND MemType = 'Joist' AND Width = 2.5 AND NOT Inactive"), 4);
    EXPECT_EQ(count("Product = 'Kestrum' AND MemType = 'Beam' AND Grade = '2.0E' AND BuildingCode = 'NBC'"),
              9);
    EXPECT_EQ(count("Width = 5.25 AND Depth = 11.25 AND Profile = 'Parallel' AND Fb = 2900"), 1);

    const platform::Grid row =
        select("PickOrderA, PickOrderB, Weight, WtFactor", "Width = 1.75 AND Depth = 9.25");
    // Both places count from 0: ZQ.. is second in S1, and Kestrum is second in P0.
    EXPECT_EQ(platform::as<int>(row[0][0]), 1);
    EXPECT_EQ(platform::as<int>(row[1][0]), 1);
    EXPECT_NEAR(platform::as<double>(row[2][0]), 3.934, 0.001);
    EXPECT_NEAR(platform::as<double>(row[3][0]), 7 * 9.25, 0.001);
    EXPECT_TRUE(system.IsValidProductList({45672}));
}

TEST_F(ProductListRebuild, ARowThatFailsIsLeftOutOrEndsItAll) {
    ASSERT_TRUE(properties.UpdateProductTable());
    // Another day number shows later whether the rebuild has touched the status.
    system.SaveStatus(1, {"", "45000"});
    // A temporary trigger in SQLite belongs to the connection that made it, so the rebuild has to
    // run on that same connection to meet it.
    database.run(
        {"CREATE TEMP TRIGGER Refuse BEFORE INSERT ON ProductList WHEN NEW.Depth = 14"
         " BEGIN SELECT RAISE(ABORT, 'no such depth'); END"});

    // Two joist depths, 9.5 and 11.875, are already added when 14 is refused. Cancelling must undo
    // them and keep the 13 rows and the status of before.
    host.answers = {platform::answerCancel};
    EXPECT_FALSE(properties.UpdateProductTable());
    EXPECT_EQ(count("1"), 13);
    EXPECT_TRUE(system.IsValidProductList({45000}));
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(host.asked[0].style, platform::boxOKCancel | platform::boxCritical);

    // Only the joist is 14 deep, so one row is missing, and 16, which comes after it, is still
    // listed.
    host.answers = {platform::answerOK};
    EXPECT_TRUE(properties.UpdateProductTable());
    EXPECT_EQ(count("1"), 12);
    EXPECT_EQ(count("Depth = 16"), 1);
    EXPECT_TRUE(system.IsValidProductList({45672}));
}

}  // namespace
}  // namespace selvara
