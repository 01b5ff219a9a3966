/*
 * Works a window with random input and judges what came of it. act makes one step of a user who
 * fills in boxes and cells, and sets flags that say what the step may change; damage then holds
 * the Screen taken before it against the one taken after and answers with a complaint, or with an
 * empty text. begin clears the flags for act and save, so damage has to be asked before the next
 * of these. useHands presses, drags and closes what it meets, also in dialogs that open during its
 * own step. Both ways count in taken and leave their last steps in story for lastSteps.
 */
#include "RandomUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QLoggingCategory>
#include <QMenuBar>
#include <QMessageBox>
#include <QPointer>
#include <QTabBar>
#include <QTableView>
#include <QTest>
#include <QThread>
#include <QTimer>
#include <QToolButton>
#include <QTreeView>
#include <QWheelEvent>
#include <QWindow>
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <utility>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "platform/qt/Entry.h"

namespace platform {
namespace {

// For a step that ends or halts the program: QT_LOGGING_RULES=user=true shows each before it is done.
Q_LOGGING_CATEGORY(stepsLog, "user", QtWarningMsg)

constexpr const char* entries[] = {"0",   "7",   "12",  "16",    "900",   "2024", "99999", "-40",
                                   "1.5", "2,5", "8 6", "5 3/8", "7 3 8", "1-6",  "6in",   "Hall 2"};

// What hands press anywhere, meant or not: these most of all.
constexpr const char* editingKeys[] = {"Ctrl+C", "Ctrl+V", "Ctrl+X", "Ctrl+A", "Ctrl+Z",
                                       "Del",    "Home",   "End",    "F2",     "Esc"};
// QKeySequence reads these names, so each must be one that it knows. useHands takes this table as
// often as the one above; with 33 keys here and 10 there, an editing key comes about three times
// as often as one of these.
constexpr const char* otherKeys[] = {
    "Ctrl+Y",     "Ctrl+S",    "Ctrl+P",     "Ctrl+N",    "Ctrl+O", "Ctrl+Home", "Ctrl+End",
    "Shift+Home", "Shift+End", "Shift+Down", "Shift+Tab", "Alt+F",  "Alt+O",     "Alt+Down",
    "F1",         "F4",        "F10",        "Menu",      "Return", "Enter",     "Tab",
    "Space",      "Backspace", "Ins",        "PgUp",      "PgDown", "Up",        "Down",
    "Left",       "Right",     "+",          "-",         "*",
};

// The action also chooses the way that useMouse goes: MousePress begins a drag, and MouseMove
// stands for a turn of the wheel.
struct MouseGesture {
    const char* name;
    QTest::MouseAction action;
    Qt::MouseButton button = Qt::LeftButton;
};
// The click stands twice so that it comes up more often than the others.
constexpr MouseGesture gesturesOfHands[] = {
    {"click", QTest::MouseClick},         {"click", QTest::MouseClick},
    {"double click", QTest::MouseDClick}, {"right click", QTest::MouseClick, Qt::RightButton},
    {"drag from", QTest::MousePress},     {"wheel over", QTest::MouseMove},
};

// QObject::inherits compares these names and accepts derived classes too, so QAbstractButton
// covers push buttons and check boxes.
constexpr const char* reachedByHands[] = {
    "QLineEdit", "QAbstractButton",     "QComboBox", "QTabBar",    "QAbstractItemView",
    "QTextEdit", "QAbstractScrollArea", "QMenuBar",  "QScrollBar", "QSplitterHandle",
};

// The number that a text means, or nothing of a word.
std::optional<double> meaningOf(std::string typed) {
    // Feet and inches, or a whole and a fraction, are matched as whole texts: 1-6 is 1 + 6/12 =
    // 1.5, and 8 6 is 8 + 6/12 = 8.5. An entry of such a form that is added to the table needs its
    // line here.
    if (typed == "1-6") return 1.5;
    if (typed == "8 6") return 8.5;
    if (typed == "5 3/8") return 5.375;
    if (typed.ends_with('"')) typed.pop_back();
    // A comma counts as a decimal mark only when the text as it stands gives no number; 2,5 is
    // then tried as 2.5.
    const std::optional<double> number = wholeNumber(typed);
    return number ? number : wholeNumber(replaceAll(typed, ",", "."));
}

// The value of a number, or in inches that of a length like 8'- 6.0" or 102.000".
double valueOf(const std::string& shown) {
    // Only a text with both parts gives two conversions: 8'- 6.0" becomes 12 * 8 + 6 = 102. Any
    // other goes to atof, which reads 102.000" as 102 and a word as 0. Both follow the C locale,
    // so the decimal mark must be a point.
    double feet = 0, inches = 0;
    return std::sscanf(shown.c_str(), "%lf'- %lf", &feet, &inches) == 2 ? 12 * feet + inches
                                                                        : std::atof(shown.c_str());
}

bool isLength(const std::string& shown) {
    return shown.find("'-") != Text::npos || shown.ends_with('"');
}

// Lengths are typed in feet or in inches; a text may have grown to one that is in no list here.
bool isKept(const std::string& typed, const std::string& shown) {
    if (trimmed(typed).empty()) return true;  // of 0, or of what is usual
    const std::optional<double> meaning = meaningOf(typed);
    // A word has no value to compare, so it must come back the same but for blanks at its ends,
    // unless the box shows a length.
    if (typed == shown || !meaning) return trimmed(typed) == trimmed(shown) || isLength(shown);
    const double value = valueOf(shown);
    // Room for the rounding of what is shown: about 0.03 for small numbers, and about 1.03 for
    // 99999.
    const double rounding = 0.03 + 1e-5 * std::abs(*meaning);
    // The second comparison is for feet that are shown in inches: 8 6 means 8.5, and 8'- 6.0" has
    // the value 102, which is 12 * 8.5.
    return std::abs(value - *meaning) < rounding || std::abs(value - 12 * *meaning) < rounding;
}

// A variable that is set but holds no number counts as 0, not as the usual value.
int setting(const char* name, int usual) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}

bool isControl(const QWidget& widget) {
    const auto* tool = qobject_cast<const QToolButton*>(&widget);
    if (tool && tool->menu()) return false;  // it would wait for a choice
    return qobject_cast<const QLineEdit*>(&widget) || qobject_cast<const QAbstractButton*>(&widget) ||
           qobject_cast<const QComboBox*>(&widget) || qobject_cast<const QTabBar*>(&widget) ||
           qobject_cast<const QAbstractItemView*>(&widget);
}

// With a single item neither the wheel nor a letter could change the choice, so such a list is of
// no use here.
bool isClosedList(const QWidget& control) {
    const auto* list = qobject_cast<const QComboBox*>(&control);
    return list && !list->isEditable() && list->count() > 1;
}

// Parts of a control have no names of their own, and a question has its text.
QString nameOf(const QWidget* widget) {
    // Climbs to the nearest ancestor with a name of its own, so the line edit inside a combo
    // answers with the name of the combo. Names with qt_ are those that Qt gives to inner parts.
    for (; widget; widget = widget->parentWidget()) {
        if (const auto* question = qobject_cast<const QMessageBox*>(widget)) return question->text();
        const QString name = widget->objectName();
        if (!name.isEmpty() && !name.startsWith("qt_")) return name;
    }
    return {};
}

QString focusOf(const QWidget& window) {
    return nameOf(window.focusWidget() ? window.focusWidget() : &window);
}

// An open popup gets the input before its window does. Callers compare the address of the answer
// with the window to learn whether one is open.
QWidget& inFront(QWidget& window) {
    QWidget* list = QApplication::activePopupWidget();
    return list ? *list : window;
}

bool isEditable(const QModelIndex& cell) {
    return cell.flags().testFlag(Qt::ItemIsEditable);
}

// A short box takes no more.
bool isBeginning(const std::string& shown, const std::string& typed) {
    // With 99999 typed, a box that shows 999 passes. An empty box does not, though an empty text
    // begins every other.
    return !shown.empty() && typed.starts_with(shown);
}

bool isTabs(const QWidget& control) {
    return qobject_cast<const QTabBar*>(&control);
}

bool takesText(const QWidget& control) {
    return qobject_cast<const QLineEdit*>(&control) || qobject_cast<const QTableView*>(&control);
}

// Null is allowed, as qobject_cast hands it on; a window may have no focus widget.
bool isLine(const QWidget* control) {
    const auto* list = qobject_cast<const QComboBox*>(control);
    return qobject_cast<const QLineEdit*>(control) || (list && list->isEditable());
}

// In these controls a key only moves the caret, or goes to the next cell.
bool isForTyping(const QWidget* control) {
    // In a grid the current cell decides. Without one the index is invalid and has no flags, so
    // the grid does not count.
    const auto* grid = qobject_cast<const QTableView*>(control);
    return qobject_cast<const QLineEdit*>(control) || (grid && isEditable(grid->currentIndex()));
}

bool selectsOnClick(const QWidget& control) {
    // The control may be the line edit inside an editable combo, and then its parent is the entry.
    const QWidget* const owner =
        dynamic_cast<const TypedEntry*>(&control) ? &control : control.parentWidget();
    const auto* entry = dynamic_cast<const TypedEntry*>(owner);
    return entry && entry->selectsOnClick && !entry->isEntryOpen();
}

bool isForHands(const QWidget& control) {
    return std::ranges::any_of(reachedByHands, [&](const char* kind) { return control.inherits(kind); });
}

std::string textIn(const QWidget& control) {
    // A combo has currentText, a line edit or a label has text; a widget with neither gives an
    // empty text.
    const QVariant chosen = control.property("currentText");
    return (chosen.isValid() ? chosen : control.property("text")).toString().toStdString();
}

}  // namespace

