/*
 * Runs the loading of clsProperties against files in the common data folder: by code family, with
 * a damaged or missing file, with hole factors, with a list of available products and from the
 * chosen setting. The files are read when a clsProperties is made and when another family is
 * opened, so a test changes them before that step. What is in memory stays until a new set has
 * been read whole.
 */
#include <gtest/gtest.h>

#include "PropertyFile.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "member/services/modTools.h"
#include "platform/Error.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

using platform::errorOf;

class PropertyLoading : public testing::Test {
protected:
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};

    platform::Path file(const char* name) const {
        return services.application.Path(platform::Folder::commonData) / name;
    }
    void install(std::string products) const {
        ScrambleBuffer(products);
        platform::writeFile(file("Selvara.bin"), products);
    }
};

// Three products with four sizes for the United States, two with one size each for Canada. The n-th size is n
// inches wide.
PropertyTables sixSizes() {
    PropertyTables tables;
    tables.Codes.push_back({"ICBO", "IBC"});
    tables.Codes.push_back({"NBC", "NBC"});
    for (const char* family : {"ICBO", "ICBO", "ICBO", "NBC", "NBC"}) {
        PhysicalProductRecord physical;
        physical.CodeFamily = family;
        physical.FirstProductIndex = tables.productCount() + 1;
        tables.Physical.push_back(physical);
        tables.Names.push_back({"ZQ", "", "", "ZQ..", std::to_string(tables.physicalCount()), ""});
        for (int size = 0; size < (tables.physicalCount() == 1 ? 2 : 1); ++size) {
            ProductRecord product;
            product.PhysicalIndex = tables.physicalCount();
            product.Width = static_cast<float>(tables.productCount() + 1);
            tables.Products.push_back(product);
        }
    }
    linkProducts(tables);
    return tables;
}

TEST_F(PropertyLoading, FollowsTheCodeFamily) {
    install(writePropertyFile(sixSizes()));
    clsProperties properties(services, system);
    properties.DesignsMethod(NBC2015);
    EXPECT_EQ(properties.ProductCount(), 2);
    // Sizes 1 to 4 belong to the United States, so the first of Canada is 5 inches wide, and it is
    // numbered 1 once the other family is left out.
    EXPECT_EQ(properties.Width(1), 5);
    EXPECT_TRUE(properties.LimitStatesMethod());

    properties.DesignsMethod(IBC2018);
    EXPECT_EQ(properties.ProductCount(), 4);

    properties.PropFileOpen(-2);
    EXPECT_EQ(properties.ProductCount(), 6);
    // -1 stands for the family of the code in use, here the United States. It is read again, as
    // what is in memory is the set of both.
    properties.PropFileOpen(-1);
    EXPECT_EQ(properties.ProductCount(), 4);

    // What is in memory is not read again.
    std::filesystem::remove(file("Selvara.bin"));
    properties.DesignsMethod(IBC2021);
    EXPECT_EQ(properties.ProductCount(), 4);
}

TEST_F(PropertyLoading, KeepsWhatItHasWhenAFileIsDamaged) {
    clsProperties properties(services, system);
    properties.DesignsMethod(IBC2021);
    const int count = properties.ProductCount();
    ASSERT_GT(count, 0);

    std::string cut = writePropertyFile(sixSizes());
    // The 2 codes, 5 products and 6 sizes of sixSizes take 64 + 152 + 590 + 1068 = 1874 bytes, of
    // which 1873 stay. If the length of a record in the file changes, this sum must follow, or the
    // cut falls elsewhere.
    cut.resize(64 + 2 * 76 + 5 * 118 + 6 * 178 - 1);  // one byte short of the last product
    install(cut);
    // The second attempt must fail like the first. Had the first one marked Canada as loaded,
    // PropFileOpen would return early and no error would come.
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_EQ(errorOf([&] { properties.DesignsMethod(NBC2015); }), errPropertyFile);
        EXPECT_EQ(properties.ProductCount(), count);
        EXPECT_EQ(properties.DesignsMethod(), IBC2021);
        EXPECT_FALSE(properties.LimitStatesMethod());
    }

    std::filesystem::remove(file("Selvara.dat"));
    // Selvara.bin is still cut, but PropFileOpen reads the translations before the products, so
    // the missing file is what it reports.
    EXPECT_EQ(errorOf([&] { properties.PropFileOpen(1); }), platform::errFileNotFound);
}

