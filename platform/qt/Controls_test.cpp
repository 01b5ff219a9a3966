// What only widgets do: focus, keys, refusals.
#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QCheckBox>
#include <QClipboard>
#include <QDialog>
#include <QPushButton>
#include <QTabBar>
#include <QTest>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWheelEvent>

#include "EditBox.h"
#include "InputCombo.h"
#include "PageTabs.h"
#include "RowsView.h"
#include "StrayKeys.h"
#include "platform/Texts.h"
#include "platform/qt/testing/Desktop.h"

namespace platform {
namespace {

using Entries = std::vector<std::string>;

// Every control shows one value. "99" is refused, "1" corrected to "2".
class ControlsTest : public testing::Test, protected Desktop {
protected:
    // The layouts make the controls children of the page and of the window. The callbacks are set
    // before the first display(), and the window is shown last.
    ControlsTest() {
        auto* page = new QWidget;
        auto* layout = new QVBoxLayout(page);
        for (QWidget* control : std::initializer_list<QWidget*>{&box, &combo, &button, &grid})
            layout->addWidget(control);
        tabs.addPage("&One", page);
        tabs.addPage("&Two", new QWidget);
        tabs.addPage("T&hree", new QWidget);
        QVBoxLayout& whole = *new QVBoxLayout(&window);
        whole.addWidget(&tabs);

        button.setObjectName("button");
        QObject::connect(&button, &QPushButton::clicked, [this] { ++clicks; });
        box.onEntered([this](Text typed) { return take(typed); });
        combo.onEntered([this](Text typed) { return take(typed); });
        rows.onEntered([this](int, int, Text typed) { return take(typed); });
        display();
        show(window);
    }

    // Stands for the program behind the controls: it notes each entry, keeps or corrects the
    // value, and displays it again even after a refusal. "36" becomes the value, "1" gives "2",
    // and "99" leaves the old value and returns false. Tests also call it directly to set a value,
    // and then clear reported, since that call is noted too.
    bool take(Text typed) {
        reported.emplace_back(typed);
        if (typed != "99") value = typed == "1" ? "2" : typed;
        display();
        return typed != "99";
    }

    // Only the first cell of the grid follows the value. The other three always go back to "Add",
    // "7" and "Add", whatever was entered in them.
    void display() {
        box.display(value);
        combo.SetupCombo(Grid{{"240", "360", "480"}});
        combo.PresetCombo(value);
        rows.display({{value, "Add"}, {"7", "Add"}});
    }

    // Adds a combo without an edit line to the first page, with its first item shown. Its picks go
    // to take() as well, but display() does not touch it, so it keeps the item last displayed. The
    // click into the box at the end puts the focus elsewhere.
    InputCombo& addList() {
        auto* list = new InputCombo("list");
        tabs.page(1)->layout()->addWidget(list);
        list->onEntered([this](Text typed) { return take(typed); });
        list->SetupCombo(Grid{{"2009 IBC", "2015 NBC", "2024 IBC"}});
        list->display(0);
        click("box");
        return *list;
    }

    // Behind the first letter. The hand may tremble before it lets the button go, and then moves on.
    void clickInto(QLineEdit& line, int tremor) {
        // Goes right pixel by pixel until the caret would stand behind the first letter. The line
        // must hold some text, or the loop finds no such place.
        QPoint place(0, line.height() / 2);
        while (line.cursorPositionAt(place) < 1) ++place.rx();
        drag(line, place, place + QPoint(tremor, 0));
        // A move with no button held, after the release: it must not change what the click has
        // selected.
        const QPointF away = line.rect().center();
        QMouseEvent move(QEvent::MouseMove, away, line.mapToGlobal(away), Qt::NoButton, Qt::NoButton, {});
        QApplication::sendEvent(&line, &move);
    }

    // The key filter of the first column and of one test: it lets digits through and nothing else.
    static bool isNoLetter(char key, Text, bool) { return isDigit(key); }