// Texts are kept by name, so of two enabled controls with the same name only the later one is
// seen.
Screen::Screen(const QWidget& window) {
    for (QWidget* widget : window.findChildren<QWidget*>()) {
        const std::string name = widget->objectName().toStdString();
        if (!widget->isEnabled() || name.empty()) continue;  // the editor of a cell has no name
        if (const auto* box = dynamic_cast<const TypedEntry*>(widget)) {
            texts[name] = textIn(*widget);
            if (box->isEntryOpen()) showEntry(name, *widget);
        }
        if (widget->inherits("QCheckBox") || widget->inherits("QRadioButton"))
            texts[name] = static_cast<QAbstractButton*>(widget)->isChecked() ? "on" : "off";
        if (const auto* grid = qobject_cast<const QTableView*>(widget)) showCells(name, *grid);
    }
}

void Screen::showCells(const std::string& grid, const QTableView& view) {
    for (int row = 0; row < view.model()->rowCount(); ++row)
        for (int column = 0; column < view.model()->columnCount(); ++column) {
            // Cells are named like grd[2][0]. damage relies on this form: it cuts at the last
            // bracket to get the row, and finds a cell by the name of its grid.
            const QModelIndex cell = view.model()->index(row, column);
            if (!isEditable(cell)) continue;
            const std::string name = grid + "[" + std::to_string(row) + "][" + std::to_string(column) + "]";
            // While a cell is open, its editor has the typed text and the model still has the old
            // one.
            const QWidget* editor = view.indexWidget(cell);
            texts[name] = editor ? textIn(*editor) : cell.data().toString().toStdString();
            if (editor) showEntry(name, *editor);
        }
}

