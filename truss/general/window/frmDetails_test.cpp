/*
 * Drives the real window through its control names and compares the truss input afterwards, once
 * after Continue and once after Escape.
 */
#include "frmDetails.h"

#include "truss/testing/WorkspaceTest.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

struct DetailsWindow : WorkspaceTest, WindowUser {
    // Gives the left end an overhang before the window opens; the right end has none, so its loads
    // must stay hidden.
    DetailsWindow() { records.input.LeftEnd.TopChordAdjustment = 6; }

    bool showWith(std::function<void()> steps) {
        // The steps are handed over first, because showModal does not return until they have
        // closed the window.
        inDialog("frmDetails", std::move(steps));
        return frmDetails(workspace).showModal();
    }
};

TEST_F(DetailsWindow, ContinueTakesTheLoadsAsTheBoxesShowThem) {
    EXPECT_TRUE(showWith([&] {
        EXPECT_EQ(text("cbo(1)"), "Bearing on wood");
        EXPECT_FALSE(find<QLabel>("pic(1)").pixmap().isNull());
        EXPECT_FALSE(isShown("fraLoads(1)"));

        enter("txtLoad_Left(1)", ".");
        EXPECT_EQ(text("txtLoad_Left(1)"), "0");
        // This must end as 12.5 in the record: the minus, the comma, the second point and the inch
        // mark drop out.
        enter("txtLoad_Left(0)", "-1,2.5.\"");
        EXPECT_NE(text("lblLoads(0)").find("does not include these loads"), std::string::npos);
        picture("frmDetails");
        // The last load is typed and followed directly by the click, which must still store the
        // 40.
        type("txtLoad_Left(2)", "40");
        click("cmd(0)");
    }));
    EXPECT_EQ(records.input.LeftEnd.ReinforceLoads,
              (ReinforcementLoads{.PointLiveLoad = 12.5, .UniformLiveLoad = 40}));
}

TEST_F(DetailsWindow, ClosingChangesNothing) {
    const TrussInput before = records.input;
    EXPECT_FALSE(showWith([&] {
        enter("txtLoad_Left(0)", "5");
        press(Qt::Key_Escape);
    }));
    EXPECT_EQ(records.input, before);
}

}  // namespace
}  // namespace trelvapi
