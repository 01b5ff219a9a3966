// What a maker may enter as his own products, and what he is told about the rest.
#include "ProductTable.h"

#include <gtest/gtest.h>

#include "platform/Files.h"
#include "platform/TemporaryFolder.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

// GoogleTest makes a new fixture for each test, so changes to the rows in one test do not reach
// another.
class ProductTable : public testing::Test {
protected:
    ProductTable() {
        for (const char* script : {"tables.sql", "joists.sql", "trusses.sql", "beams.sql"})
            database.runScript(platform::readFile(platform::Path(PRODUCT_SCRIPTS) / script));
    }
    // The answer is empty when the statement passes, which is what TakesWhatIsSold looks for.
    std::string refusalOf(const std::string& statement) {
        return platform::errorTextOf([&] { database.run({statement}); });
    }

    // The folder stands before the database because members are made in this order and destroyed
    // in reverse: the folder is there when the database is created, and the database is gone
    // before the folder is.
    platform::TemporaryFolder folder;
    platform::Database database = platform::Database::create(folder / "Products");
};

// The slips run one after another on one database, so each counts on the refused ones before it
// having changed nothing.
TEST_F(ProductTable, RefusesWhatWouldBeMisread) {
    struct Slip {
        const char *change, *told;
    };
    // Most slips are a wrong unit or two columns exchanged. Moment * 12 turns ft-lb into in-lb,
    // Depth / 12 turns inches into feet, and a Width of 2 is the nominal size of an actual 1.5. In
    // an UPDATE the right-hand sides see the old row, so "Moment = Shear, Shear = Moment" does
    // exchange the two. A Depth of 11.88 counts as the same size as 11.875.
    const Slip slips[] = {
        // clang-format off
        {"K = NULL",                                               "Product.K"},
        {"K = 'n/a'",                                              "Product.K"},
        {"K = 0",                                                  "K is in millions of lb"},
        {"K = K * 1e6",                                            "K is in millions of lb"},
        {"MOE = MOE * 1e6",                                        "MOE is in millions of psi"},
        {"StabilityMOE = 1600000",                                 "StabilityMOE is E, not Emin"},
        {"StabilityMOE = 0.58 WHERE Series = 'SS'",                "StabilityMOE is E, not Emin"},
        {"EI = 0 WHERE Section = 1",                               "EI is in millions of lb-in2"},
        {"EI = EI * 1e6 WHERE Section = 1",                          "EI is in millions of lb-in2"},
        {"Moment = Moment * 12 WHERE Section = 1",                 "Moment is in ft-lb"},
        {"Moment = Shear, Shear = Moment WHERE Section = 1",       "Moment is in ft-lb"},
        {"Fb = 16.5, Ft = 10.6 WHERE Section = 2",                 "are in psi"},
        {"Fv = Fcp, Fcp = Fv WHERE Section = 2",                   "Fv is less than Fcp"},
        {"Fc = Fcp, Fcp = Fc WHERE Material = 'LVL'",              "Fv is less than Fcp"},
        {"Ft = Fcp, Fcp = Ft WHERE Section = 1",                   "than Ft in an I-joist"},
        {"Fc = Ft, Ft = Fv, Fv = Fcp, Fcp = Fc WHERE Series = 'SS'", "Fv is less than Fcp and Ft"},
        {"Fb = Fc WHERE Series = 'SS'",                            "FbBottom is Fb"},
        {"Width = 2 WHERE Series = 'SS' AND Width = 1.5",          "actual size"},
        {"Depth = 6 WHERE Series = 'SS' AND Depth = 5.5",          "actual size"},
        {"Depth = 7.5 WHERE Series = 'SS' AND Depth = 7.25",       "actual size"},
        {"ExtReaction2 = ExtReaction1 - 1 WHERE Section = 1",      "A reaction on a long bearing"},
        {"Weight = 0 WHERE Section = 2",                           "Weight is in lb/ft"},
        {"Depth = Depth / 12",                                     "Depth is in inches"},
        {"ExtReaction1 = IntReaction1, ExtReaction2 = IntReaction2, ExtReaction3 = IntReaction3, "
         "IntReaction1 = ExtReaction1, IntReaction3 = ExtReaction3", "The reactions are in lb"},
        {"ExtReaction1 = 0 WHERE Section = 1",                     "A reaction on a long bearing"},
        {"Series = 'DougFir' WHERE Series = 'SS'",                 "Series is 'SS' for sawn lumber"},
        {"Material = 'Lvl' WHERE Material = 'LVL'",                "Series is 'SS' for sawn lumber"},
        {"Material = 'SP' WHERE Series = 'SS'",                    "size factors of NDS table 4A"},
        {"Width = 5.5 WHERE Series = 'SS'",                        "size factors of NDS table 4A"},
        {"Material = 'LVL' WHERE Section = 1",                     "Material is 'LVL'"},
        {"Category = 'Acme' WHERE Section = 1",                    "Category is 'Vek-I'"},
        {"Category = 'Qwik-Lam' WHERE Section = 2",                "Category is 'Vek-I'"},
        {"Item = '210' WHERE Item = '165' AND Depth = 14",         "This size of an Item is already there"},
        {"Depth = 11.88, Item = '210' WHERE Item = '165' AND Depth = 11.875",
                                                                   "This size of an Item is already there"},
        {"Moment = 3545 WHERE Item = '210' AND Depth = 9.5",       "Two depths of an I-joist have the same Moment"},
        {"EI = 482 WHERE Item = '210' AND Depth = 16",             "Two depths of an I-joist have the same EI"},
        {"CodeFamily = 'IBC'",                                     "CodeFamily is 'ICBO'"},
        {"Name = 'Acme' WHERE Section = 1",                        "Name contains %d"},
        {"FlangeThickness = 0 WHERE Section = 1",                  "FlangeWidth and FlangeThickness"},
        {"FlangeThickness = 1.5 WHERE Section = 2",                "FlangeWidth and FlangeThickness"},
        {"LongHoleShear = LongHoleShear * 10 WHERE Section = 1",   "LongHoleMaxLength is in inches"},
        {"Width = FlangeWidth WHERE Section = 1",                  "Width is in inches"},
        {"IntBearing1 = 0",                                        "The bearings are in inches"},
        {"RepetitiveFactor = 0",                                   "RepetitiveFactor is 1, or more"},
        {"CostValue = 0",                                          "CostValue is above 0"},
        {"ShearReinforcement = Shear * 2 WHERE Section = 1",       "MomentReinforcement is in ft-lb"},
        // clang-format on
    };
    // The text in told need only be a part of the message, such as the name of the column for a K
    // that is NULL.
    for (const Slip& slip : slips)
        EXPECT_PRED2(platform::contains, refusalOf("UPDATE Product SET " + std::string(slip.change)),
                     slip.told)
            << slip.change;
}

