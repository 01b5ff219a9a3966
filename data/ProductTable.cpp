/*
 * Turns the rows of the Product table into the record lists of a PropertyTables. The query keeps
 * the rows of an item together, so the loop only compares each row with the last entry: where
 * names or physical values differ, it opens a new entry in both lists. Each row then adds a
 * product that points to that entry by index. New names are checked against the earlier ones
 * before they go in, and linkProducts runs once, over the complete lists.
 */
#include "ProductTable.h"

#include "member/products/PropertyFile.h"
#include "platform/Database.h"
#include "platform/Error.h"

namespace selvara {
namespace {

using platform::as;
using platform::Rows;
using platform::textOf;

constexpr char version[] = "7.1 sample";

// Each category is one run, and each item in it: a search for a larger product ends where they do.
constexpr char products[] = R"(
    SELECT * FROM Product
    ORDER BY min(rowid) OVER (PARTITION BY CodeFamily, Category),
        min(rowid) OVER (PARTITION BY CodeFamily, Category, Item), Width, Depth)";

// Reads Name1, Name2 and so on.
template <class Numbers>
void readPoints(const Rows& row, const std::string& name, Numbers& numbers) {
    // The columns count from 1 and the array from 0, so numbers[0] takes ExtReaction1. The size of
    // the array decides how many columns are read.
    for (std::size_t i = 0; i < numbers.size(); ++i)
        numbers[i] = as<typename Numbers::value_type>(row[name + std::to_string(i + 1)]);
}

// FirstProductIndex is left for the caller, who knows how many products came before.
PhysicalProductRecord readPhysical(const Rows& row) {
    const auto number = [&](const char* column) { return as<float>(row[column]); };
    return {.CodeFamily = textOf(row["CodeFamily"]),
            .SectionCode = as<std::int16_t>(row["Section"]),
            .WebMaterial = textOf(row["Material"]),
            .FlangeWidth = number("FlangeWidth"),
            .FlangeThickness = number("FlangeThickness"),
            .Fb = number("Fb"),
            .FbBottom = number("FbBottom"),
            .Fc = number("Fc"),
            .Fcp = number("Fcp"),
            .Ft = number("Ft"),
            .Fv = number("Fv"),
            .MOE = number("MOE"),
            .StabilityMOE = number("StabilityMOE"),
            .LongHoleMaxLength = number("LongHoleMaxLength"),
            .LongHoleShear = number("LongHoleShear")};
}

ProductRecord readProduct(const Rows& row) {
    const auto number = [&](const char* column) { return as<float>(row[column]); };
    const auto whole = [&](const char* column) { return as<std::int32_t>(row[column]); };
    ProductRecord product{.Width = number("Width"),
                          .Depth = number("Depth"),
                          .Moment = whole("Moment"),
                          .Shear = whole("Shear"),
                          .K = number("K"),
                          .RepetitiveFactor = number("RepetitiveFactor"),
                          .Weight = number("Weight"),
                          .CostValue = number("CostValue"),
                          .MomentReinforcement = whole("MomentReinforcement"),
                          .ShearReinforcement = whole("ShearReinforcement"),
                          .ReactionReinforcement = whole("ReactionReinforcement")};
    // These two columns have no number in their names, so readPoints cannot fill this array.
    product.EI.front() = number("EI");
    product.EI.back() = number("GluedEI");
    readPoints(row, "ExtReaction", product.ExtReaction);
    readPoints(row, "IntReaction", product.IntReaction);
    readPoints(row, "ExtBearing", product.ExtBearing);
    readPoints(row, "IntBearing", product.IntBearing);
    return product;
}

// A search goes from item to item within a series, and a sheet shows the name alone.
void requireFittingNames(const std::vector<ProductNames>& known, const ProductNames& added) {
    // Throws, so the first conflict found is the one reported.
    const auto refuse = [&](const char* why) {
        throw platform::Error(platform::errInvalidArgument,
                              "Product " + added[nameCategory] + " " + added[nameItem] + ": " + why);
    };
    for (const ProductNames& other : known) {
        const bool alike = other[nameCategory] == added[nameCategory];
        if (alike && other[nameSeries] != added[nameSeries])
            refuse("All Items of a Category have the same Series.");
        // The same names may come again within one Item: its sizes get a further entry when their
        // strengths differ.
        if (other[nameTemplate] == added[nameTemplate] && !(alike && other[nameItem] == added[nameItem]))
            refuse("Another Item has the same Name.");
    }
}

}  // namespace

PropertyTables readProductTable(const platform::Database& database) {
    PropertyTables tables;
    tables.Version = version;
    tables.Codes.push_back({"ICBO", "IBC"});
    tables.Codes.push_back({"NBC", "NBC"});
    for (Rows row = database.read({products}); row.any(); row.next()) {
        const std::string category = textOf(row["Category"]), item = textOf(row["Item"]);
        const ProductNames names = {textOf(row["Series"]), item, "", category, item, textOf(row["Name"])};
        PhysicalProductRecord physical = readPhysical(row);
        // Takes over the index of the last entry, so that the comparison below turns on the values
        // of the row alone. Otherwise each row would seem to differ.
        physical.FirstProductIndex = tables.Physical.back().FirstProductIndex;
        // A difference in either list adds to both, which keeps Names[i] and Physical[i] a pair.
        if (names != tables.Names.back() || physical != tables.Physical.back()) {
            requireFittingNames(tables.Names, names);
            tables.Names.push_back(names);
            tables.Physical.push_back(physical);
            // The product of this row is added further down: after 12 products, the new entry
            // starts at 13.
            tables.Physical.back().FirstProductIndex = tables.productCount() + 1;
        }
        tables.Products.push_back(readProduct(row));
        tables.Products.back().PhysicalIndex = tables.physicalCount();
    }
    linkProducts(tables);
    return tables;
}

}  // namespace selvara
