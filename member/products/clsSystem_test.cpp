/*
 * Checks clsSystem against the installed system database: load combinations, regions, product
 * lists, application classes, status rows and header sizes. The fixture builds a system on a
 * scripted host and empties the product list, so that a test sees only the products it offers
 * itself. Tests change the data through a second connection and then ask the system for the
 * result. Many expected values are those of the installed tables, so a change to that data can
 * fail a test while the code is unchanged.
 */
#include "clsSystem.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "member/services/BuildingCodes.h"
#include "member/services/Services.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

using platform::errorTextOf;
using platform::Grid;
using platform::Values;

// Starts each test with its own host, services and system. The members are declared in the order
// in which they need each other: services is built from host, and system from services.
class System : public testing::Test {
protected:
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};

    // Opens a new connection on each call. The tests write through it past clsSystem, to set up
    // states that its own methods do not offer.
    platform::Database file() const {
        return platform::Database::open(services.application.Path(platform::Folder::commonData) /
                                        "Selvara.sys");
    }

    System() { system.RegenerateProductList(); }

    // Adds one row, that is one size of a product: a product with two depths takes two calls. The
    // profile is the same for all, and pickOrder goes into the beam or joist list order through
    // PickOrderB.
    void offer(const char* family, const char* memberType, const char* series, const char* product,
               float width, float depth, int pickOrder) {
        platform::Rows rows = file().table("ProductList");
        rows.add();
        rows.set("BuildingCode", family);
        rows.set("MemType", memberType);
        rows.set("Series", series);
        rows.set("Product", product);
        rows.set("Profile", "Parallel");
        rows.set("Width", width);
        rows.set("Depth", depth);
        rows.set("PickOrderB", pickOrder);
        rows.update();
    }
};

// Joins one column with blanks, so that a whole list can be compared as one text. A grid without
// rows may have no columns either, so empty() is asked before grid[column] is touched.
std::string words(const Grid& grid, int column = 0) {
    std::string all;
    for (std::size_t row = 0; !grid.empty() && row < grid[column].size(); ++row)
        all += (row ? " " : "") + platform::textOf(grid[column][row]);
    return all;
}

TEST_F(System, SetsUpTheCombinationsOfACode) {
    struct Case {
        std::int32_t code;
        DeadLoadFactors dead;
        double snowWithFloor, wind;
    };
    const Case cases[] = {
        // clang-format off
        {IBC2009,            {1, 0.6f},    0.75,  1  },
        {NBCAllowableStress, {1, 0.6f},    0.75,  1  },
        {IBC2018,            {1, 0.6f},    0.75,  0.6},
        {IBC2024,            {1, 0.6f},    0.525, 0.6},
        {NBC2010,            {1.4f, 0.9f}, 0.5,   1.4},
        {NBC2015,            {1.4f, 0.9f}, 1,     1.4},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.code);
        // The factors compare exactly: the double 0.6 from the table is cast to float on the way,
        // which gives the same value as 0.6f.
        EXPECT_EQ(system.SetupLoadCombinations(c.code), c.dead);
        EXPECT_EQ(system.SafeLoadElement(), 90);
        const auto factor = [&](const char* elements, LoadDurationIndex type) {
            const auto& rows = system.LoadCombinations(0);
            // Takes the first strength row with these elements. The result of find is used
            // unchecked, so the elements asked for must exist in every code of the table above.
            return std::ranges::find(rows, elements, &LoadCombinationRow::Elements)->Factors[type];
        };
        EXPECT_EQ(factor("D+L+S", Snow), c.snowWithFloor);
        EXPECT_EQ(factor("D+W", Wind), c.wind);
    }
}

// Without them every member would work with 0 %.
TEST_F(System, RefusesACodeWithoutCombinations) {
    // Takes away the 2018 rows of whatever building code has them. The 2021 rows stay, for the
    // last step.
    file().run({"DELETE FROM LoadCombinations WHERE Edition = '2018'"});
    const char* refusal = "No load combinations are installed for IBC ASD 2018.";
    EXPECT_PRED2(platform::contains, errorTextOf([&] { system.SetupLoadCombinations(IBC2018); }), refusal);
    EXPECT_PRED2(platform::contains, errorTextOf([&] { system.combinationsOf(IBC2018); }), refusal);
    // A refused code must not block the next one: the lists were emptied before the error, and are
    // filled again here.
    system.SetupLoadCombinations(IBC2021);
    EXPECT_FALSE(system.LoadCombinations(0).empty());
}

