// A fixture for tests on product data of their own, with an empty product list.
#pragma once
#include <gtest/gtest.h>

#include "PropertyFile.h"
#include "ScriptedHost.h"
#include "clsProperties.h"
#include "clsSystem.h"

namespace selvara {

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
            tables.Physical.back().FirstProductIndex = tables.productCount() + 1;
            tables.Names.push_back(product.names);
            for (ProductRecord size : product.sizes) {
                size.PhysicalIndex = tables.physicalCount();
                tables.Products.push_back(size);
            }
        }
        linkProducts(tables);
        properties.setTables(tables, lists);
    }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
};

}  // namespace selvara