    std::string value = "240";
    Entries reported;
    int clicks = 0;
    // Declared before the controls, so it is destroyed after them. A widget deletes the children
    // it still has, and these are members, which must have left it by then. For a like reason rows
    // stands before grid, which refers to it.
    QWidget window;
    PageTabs tabs{"tabs", 1};
    EditBox box{"box"};
    InputCombo combo{"combo", InputCombo::edit};
    QPushButton button;
    RowsModel rows{{{.heading = "Load", .keys = isNoLetter}, {.heading = "Use", .choices = [] {
                                                                  return Entries{"Add", "Replace"};
                                                              }}}};
    RowsView grid{"grid", rows};
};

// Four ways to finish an entry, each tried in both controls: Return, Tab, a click elsewhere, and a
// command that calls finishEntries().
TEST_F(ControlsTest, AnEntryIsReportedOnceWhenItIsFinished) {
    const std::function<void()> ways[] = {[&] { press(Qt::Key_Return); }, [&] { press(Qt::Key_Tab); },
                                          [&] { click("button"); }, [&] { finishEntries(window); }};
    for (const char* control : {"box", "combo"}) {
        for (const auto& finish : ways) {
            take("240");
            reported.clear();
            type(control, "36");
            EXPECT_EQ(reported, Entries{});
            finish();
            // Would bring a second report if the control still took its entry for unfinished.
            click("button");
            EXPECT_EQ(reported, Entries{"36"}) << control;
            EXPECT_EQ(text(control), "36");
        }
    }
    // Typed entries have not been added to the list.
    EXPECT_EQ(combo.count(), 3);
}

TEST_F(ControlsTest, UnchangedTextReportsNothingAndACorrectionIsShown) {
    enter("box", "240");
    pick("combo", "240");
    enterCell("grid", 0, 0, "240");
    EXPECT_EQ(reported, Entries{});
    // The second time the value is "2" already, so the correction changes nothing in the program,
    // yet the typed "1" must still give way to it.
    for (int time = 0; time < 2; ++time) {
        enter("box", "1");
        EXPECT_EQ(text("box"), "2");
    }
}

// Enter, the click on the button and the click on the tab each try to finish the entry, so "99" is
// reported three times. The button gets no click and the page does not change. Pages count from 1
// and the tab bar from 0, hence 1 and 0 for the same page.
TEST_F(ControlsTest, ARefusedEntryHoldsFocusPageAndClicksUntilEscape) {
    for (const char* control : {"box", "combo"}) {
        SCOPED_TRACE(control);
        reported.clear();
        enter(control, "99");
        click("button");
        clickTab("tabs", 2);
        EXPECT_EQ(reported, Entries(3, "99"));
        EXPECT_EQ(focus(), control);
        EXPECT_EQ(clicks, 0);
        EXPECT_EQ(tabs.current(), 1);
        EXPECT_EQ(tabs.bar().currentIndex(), 0);

        press(Qt::Key_Escape);
        EXPECT_EQ(text(control), "240");
        // Escape has put the old value back, so nothing is left that could be refused.
        EXPECT_TRUE(finishEntries(window));
    }
}

// Pressing the button takes the focus from the box, whose callback then opens a message before the
// button is let go. The release arrives while the message is up, so the button alone would never
// complete its click. It must count all the same, once, if the entry was taken and the button is
// still there.
TEST_F(ControlsTest, AClickCountsBehindAMessageButNotBehindARefusal) {
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    bool byFinger = false;
    box.onEntered([&](Text typed) {
        QDialog message(&window);
        message.setModal(true);
        message.show();
        // The release that belongs to the press further down. The casts to void give both branches
        // one type.
        byFinger ? void(QTest::touchEvent(window.windowHandle(), screen.get()).release(0, {}))
                 : QTest::mouseRelease(message.windowHandle(), Qt::LeftButton);
        settle();
        // The entry "0" hides the button, which must then get no click though the entry is taken.
        button.setVisible(typed != "0");
        return take(typed);
    });
    const struct {
        const char* typed;
        int clicks;
        bool byFinger;
    } cases[] = {{"99", 0, false}, {"36", 1, false}, {"0", 0, false}, {"36", 1, true}};
    for (const auto& c : cases) {
        byFinger = c.byFinger;
        // Undoes the case before: the window comes back to the front, and the button is visible
        // again after "0".
        show(window);  // again, behind a message
        button.show();
        clicks = 0;
        type("box", c.typed);
        const QPoint place = button.mapTo(&window, button.rect().center());
        byFinger ? void(QTest::touchEvent(window.windowHandle(), screen.get()).press(0, place))
                 : QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, place);
        settle();
        EXPECT_EQ(clicks, c.clicks) << c.typed;
    }
}

// The text is far wider than 60 pixels. Once it is entered, the place at the left edge must belong
// to its first letter, and not to a later one that typing has scrolled there.
TEST_F(ControlsTest, ATextThatIsLongerThanItsControlShowsItsBeginning) {
    for (QLineEdit* line : {static_cast<QLineEdit*>(&box), combo.lineEdit()}) {
        line->setFixedWidth(60);
        enter(line == &box ? "box" : "combo", "1234 Long Boulevard");
        settle();
        EXPECT_EQ(line->cursorPositionAt({1, line->height() / 2}), 0);
    }
}

TEST_F(ControlsTest, FiltersAndLimitsAreForTypingOnly) {
    box.filterKeys(isNoLetter);
    box.limitTyping(3);
    // The filter drops the a, and the limit of 3 stops the 6, which leaves "345".
    enter("box", "3a456");
    EXPECT_EQ(value, "345");
    EXPECT_EQ(focus(), "combo");
    // A value that the program displays passes neither the filter nor the limit.
    take("a long one");
    EXPECT_EQ(text("box"), "a long one");
}

// The typed "99" is dropped by the pick without being reported, so it is not refused either. Tab
// afterwards finds nothing left to report. While typed text stands in the combo, no item counts as
// chosen.
TEST_F(ControlsTest, APickTakesThePlaceOfTypedText) {
    type("combo", "99");
    EXPECT_EQ(combo.chosen(), -1);
    pick("combo", "480");
    press(Qt::Key_Tab);
    EXPECT_EQ(reported, Entries{"480"});
    EXPECT_EQ(combo.chosen(), 2);
}

TEST_F(ControlsTest, AListPicksOnlyByTheKeysThatMoveInIt) {
    InputCombo& list = addList();
    list.setFocus(Qt::TabFocusReason);
    // Neither typing the beginning of an item nor one notch of the wheel may change a closed list.
    // The Down key moves by one item and reports it at once.
    type("2024");
    const QPointF middle = list.rect().center();
    QWheelEvent wheel(middle, list.mapToGlobal(middle), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&list, &wheel);
    EXPECT_EQ(reported, Entries{});
    EXPECT_EQ(text("list"), "2009 IBC");
    press(Qt::Key_Down);
    EXPECT_EQ(reported, Entries{"2015 NBC"});
}

// Keys and the mouse can both mark an item in an open list. Only a mark set by keys is picked when
// the list is left by Tab or by a click beside it, and the mouse crossing the last item must not
// replace it.
TEST_F(ControlsTest, AnOpenListPicksWhatKeysHaveMarkedWhereverTheMouseGoes) {
    InputCombo& list = addList();
    QWidget& items = *list.view()->viewport();
    const auto cross = [&] {  // the last item, on the way out
        const QPointF last = list.view()->visualRect(list.model()->index(2, 0)).center();
        QMouseEvent move(QEvent::MouseMove, last, items.mapToGlobal(last), Qt::NoButton, Qt::NoButton, {});
        QApplication::sendEvent(&items, &move);
    };
    const auto clickBeside = [&] { clickAt(*list.view()->window(), {-5, -5}); };
    using enum Qt::Key;
    const struct {
        const char* name;
        std::vector<Qt::Key> keys;
        Qt::KeyboardModifiers held;
        Entries picked;
    } cases[] = {
        {"an item below", {Key_Down}, {}, {"2015 NBC"}},
        {"one above the last", {Key_End, Key_Up}, {}, {"2015 NBC"}},
        {"a look", {}, {}, {}},
        {"keys that mark nothing", {Key_Shift, Key_Right}, {}, {}},
        {"what is in no item", {Key_6, Key_0}, {}, {}},
        {"an access key", {Key_H}, Qt::AltModifier, {}},
    };
    // With nothing chosen, the mark on the first item comes from Qt and not from a key, so neither
    // Return nor Tab may pick it.
    list.display(-1);  // then Qt marks the first item
    list.setFocus();
    list.showPopup();
    for (const Qt::Key key : {Key_Return, Key_6, Key_Right, Key_Tab}) press(key);
    EXPECT_EQ(reported, Entries{});
    for (const std::function<void()>& leave :
         {std::function<void()>([&] { press(Key_Tab); }), std::function<void()>(clickBeside)})
        for (const auto& c : cases) {
            SCOPED_TRACE(c.name);
            list.display(0);
            list.setFocus();
            reported.clear();
            list.showPopup();
            // Where nothing may be picked, the mouse also marks an item before the keys are
            // pressed, so that these keys cannot turn its mark into a pick.
            if (c.picked.empty()) cross();
            for (const Qt::Key key : c.keys) press(key, c.held);
            // If the mouse decided, "2024 IBC" would be picked now instead of the item marked by
            // keys.
            cross();
            leave();
            EXPECT_EQ(reported, c.picked);
            EXPECT_FALSE(QApplication::activePopupWidget());
        }
    reported.clear();
    list.display(0);
    list.setFocus();
    list.showPopup();
    // Escape drops even a mark set by a key.
    for (const Qt::Key key : {Key_Down, Key_Escape}) press(key);
    EXPECT_EQ(reported, Entries{});
}

// After a click on something that takes no focus, the focus still lies in a control the user has
// left. Keys must not change that control until the user returns to it by key or by mouse. A
// message in between neither causes this state nor ends it.
TEST_F(ControlsTest, WhatTheMouseHasLeftBehindPicksByNoKey) {
    new StrayKeys(window);
    InputCombo& list = addList();
    auto* option = new QCheckBox;
    auto* tool = new QToolButton;
    tabs.page(1)->layout()->addWidget(option);
    tabs.page(1)->layout()->addWidget(tool);
    (new QLineEdit(tabs.page(2)))->show();
    settle();
    using enum Qt::Key;
    // The click goes to the window at the widget's place, so Qt itself finds who receives it, be
    // it the widget or an open list.
    const auto clickOn = [this](const QWidget& widget, QPoint place) {
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, widget.mapTo(&window, place));
        settle();
    };
    const auto clickTool = [&] { clickOn(*tool, tool->rect().center()); };
    // Opens the second page and returns to the first.
    const auto lookElsewhere = [&] {
        for (const int place : {1, 0}) clickOn(tabs.bar(), tabs.bar().tabRect(place).center());
    };
    const auto readMessage = [&] {
        QDialog message;
        message.setModal(true);
        show(message);
        QTest::mouseClick(message.windowHandle(), Qt::LeftButton);
        press(Key_Return);
        message.hide();
        show(window);
    };
    const struct {
        const char* name;
        std::function<void()> before;
        bool picks;
    } cases[] = {
        {"no mouse", [] {}, true},
        {"a message", readMessage, true},
        {"a tool", clickTool, false},
        {"another page", lookElsewhere, false},
        {"a message behind a tool", [&] { clickTool(), readMessage(); }, false},
        {"Tab and back", [&] { clickTool(), press(Key_Tab), press(Key_Backtab, Qt::ShiftModifier); }, true},
        {"its access key", [&] { clickTool(), press(Key_O, Qt::AltModifier); }, true},
        {"its open list", [&] { clickTool(), press(Key_Down, Qt::AltModifier), press(Key_Escape); }, true},
        {"a click on it", [&] { clickOn(list, list.rect().center()), press(Key_Escape); }, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        click("box");
        list.display(0);
        list.setFocus();
        reported.clear();
        c.before();
        // Shift alone must not count as a return to the list. Both Down keys report "2015 NBC",
        // since take() never displays the new value in this list and each key starts from its
        // first item.
        for (const Qt::Key key : {Key_Shift, Key_Down, Key_Down}) press(key);
        EXPECT_EQ(reported, c.picks ? Entries(2, "2015 NBC") : Entries{});
    }
    list.display(0);
    list.setFocus();
    reported.clear();
    press(Key_Down, Qt::AltModifier);
    press(Key_Down);
    // This click picks the marked item and closes the list, but it also leads away from it: End
    // would otherwise report "2024 IBC" as well.
    clickOn(window, {1, 1});  // beside the open list, which picks
    press(Key_End);
    EXPECT_EQ(reported, Entries{"2015 NBC"});

    // The same holds for other controls: Space must not tick the box that still has the focus.
    option->setFocus();
    clickTool();
    press(Key_Space);
    EXPECT_FALSE(option->isChecked());
    take("240");
    combo.setFocus();
    clickTool();
    // In a combo with an edit line, Down would pick another item and is held back, while Home
    // still moves the caret. The "1" typed in front of "240" therefore gives "1240".
    press(Key_Down);
    press(Key_Home);
    type("1");
    EXPECT_EQ(combo.currentText(), "1240");
}

TEST_F(ControlsTest, CombosFindTheirValue) {
    InputCombo list("list");
    EXPECT_EQ(list.PresetCombo("x"), -1);
    // The first list holds the data of the items and the second their texts, so 7 is found at 1,
    // whose text is empty.
    list.SetupCombo(Grid{{3, 7, 9}, {"1.50", Null{}, "3.5"}});
    EXPECT_EQ(list.currentIndex(), -1);
    EXPECT_EQ(list.PresetComboItemData(7), 1);
    EXPECT_EQ(list.currentText(), "");
    // Texts are compared as numbers where they are numbers: "3.500" finds "3.5". Without a match a
    // filled list falls back to its first item, an empty one gives -1, and a combo with an edit
    // line gives -1 but shows the text.
    EXPECT_EQ(list.PresetCombo("3.500"), 2);
    EXPECT_EQ(list.PresetCombo("8"), 0);
    EXPECT_EQ(combo.PresetCombo("420"), -1);
    EXPECT_EQ(text("combo"), "420");
}

TEST_F(ControlsTest, TabsChangeOnlyToEnabledPagesAndNeverByThemselves) {
    int changes = 0;
    tabs.onChanged([&] { ++changes; });
    tabs.enable(2, false);
    EXPECT_FALSE(tabs.open(2));
    // From page 1 there is none before, so the answer is the page itself, and the search forward
    // skips the disabled page 2.
    EXPECT_EQ(tabs.PreviousEnabledPage(), 1);
    EXPECT_EQ(tabs.NextEnabledPage(), 3);
    // The access key opens page 3. Opening it once more changes nothing, and disabling it does not
    // turn the page, so one change is counted.
    press(Qt::Key_H, Qt::AltModifier);
    tabs.open(3);
    tabs.enable(3, false);
    EXPECT_EQ(tabs.current(), 3);
    EXPECT_EQ(tabs.bar().currentIndex(), 2);
    EXPECT_EQ(changes, 1);
}

TEST_F(ControlsTest, KeysNeverGoToAControlThatWasHiddenWhileItsPageWasAway) {
    (new QLineEdit(tabs.page(2)))->show();
    click("box");
    tabs.open(2);
    // The box had the focus when its page went away. When the page comes back, the keys must not
    // reach the hidden box.
    box.hide();
    tabs.open(1);
    type("7");
    finishEntries(window);
    EXPECT_EQ(reported, Entries{});
}

TEST_F(ControlsTest, CellsReportTheirEntries) {
    clickCell("grid", 0, 0);
    // The column accepts digits only, so "5" is what arrives.
    type("x5");
    EXPECT_TRUE(finishEntries(window));
    enterCell("grid", 0, 0, "1");
    EXPECT_EQ(cell("grid", 0, 0), "2");
    // An accepted entry moves on to the next column, while a refused one stays in its cell, which
    // shows the old value again.
    EXPECT_EQ(grid.currentIndex().column(), 1);

    enterCell("grid", 0, 0, "99");
    EXPECT_EQ(cell("grid", 0, 0), "2");
    EXPECT_EQ(grid.currentIndex().column(), 0);
    type("99");
    EXPECT_FALSE(finishEntries(window));
    type("99");
    click("button");
    EXPECT_EQ(clicks, 0);
    enterCell("grid", 1, 1, "Replace");
    // The three refusals come from enterCell(), finishEntries() and the click on the button, which
    // is not counted as a click.
    EXPECT_EQ(reported, (Entries{"5", "1", "99", "99", "99", "Replace"}));
}

TEST_F(ControlsTest, ACellThatAClickHasOpenedIsFinishedToo) {
    const std::function<void()> ways[] = {[&] { finishEntries(window); }, [&] { click("button"); },
                                          [&] { clickTab("tabs", 2); }, [&] { press(Qt::Key_Return); }};
    for (const auto& finish : ways) {
        take("240");
        // One of the ways ends on the second page.
        clickTab("tabs", 1);
        clickCell("grid", 0, 0);
        // The first click makes the cell current, and the second opens it for typing.
        clickCell("grid", 0, 0);
        type("900");
        finish();
        EXPECT_EQ(value, "900");
    }
}

TEST_F(ControlsTest, KeysWalkThroughARowBeforeTheyLeaveTheGrid) {
    // Gives the column while the grid has the focus, and otherwise the name of the control that
    // has it.
    const auto place = [this] {
        return focus() == "grid" ? std::to_string(grid.currentIndex().column()) : focus();
    };
    const auto walk = [&](std::initializer_list<Qt::Key> keys) {
        std::string places;
        for (const Qt::Key key : keys) {
            press(key, key == Qt::Key_Backtab ? Qt::ShiftModifier : Qt::NoModifier);
            places += place() + " ";
        }
        return places;
    };
    using enum Qt::Key;
    button.setFocus();
    EXPECT_EQ(walk({Key_Tab, Key_Tab, Key_Tab}), "0 1 tabs ");
    EXPECT_EQ(walk({Key_Backtab, Key_Backtab, Key_Backtab}), "1 0 button ");
    clickCell("grid", 0, 0);
    type("5");
    // Return finishes the entry and moves on like Tab. In the last column it leaves the grid.
    EXPECT_EQ(walk({Key_Return, Key_Return}), "1 tabs ");
    EXPECT_EQ(reported, Entries{"5"});
    clickCell("grid", 1, 0);
    EXPECT_EQ(walk({Key_Tab, Key_F2, Key_Up, Key_Tab}), "1 1 1 tabs ");  // the list has no item above
    EXPECT_EQ(grid.currentIndex().row(), 1);
}

// The callback opens a message and returns while it is still up. When the window comes back, the
// control that has the focus must have its whole text selected, so that typing replaces it.
TEST_F(ControlsTest, WhatIsTypedBehindAMessageTakesThePlaceOfTheValue) {
    QWidget message;
    const auto tell = [&](Text typed) {
        take(typed);
        show(message);  // until the user has read it
        return true;
    };
    box.onEntered(tell);
    combo.onEntered(tell);
    for (const char* control : {"box", "combo"}) {
        workIn(&window);
        type(control, "15");
        // Tab leads from the box to the combo, and Shift+Tab from the combo back to the box, so
        // each case types on in the other control.
        press(Qt::Key_Tab, control == Text("combo") ? Qt::ShiftModifier : Qt::NoModifier);
        show(window);
        type("12");
        EXPECT_EQ(text(control == Text("box") ? "combo" : "box"), "12");
        // Takes back the "12", so that it is not reported when the focus moves on.
        press(Qt::Key_Escape);

        type(control, "1");
        finishEntries(window);  // a command corrects it, and leaves the focus where it is
        show(window);
        type("12");
        // Without the selection, the "12" would be added to the corrected "2".
        EXPECT_EQ(text(control), "12");
        press(Qt::Key_Escape);
    }
}

// Each case brings the line into some state, then clicks behind the first letter of "240" and
// types "7". If the click selects everything, "7" is left, and if it only sets the caret, "2740".
TEST_F(ControlsTest, TheFirstClickIntoABoxSelectsItsWholeText) {
    struct Case {
        const char* name;
        std::function<void(QLineEdit&)> before;
        bool selects;
    };
    const Case cases[] = {
        {"focus by this click", [](QLineEdit&) {}, true},
        {"by Tab", [](QLineEdit& line) { line.setFocus(Qt::TabFocusReason); }, true},
        {"by the page that is shown again",
         [&](QLineEdit& line) {
             line.setFocus(Qt::TabFocusReason);
             clickTab("tabs", 2);
             clickTab("tabs", 1);
         },
         true},
        {"after an entry that Escape took back",
         [&](QLineEdit& line) {
             line.setFocus(Qt::TabFocusReason);
             type("5");
             press(Qt::Key_Escape);
         },
         true},
        {"after an entry that a command took",
         [&](QLineEdit& line) {
             line.setFocus(Qt::TabFocusReason);
             type("55");
             finishEntries(window);
         },
         true},
        {"after a refused entry",
         [&](QLineEdit& line) {
             line.setFocus(Qt::TabFocusReason);
             type("99");
             press(Qt::Key_Return);
         },
         true},
        {"the second click", [&](QLineEdit& line) { clickInto(line, 0); }, false},
        {"a click after another window",
         [&](QLineEdit& line) {
             // The first click was made before the other window came, and the focus returns to the
             // same line, so the next click is not the first any more.
             clickInto(line, 0);
             QWidget other;
             QWidget* const before = workIn(&other);
             show(other);
             workIn(before);
             show(window);
         },
         false},
        {"after a question whose answer took the focus elsewhere",
         [&](QLineEdit& line) {
             clickInto(line, 0);
             QWidget question;
             QWidget* const before = workIn(&question);
             show(question);
             // Here the focus has gone to the button meanwhile, so the next click into the line
             // counts as a first one again.
             button.setFocus();
             workIn(before);
             show(window);
         },
         true},
        {"into what is typed",
         [&](QLineEdit& line) {
             line.setFocus(Qt::TabFocusReason);
             // The user types the same text as the value, so that the expected "2740" holds here
             // too.
             type("240");
         },
         false},
    };
    for (QLineEdit* line : {static_cast<QLineEdit*>(&box), combo.lineEdit()})
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(c.name) + (line == &box ? "" : ", in a combo"));
            button.setFocus();
            take("240");
            c.before(*line);
            // Where all is to be selected, the mouse trembles by 8 pixels, which must not shrink
            // the selection. Where the caret is to be set, it stays still, since a drag would
            // select letters.
            clickInto(*line, c.selects ? 8 : 0);
            type("7");
            EXPECT_EQ(line->text(), c.selects ? "7" : "2740");
            press(Qt::Key_Escape);
        }
}

