// Fixtures for tests on product data of their own.
#pragma once
#include <gtest/gtest.h>

#include "PropertyFile.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

// One physical product with its sizes, given without indexes: use() overwrites FirstProductIndex
// and PhysicalIndex, so a test need not set them, and values it does set are lost.
struct TestProduct {
    ProductNames names;  // series, product, grade, category, item, template
    PhysicalProductRecord physical;
    std::vector<ProductRecord> sizes;
};

class ProductsTest : public testing::Test {
protected:
    void use(const std::vector<TestProduct>& products, const TranslationTables& lists = {}) {
        PropertyTables tables;
        for (const TestProduct& product : products) {
            tables.Physical.push_back(product.physical);
            // Taken before the sizes are added, so that it is the index of the first of them. With
            // four sizes to each product, the catalogue below gets 1, 5 and 9.
            tables.Physical.back().FirstProductIndex = tables.productCount() + 1;
            tables.Names.push_back(product.names);
            for (ProductRecord size : product.sizes) {
                // The physical product is already in its table, so the count is its index. The
                // size is a copy, as the list is constant.
                size.PhysicalIndex = tables.physicalCount();
                tables.Products.push_back(size);
            }
        }
        // Linking compares the names and code families of later products, so it has to wait until
        // the whole list is in.
        linkProducts(tables);
        properties.setTables(tables, lists);
    }

    // Members are built in this order, and those after the host take the ones above them, so the
    // order of declaration must stay.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
};

// Two joists in four depths, and a beam in two widths and depths, all of them on offer.
class CatalogueTest : public ProductsTest {
protected:
    CatalogueTest() { useCatalogue(); }

    void useCatalogue() {
        // The moment is given per inch of depth, and the result is cut to a whole number: 300 *
        // 11.875 = 3562.5 is held as 3562.
        const auto joist = [](const char* item, float moment) {
            TestProduct product{{"Vek-I", item, "", "Vek-I", item, "%d Vek-I " + std::string(item)},
                                {.CodeFamily = "ICBO",
                                 .SectionCode = iSection,
                                 .WebMaterial = "OSB",
                                 .FlangeWidth = 2.5f,
                                 .FlangeThickness = 1.5f,
                                 .Fc = 1800,
                                 .Ft = 1600,
                                 .MOE = 1.8f},
                                {}};
            // Of EI the bare joist alone gets a value, 180.5 at a depth of 9.5; the other four
            // entries stay 0.
            for (const float depth : {9.5f, 11.875f, 14.0f, 16.0f})
                product.sizes.push_back({.Depth = depth,
                                         .ExtReaction = {1080, 1300, 1300, 1560},
                                         .IntReaction = {2160, 2600, 2600, 3120},
                                         .ExtBearing = {1.75f, 3.5f, 1.75f, 3.5f},
                                         .IntBearing = {3.5f, 5.25f, 3.5f, 5.25f},
                                         .Moment = static_cast<std::int32_t>(moment * depth),
                                         .Shear = static_cast<std::int32_t>(120 * depth),
                                         .K = 0.5f * depth,
                                         .EI = {depth * depth * 2},
                                         .RepetitiveFactor = 1.04f,
                                         .Weight = 2.5f,
                                         .CostValue = depth,
                                         .MomentReinforcement = 700});
            return product;
        };
        TestProduct beam{{"Kestrum", "Kestrum", "2.0E", "ZQ..", "Kestrum", "%w x %d Kestrum"},
                         {.CodeFamily = "ICBO",
                          .SectionCode = solidLVL,
                          .WebMaterial = "LVL",
                          .Fb = 2900,
                          .FbBottom = 2900,
                          .Fcp = 750,
                          .Fv = 285,
                          .MOE = 2,
                          .StabilityMOE = 2},
                         {}};
        // The depth changes faster than the width, so the records run 1.75 x 9.25, 1.75 x 11.25,
        // 3.5 x 9.25, 3.5 x 11.25, with the indexes 9 to 12.
        for (const float width : {1.75f, 3.5f})
            for (const float depth : {9.25f, 11.25f})
                beam.sizes.push_back({.Width = width,
                                      .Depth = depth,
                                      .ExtBearing = {1.5f},
                                      .IntBearing = {3},
                                      .K = width * depth,
                                      .RepetitiveFactor = 1,
                                      .Weight = 36,
                                      .CostValue = width * depth});

        // Rows refer to lists by code: category ZQ.. leads to P1 and so to the product Kestrum,
        // and its item row leads to W0 and D1. A code that is renamed must be changed in both
        // tables.
        TranslationTables lists;
        // isBeam looks for the category with a bar on both sides, so the outer bars are needed.
        lists.BeamList = "|ZQ..|";
        lists.ProductCodeTable = {{"P0", "210|240"}, {"P1", "Kestrum"}};
        lists.ProductTable = {{"Vek-I", "P0", "2"}, {"ZQ..", "P1", "4"}};
        lists.WidthCodeTable = {{"W0", "1.75|3.5"}};
        lists.DepthCodeTable = {{"D0", "9.5|11.875|14|16"}, {"D1", "9.25|11.25"}};
        lists.WidthTable = {{"Vek-I", "210", "", "D0", "", ""},
                            {"Vek-I", "240", "", "D0", "", ""},
                            {"ZQ..", "Kestrum", "W0", "D1", "", ""}};
        use({joist("210", 300), joist("240", 400), beam}, lists);
        if (!properties.UpdateProductTable()) ADD_FAILURE() << "There is no product list.";
    }
};

}  // namespace selvara