void Screen::showEntry(const std::string& name, const QWidget& control) {
    const QWidget* focus = control.window()->focusWidget();
    entry = name;
    // An entry is forgotten when it is open while the focus of its window is elsewhere. Focus on a
    // part inside the control still belongs to it, and a window without any focus widget proves
    // nothing.
    isForgotten = focus && focus != &control && !control.isAncestorOf(focus);
}

std::string differences(const Screen& before, const Screen& after) {
    // A name that is on one side only gets an empty text for the other, so a box with 7 that went
    // away reads as "7" -> "", while an empty one that went away is no difference.
    std::map<std::string, std::pair<std::string, std::string>> both;
    for (const auto& [name, text] : before.texts) both[name].first = text;
    for (const auto& [name, text] : after.texts) both[name].second = text;
    std::string lines;
    for (const auto& [name, texts] : both)
        if (texts.first != texts.second)
            lines += name + ": \"" + texts.first + "\" -> \"" + texts.second + "\"\n";
    return lines;
}

RandomUser::RandomUser() : random(setting("SELVARA_SEED", 1)), steps(setting("SELVARA_STEPS", 100)) {}

bool RandomUser::goesOn() {
    // The count goes down even when the answer is no. useHands lowers it as well, and takes a
    // count below 0 as the sign to close windows.
    return steps-- > 0;
}

