/*
 * Fills a small product list and checks how its rows expand, condense and are switched off,
 * written as one line of text per state. Further tests start the workspace again and look at what
 * it restores: the product data after a question to the user, and the default building code from
 * the settings. Calling told() hands over the messages so far and empties them, so a later call
 * shows just the new ones.
 */
#include "ProductGroups.h"

#include "Options.h"
#include "WorkspaceTest.h"
#include "member/services/BuildingCodes.h"

namespace selvara {
namespace {

class ProductList : public WorkspaceTest {
protected:
    // Two types with series, and between them one without.
    ProductList() {
        // The new list holds these seven rows alone, which makes the texts and the count of 7
        // below exact. Their indexes run from 0 to 6.
        platform::Rows list = system.RegenerateProductList();
        for (const auto& [type, series] : {
                 std::pair{"A", "1"},
                 // clang-format off
                 {"A", "1"},
                 {"A", "2"},
                 {"B", "" },
                 {"B", "" },
                 {"C", "3"},
                 {"C", "4"}
                 // clang-format on
             }) {
            list.add();
            list.set("Series", std::string(type));
            list.set("Product", std::string(series));
            list.update();
        }
    }

    // A "-" stands behind what is switched off, and hidden rows are in parentheses.
    static std::string rowsOf(const ProductGroups& groups) {
        std::string all;
        for (const ProductRow& row : groups.rows()) {
            const std::string name = row.type + row.series + (row.inactive ? "-" : "");
            all += (row.shown ? name : "(" + name + ")") + " ";
        }
        return all;
    }
};

TEST_F(ProductList, ATypeExpandsToItsSeries) {
    ProductGroups groups(system, {.DepthLimit = "0"});
    const std::string condensed = "A1 (A1) (A2) B (B) C3 (C4) ";
    EXPECT_EQ(rowsOf(groups), condensed);
    // Rows 0, 3 and 5 begin A, B and C. B has no series, so nothing more appears, and the second
    // A1 stays hidden as a repeat.
    for (const int row : {0, 3, 5}) groups.ToggleGroup({row, row});
    EXPECT_EQ(rowsOf(groups), "A1 (A1) A2 B (B) C3 C4 ");
    // Row 2 is A2, in the middle of its type. Condensing from there still reaches the whole group.
    for (const int row : {2, 5}) groups.ToggleGroup({row, row});
    EXPECT_EQ(rowsOf(groups), condensed);

    EXPECT_EQ(groups.columnAfterClick(0, ProductColumn::inactive), ProductColumn::series);
    EXPECT_EQ(groups.columnAfterClick(3, ProductColumn::series), ProductColumn::type);
}

TEST_F(ProductList, EveryRowShowsWhatIsStoredForIt) {
    ProductGroups groups(system, {});
    groups.ToggleGroup({0, 0});
    groups.SetInactive({0, 0, ProductColumn::type}, true);
    EXPECT_EQ(rowsOf(groups), "A1- (A1-) A2- B (B) C3 (C4) ");
    // Only A1 comes back on, in both of its rows, while A2 keeps what the type was given before.
    groups.SetInactive({0, 0, ProductColumn::series}, false);
    // Drawn upwards from C3 to the first B row. B is widened to both of its rows, and C4 stays on.
    groups.SetInactive({5, 3, ProductColumn::series}, true);
    EXPECT_EQ(rowsOf(groups), "A1 (A1) A2- B- (B-) C3- (C4) ");
    // A new object takes the flags from the table but not the expanded state, so A2 is hidden
    // again.
    EXPECT_EQ(rowsOf(ProductGroups(system, {})), "A1 (A1) (A2-) B- (B-) C3- (C4) ");
}

TEST_F(ProductList, CommandsDoNothingWithoutRows) {
    ProductGroups groups(system, {.CategoryFilter = " 'Z' "});
    groups.ToggleGroup({-1, -1});
    // Row 0 is outside as well when the filter leaves no rows.
    groups.SetInactive({0, 0}, true);
    EXPECT_EQ(rowsOf(groups), "");
}

TEST_F(ProductList, OneOfOtherProductDataIsRestoredWhenTheUserAgrees) {
    system.SaveStatus(1, {"", "1"});
    host.answers = {platform::answerCancel};
    // Cancelling leaves the old data in place, so the next start asks again.
    EXPECT_FALSE(activate(workspace.member()));
    EXPECT_EQ(told(), services.texts[4094]);
    EXPECT_EQ(ProductGroups(system, {}).rows().size(), 7u);

    EXPECT_TRUE(activate(workspace.member()));
    EXPECT_EQ(told(), services.texts[4094] + "|" + services.texts[4090]);
    EXPECT_EQ(host.setting("VERSIONDATE"), system.GetStatus(1)[1]);
    // The stored date now matches that of the products, and the third start has nothing to ask.
    EXPECT_FALSE(activate(workspace.member()));
    EXPECT_EQ(told(), "");
}

TEST_F(WorkspaceTest, TheDefaultCodeComesBackFromTheSettings) {
    const auto afterStart = [this](std::int32_t chosen) {
        chooseDefaultCode(workspace.member(), chosen);
        // Clearing the property first proves that the value comes from the settings.
        properties.DefaultDesignsMethod(0);
        activate(workspace.member());
        return properties.DefaultDesignsMethod();
    };
    // A code without a year is not restored as itself but as NBC2010.
    for (const BuildingCode& code : buildingCodes)
        EXPECT_EQ(afterStart(code.DesignMethod), code.Year == 0 ? NBC2010 : code.DesignMethod) << code.Name;
    afterStart(IBC2012);
    EXPECT_EQ(host.setting("BUILDINGCODE"), "Allowable Stress Design 2012");

    const std::string ofNewerProgram = "Allowable Stress Design 2999";
    host.setSetting("BUILDINGCODE", ofNewerProgram);
    activate(workspace.member());
    EXPECT_EQ(properties.DefaultDesignsMethod(), IBC2009);
    // An unknown name falls back to IBC2009 but is left in the settings, so the newer program
    // still finds it.
    EXPECT_EQ(host.setting("BUILDINGCODE"), ofNewerProgram);
}

}  // namespace
}  // namespace selvara
