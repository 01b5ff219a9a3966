/*
 * Checks when a typed ratio is raised to the least one, and which floor inputs each kind of member
 * shows. The ratio tests rest on the member starting with a live load ratio of 480.
 */
#include "ServiceabilityPage.h"

#include "PageTest.h"
#include "member/editing/KindEdits.h"

namespace selvara {
namespace {

using ServiceabilityPageTest = PageTest<ServiceabilityPage>;

TEST_F(ServiceabilityPageTest, SmallerRatioNeedsALookAtTheListOrAnotherUse) {
    enter("cboInput(11)", "420");
    EXPECT_EQ(text("cboInput(11)"), "480");

    // Picking from the list lifts the limit, so 420 now stands.
    pick("cboInput(11)", "480");
    enter("cboInput(11)", "420");
    EXPECT_EQ(record().LLDefl, 420);

    // Another kind makes the present 420 the least ratio, and 400 is raised to it.
    workspace.edit([](Editing member) { chooseKind(member, Kind::parallelTruss); });
    enter("cboInput(11)", "400");
    EXPECT_EQ(text("cboInput(11)"), "420");

    // Another use sets the least ratio to 0, so even 250 is taken.
    workspace.edit(chooseRoof);
    enter("cboInput(11)", "250");
    EXPECT_EQ(record().LLDefl, 250);
}

TEST_F(ServiceabilityPageTest, ARatioThatAnotherProgramHasSavedIsTheLeastOne) {
    platform::Database::open(path).run({"UPDATE Product SET LLDefl = 360"});
    // Reading the file anew makes 360 the least; with the former 480, the 420 typed next would be
    // raised.
    window.run([&] { workspace.refresh(); });
    enter("cboInput(11)", "420");
    EXPECT_EQ(record().LLDefl, 420);
}

TEST_F(ServiceabilityPageTest, FloorInputsAreThoseOfTheKind) {
    // The rating starts out checked, so this click turns it off.
    click("chkInput(4)");
    pick("cboInput(16)", "5/8\" Gypsum");
    pick("cboInput(21)", "Nailed");
    EXPECT_FALSE(record().CheckPerformance);
    EXPECT_EQ(record().Ceiling, 2);
    EXPECT_FALSE(record().Glued);

    workspace.edit([](Editing member) { chooseKind(member, Kind::parallelTruss); });
    EXPECT_TRUE(isShown("cboInput(16)"));
    EXPECT_FALSE(isShown("cboInput(17)"));
    workspace.edit([](Editing member) { chooseKind(member, Kind::beam); });
    EXPECT_FALSE(isShown("cboInput(16)"));
    EXPECT_FALSE(isShown("chkInput(4)"));
    EXPECT_TRUE(isShown("cboInput(11)"));
}

}  // namespace
}  // namespace selvara