void RandomUser::act(QWidget& window) {
    // An open list is worked in place of the window, and begin has to know, as a choice there may
    // replace an open entry.
    QWidget& top = inFront(window);
    begin(&top != &window);
    ++taken;
    const int choice = below(100);
    // As a user does who comes back to a box on another page, and takes no notice that it has the focus.
    if (QWidget* box = top.focusWidget(); choice < 8 && isLine(box) && !avoids(nameOf(box)))
        return fillIn(top, qobject_cast<QComboBox*>(box) ? *static_cast<QComboBox*>(box)->lineEdit() : *box);
    // The same choice is held against each bound in turn, so a kind with no control in sight
    // leaves its share to the next: at 20 with no text field, a closed list is tried, then tabs,
    // then any control.
    const auto meet = [&](int upTo, Kind kind) { return choice < upTo ? anyControl(top, kind) : nullptr; };
    if (QWidget* box = meet(35, takesText)) return fillIn(top, *box);
    if (QWidget* list = meet(40, isClosedList)) return below(2) ? turnWheel(*list) : typeAt(*list);
    if (QWidget* tabs = meet(44, isTabs)) return click(*tabs);
    if (QWidget* control = meet(62, isControl)) return below(20) ? click(*control) : turnWheel(*control);

    const QString focus = focusOf(top);
    // Nothing is typed or pasted into a control to be avoided; pressAny only presses keys that
    // leave it.
    if (choice < 78 || avoids(focus)) return pressAny(top);
    if (choice < 82) return type(top, anyText());
    if (choice < 92 && *accessKeys) {
        // An access key may press a button or open a menu, so changes elsewhere are no damage.
        picks = true;
        return press(top, anyAccessKey(), Qt::AltModifier);
    }
    // Without access keys the choices from 82 to 91 also end here, as a paste.
    choice < 96 ? paste(top) : press(top, Qt::Key_Z, Qt::ControlModifier);
}

// An item of a list takes the place of what was typed.
void RandomUser::begin(bool inList) {
    // With picks, other boxes may change; with takesBack, an open entry need not be kept. into and
    // text name what must be seen after typing, and while into is empty nothing is expected.
    picks = takesBack = inList;
    addsRow = saves = false;
    into = text = {};
}

std::vector<QWidget*> RandomUser::controls(QWidget& window, Kind kind) const {
    // Only what a user can reach now: a widget scrolled out of sight or on a hidden page has no
    // visible region, and one in a dialog of its own belongs to another window.
    std::vector<QWidget*> found;
    for (QWidget* widget : window.findChildren<QWidget*>())
        if (kind(*widget) && widget->isEnabled() && widget->window() == &window &&
            !widget->visibleRegion().isEmpty() && !avoids(nameOf(widget)))
            found.push_back(widget);
    return found;
}

QWidget* RandomUser::anyControl(QWidget& window, Kind kind) {
    const std::vector<QWidget*> all = controls(window, kind);
    return all.empty() ? nullptr : any(all);
}

// Opens a cell in one of the ways that there are.
void RandomUser::fillIn(QWidget& window, QWidget& control) {
    const QString name = nameOf(&control);
    // What is typed after the first click into a box takes the place of its text; later ones set the caret.
    const bool replaces = selectsOnClick(control) && (focusOf(window) != name || touched != name);
    // This moves the focus and sets touched, so replaces has to be worked out before it.
    click(control);
    const auto* grid = qobject_cast<const QTableView*>(&control);
    if (grid && !isEditable(grid->currentIndex())) return;
    // Two times in three a closed cell is opened first; else the letters go to the grid itself.
    if (grid && !grid->indexWidget(grid->currentIndex()) && below(3)) {
        const QPoint place = grid->visualRect(grid->currentIndex()).center();
        const bool byClick = below(2);
        note(byClick ? "click it again" : "F2");
        if (byClick) QTest::mouseClick(grid->viewport(), Qt::LeftButton, {}, place);
        if (!byClick) QTest::keyClick(window.windowHandle(), Qt::Key_F2);
    }
    if (&inFront(window) != &window || focusOf(window) != name) return;  // another entry was refused
    if (isLine(window.focusWidget()) && !replaces) press(window, Qt::Key_A, Qt::ControlModifier);
    type(window, anyText());
    // Set only after the text went to the right control. For a cell it is the name of the grid,
    // with which the names of its cells begin.
    into = name.toStdString();
}

