/*
 * Designs a joist against a sample hanger service and checks what the hanger page asks for,
 * offers, sorts and refuses. The fixture designs first and then picks the header type and size, so
 * the tests start from a filled list.
 */
#include "HangerPage.h"

#include <QHeaderView>
#include <QTableView>

#include "PageTest.h"
#include "member/editing/SpanEdits.h"
#include "member/hangers/testing/SampleService.h"
#include "member/workspace/DesignCommand.h"

namespace selvara {
namespace {

constexpr const char *leftGrid = "grdHgrInput(1)", *leftHanger = "txtHgrInput(0)";

// A floor joist with 660 lb at each end; the left one hangs from two plies of LVL.
class HangersOnThePage : public PageTest<HangerPage> {
protected:
    HangersOnThePage() {
        // Must be in place before the design and the picks below can ask for hangers.
        useSampleService(host);
        workspace.edit([](Editing member) {
            enterSpan(member, 1, "15");
            member.record().Depth = 11.875f;
            // A span of 15 feet brings 15 / 2 * 1.6 = 12 square feet to each end, so 660 lb means
            // 55 lb per square foot.
            member.record().Tributary = 1.6f;
        });
        design();
        pick("cboHgrInput(3)", "LVL DF/SP");
        pick("cboHgrInput(4)", "(2) 1-3/4 x 11-7/8");
    }
    void design() {
        window.run([this] { designMember(workspace); });
    }
    QTableView& grid() { return find<QTableView>(leftGrid); }
    // Reads a column in the order shown, with the chosen row in brackets. A space follows each
    // cell, also the last.
    std::string cells(int column) {
        std::string all;
        for (int row = 0; row < grid().model()->rowCount(); ++row) {
            const std::string text = cell(leftGrid, row, column);
            all += grid().selectionModel()->isRowSelected(row) ? "[" + text + "] " : text + " ";
        }
        return all;
    }
    void sortBy(int column) {
        const QHeaderView& headings = *grid().horizontalHeader();
        // The viewport position takes sideways scrolling into account; half the width puts the
        // click in the middle of the heading.
        clickAt(*headings.viewport(),
                {headings.sectionViewportPosition(column) + headings.sectionSize(column) / 2, 5});
    }
};

TEST_F(HangersOnThePage, ShowWhatWasAskedAndOffered) {
    std::string request, hanger;
    // Box 14 is the editable flange length, here 3.5, between the joist size and the slope.
    for (int box = 0; box <= 15; ++box) request += text(QString("txtHgrInput(%1)").arg(box)) + "|";
    EXPECT_EQ(request,
              "None Selected|11.875\" Vek-I 210|660|100|0|100|660|100|0|100|1.75|1.75|I Joist "
              "(1.500)|2.5x11.875|3.5|0º|");
    for (int column = 0; column < 11; ++column) hanger += cell(leftGrid, 2, column) + "|";
    EXPECT_EQ(hanger, "HX-5*|2.560|11.880|2.000|2.500|(4) 0.148x3|(2) 0.148x3|(2) 0.148x1.5|1300|100|28|");
    EXPECT_EQ(cell(leftGrid, 0, 4), "");
}

TEST_F(HangersOnThePage, SortByValueAndKeepTheChoice) {
    clickCell(leftGrid, 2, 0);
    sortBy(9);
    // As text, 100 would come before 70; by value it comes after.
    EXPECT_EQ(cells(9), "70 70 [100] 462 600 ");
    sortBy(6);
    EXPECT_EQ(cells(0), "[HX-5*] HX-2 HX-1 LSSR-1* LSSR-1* ");
    // The second click on a heading turns the order round, so row 2 is now HX-1, and the pick must
    // follow the shown order.
    sortBy(6);
    clickCell(leftGrid, 2, 0);
    EXPECT_EQ(cells(0), "LSSR-1* LSSR-1* [HX-1] HX-2 HX-5* ");
    EXPECT_EQ(text(leftHanger), "HX-1 Face:(10) 0.148x3 Joist:(2) 0.148x1.5");

    click("cmdHgrToolBar(0)");
    EXPECT_EQ(text(leftHanger), "");
    EXPECT_FALSE(grid().selectionModel()->hasSelection());
}

TEST_F(HangersOnThePage, FollowTheTopFlange) {
    // The x beeps and is dropped, which leaves 2" to be entered; HX-5* then falls out of the list.
    enter("txtHgrInput(14)", "x2\"");
    EXPECT_EQ(host.beeps, 1);
    EXPECT_EQ(cells(0), "HX-1 HX-2 LSSR-1* LSSR-1* ");
    enter("txtHgrInput(14)", "1-3/4");
    for (const char* refused : {"99999", "7/4"}) {
        enter("txtHgrInput(14)", refused);
        EXPECT_EQ(record().FlangeLength[0], 1.75);
        // Puts the box back before the next try.
        press(Qt::Key_Escape);
    }

    pick("cboHgrInput(0)", "Face Mount");
    EXPECT_FALSE(isShown("cboHgrInput(5)") || isShown("txtHgrInput(14)") || isShown("lblHgrInput(22)"));
    // Box 114 belongs to the right end, whose style was not changed.
    EXPECT_TRUE(isShown("txtHgrInput(114)"));
}

TEST_F(HangersOnThePage, SayWhyThereAreNone) {
    EXPECT_FALSE(isShown("lblNoHangers(0)"));
    // With nothing left to answer the request, the reason is shown in place of a list.
    host.web = {};
    pick("cboHgrInput(0)", "Top Flange");
    EXPECT_EQ(cells(0), "");
    EXPECT_TRUE(isShown("lblNoHangers(0)"));
    EXPECT_TRUE(text("lblNoHangers(0)").ends_with("The hanger service cannot be reached."));
}

TEST_F(HangersOnThePage, LeaveAnEndThatDoesNotHang) {
    // The overhang ends the need for a hanger at the left, so after the new design the page moves
    // to the right tab.
    workspace.edit([](Editing member) { enterOverhang(member, leftEnd, "2"); });
    design();
    const auto& ends = find<platform::PageTabs>("tabHangers");
    EXPECT_FALSE(ends.isTabEnabled(leftEnd));
    EXPECT_EQ(ends.current(), rightEnd);
}

}  // namespace
}  // namespace selvara
