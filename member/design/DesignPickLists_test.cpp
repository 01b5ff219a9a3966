/*
 * Checks which entries the design offers for each kind of list as the user, the member and the
 * products change. Most tests use the fixture's small product tables and read one column of a list
 * as text; the last one works on the products that a new clsProperties holds. Products must be
 * rebuilt with useProducts() after a field of the fixture changes, and the limits of depth change
 * only when the list of depths is asked for.
 */
#include "DesignTest.h"

namespace selvara {
namespace {

class DesignPickLists : public DesignTest {
protected:
    using Texts = std::vector<std::string>;
    // Column 0 holds the ids and column 1 the texts shown, where a list has both. A grid without
    // columns gives no texts, as at() would throw on it.
    Texts column(DesignListCode list, std::size_t number, const DesignListFilter& filter = {}) {
        Texts texts;
        const platform::Grid rows = design.PickList(list, filter);
        if (!rows.empty())
            for (const platform::Value& value : rows.at(number)) texts.push_back(platform::textOf(value));
        return texts;
    }
};

TEST_F(DesignPickLists, OfferTheDeflectionRatiosOfAUser) {
    struct Case {
        const char* name;
        const char* profile;
        TypeUseIndex use;
        Texts live;
        Texts total;
    };
    const char *engineer = "\"\",DUNK,TOLVEK", *seller = "\"\",FALCATE,TOLVEK", *other = "\"\",WINSLOPE,\"\"";
    // The fixture's table runs from 240 to 720. The use cuts it from below and an engineer's bound
    // from above: for the total load on a roof, 180 to 360 leaves 240 and 360.
    const Case cases[] = {
        {"engineer, floor joist", engineer, floorJoist, {"360", "480", "600"}, {"240", "360", "480"}},
        {"engineer, floor beam", engineer, floorBeam, {"360", "480", "600"}, {"240", "360", "480"}},
        {"engineer, roof", engineer, roofJoist, {"240", "360", "480"}, {"240", "360"}},
        {"commercial, floor joist",
         seller,
         floorJoist,
         {"360", "480", "600", "720"},
         {"240", "360", "480", "600", "720"}},
        {"residential, floor",
         other,
         floorJoist,
         {"360", "480", "600", "720"},
         {"240", "360", "480", "600", "720"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        logOn(c.profile);
        design.TypeUse(c.use);
        EXPECT_EQ(column(liveLoadRatioList, 1), c.live);
        EXPECT_EQ(column(totalLoadRatioList, 1), c.total);
    }
}

TEST_F(DesignPickLists, DependOnTheMember) {
    // The ids show the default multiplier of 1000: 19.2 in become 19200.
    EXPECT_EQ(column(spacingList, 0), (Texts{"0", "12000", "16000", "19200", "24000", "32000", "48000"}));
    EXPECT_EQ(column(spacingList, 1), (Texts{"(Select All)", "12", "16", "19.2", "24", "32", "48"}));
    EXPECT_EQ(column(plyList, 1), (Texts{"", "1", "2", "3"}));
    EXPECT_EQ(column(productList, 0), Texts{"T"});
    EXPECT_EQ(column(memberUseList, 1).size(), 7u);
    // Has no effect until useProducts() writes it into the tables. With one ply the blank row goes
    // too.
    mostPlies = 1;
    useProducts();
    EXPECT_EQ(column(plyList, 1), Texts{"1"});

    useBeam();
    EXPECT_EQ(column(spacingList, 1), (Texts{"1'-0\"", "1'-4\"", "2'-0\"", "2'-8\"", "4'-0\"", "5'-0\"",
                                             "6'-0\"", "8'-0\"", "10'-0\""}));
    EXPECT_EQ(column(widthList, 0), Texts{"3.5"});
    // Neither a tapered nor a pitched profile may be level, so the blank is missing, and a pitched
    // one has no falling slopes.
    EXPECT_EQ(column(slopeList, 0, {.Profile = taperedProfile}),
              (Texts{"0.125", "0.25", "0.5", "-0.125", "-0.25", "-0.5"}));
    EXPECT_EQ(column(slopeList, 0, {.Profile = pitchedProfile}), (Texts{"0.125", "0.25", "0.5"}));
    // The blank, 15 rises and 15 falls.
    EXPECT_EQ(column(slopeList, 0).size(), 31u);
    // The fixture sets no names of durations, which leaves one blank row.
    EXPECT_EQ(column(loadDurationList, 0), Texts{""});
}

TEST_F(DesignPickLists, DepthsSetTheLimits) {
    EXPECT_EQ(design.MinimumDepthAllowed(), 0);
    useBeam();
    beamDepths = {9.5f, 11.875f, 14};
    useProducts();
    EXPECT_EQ(column(depthList, 0), (Texts{"9500", "11875", "14000"}));
    EXPECT_EQ(design.MinimumDepthAllowed(), 9.5f);
    EXPECT_EQ(design.MaximumDepthAllowed(), 14);
    // No beam is 5 in wide. The empty list opens the limits to the whole range of float, in place
    // of keeping 9.5 and 14 from the request before.
    design.Width(5);
    EXPECT_EQ(column(depthList, 0), Texts{});
    EXPECT_EQ(design.MinimumDepthAllowed(), -3.402823e38f);
    EXPECT_EQ(design.MaximumDepthAllowed(), 3.402823e38f);
}

// Stands outside the fixture, since it needs several series and the fixture's tables have one for
// joists and one for beams.
TEST(DesignSeries, AreOfferedByKindOfMember) {
    platform::ScriptedHost host;
    Services services(host);
    clsSystem system(services);
    clsProperties installed(services, system);
    installed.DesignsMethod(IBC2021);
    clsGeometry geometry(services.texts);
    clsDesign design(services, installed);
    design.Geometry(&geometry);
    const auto offered = [&](const DesignListFilter& filter = {}) {
        return design.PickList(seriesList, filter).at(0);
    };
    EXPECT_EQ(offered(), platform::Values{"Vek-I"});
    EXPECT_EQ(offered({.OpenWeb = true}), platform::Values{"Vek-QW"});
    // Stays set until it is cleared below, so the order of these checks matters.
    design.ResidentialI = true;
    EXPECT_EQ(offered(), platform::Values{"Vek-IR"});
    design.ResidentialI = false;
    design.TypeUse(floorBeam);
    EXPECT_EQ(offered(), (platform::Values{"ZQ..", "SS..", "GLB.."}));
    EXPECT_EQ(design.PickList(seriesProductGradeList).at(0).front(), platform::Value("ZQ..|Kestrum|"));

    // A new beam begins with the first one, which the user's list decides.
    TranslationTables lists = installed.translations();
    // Moves the first beam series behind the others. The product tables are passed back unchanged,
    // so a new first entry can come from this order alone.
    lists.SeriesCodeTable[0].Value = "Vek-I|SS..|GLB..|ZQ..";
    installed.setTables(installed.tables(), lists);
    // The lists follow the new tables only after this update, so the test stops here if it fails.
    ASSERT_TRUE(installed.UpdateProductTable());
    EXPECT_EQ(design.PickList(seriesProductGradeList).at(0).front(), platform::Value("SS..|No.2|"));
}

}  // namespace
}  // namespace selvara