// Mostly one that there is: they may fill a small part of the view.
QModelIndex RandomUser::anyCell(const QAbstractItemView& view) {
    const QAbstractItemModel& cells = *view.model();
    std::vector<QModelIndex> rows;
    if (const auto* tree = qobject_cast<const QTreeView*>(&view)) {
        // indexBelow follows the rows as the tree shows them, open branches included. An empty
        // model gives an invalid first index, and the loop does not run.
        for (QModelIndex row = cells.index(0, 0); row.isValid(); row = tree->indexBelow(row))
            rows.push_back(row);
    } else {
        for (int row = 0; row < cells.rowCount(); ++row) rows.push_back(cells.index(row, 0));
    }
    // Nine times in ten a cell that exists; else a point of the view, which may hit none and give
    // an invalid index.
    if (!rows.empty() && below(10)) {
        const QModelIndex row = rows[below(static_cast<int>(rows.size()))];
        return row.siblingAtColumn(below(cells.columnCount()));
    }
    return view.indexAt({below(view.viewport()->width()), below(view.viewport()->height())});
}

// On a tab, a cell or a node where there are any, and else anywhere on the control; as its window sees it.
std::optional<QPoint> RandomUser::anyPlace(QWidget& control) {
    QWidget* target = &control;
    QRect part = control.rect();
    if (const auto* tabs = qobject_cast<QTabBar*>(&control)) part = tabs->tabRect(below(tabs->count()));
    if (const auto* menus = qobject_cast<QMenuBar*>(&control); menus && !menus->actions().empty())
        part = menus->actionGeometry(menus->actions()[below(menus->actions().size())]);
    if (const auto* view = qobject_cast<QAbstractItemView*>(&control)) {
        target = view->viewport();
        const QModelIndex cell = anyCell(*view);
        part = cell.isValid() ? view->visualRect(cell) : target->rect();
    }
    // Of a cell that is partly scrolled away only the part in sight is hit: with 30 of 80 pixels
    // showing, the offset is 0 to 29. With nothing in sight there is no place, and the callers do
    // nothing.
    const QRect seen = target->visibleRegion().boundingRect() & part;
    if (seen.isEmpty()) return {};
    return target->mapTo(control.window(),
                         seen.topLeft() + QPoint(below(seen.width()), below(seen.height())));
}

void RandomUser::click(QWidget& control) {
    const std::optional<QPoint> place = anyPlace(control);
    addsRow = adds(nameOf(&control));
    // Flags are added with |= here and below, since begin may have set them for an open list.
    takesBack |= clears(nameOf(&control));
    // Any button may change other boxes, but one that adds a row is held to more: damage then
    // forgives new names only.
    picks |= !addsRow && qobject_cast<QAbstractButton*>(&control);
    if (!place) return;
    if (const auto* view = qobject_cast<QAbstractItemView*>(&control))
        picks |= !isEditable(view->indexAt(view->viewport()->mapFrom(control.window(), *place)));
    note(QString("click %1 at %2, %3").arg(nameOf(&control)).arg(place->x()).arg(place->y()));
    // The click goes through the window and not straight to the control, so Qt finds the widget
    // under the point and moves the focus as for a real mouse.
    QWindow* const window = control.window()->windowHandle();
    QTest::mouseClick(window, Qt::LeftButton, {}, *place);
    QTest::mouseMove(window, *place + QPoint(below(60) - 30, 0));  // out of the way of what is typed
    const QString focus = focusOf(*control.window());
    // Remembers a box only if the focus came to it or stayed there. When it is empty, the next
    // click into a box counts as the first.
    touched = focus == nameOf(&control) || focus == touched ? focus : QString();
}

