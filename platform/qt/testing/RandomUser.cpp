#include "RandomUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QTabBar>
#include <QTableView>
#include <QTest>
#include <QToolButton>
#include <QWheelEvent>
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>

#include "Entry.h"

namespace platform {
namespace {

// What is typed, and the number or length that it means.
constexpr std::pair<const char*, double> entries[] = {
    {"0",      0    },
    {"7",      7    },
    {"12",     12   },
    {"16",     16   },
    {"900",    900  },
    {"2024",   2024 },
    {"99999",  99999},
    {"-40",    -40  },
    {"1.5",    1.5  },
    {"5 3/8",  5.375},
    {"8 6",    8.5  },
    {"1-6",    1.5  },
    {"Hall 2", NAN  },
};

// The value of a number, or in inches that of a length like 8'- 6.0" or 102.000".
double valueOf(const std::string& shown) {
    double feet = 0, inches = 0;
    return std::sscanf(shown.c_str(), "%lf'- %lf", &feet, &inches) == 2 ? 12 * feet + inches
                                                                        : std::atof(shown.c_str());
}

// Lengths are typed in feet or in inches.
bool isKept(const std::string& typed, const std::string& shown) {
    const auto* entry = std::ranges::find(entries, typed, [](const auto& known) { return known.first; });
    if (typed == shown || entry == std::end(entries)) return true;
    const double value = valueOf(shown);
    constexpr double rounding = 0.03;
    return std::abs(value - entry->second) < rounding || std::abs(value - 12 * entry->second) < rounding;
}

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

// Parts of a control have no names of their own.
QString nameOf(const QWidget* widget) {
    while (widget && (widget->objectName().isEmpty() || widget->objectName().startsWith("qt_")))
        widget = widget->parentWidget();
    return widget ? widget->objectName() : QString();
}

QString focusOf(const QWidget& window) {
    return nameOf(window.focusWidget() ? window.focusWidget() : &window);
}

QWidget& inFront(QWidget& window) {
    QWidget* list = QApplication::activePopupWidget();
    return list ? *list : window;
}

bool isEditable(const QModelIndex& cell) {
    return cell.flags().testFlag(Qt::ItemIsEditable);
}

// In these controls a key only moves the caret, or goes to the next cell.
bool isForTyping(const QWidget* control) {
    const auto* grid = qobject_cast<const QTableView*>(control);
    return qobject_cast<const QLineEdit*>(control) || (grid && isEditable(grid->currentIndex()));
}

std::string textIn(const QWidget& control) {
    const QVariant chosen = control.property("currentText");
    return (chosen.isValid() ? chosen : control.property("text")).toString().toStdString();
}

}  // namespace

Screen::Screen(const QWidget& window) {
    for (QWidget* widget : window.findChildren<QWidget*>()) {
        const std::string name = widget->objectName().toStdString();
        if (!widget->isEnabled() || name.empty()) continue;  // the editor of a cell has no name
        if (const auto* box = dynamic_cast<const TypedEntry*>(widget)) {
            texts[name] = textIn(*widget);
            if (box->isEntryOpen()) entry = name;
        }
        if (widget->inherits("QCheckBox") || widget->inherits("QRadioButton"))
            texts[name] = static_cast<QAbstractButton*>(widget)->isChecked() ? "on" : "off";
        if (const auto* grid = qobject_cast<const QTableView*>(widget)) showCells(name, *grid);
    }
}

void Screen::showCells(const std::string& grid, const QTableView& view) {
    for (int row = 0; row < view.model()->rowCount(); ++row)
        for (int column = 0; column < view.model()->columnCount(); ++column) {
            const QModelIndex cell = view.model()->index(row, column);
            if (!isEditable(cell)) continue;
            const std::string name = grid + "[" + std::to_string(row) + "][" + std::to_string(column) + "]";
            const QWidget* editor = view.indexWidget(cell);
            texts[name] = editor ? textIn(*editor) : cell.data().toString().toStdString();
            if (editor) entry = name;
        }
}

std::string differences(const Screen& before, const Screen& after, const std::string& touched) {
    std::map<std::string, std::pair<std::string, std::string>> both;
    for (const auto& [name, text] : before.texts) both[name].first = text;
    for (const auto& [name, text] : after.texts) both[name].second = text;
    std::string lines;
    for (const auto& [name, texts] : both)
        if (texts.first != texts.second && (touched.empty() || !name.starts_with(touched)))
            lines += name + ": \"" + texts.first + "\" -> \"" + texts.second + "\"\n";
    return lines;
}

RandomUser::RandomUser() : random(setting("SELVARA_SEED", 1)), steps(setting("SELVARA_STEPS", 100)) {}

bool RandomUser::goesOn() {
    return steps-- > 0;
}

void RandomUser::act(QWidget& window) {
    QWidget& top = inFront(window);
    picks = takesBack = &top != &window;  // an item of a list takes the place of what was typed
    const int choice = below(100);
    if (choice < 38) {
        QWidget* control = anyControl(top);
        if (control && choice < 35) return click(*control);
        if (control) return turnWheel(*control);
    }
    const QString focus = focusOf(top);
    if (choice < 65 || avoids(focus)) return press(top);
    if (choice < 88) return type(top);

    if (choice < 92 && *accessKeys) {
        const char letter = accessKeys[below(static_cast<int>(std::strlen(accessKeys)))];
        note(QString("Alt+%1 in %2").arg(QChar(letter)).arg(focus));
        picks = true;
        QTest::keyClick(top.windowHandle(), letter, Qt::AltModifier);
    } else if (choice < 96) {
        QApplication::clipboard()->setText(anyText());
        note(QString("paste \"%1\" into %2").arg(QApplication::clipboard()->text(), focus));
        QTest::keyClick(top.windowHandle(), Qt::Key_V, Qt::ControlModifier);
    } else {
        note("undo in " + focus);
        QTest::keyClick(top.windowHandle(), Qt::Key_Z, Qt::ControlModifier);
    }
}

QWidget* RandomUser::anyControl(QWidget& window) {
    std::vector<QWidget*> controls;
    for (QWidget* widget : window.findChildren<QWidget*>())
        if (isControl(*widget) && widget->isEnabled() && widget->window() == &window &&
            !widget->visibleRegion().isEmpty() && !avoids(nameOf(widget)))
            controls.push_back(widget);
    return controls.empty() ? nullptr : controls[below(static_cast<int>(controls.size()))];
}

// The click goes to a tab, a cell or a node where there are any, and else anywhere on the control.
void RandomUser::click(QWidget& control) {
    QRect seen = control.visibleRegion().boundingRect();
    QWidget* target = &control;
    if (const auto* tabs = qobject_cast<QTabBar*>(&control)) seen &= tabs->tabRect(below(tabs->count()));
    if (const auto* view = qobject_cast<QAbstractItemView*>(&control)) {
        target = view->viewport();
        seen = target->visibleRegion().boundingRect();
        const QModelIndex cell = view->indexAt({below(target->width()), below(target->height())});
        if (cell.isValid()) seen &= view->visualRect(cell);
        picks |= !isEditable(cell);
    }
    picks |= qobject_cast<QAbstractButton*>(&control) != nullptr;
    if (seen.isEmpty()) return;
    const QPoint place = seen.topLeft() + QPoint(below(seen.width()), below(seen.height()));
    note(QString("click %1 at %2, %3").arg(nameOf(&control)).arg(place.x()).arg(place.y()));
    QTest::mouseClick(control.window()->windowHandle(), Qt::LeftButton, {},
                      target->mapTo(control.window(), place));
}

void RandomUser::turnWheel(QWidget& control) {
    note("wheel over " + nameOf(&control));
    const QPointF place = control.rect().center();
    QWheelEvent turn(place, control.mapToGlobal(place), {}, {0, below(2) ? 120 : -120}, {}, {},
                     Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &turn);
}

void RandomUser::press(QWidget& window) {
    using enum Qt::Key;
    constexpr Qt::Key leaving[] = {Key_Tab, Key_Tab, Key_Tab, Key_Backtab, Key_Escape};
    constexpr Qt::Key others[] = {Key_Return, Key_Return, Key_Up,        Key_Down,   Key_Left, Key_Right,
                                  Key_Home,   Key_End,    Key_Backspace, Key_Delete, Key_F2,   Key_Space};
    const QString focus = focusOf(window);
    const bool leaves = avoids(focus) || below(5) < 2;
    const Qt::Key key = leaves ? leaving[below(std::size(leaving))] : others[below(std::size(others))];
    note(QKeySequence(key).toString() + " in " + focus);
    picks |= !leaves && !isForTyping(window.focusWidget());
    const bool picksNext =
        (key == Key_Up || key == Key_Down) && qobject_cast<QComboBox*>(window.focusWidget());
    takesBack |= key == Key_Escape || picksNext;
    QTest::keyClick(window.windowHandle(), key, key == Key_Backtab ? Qt::ShiftModifier : Qt::NoModifier);
}

void RandomUser::type(QWidget& window) {
    const QString focus = focusOf(window), typed = anyText();
    note(QString("type \"%1\" into %2").arg(typed, focus));
    picks |= typed.contains(' ') && !isForTyping(window.focusWidget());
    for (const QChar letter : typed) {
        QWidget& top = inFront(window);  // a blank may open a list, or press a button
        if (&top == &window && focusOf(window) != focus) break;
        QTest::keyClick(top.windowHandle(), letter.toLatin1());
    }
}

QString RandomUser::anyText() {
    return entries[below(std::size(entries))].first;
}

void RandomUser::note(const QString& step) {
    story.push_back(step);
    if (story.size() > 12) story.pop_front();
}

std::string RandomUser::lastSteps() const {
    QString words;
    for (const QString& step : story) words += step + "; ";
    return words.toStdString();
}

std::string RandomUser::damage(const Screen& before, const Screen& after, bool told) const {
    const std::string& entry = before.entry;
    const bool isFinished = !entry.empty() && after.entry != entry;
    if (isFinished && !takesBack && !told && after.texts.contains(entry) &&
        !isKept(before.texts.at(entry), after.texts.at(entry)))
        return entry + " has lost \"" + before.texts.at(entry) + "\" and shows \"" + after.texts.at(entry) +
               '"';

    // A box may count for others, a cell for its row alone.
    const bool isCell = entry.ends_with(']');
    if (picks || (isFinished && !isCell)) return {};
    return differences(before, after, entry.empty() ? after.entry : entry.substr(0, entry.rfind('[')));
}

}  // namespace platform