TEST_F(ControlsTest, TheFirstClickIntoAnOpenCellSelectsItsWholeText) {
    for (const char* expected : {"7", "2740"}) {
        // Makes another cell current first, so that the next two clicks first choose the cell and
        // then open it.
        clickCell("grid", 1, 0);
        clickCell("grid", 0, 0);
        clickCell("grid", 0, 0);
        // The editor of the open cell. Without one of this type, the cast to a reference throws or
        // the test crashes, and does not go on with a wrong widget.
        auto& line = dynamic_cast<QLineEdit&>(*grid.indexWidget(grid.currentIndex()));
        clickInto(line, 0);
        if (expected == Text("2740")) clickInto(line, 0);
        type("7");
        EXPECT_EQ(line.text(), expected);
        press(Qt::Key_Escape);
    }
}

// The beginning "Rep" is completed to "Replace" from the choices of the column, but reported only
// by the key that finishes it.
TEST_F(ControlsTest, WhatIsTypedIntoACellWithAListIsFoundInIt) {
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Tab}) {
        reported.clear();
        clickCell("grid", 0, 1);
        type("Rep");
        EXPECT_EQ(reported, Entries{});
        press(key);
        EXPECT_EQ(reported, Entries{"Replace"});
    }
    EXPECT_EQ(focus(), "tabs");
}