TEST_F(System, TellsTheCombinationsOfACodeWhileAnotherIsSetUp) {
    system.SetupLoadCombinations(IBC2018);
    // Reads NBC2015 without setting it up. Its largest floor factor is 1.5, and the kept IBC2018
    // rows have none above 1, so a mix-up of the two sets would show.
    const auto heaviest = std::ranges::max(system.combinationsOf(NBC2015), {},
                                           [](const LoadCombinationRow& row) { return row.Factors[Floor]; });
    EXPECT_EQ(heaviest.Factors[Floor], 1.5);
    for (const LoadCombinationRow& row : system.LoadCombinations(0)) EXPECT_LE(row.Factors[Floor], 1);
}

// What the analysis relies on, for every code.
TEST_F(System, HasWholeTablesOfCombinations) {
    // Declared outside the loop, so a row ID has to be unique over all codes and both uses. The
    // element IDs below are collected anew for each code, as they may repeat between codes.
    std::set<std::int32_t> ids;
    for (const BuildingCode& offered : buildingCodes) {
        const std::int32_t code = offered.DesignMethod;
        if (offered.Year == 0) continue;
        SCOPED_TRACE(offered.Name);
        system.SetupLoadCombinations(code);
        const auto &strength = system.LoadCombinations(0), &service = system.LoadCombinations(1);
        EXPECT_EQ(std::ranges::count(strength, CombinationKind::concentratedLoad, &LoadCombinationRow::Kind),
                  isLimitStates(code) ? 2 : 1);
        // The bool counts as a number: one as-entered service row for a limit states code, none
        // for the others.
        EXPECT_EQ(std::ranges::count(service, CombinationKind::asEntered, &LoadCombinationRow::Kind),
                  isLimitStates(code));

        std::map<std::int32_t, std::string> elements;
        for (const LoadCombinationRow& row : strength) {
            SCOPED_TRACE(row.ID);
            EXPECT_TRUE(ids.insert(row.ID).second);
            // emplace reports false for a key that is already there, so an element ID may occur
            // once among the strength rows of a code.
            EXPECT_TRUE(elements.emplace(row.ElementID, row.Elements).second);
            EXPECT_GT(row.Factors[Dead], 0);
            constexpr std::string_view letters = "DLSRWE";
            // The letters stand in the order of the load type indexes. For "D+L" the dead and
            // floor factors must be above 0 and the other four must not. Rows such as "Safe" spell
            // out no load types and are left out.
            for (int type = Dead; type < loadTypeCount && row.Kind == CombinationKind::ofCode; ++type)
                EXPECT_EQ(row.Factors[type] > 0, row.Elements.find(letters[type]) != std::string::npos);
        }
        EXPECT_EQ(elements[1], "D");
        EXPECT_EQ(elements[2], "D+L");
        for (const LoadCombinationRow& row : service) {
            SCOPED_TRACE(row.ID);
            EXPECT_TRUE(ids.insert(row.ID).second);
            if (row.Kind == CombinationKind::ofCode) {
                // A service row must share its element ID with a strength row of the same
                // elements. An ID that no strength row has yields an empty text here, and so fails
                // the comparison.
                EXPECT_EQ(elements[row.ElementID], row.Elements);
            }
        }
    }
}

TEST_F(System, TellsTheRegionOfACode) {
    struct Case {
        std::int32_t code;
        const char* name;
        std::int32_t region;
    };
    // With a code other than 0 the name plays no part. The last row ends at 0x20000, which is also
    // the answer for a name that neither lookup finds.
    const Case cases[] = {
        {IBC2024, "", 0x10000},
        {NBCAllowableStress, "", 0x20000},
        {0, "", 0x10000},
        {0, "2015", 0x10000},
        {0, "Allowable Stress Design", 0x10000},
        {0, "Allowable Stress Design 2021", 0x10000},
        {0, "Canadian Limit States Design 2015", 0x20000},
        {0, "Canadian Allowable Stress Design", 0x20000},
        {0, "2009", 0x20000},
    };
    for (const Case& c : cases) EXPECT_EQ(system.BuildingCodeRegion(c.code, c.name), c.region) << c.name;
}