TEST_F(PropertyLoading, FindsHoleFactorsByProductAndDepth) {
    platform::Database::open(file("Selvara.sys"))
        .run({"INSERT INTO HoleFactors (Product, Depth, RHoleM, LDHoleB) VALUES ('210', 11.875, 1.5, -2)"});
    clsProperties properties(services, system);
    properties.PropFileOpen(0);
    for (int i = 1; i <= properties.ProductCount(); ++i) {
        const bool listed = properties.Product(i) == "210" && properties.Depth(i) == 11.875f;
        // front() is RHoleM and back() is LDHoleB, by the order of the columns in addHoleFactors.
        // The chart has 210 without a brand, and 11.875 is exact as a float, so the depth can be
        // compared with ==.
        EXPECT_EQ(properties.tables().HoleFactors[i].front(), listed ? 1.5 : 0);
        EXPECT_EQ(properties.tables().HoleFactors[i].back(), listed ? -2 : 0);
    }
}

TEST_F(PropertyLoading, ReadsTheListOfAvailableProducts) {
    platform::writeFile(file("ARDENIXB.DAT"),
                        "S,\"Vek-I, Vek-IR\"\n"
                        "a line of another kind\n"
                        "P,Vek-I,\"210,240\"\n"
                        "W,ZQ..,Kestrum,2.0E,\"1.75, 3.5\"\n"
                        "D,ZQ..,Kestrum,2.0E,1.75,\"9.5,14\"\n"
                        "S,\n");
    clsProperties properties(services, system);
    properties.PropFileOpen(0);
    AvailabilityLists lists = properties.availabilityLists();
    EXPECT_EQ(lists.AvailabilityKeyIndex("vek-ir"), 2);
    EXPECT_EQ(lists.AvailabilityKeyIndex("Vek-I|240"), 4);
    EXPECT_EQ(lists.sizes(lists.AvailabilityKeyIndex("ZQ..|Kestrum|2.0E")), "1.75|3.5|");
    EXPECT_EQ(lists.sizes(lists.AvailabilityKeyIndex("ZQ..|Kestrum|2.0E|1.75")), "9.5|14|");
    EXPECT_EQ(lists.AvailabilityKeyIndex("ZQ..|Kestrum|2.0E|3.5"), 0);
}

TEST_F(PropertyLoading, StartsWithTheChosenDesignMethod) {
    struct Case {
        const char* setting;
        std::int32_t method;
    };
    const Case cases[] = {
        {"", IBC2009},
        {"Allowable Stress Design", IBC2021},
        {"Allowable Stress Design 2012", IBC2012},
        {"Allowable Stress Design 2024", IBC2024},
        {"Canadian Limit States Design 2015", NBC2015},
        {"Canadian Limit States Design", NBC2010},
        {"Canadian Allowable Stress Design", NBC2010},
        {"Allowable Stress Design 2999", IBC2009},  // of a newer program
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.setting);
        host.settings["BUILDINGCODE"] = c.setting;
        // The setting is read in the constructor, so a case needs an object of its own, made after
        // the setting is in place.
        clsProperties properties(services, system);
        EXPECT_EQ(properties.DefaultDesignsMethod(), c.method);
        EXPECT_EQ(properties.LimitStatesMethod(), isLimitStates(c.method));
        properties.PropFileOpen(-1);
        EXPECT_EQ(properties.tables().Codes[1].CodeName, isLimitStates(c.method) ? "NBC" : "IBC");
    }
}

TEST_F(PropertyLoading, TakesNoBuildingCodeThatIsUnknown) {
    clsProperties properties(services, system);
    // NBC2015 differs from the default, so the two calls of BuildingCodeID can show that a refused
    // code changed neither.
    properties.DesignsMethod(NBC2015);
    for (const std::int32_t unknown : {0x1FFFF, 0x2FFFF, INT32_MIN}) {
        EXPECT_NE(errorOf([&] { properties.DesignsMethod(unknown); }), 0);
        EXPECT_EQ(properties.BuildingCodeID(false), NBC2015);
        EXPECT_EQ(properties.BuildingCodeID(true), IBC2009);
    }
}

}  // namespace
}  // namespace selvara