// The UPDATE statements themselves pass here. These rules compare items with each other, and it is
// readProductTable that refuses them.
TEST_F(ProductTable, RefusesItemsThatCannotBeFoundOrToldApart) {
    // Each call changes the same rows and the changes stay, so a later call only names what it
    // changes again. Depth > 12 takes the deeper sizes out of their item and leaves the others as
    // they were.
    const auto refusal = [&](const std::string& names) {
        database.run({"UPDATE Product SET " + names + " WHERE Material = 'LVL' AND Depth > 12"});
        return platform::errorTextOf([&] { readProductTable(database); });
    };
    // The Name is new, so the Series is the only conflict: the shallower sizes of the Category
    // keep their old one.
    EXPECT_EQ(refusal("Item = 'Acme', Series = 'Acme', Name = '%w x %d Acme'"),
              "5: Product ZQ.. Acme: All Items of a Category have the same Series.");
    // The Series agrees again, but Item is still 'Acme' from the call before, while the Name is
    // now that of the shallower sizes.
    EXPECT_EQ(refusal("Series = 'Kestrum', Name = '%w x %d Kestrum'"),
              "5: Product ZQ.. Acme: Another Item has the same Name.");
    // With a Name of its own, a second Item may stand in the same Category and Series.
    EXPECT_EQ(refusal("Name = '%w x %d Acme'"), "");
}