TEST_F(System, ListsTheProductsOnOffer) {
    // The 240 is entered before the 210, though the lists below give the 210 first. The 210 has
    // two depths, and must still be listed once.
    offer("ICBO", "Joist", "Vek-I", "240", 2.5f, 11.875f, 3);
    offer("ICBO", "Joist", "Vek-I", "210", 2.5f, 9.5f, 2);
    offer("ICBO", "Joist", "Vek-I", "210", 2.5f, 11.875f, 2);
    offer("ICBO", "Beam", "ZQ..", "Beam 1000's", 1.75f, 9.25f, 1);
    offer("ICBO", "Beam", "ZQ..", "Beam 1000's", 3.5f, 14, 1);
    offer("NBC", "Joist", "Vek-I", "165", 1.75f, 16, 1);

    using enum SystemList;
    const auto list = [&](SystemList which, const ListFilter& filter) {
        return words(system.PickList(which, filter));
    };
    EXPECT_EQ(list(series, {.Category = "'Vek-I','ZQ..'"}), "Vek-I");
    EXPECT_EQ(list(series, {.Beam = true, .Category = "Vek-I, ZQ.."}), "ZQ..");
    EXPECT_EQ(list(seriesProductGrade, {.Category = "\"Vek-I\""}), "Vek-I|210| Vek-I|240|");
    EXPECT_EQ(list(products, {.Category = "Vek-I", .Item = "'240','210'"}), "210 240");
    // The 210 is asked for too, but is offered under ICBO only, so the Canadian code lists just
    // the 165.
    EXPECT_EQ(list(products, {.BuildingCode = NBC2015, .Category = "Vek-I", .Item = "165,210"}), "165");
    EXPECT_EQ(list(products, {.Category = "ZQ..", .Item = "'Beam 1000''s'"}), "Beam 1000's");
    EXPECT_EQ(list(products, {.Category = "Vek-I"}), "");

    // Nothing is offered in the width 5.25, so only 1.75 comes back. While Width is 0 the depths
    // of both beams count, and 9.25 becomes the id 9250. With Width 3.5 only the 14 is left.
    ListFilter beam{.Category = "ZQ..", .Item = "Beam 1000's", .Widths = "1.75,5.25", .Depths = "9.25,14"};
    EXPECT_EQ(list(widths, beam), "1.75");
    EXPECT_EQ(list(depths, beam), "9250 14000");
    beam.ScaledID = false;
    EXPECT_EQ(list(depths, beam), "9.25 14");
    beam.Width = 3.5f;
    EXPECT_EQ(list(depths, beam), "14");

    // Without an item a joist lists the depths of its series, a beam none.
    EXPECT_EQ(list(depths, {.Category = "Vek-I", .Depths = "11.875,16"}), "11875 16000");
    EXPECT_EQ(list(depths, {.Category = "ZQ..", .Depths = "9.25"}), "");
    EXPECT_EQ(list(depths, {.Category = "Vek-I", .Item = "210"}), "");

    // Each call goes one step down the order of precedence. The first has only a series and takes
    // both beams. The second has a product, which wins over the series, and takes both rows of the
    // 210. The third has only a key and takes the one row of the 165.
    system.Update(true, "", "ZQ..", 0);
    system.Update(true, "210", "ZQ..", 0);
    system.Update(true, "", "", file().lastKey());
    const auto inactive = [&] {
        std::string products;
        // The column "Series:" holds the product's name, as the expected text shows.
        for (platform::Rows row = system.CustomTable("", "", "", ""); row.any(); row.next())
            if (platform::as<bool>(row["Inactive"])) products += platform::textOf(row["Series:"]) + ";";
        return products;
    };
    EXPECT_EQ(inactive(), "165;210;210;Beam 1000's;Beam 1000's;");
    EXPECT_EQ(words(system.PickList(SystemList::series, {.Beam = true, .Category = "ZQ.."})), "");
    system.ClearTable();
    EXPECT_EQ(inactive(), "");

    // The limits are upper bounds. A width of 3.4 drops only the 3.5 beam of the six rows. A depth
    // of 11 keeps the 210 at 9.5 and drops it at 11.875, and the beams fall out by their series.
    EXPECT_EQ(system.CustomTable("", "", "", "3.4").count(), 5);
    EXPECT_EQ(system.CustomTable("'Vek-I'", "'210','Beam 1000''s'", "11", "").count(), 1);
}

