// The installed products: a design can find each of them.
#include <gtest/gtest.h>

#include <set>

#include "clsProduct.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// Runs its test once for each design method in the list below. The constructor selects the method
// after all members exist.
class Catalogue : public testing::TestWithParam<std::int32_t> {
protected:
    Catalogue() { products.DesignsMethod(GetParam()); }

    // Each member takes a reference to one above it, so the order of these four declarations must
    // stay.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties products{services, system};
};
INSTANTIATE_TEST_SUITE_P(BothFamilies, Catalogue, testing::Values(IBC2021, NBC2015));

// The installed products and the lists of what users are offered are made apart from each other.
TEST_P(Catalogue, OffersEveryProductToASearch) {
    const auto nameOf = [&](std::int32_t product) { return products.ProductName(product, 0, 0, ""); };
    std::set<std::string> found, all;
    for (int i = 1; i <= products.ProductCount(); ++i) {
        all.insert(nameOf(i));
        // One search steps through the rest of a category, so only the first record of a run of
        // the same category starts one.
        if (i > 1 && products.Category(i) == products.Category(i - 1)) continue;
        clsProduct candidate(products);
        candidate.Category(products.Category(i));
        do {
            SCOPED_TRACE(candidate.ProductName());
            EXPECT_FALSE(candidate.DesignOrAnalysisDidNotRun());
            EXPECT_TRUE(candidate.IsLattica() || candidate.AllowableMoment({.MemberLength = 120}) > 500);
            // Looks the candidate up again by category, item and sizes, to show that the search
            // result leads back to a record.
            const ProductPlace place = products.FindFirstCategory(candidate.Category(), candidate.Item(),
                                                                  candidate.Width(), candidate.Depth(1));
            found.insert(nameOf(place.ProductIndex));
        } while (candidate.TryNextCategory());
    }
    EXPECT_EQ(found, all);
    // The set drops repeated names, so equal counts also prove that no two products share a name.
    EXPECT_EQ(std::ssize(all), products.ProductCount());
    EXPECT_TRUE(system.IsValidProductList(products.VersionDate()));
}

}  // namespace
}  // namespace selvara
