/*
 * Checks the controls through a full set of forms that share one store with the test. Records go
 * into the store, a list entry picks them up, and the stamp on that entry is compared. The rest
 * covers the index rules of lists and control arrays, the growth of a grid and the prompts.
 */
#include "Forms.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace quenmar {
namespace {

using platform::errIndex;
using platform::errorOf;

class FormsTest : public testing::Test {
protected:
    PendingMessageStore pending;
    // Declared after the store, because its constructor empties the store and its lists keep the
    // pointer.
    Forms forms{&pending};
    cListBox& list = forms.gfrmDesign.lstOverLoaded;
};

TEST_F(FormsTest, AConstraintOutranksAWarningAndAWarningTheRest) {
    struct Case {
        std::vector<int> types;
        int summary;
    };
    // In {1, 3, 2} the 3 wins although 2 came last; {1, 4} and {4, 1} hold neither 2 nor 3, so the
    // last one counts.
    const Case cases[] = {
        {{}, 0}, {{2, 1}, 2}, {{1, 3, 2}, 3}, {{1, 4}, 4}, {{4, 1}, 1},
    };
    for (const Case& c : cases) {
        pending.ClearMessage();
        for (const int type : c.types) pending.LastMessage({.ErrorType = type});
        EXPECT_EQ(pending.LastErrorType(), c.summary);
    }
}

TEST_F(FormsTest, AnEntryCarriesTheLastTextThatMayNotBeIgnored) {
    pending.LastMessage({11, 2, false, 3});
    pending.LastMessage({12, 0, true, 1});
    pending.LastMessage({13, 0, true, 1});
    EXPECT_FALSE(pending.LastIgnoreMessage());
    list.AddItem("first");
    list.AddItem("second");
    pending.LastMessage({14, 4, true, 1});
    pending.LastMessage({15, 0, true, 2});
    list.AddItem("third");

    const auto stamp = [&](int i) {
        return std::vector{list.ItemData(i), list.ItemID(i), list.ItemStatus(i), list.ItemAttribute(i)};
    };
    // Record 11 is the only one of the three that may not be ignored. Taking it emptied the store,
    // so the second entry stays at zeros.
    EXPECT_EQ(stamp(0), (std::vector{11, 2, 0, 3}));
    EXPECT_EQ(stamp(1), (std::vector{0, 0, 0, 0}));
    // Here both records may be ignored, so the later one, 15, is used and the status is -1.
    EXPECT_EQ(stamp(2), (std::vector{15, 0, -1, 2}));
}

TEST_F(FormsTest, PreservedRecordsServeEveryLineUntilTheyAreCleared) {
    // The store is empty, so this makes a record just to hold the flag.
    pending.LastIgnoreMessage(true);
    pending.PreserveFlags(true);
    list.AddItem("one");
    list.AddItem("two");
    EXPECT_EQ(list.ItemStatus(1), -1);
    EXPECT_EQ(pending.MessageCount(), 1);

    pending.ClearMessage();
    EXPECT_FALSE(pending.LastIgnoreMessage());
    pending.LastMessage({.MessageID = 1});
    list.AddItem("three");
    // ClearMessage also ended the preserving, so this entry uses up its record.
    EXPECT_EQ(pending.MessageCount(), 0);
}

TEST_F(FormsTest, TextIsTheCurrentEntryWhichOnlyListIndexChooses) {
    EXPECT_EQ(list.Text(), "");
    EXPECT_EQ(errorOf([&] { list.Text("X"); }), errIndex);
    list.AddItem("A");
    list.AddItem("B", 1);
    list.AddItem("C", 0);
    EXPECT_EQ(list.Text(), "C");
    // The entries were C, A, B with C current, and become B, A, B. A is then at index 1, which
    // FindItem reports as 2.
    list.Text("B");
    EXPECT_EQ(list.ListIndex(), 0);
    EXPECT_EQ(list.FindItem("A"), 2);
    EXPECT_EQ(list.FindItem("a"), 0);
    EXPECT_EQ(errorOf([&] { list.AddItem("D", 4); }), errIndex);

    // Removing entry 0 leaves two entries while the current index stays 2, now past the end, so
    // reading the text fails.
    list.ListIndex(2);
    list.RemoveItem(0);
    EXPECT_EQ(list.List(0), "A");
    EXPECT_EQ(errorOf([&] { list.Text(); }), errIndex);
}

TEST_F(FormsTest, ControlArraysHaveTheirOwnBounds) {
    forms.gfrmGeneral.txtDepth[3].Text("24");
    EXPECT_EQ(forms.gfrmGeneral.txtDepth[1].Text(), "");
    EXPECT_EQ(errorOf([&] { forms.gfrmGeneral.txtDepth[0]; }), errIndex);
    EXPECT_EQ(errorOf([&] { forms.gfrmGeneral.txtDepth[4]; }), errIndex);
    // Only button 14 gets menus, numbered 1 to 3; button 13 has none, so even index 1 fails.
    EXPECT_EQ(errorOf([&] { forms.gMDI.tbrMenu.Buttons[14].ButtonMenus(3).Text("Menu"); }), 0);
    EXPECT_EQ(errorOf([&] { forms.gMDI.tbrMenu.Buttons[13].ButtonMenus(1); }), errIndex);
}

TEST_F(FormsTest, AGridGrowsWithTheCellsThatAreTouched) {
    cGrid& grid = forms.gfrmPanels.grdTopPanels;
    grid.SetText(2, 4, "7");
    // SetText takes the column first, so the cell written above is column 2 of row 4.
    grid.Row = 4;
    grid.Col = 2;
    EXPECT_EQ(grid.Text(), "7");
    EXPECT_EQ(grid.Value(), 0);
    EXPECT_EQ(grid.TypeComboBoxCurSel(), 7);
    EXPECT_EQ(grid.MaxRows(), 4);
    // Reading is enough to create the cell, which raises the row count from 4 to 15.
    EXPECT_EQ(grid.GetText(4, 15), "");
    EXPECT_EQ(grid.MaxRows(), 15);
}

TEST_F(FormsTest, APromptIsKeptOnce) {
    for (const char* prompt : {"A", "B", "A"}) forms.gfrmMessage.sPrompt(prompt);
    EXPECT_EQ(forms.gfrmMessage.prompts().ListCount(), 2);
}

}  // namespace
}  // namespace quenmar