TEST_F(System, ListsWhatNeedsNoProducts) {
    const Grid codes = system.PickList(SystemList::buildingCodes);
    // The position of the id is used in the second column. 65537 is 0x10001, the value of IBC2009.
    // Were it not listed, at() would throw instead of reading past the end.
    const auto of2009 = std::ranges::find(codes[0], platform::Value("65537")) - codes[0].begin();
    EXPECT_EQ(codes[1].at(of2009), platform::Value("2009 IBC ASD (US)"));
    EXPECT_EQ(std::ranges::count(codes[0], platform::Value("65538")), 0) << "allowable stress in Canada";
    EXPECT_EQ(words(system.PickList(SystemList::safeLoads)), "200 300 1000 2000");

    const Grid roofs =
        system.PickList(SystemList::applicationClasses, {.BuildingCode = NBC2015, .Use = "Roof Beam"});
    // The first 22 characters cover the first two descriptions, "Roof" and "Snow roof, 25 psf".
    EXPECT_EQ(words(roofs, 1).substr(0, 22), "Roof Snow roof, 25 psf");
    EXPECT_EQ(roofs[1].back(), platform::Value("Wind, 20 psf"));
    EXPECT_EQ(words(system.PickList(SystemList::applicationClasses, {.Use = "Floor"})).substr(0, 8),
              "19 20 21");

    // Plates lie flat: as wide as the wall.
    const Grid plates = system.PickList(SystemList::headerSizes, {.HeaderType = 55});
    EXPECT_EQ(words(plates, 1), "(2) 2x4 Plate (2) 2x6 Plate (2) 2x8 Plate");
    EXPECT_EQ(words(plates, 2), "1.5 1.5 1.5");
    EXPECT_EQ(words(plates, 3), "3.5 5.5 7.25");
}

TEST_F(System, AnswersForApplicationClasses) {
    const auto office = system.AppClassInfo(23);
    ASSERT_TRUE(office);
    EXPECT_EQ(office->LiveLoad, 50);
    EXPECT_EQ(office->DeadLoad, 15);
    EXPECT_EQ(office->PartitionLoad, 15);
    EXPECT_EQ(office->SafeLoad, 2000);
    EXPECT_EQ(office->LoadDurationIndex, Floor);
    EXPECT_FALSE(office->Residential);

    // Snow acts longer than the United States assume.
    EXPECT_EQ(system.AppClassInfo(27, IBC2021)->LoadDuration, 115);
    // Class 27 has its Canadian counterpart in 127. Asked for with a code of the other region,
    // each gives the loads of its counterpart: 27 under NBC2015 has the 100 of 127, and 127 under
    // IBC2021 the 115 of 27.
    EXPECT_EQ(system.AppClassInfo(27, NBC2015)->LoadDuration, 100);
    EXPECT_EQ(system.AppClassInfo(127, IBC2021)->LoadDuration, 115);
    EXPECT_FALSE(system.AppClassInfo(1));

    EXPECT_EQ(system.AppClassBuildingCode(27), IBC2009);
    EXPECT_EQ(system.AppClassBuildingCode(127), NBC2010);
    EXPECT_EQ(system.AppClassBuildingCode(1), 0);
    EXPECT_EQ(system.AppClassDesc(27), "Snow roof, 25 psf");
    EXPECT_EQ(system.AppClassDesc(1), "");

    file().run({"UPDATE AppClasslist SET Inactive = -1 WHERE AppClassID = 27"});
    // The system keeps class rows in memory, so the source is set again after the change. An
    // inactive class gives no loads, yet its counterpart still translates to it.
    system.DataSource(file());
    EXPECT_FALSE(system.AppClassInfo(27));
    EXPECT_EQ(system.AppClassTranslate(127), 27);
}