void RandomUser::turnWheel(QWidget& control) {
    note("wheel over " + nameOf(&control));
    // The event goes straight to the control, with 120 for one notch. No flag is set, so a list
    // that turns with the wheel counts as damage unless the step was in a popup.
    const QPointF place = control.rect().center();
    QWheelEvent turn(place, control.mapToGlobal(place), {}, {0, below(2) ? 120 : -120}, {}, {},
                     Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &turn);
}

// Text that was meant for a box, in a list that has just got the focus by Tab.
void RandomUser::typeAt(QWidget& closedList) {
    closedList.setFocus(Qt::TabFocusReason);
    if (!closedList.hasFocus()) return;  // an entry was refused
    const auto& list = static_cast<QComboBox&>(closedList);
    // One letter is enough for a closed list to jump to an item. picks stays unset, as nobody
    // meant to choose.
    const QString item = list.itemText(below(list.count())).trimmed();
    if (!item.isEmpty()) type(*closedList.window(), item.left(1));
}

void RandomUser::press(QWidget& window, Qt::Key key, Qt::KeyboardModifiers held) {
    const QString focus = focusOf(window);
    note(QKeySequence(key | held).toString() + " in " + focus);
    const QPointer<QWidget> stillThere = &window;  // the list of a cell goes with its editor
    if (held == Qt::AltModifier) QTest::keyPress(window.windowHandle(), Qt::Key_Alt);  // and a menu with this
    if (stillThere) QTest::keyClick(window.windowHandle(), key, held);
    touched = stillThere && focusOf(window) == focus ? focus : QString();
}

void RandomUser::pressAny(QWidget& window) {
    using enum Qt::Key;
    constexpr Qt::Key leaving[] = {Key_Tab, Key_Tab, Key_Tab, Key_Backtab, Key_Escape};
    constexpr Qt::Key others[] = {Key_Return, Key_Return, Key_Up,        Key_Down,   Key_Left, Key_Right,
                                  Key_Home,   Key_End,    Key_Backspace, Key_Delete, Key_F2,   Key_Space};
    // Leaves in two of five cases, and whenever the focus is on something to be avoided.
    const bool leaves = avoids(focusOf(window)) || below(5) < 2;
    const Qt::Key key = leaves ? leaving[below(std::size(leaving))] : others[below(std::size(others))];
    picks |= !leaves && !isForTyping(window.focusWidget());
    // Up and Down in a combo put another item in place of what was typed, and Escape gives the
    // entry up; neither has to keep it.
    const bool picksNext =
        (key == Key_Up || key == Key_Down) && qobject_cast<QComboBox*>(window.focusWidget());
    takesBack |= key == Key_Escape || picksNext;
    press(window, key, key == Key_Backtab ? Qt::ShiftModifier : Qt::NoModifier);
}

void RandomUser::type(QWidget& window, const QString& typed) {
    const QString focus = focusOf(window);
    note(QString("type \"%1\" into %2").arg(typed, focus));
    // A blank outside a text, as in 8 6, presses the button or ticks the box that has the focus.
    picks |= typed.contains(' ') && !isForTyping(window.focusWidget());
    const QPointer<QWidget> stillThere = &window;
    for (const QChar letter : typed) {
        if (!stillThere) return;
        // Asked anew for each letter, as the one before may have opened a list. If the focus has
        // moved within the window, the rest is dropped and text stays unset, so that damage does
        // not look for it.
        QWidget& top = inFront(window);  // a blank may open a list, or press a button
        if (&top == &window && focusOf(window) != focus) return;
        QTest::keyClick(top.windowHandle(), letter.toLatin1());
    }
    if (!stillThere) return;
    touched = focus;
    const auto* list = qobject_cast<QComboBox*>(window.focusWidget());
    // In a closed list letters choose an item and are not shown, so they are not expected back.
    if (!list || list->isEditable()) text = typed.toStdString();
}

