/*
 * Writes a small set of tables, reads it back and checks the place of fields in the bytes, the
 * renumbering of one family, the direction of links and the error for damaged content. The tests
 * start from fiveProducts(), whose physical products 1 to 3 are ICBO and 4 and 5 NBC, with the
 * product records 1 to 4 and 5 to 6.
 */
#include "PropertyFile.h"

#include <gtest/gtest.h>

#include <cstring>

#include "platform/Error.h"

namespace selvara {
namespace {

// Three products for the United States, the first in two depths, and two for Canada.
PropertyTables fiveProducts() {
    PropertyTables tables;
    tables.Version = "7.1";
    tables.Codes.insert(tables.Codes.end(), {{"ICBO", "IBC"}, {"NBC", "NBC"}});
    struct Row {
        const char *family, *series, *product, *grade, *material;
        std::vector<float> depths;
    };
    const Row rows[] = {
        {"ICBO", "Vek-I", "210", "", "OSB", {9.5f, 11.875f}}, {"ICBO", "Vek-I", "240", "", "OSB", {9.5f}},
        {"ICBO", "ZQ", "Kestrum", "2.0E", "LVL", {14}},       {"NBC", "Vek-I", "210", "", "OSB", {9.5f}},
        {"NBC", "ZQ", "Kestrum", "2.0E", "LVL", {16}},
    };
    for (const Row& row : rows) {
        PhysicalProductRecord physical;
        physical.CodeFamily = row.family;
        physical.WebMaterial = row.material;
        // LVL starts as the plain solidSection here, so a test can see that reading derives
        // solidLVL from the material.
        physical.SectionCode = row.material == std::string("LVL") ? solidSection : iSection;
        physical.LongHoleShear = 800;
        // Element 0 is counted in size(), so this is the index the next record will get.
        physical.FirstProductIndex = static_cast<std::int32_t>(tables.Products.size());
        tables.Physical.push_back(physical);
        tables.Names.push_back(
            {row.series, row.product, row.grade, row.series, row.product, "%d " + std::string(row.product)});
        for (float depth : row.depths) {
            ProductRecord product;
            product.PhysicalIndex = tables.physicalCount();
            product.Depth = depth;
            product.ReactionReinforcement = 600;
            tables.Products.push_back(product);
            tables.HoleFactors.push_back({});
        }
    }
    linkProducts(tables);
    return tables;
}

TEST(PropertyFile, KeepsTheByteLayout) {
    const std::string file = writePropertyFile(fiveProducts());
    // The value passed in gives just the type to read: 0 for an int, 0.0f for a float.
    const auto number = [&](std::size_t offset, auto value) {
        std::memcpy(&value, file.data() + offset, sizeof value);
        return value;
    };
    // Offsets 216, 806 and 1874, from record sizes written out as numbers, so a shifted layout
    // shows up here instead of moving along.
    const std::size_t physical = 64 + 2 * 76, products = physical + 5 * 118, names = products + 6 * 178;

    EXPECT_EQ(file.substr(0, 12), "7.1         ");
    EXPECT_EQ(number(16, 0), 2);
    EXPECT_EQ(number(24, 0), 5);
    EXPECT_EQ(number(28, 0), 6);
    EXPECT_EQ(number(physical + 72, 0.0f), 800);  // the last values of each record
    // The second record, whose first product is 3 because the product before it has two depths.
    EXPECT_EQ(number(physical + 118 + 114, 0), 3);
    EXPECT_EQ(number(products + 178 + 22, 0.0f), 11.875f);
    EXPECT_EQ(number(products + 174, 0), 600);
    // The size of ten is given because the text holds zeros; 6 is the length of "Vek-I" plus one.
    EXPECT_EQ(file.substr(names, 10), std::string("\0\0\6\0\0Vek-I", 10));
}

TEST(PropertyFile, KeepsOneFamilyAndNumbersItAnew) {
    const PropertyTables all = readPropertyFile(writePropertyFile(fiveProducts()));
    EXPECT_EQ(all.Physical[3].SectionCode, solidLVL);
    // Product 4 has another category but also another family, so the links end at product 3.
    EXPECT_EQ(all.Physical[3].NextCategory, -1);

    const PropertyTables canada = productsOfFamily(all, "NBC");
    ASSERT_EQ(canada.physicalCount(), 2);
    ASSERT_EQ(canada.productCount(), 2);
    EXPECT_EQ(canada.Codes[1].CodeName, "NBC");
    EXPECT_EQ(canada.Products[2].Depth, 16);
    // Product records 5 and 6 became 1 and 2, and physical products 4 and 5 likewise.
    EXPECT_EQ(canada.Products[2].PhysicalIndex, 2);
    EXPECT_EQ(canada.Physical[2].FirstProductIndex, 2);
    EXPECT_EQ(canada.Physical[1].NextCategory, 2);
    EXPECT_EQ(canada.Names[2][nameProduct], "Kestrum");

    const PropertyTables states = productsOfFamily(all, "ICBO");
    EXPECT_EQ(states.Physical[1].NextProduct, 2);
    EXPECT_EQ(states.Physical[1].NextItemLink, 2);
    EXPECT_EQ(states.Physical[2].NextProduct, -1);
    EXPECT_EQ(states.Physical[2].NextSeries, 3);
}

// A search that follows them comes to an end, in whatever order the products stand.
TEST(PropertyFile, LinksLeadForward) {
    PropertyTables tables = fiveProducts();
    std::swap(tables.Names[2], tables.Names[3]);  // Vek-I, ZQ, Vek-I
    // The swap left the links as they were, so they are set again. Product 3 is of the same series
    // as product 1, yet product 2 links to it, since each search compares with its own start.
    linkProducts(tables);
    EXPECT_EQ(tables.Physical[1].NextSeries, 2);
    EXPECT_EQ(tables.Physical[2].NextSeries, 3);
    EXPECT_EQ(tables.Physical[3].NextSeries, -1);
}

TEST(PropertyFile, RefusesDamagedFiles) {
    const std::string file = writePropertyFile(fiveProducts());
    const std::size_t physical = 64 + 2 * 76, products = physical + 5 * 118, names = products + 6 * 178;
    const auto with = [&](std::size_t offset, std::int32_t number) {
        std::string changed = file;
        std::memcpy(changed.data() + offset, &number, sizeof number);
        return changed;
    };
    struct Case {
        const char* name;
        std::string content;
    };
    // Offsets 24 and 28 hold the counts of physical products and product records, and byte 88 of a
    // physical product is NextSeries. A file one byte short still passes the count check, with
    // 2153 bytes against at least 2024, and is refused when the last name is taken.
    const Case cases[] = {
        {"shorter than its header", std::string(63, '\0')},
        {"ends before the last product does", file.substr(0, names - 1)},
        {"ends within the names", file.substr(0, file.size() - 1)},
        {"counts more products than fit", with(28, 2'000'000'000)},
        {"counts less than nothing", with(24, -1)},
        {"a product of no physical product", with(products, 6)},
        {"a link to nowhere", with(physical + 88, 77)},
        {"a link to itself", with(physical + 88, 1)},
        {"a name without a length", with(names, 0)},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        try {
            readPropertyFile(c.content);
            ADD_FAILURE() << "was read";
        } catch (const platform::Error& error) {
            EXPECT_EQ(error.number, errPropertyFile);
        }
    }
    // A header of zeros is a valid file without records.
    EXPECT_EQ(readPropertyFile(std::string(64, '\0')).productCount(), 0);
}

}  // namespace
}  // namespace selvara