// The counterpart of the slips: the limits must leave room for real products with low strengths or
// with few reactions.
TEST_F(ProductTable, TakesWhatIsSold) {
    // The changes add up from one line to the next. K goes with MOE, at about 0.42 times MOE times
    // the area: 0.25 / 0.6 and 0.54 / 1.3. The last line builds on the one before, which has set
    // the second and fourth reactions to 0, so only the third is left. ExtReaction1 = 0 by itself
    // is among the slips above.
    const char* const products[] = {
        // clang-format off
        // Canadian glued-laminated timber 20f-E, northern white cedar No. 3, strand lumber
        "Fb = 3710, FbBottom = 2780, Fc = 3655, Fcp = 1015, Ft = 2960, Fv = 290 WHERE Series = 'GLB'",
        "Fb = 450, FbBottom = 450, Fc = 475, Fcp = 370, Ft = 250, Fv = 120, "
            "MOE = 0.6, StabilityMOE = 0.6, K = 0.25 * Width * Depth WHERE Series = 'SS'",
        "Fb = 1700, FbBottom = 1700, Fc = 1835, Fcp = 710, Ft = 1300, Fv = 425, "
            "MOE = 1.3, StabilityMOE = 1.3, K = 0.54 * Width * Depth WHERE Material = 'LVL'",
        // Joists with reactions on one bearing only, and others that never go without web stiffeners
        "ExtReaction2 = 0, ExtReaction3 = 0, ExtReaction4 = 0, IntReaction2 = 0, IntReaction3 = 0, IntReaction4 = 0",
        "ExtReaction1 = 0, ExtReaction3 = 1200, IntReaction1 = 0, IntReaction3 = 2500 WHERE Section = 1",
        // clang-format on
    };
    for (const char* product : products)
        EXPECT_EQ(refusalOf("UPDATE Product SET " + std::string(product)), "") << product;
}

// Rows may stand in any order, and each size may have strengths of its own.
TEST_F(ProductTable, ReadsEverySizeWithItsValues) {
    // Read before the changes, as the measure for the second reading.
    const PropertyTables before = readProductTable(database);
    database.run({"UPDATE Product SET Fb = 2300 WHERE Series = 'GLB' AND Depth > 18"});
    // Taking rows out and putting them back gives them new rowids, normally at the end of the
    // table. The query places an item by its lowest rowid and its sizes by Width and Depth, so
    // each size should come back under the same index.
    database.run({"CREATE TEMP TABLE Moved AS SELECT * FROM Product WHERE Series = 'SS' AND Depth = 5.5"});
    database.run({"DELETE FROM Product WHERE Series = 'SS' AND Depth = 5.5"});
    database.run({"INSERT INTO Product SELECT * FROM Moved"});

    const PropertyTables after = readProductTable(database);
    // Ends the test when the counts differ, as the loop uses one index for both tables.
    ASSERT_EQ(after.productCount(), before.productCount());
    // Products are numbered from 1.
    for (int i = 1; i <= after.productCount(); ++i) {
        const ProductRecord& size = after.Products[i];
        SCOPED_TRACE(after.Names[size.PhysicalIndex][nameItem] + " " + std::to_string(size.Depth));
        EXPECT_EQ(size.Width, before.Products[i].Width);
        EXPECT_EQ(size.Depth, before.Products[i].Depth);
        const bool isWeaker = after.Names[size.PhysicalIndex][nameSeries] == "GLB" && size.Depth > 18;
        // Each side goes through its own PhysicalIndex: the weaker depths of 'GLB' get an entry of
        // their own, which may shift the entries after it.
        EXPECT_EQ(after.Physical[size.PhysicalIndex].Fb,
                  isWeaker ? 2300 : before.Physical[before.Products[i].PhysicalIndex].Fb);
    }
}

// The script for Canada, with rows in its tables of published values.
std::string canadianScript(const std::string& rows) {
    // The rows go in just before the script begins to use them. The text in rows starts with a
    // table name and may hold further statements, but no last semicolon. Should the script lose
    // the line searched for, find gives npos and insert throws, so no test runs without its rows.
    std::string script = platform::readFile(platform::Path(PRODUCT_SCRIPTS) / "limit_states.sql");
    return script.insert(script.find("CREATE TEMP TABLE Published"), "INSERT INTO " + rows + ";");
}

