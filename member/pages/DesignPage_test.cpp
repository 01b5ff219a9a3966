/*
 * Works the Design page with picks, clicks and keys, and checks the record, the picks shown and
 * the pages opened.
 */
#include "DesignPage.h"

#include "PageTest.h"
#include "member/editing/KindEdits.h"

namespace selvara {
namespace {

class DesignPageTest : public PageTest<DesignPage> {
protected:
    void become(Kind kind) {
        workspace.edit([kind](Editing member) { chooseKind(member, kind); });
    }
    // Sorted and joined by a bar, the texts compare equal whatever the order of picking; no pick
    // gives an empty string.
    std::string picks(const char* name) {
        QStringList texts;
        for (const QListWidgetItem* item : find<QListWidget>(name).selectedItems()) texts << item->text();
        texts.sort();
        return texts.join('|').toStdString();
    }
};

TEST_F(DesignPageTest, PicksAreDesignedAndLeadToTheResults) {
    pick("lstInput(0)", "240");
    pick("lstInput(1)", "11.875");
    pick("lstInput(2)", "12");
    click("cmdToolBar(13)");
    EXPECT_EQ(record().Product, "240");
    EXPECT_EQ(record().Depth, 11.875f);
    // The list is in inches and the record in feet: 12 / 12 = 1.
    EXPECT_EQ(record().Tributary, 1);
    EXPECT_EQ(window.opened, std::vector{Tab::results});

    pick("lstInput(0)", "240", Qt::ControlModifier);  // a joist has one pick, and never none
    EXPECT_EQ(picks("lstInput(0)"), "240");
    EXPECT_TRUE(workspace.results());
}

TEST_F(DesignPageTest, RefusedEntryStopsTheDesignEveryTime) {
    type("cboInput(13)", "40000");
    click("cmdToolBar(13)");
    // The second click must meet the same refusal, not design with the old number of plies.
    click("cmdToolBar(13)");
    EXPECT_TRUE(window.opened.empty());
    EXPECT_EQ(focus(), "cboInput(13)");
    EXPECT_EQ(record().Multiple, 1);
}

TEST_F(DesignPageTest, CustomSpacingAndTheListTakeTurns) {
    type("txtInput(7)", "1 8");
    EXPECT_EQ(picks("lstInput(2)"), "");
    // Escape drops the typed text before it is entered, so the list shows its 16 again.
    press(Qt::Key_Escape);
    EXPECT_EQ(picks("lstInput(2)"), "16");

    enter("txtInput(7)", "1 8");
    EXPECT_EQ(text("txtInput(7)"), "1'- 8.0\"");
    EXPECT_EQ(picks("lstInput(2)"), "");
    pick("lstInput(2)", "16");
    EXPECT_EQ(text("txtInput(7)"), "");
    EXPECT_FLOAT_EQ(record().Tributary, 16 / 12.0f);

    click("txtInput(7)");
    // The 2 replaces the selected zero length, and Backspace then empties the box, which brings
    // the offer back.
    type("2");
    press(Qt::Key_Backspace);
    EXPECT_EQ(text("txtInput(7)"), "0'- 0.0\"");
    press(Qt::Key_Tab);
    EXPECT_EQ(text("txtInput(7)"), "");
    EXPECT_EQ(picks("lstInput(2)"), "16");
}

TEST_F(DesignPageTest, ADepthThatTheNextBeamLacksIsLeftToTheDesign) {
    become(Kind::beam);
    pick("lstInput(0)", "GluLam 24F");
    pick("lstInput(1)", "15");
    // The first round takes the depth of 15 away; the second shows that going back to the old
    // series does not restore it.
    for (const char* series : {"2.0E Kestrum", "GluLam 24F"}) {
        pick("lstInput(0)", series);
        EXPECT_EQ(picks("lstInput(1)"), "(Select All)") << series;
    }
}

TEST_F(DesignPageTest, TrussKeepsSeveralPicksThroughOtherEdits) {
    become(Kind::parallelTruss);
    pick("lstInput(1)", "14");
    pick("lstInput(1)", "20", Qt::ControlModifier);
    pick("lstInput(0)", "T");
    enter("cboInput(13)", "2");
    EXPECT_EQ(picks("lstInput(1)"), "14|20");
    EXPECT_EQ(workspace.document().OutputData().DepthList, "14|20");
}

TEST_F(DesignPageTest, ListsNeverRunOutOfEntries) {
    ProductChoices many{std::vector<cItem>(20000, {"14", 14000})};
    cListBoxExt list("list");
    list.SetupListBox(many);
    // Only the last entry differs from the first filling, so finding 16 at place 19999 shows that
    // the list was refilled to its very end.
    many.Entries.back() = {"16", 16000};
    list.SetupListBox(many);
    EXPECT_EQ(list.item(19999)->text(), "16");
}

}  // namespace
}  // namespace selvara
