// The installed products: values that the look-ups rely on, and that a design can find each of them.
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "clsProduct.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

class Catalogue : public testing::TestWithParam<std::int32_t> {
protected:
    Catalogue() { products.DesignsMethod(GetParam()); }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties products{services, system};
};
INSTANTIATE_TEST_SUITE_P(BothFamilies, Catalogue, testing::Values(IBC2021, NBC2015));

// A value of 0 would be no capacity, a check that always passes, or a division by zero.
TEST_P(Catalogue, HasTheValuesThatItsReadersNeed) {
    const PropertyTables& tables = products.tables();
    for (int i = 1; i <= products.ProductCount(); ++i) {
        SCOPED_TRACE(products.ProductName(i, 0, 0, ""));
        const ProductRecord& size = tables.Products[i];
        const PhysicalProductRecord& physical = tables.Physical[size.PhysicalIndex];
        for (float value : {size.K, size.CostValue, size.ExtBearing[0], size.IntBearing[0], physical.MOE,
                            physical.StabilityMOE, physical.Fb, physical.FbBottom, physical.Fc, physical.Ft,
                            physical.Fcp, physical.Fv, physical.FlangeWidth + size.Width})
            EXPECT_GT(value, 0);
        EXPECT_GE(size.RepetitiveFactor, 1);
        for (float length : {size.Width, size.Depth}) EXPECT_EQ(std::fmod(length * 16, 1), 0);
        if (products.IsLattica(i)) continue;
        EXPECT_GT(size.Weight, 0);
        EXPECT_GT(size.Moment, 0);
        EXPECT_GT(size.Shear, 0);

        if (!products.ICrossSection(i)) {
            EXPECT_EQ(physical.FlangeThickness, 0);  // it would be a step of the depth
            continue;
        }
        EXPECT_EQ(size.Width, 0);
        EXPECT_GT(size.EI[0], 0);
        for (const auto& reactions : {size.ExtReaction, size.IntReaction}) {
            EXPECT_LT(reactions[0], reactions[1]);
            EXPECT_LE(reactions[0], reactions[2]);
            EXPECT_LT(reactions[2], reactions[3]);
        }
        if (i > physical.FirstProductIndex) {
            EXPECT_GT(size.Depth, tables.Products[i - 1].Depth);
        }
    }
}

// The installed products and the lists of what users are offered are made apart from each other.
TEST_P(Catalogue, OffersEveryProductToASearch) {
    std::set<std::string> names;
    std::set<std::int32_t> found;
    for (int i = 1; i <= products.ProductCount(); ++i) {
        names.insert(products.ProductName(i, 0, 0, ""));
        if (i > 1 && products.Category(i) == products.Category(i - 1)) continue;
        clsProduct candidate(products);
        candidate.Category(products.Category(i));
        do {
            SCOPED_TRACE(candidate.ProductName());
            EXPECT_FALSE(candidate.DesignOrAnalysisDidNotRun());
            EXPECT_TRUE(candidate.IsLattica() || candidate.AllowableMoment({.MemberLength = 120}) > 500);
            found.insert(products
                             .FindFirstCategory(candidate.Category(), candidate.Item(), candidate.Width(),
                                                candidate.Depth(1))
                             .ProductIndex);
        } while (candidate.TryNextCategory());
    }
    EXPECT_EQ(std::ssize(found), products.ProductCount());
    EXPECT_EQ(std::ssize(names), products.ProductCount());
    EXPECT_TRUE(system.IsValidProductList(products.VersionDate()));
}

}  // namespace
}  // namespace selvara