void RandomUser::paste(QWidget& window) {
    const QString pasted = anyText(), focus = focusOf(window);
    QApplication::clipboard()->setText(pasted);
    // Outside a line the key is pressed all the same, but into stays empty and no pasted text is
    // expected.
    if (!isLine(window.focusWidget())) return press(window, Qt::Key_V, Qt::ControlModifier);
    press(window, Qt::Key_A, Qt::ControlModifier);
    press(window, Qt::Key_V, Qt::ControlModifier);
    note("which was " + pasted);
    into = focus.toStdString();
    text = pasted.toStdString();
}

void RandomUser::save(QWidget& window) {
    const bool inList = QApplication::activePopupWidget();  // which keeps the keys for itself
    begin(inList);
    // Must follow begin, which clears it. In a list the keys never reach the window, so no save is
    // expected.
    saves = !inList;
    press(window, Qt::Key_S, Qt::ControlModifier);
}

void RandomUser::useHands(QWidget& usual) {
    // This is a call from the timer of an outer step whose press or move has entered an event loop
    // of its own. Emptying letGo before the call makes the release happen once, even if it leads
    // back here.
    if (letGo) return std::exchange(letGo, {})();  // what is dragged waits for it
    ++taken;
    const int level = QThread::currentThread()->loopLevel();
    QTimer meanwhile;
    QObject::connect(&meanwhile, &QTimer::timeout, &meanwhile, [&] {
        // A higher level means that the step below has opened a dialog or menu that waits in its
        // own loop. At the same level the timer does nothing.
        if (QThread::currentThread()->loopLevel() == level) return;
        --steps;
        useHands(usual);
    });
    meanwhile.start(1);

    QWidget& window = anyWindow(usual);
    const int choice = below(100);
    // Steps taken inside such loops can bring the count below 0. From then on each window that
    // comes up is closed, so that the loops end and the outer step returns.
    if (choice < (window.isModal() ? 8 : 1) || steps < 0) {
        note("close " + nameOf(&window));
        window.close();
    } else if (choice < 50) {
        std::map<QString, std::vector<QWidget*>> byName;  // a toolbar counts as one, with all its buttons
        for (QWidget* control : controls(window, isForHands)) byName[nameOf(control)].push_back(control);
        useMouse(byName.empty() ? window : *any(any(byName).second));
    } else if (choice < 55) {
        type(window, anyText());
    } else if (choice < 60 && *accessKeys) {
        press(window, anyAccessKey(), Qt::AltModifier);
    } else {
        const QKeyCombination keys = QKeySequence(below(2) ? any(editingKeys) : any(otherKeys))[0];
        press(window, keys.key(), keys.keyboardModifiers());
    }
    // Runs while the timer still lives, so a dialog that a waiting event opens has a user too.
    QCoreApplication::processEvents();
}

// Of those that are open side by side, each may be used.
QWidget& RandomUser::anyWindow(QWidget& usual) {
    // The order is that in which Qt lets input through: a popup, then a modal dialog, and other
    // windows only when there is neither.
    if (QWidget* list = QApplication::activePopupWidget()) return *list;
    QWidget* chosen = QApplication::activeModalWidget();
    // Keeps keys such as F2 and Del from renaming or deleting files on the disk.
    if (auto* files = qobject_cast<QFileDialog*>(chosen)) files->setOption(QFileDialog::ReadOnly);
    if (!chosen) {
        chosen = &usual;
        // Each visible widget window replaces the choice one time in four, so later ones have the
        // better chance.
        for (const QWindow* open : QGuiApplication::topLevelWindows())
            if (QWidget* other = QWidget::find(open->winId()); other && other->isVisible() && below(4) == 0)
                chosen = other;
    }
    if (!chosen->isActiveWindow()) chosen->activateWindow();
    return *chosen;
}