TEST_F(System, HasTheLiveLoadsOfTheCanadianCode) {
    constexpr double psf = 20.885;  // of 1 kPa
    const std::map<std::string, double> kilopascals = {
        // NBC, table 4.1.5.3
        {"Residential, living areas", 1.9},
        {"Residential, sleeping areas", 1.9},
        {"Residential, attic with storage", 1.4},
        {"Office, first floor", 4.8},
        {"Office, upper floors", 2.4},
        {"Office, lobby or corridor", 4.8},
        {"Retail, first floor", 4.8},
        {"Retail, upper floors", 4.8},
        {"Hotel, guest rooms", 1.9},
        {"School, classrooms", 2.4},
        {"Hospital, patient rooms", 1.9},
        {"Library, reading rooms", 2.9},
        {"Assembly, movable seats", 4.8},
        {"Storage, light", 4.8},
    };
    const Grid floors =
        system.PickList(SystemList::applicationClasses, {.BuildingCode = NBC2015, .Use = "Floor"});
    // Equal sizes catch a class that is missing from the map or from the list. A name that the map
    // does not know makes at() throw in the loop.
    ASSERT_EQ(floors[0].size(), kilopascals.size());
    for (const platform::Value& id : floors[0]) {
        const auto number = platform::as<std::int32_t>(id);
        const std::string name = system.AppClassDesc(number);
        // The classes hold rounded psf, hence the tolerance of 1: 1.9 kPa is 39.7 psf and 4.8 kPa
        // is 100.2 psf.
        EXPECT_NEAR(system.AppClassInfo(number)->LiveLoad, kilopascals.at(name) * psf, 1) << name;
    }
}

// The first floor has a larger live load in Canada, and nothing else of its own.
TEST_F(System, AnOfficeHasTheSameLoadsOnEachFloorButForOne) {
    constexpr std::int32_t firstFloor = 41, upperFloors = 23;
    // The first number is added to the class id to reach the region: 41 is the first floor in the
    // United States and 141 the one in Canada. The second is the live load expected there.
    for (const auto& [region, live] : {std::pair{0, 50}, {100, 100}}) {
        const auto first = system.AppClassInfo(firstFloor + region),
                   upper = system.AppClassInfo(upperFloors + region);
        EXPECT_EQ(std::tuple(first->LiveLoad, first->PartitionLoad, first->SafeLoad),
                  std::tuple(live, upper->PartitionLoad, upper->SafeLoad));
    }
}

TEST_F(System, KeepsStatusRows) {
    const platform::Date january{45672};
    // The day matches, but the fixture has emptied the list, and that alone makes it invalid. One
    // product is enough to turn the answer.
    system.SaveStatus(1, {"", "45672", "", "", "who's"});
    EXPECT_FALSE(system.IsValidProductList(january));  // an empty list
    offer("ICBO", "Joist", "Vek-I", "210", 2.5f, 9.5f, 2);
    EXPECT_TRUE(system.IsValidProductList(january));
    EXPECT_FALSE(system.IsValidProductList({45673}));

    // Empty values leave the stored ones: the day changes, "x" fills the third place and "who's"
    // stays in the fifth, with its apostrophe intact.
    system.SaveStatus(1, {"", "45700", "x", "", ""});
    EXPECT_EQ(system.GetStatus(1), (StatusValues{"", "45700", "x", "", "who's"}));
    EXPECT_EQ(system.GetStatus(2), StatusValues());

    // The three values left out are empty and so change nothing. The day 0 matches a date without
    // a value.
    system.SaveStatus(1, {"", "0"});
    EXPECT_TRUE(system.IsValidProductList({}));  // the data names no date

    EXPECT_EQ(system.RegenerateProductList().count(), 0);
    EXPECT_FALSE(system.IsValidProductList({}));
}

TEST_F(System, IsReadAsInstalledWhereTheUserCanHaveNoCopy) {
    std::filesystem::permissions(file().path(), std::filesystem::perms::owner_read);
    // No folder can be made below /dev/null, so a copy for the user is impossible. Both obstacles
    // must be in place before the new clsSystem is built, as its constructor chooses the file. The
    // variable is removed afterwards, so that later tests in the process do not inherit it.
    setenv("XDG_DATA_HOME", "/dev/null", 1);
    EXPECT_TRUE(clsSystem(services).HangerHeaderSize(425));
    unsetenv("XDG_DATA_HOME");
}

TEST_F(System, KnowsHeaderSizes) {
    // The width is that of one ply, 1-3/4 or 1.75, and the number in brackets is the plies. These
    // sizes are exact as floats, so they can be compared without a tolerance.
    const auto size = system.HangerHeaderSize(425);  // two plies of laminated veneer
    ASSERT_TRUE(size);
    EXPECT_EQ(system.HangerHeaderDesc(425), "(2) 1-3/4 x 11-7/8");
    EXPECT_EQ(size->Width, 1.75f);
    EXPECT_EQ(size->Height, 11.875f);
    EXPECT_EQ(size->Plies, 2);
    EXPECT_FALSE(system.HangerHeaderSize(1));
    EXPECT_EQ(system.HangerHeaderDesc(1), "");
}

}  // namespace
}  // namespace selvara