TEST_F(ProductTable, TakesPublishedValuesForCanadaInPlaceOfEstimates) {
    // After Category, Item and Depth the values follow the order of the columns in the first query
    // below. WoodStrength has Fcp last, after Fv.
    database.runScript(canadianScript(R"(
        JoistResistance VALUES
            ('Vek-I', '210', 9.5, 4100, 1720, 1650, 0, 1980, 2370, 3300, 0, 3960, 4750, 0, 610, 890);
        INSERT INTO WoodStrength VALUES ('GLB..', '24F', 4438, 3336, 4380, 2959, 290, 1015))"));
    // Only the depth of 9.5 has published values, so the depth of 14 of the same Item must still
    // be an estimate. Before rounding the estimates are 6138.125 and 1725 for the joist, and
    // 4631.94 and 1347.66 for 'Kestrum'.
    const char* const products[] = {
        R"(Item = '210' AND Depth = 9.5 AND (Moment, Shear, ExtReaction1, ExtReaction2, ExtReaction3, ExtReaction4,
            IntReaction1, IntReaction2, IntReaction3, IntReaction4,
            MomentReinforcement, ShearReinforcement, ReactionReinforcement)
            = (4100, 1720, 1650, 0, 1980, 2370, 3300, 0, 3960, 4750, 0, 610, 890))",
        "Item = '24F' AND (Fb, FbBottom, Fc, Ft, Fv, Fcp) = (4438, 3336, 4380, 2959, 290, 1015)",
        // Estimates: 1.4375 x 4270 and 1200; 1.4375 / 0.9 x 2900 and 1.4375 / 0.8 x 750
        "Item = '210' AND Depth = 14 AND (Moment, ExtReaction1) = (6138, 1725)",
        "Item = 'Kestrum' AND Depth = 14 AND (Fb, Fcp) = (4632, 1348)",
    };
    // A row is found only if all its values agree, so one wrong number fails the check.
    for (const std::string product : products)
        EXPECT_TRUE(database.read({"SELECT * FROM Product WHERE CodeFamily = 'NBC' AND " + product}).any())
            << product;
}

TEST_F(ProductTable, RefusesSlipsInPublishedValuesForCanada) {
    struct Slip {
        const char *rows, *told;
    };
    // In the third slip the interior reaction of 2160 is the one too low, against 3300 above; in
    // the fourth it is Fv, 285 where the last slip has 530. The last slip gives one Item twice,
    // which is refused although Fb differs.
    const Slip slips[] = {
        // clang-format off
        {"JoistResistance VALUES ('Vek-I', '210', 9, 4100, 1720, 1650, 0, 0, 0, 3300, 0, 0, 0, 0, 0, 0)",
         "JoistResistance needs Category, Item and Depth"},
        {"WoodStrength VALUES ('Vek-I', '210', 5360, 5360, 4540, 3650, 530, 1365)",
         "WoodStrength Category and Item of a solid section"},
        {"JoistResistance VALUES ('Vek-I', '210', 9.5, 4100, 1720, 1650, 0, 0, 0, 2160, 0, 0, 0, 0, 0, 0)",
         "larger than the allowable values"},
        {"WoodStrength VALUES ('ZQ..', 'Kestrum', 5360, 5360, 4540, 3650, 285, 1365)",
         "larger than the allowable values"},
        {"WoodStrength VALUES ('ZQ..', 'Kestrum', 5360, 5360, 4540, 3650, NULL, 1365)", "Product.Fv"},
        {"WoodStrength VALUES ('ZQ..', 'Kestrum', 5360, 5360, 4540, 3650, 530, 1365), "
                             "('ZQ..', 'Kestrum', 5380, 5380, 4540, 3650, 530, 1365)", "UNIQUE"},
        // clang-format on
    };
    // All the scripts run on one database, so a failed one must leave nothing behind that would
    // give the next a different error.
    for (const Slip& slip : slips)
        EXPECT_PRED2(platform::contains,
                     platform::errorTextOf([&] { database.runScript(canadianScript(slip.rows)); }), slip.told)
            << slip.rows;
}

}  // namespace
}  // namespace selvara