void RandomUser::useMouse(QWidget& control) {
    const MouseGesture& gesture = any(gesturesOfHands);
    if (gesture.action == QTest::MouseMove) return turnWheel(control);
    const std::optional<QPoint> place = anyPlace(control);
    if (!place) return;
    note(QString("%1 %2 at %3, %4").arg(gesture.name, nameOf(&control)).arg(place->x()).arg(place->y()));
    // A gesture may close its window, so the pointer is looked at again before each later move and
    // release.
    const QPointer<QWindow> window = control.window()->windowHandle();
    const QPoint goal(below(window->width()), below(window->height()));
    // Stored before the press, since the press itself may enter a loop in which useHands must find
    // it. It holds copies, as it runs from another call.
    if (gesture.action == QTest::MousePress)
        letGo = [=] {
            if (window) QTest::mouseRelease(window, gesture.button, {}, goal);
        };
    QTest::mouseEvent(gesture.action, window, gesture.button, {}, *place);
    // A drag from 10, 10 to 110, 50 goes by way of 60, 30. After a click, or once the button was
    // let go in an inner loop, letGo is empty and nothing moves.
    for (const QPoint next : {(*place + goal) / 2, goal})
        if (letGo && window) QTest::mouseMove(window, next);
    if (letGo) std::exchange(letGo, {})();
}

Qt::Key RandomUser::anyAccessKey() {
    // The Qt::Key of a letter is the code of its capital, so a must become A.
    return static_cast<Qt::Key>(std::toupper(accessKeys[below(static_cast<int>(std::strlen(accessKeys)))]));
}

QString RandomUser::anyText() {
    return any(entries);
}

void RandomUser::note(const QString& step) {
    qCDebug(stepsLog) << taken << step;
    story.push_back(step);
    if (story.size() > 12) story.pop_front();
}

std::string RandomUser::lastSteps() const {
    QString words = QString("Step %1: ").arg(taken);
    for (const QString& step : story) words += step + "; ";
    return words.toStdString();
}

std::string RandomUser::damage(const Screen& before, const Screen& after, bool told) const {
    // The open entry from before the step. With told set, text that was not kept and an entry left
    // open by a save are excused, but a forgotten entry and changes in other boxes are not.
    const std::string& entry = before.entry;
    if (after.isForgotten) return after.entry + " is still open";
    if (saves && !told && !after.entry.empty()) return after.entry + " is still open after a save";
    // Letters may be refused as they are typed.
    const bool isNumber = !text.empty() && std::ranges::all_of(text, isDigit);
    // The first name not below into is the box itself or a cell of that grid, if there is one.
    const auto shown = after.texts.lower_bound(into);  // names in the tree are not
    if (!into.empty() && isNumber && !told && shown != after.texts.end() && shown->first.starts_with(into)) {
        // The typed digits must stand in an open entry of that box or grid: after 12, an entry
        // that shows 7 is reported. The look-up by after.entry cannot fail, as Screen stores the
        // text of each entry that it names.
        if (!after.entry.starts_with(into) || !isBeginning(after.texts.at(after.entry), text))
            return into + " has not taken \"" + text + "\"; in " + after.entry + " is \"" +
                   (after.entry.empty() ? "" : after.texts.at(after.entry)) + '"';
    }
    // An entry is finished when it was open before and is not the open one now; only then is its
    // text compared with what the box shows.
    const bool isFinished = !entry.empty() && after.entry != entry;
    if (isFinished && !takesBack && !told && after.texts.contains(entry) &&
        !isKept(before.texts.at(entry), after.texts.at(entry)))
        return entry + " has lost \"" + before.texts.at(entry) + "\" and shows \"" + after.texts.at(entry) +
               '"';

    // A box may count for others, a cell for its row alone.
    const bool isCell = entry.starts_with("grd");
    if (picks || (isFinished && !isCell)) return {};
    Screen others = after;
    // From grd[2][0] this leaves grd[2], so the whole row is excused. A box has no bracket, and
    // its whole name stays.
    const std::string row = entry.substr(0, entry.rfind('['));
    // Excused names get back their old text in the copy, so differences finds nothing there.
    for (const auto& [name, shown] : before.texts)
        if (name == after.entry || (!entry.empty() && name.starts_with(row))) others.texts[name] = shown;
    // Only names that are new are forgiven; an old cell that changed or went away is still
    // reported.
    if (addsRow) std::erase_if(others.texts, [&](const auto& t) { return !before.texts.contains(t.first); });
    return differences(before, others);
}

}  // namespace platform