// Once the list of a cell is closed again, by a pick or by Escape, Home and PageDown move through
// the grid. After F2, or with Alt held, the key changes the choice within the cell, and the
// current cell stays the same.
TEST_F(ControlsTest, KeysThatMoveLeaveACellWhoseListHasBeenOpen) {
    using enum Qt::Key;
    const struct {
        const char* name;
        std::vector<Qt::Key> opening;
        Qt::Key key;
        Qt::KeyboardModifiers held;
        int row, column;
        Entries reported;
    } cases[] = {
        {"a pick", {Key_R, Key_Return}, Key_Home, {}, 0, 0, {"Replace"}},
        {"a look", {Key_R, Key_Escape}, Key_PageDown, {}, 1, 1, {}},
        {"a closed list", {Key_F2}, Key_Down, {}, 0, 1, {"Replace"}},
        {"Alt", {Key_R, Key_Escape}, Key_End, Qt::AltModifier, 0, 1, {"Replace"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        reported.clear();
        clickCell("grid", 0, 1);
        for (const Qt::Key key : c.opening) press(key);
        press(c.key, c.held);
        EXPECT_EQ(grid.currentIndex(), rows.index(c.row, c.column));
        EXPECT_EQ(reported, c.reported);
        // Closes an editor that the case has left open, and display() then puts "Add" back.
        finishEntries(window);
        display();
    }
    clickCell("grid", 1, 0);  // where they move the caret
    type("1");
    press(Key_Home);
    type("2");
    press(Key_Return);
    // Home has put the caret in front of the "1", so the "2" lands before it.
    EXPECT_EQ(reported.back(), "21");
}

TEST_F(ControlsTest, CopyTakesTheCurrentCellAndLeavesTheClipboardWhereThereIsNone) {
    clickCell("grid", 1, 0);
    press(Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(QApplication::clipboard()->text(), "7");
    // Without rows there is no current cell, and copying must not empty the clipboard.
    rows.display({});
    clickAt(*grid.viewport(), grid.viewport()->rect().center());
    press(Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(QApplication::clipboard()->text(), "7");
}

TEST_F(ControlsTest, OnlyAUsersMoveChoosesARow) {
    std::vector<int> chosen;
    grid.onRowChosen([&](int row) { chosen.push_back(row); });
    grid.choose(0);
    clickCell("grid", 1, 0);
    clickCell("grid", 1, 1);
    press(Qt::Key_Up);
    rows.display({});
    // Row 1 comes from the first click and row 0 from the Up key. The choice made by the program,
    // the click within the same row and the removal of the rows report nothing.
    EXPECT_EQ(chosen, (std::vector{1, 0}));
}

}  // namespace
}  // namespace platform
