/*
 * Works a window as a user does, with mouse and key events, and reads back what it shows. show()
 * comes first, because the other calls use the window it notes. Controls are found by object name,
 * and one that is hidden or disabled is refused before it is clicked or typed into. Actions end in
 * settle(), so their effects are in place when a test looks. What cannot be done throws an Error.
 */
#include "Desktop.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAction>
#include <QComboBox>
#include <QStackedWidget>
#include <QTabBar>
#include <QTest>

#include "platform/Files.h"
#include "platform/qt/PageTabs.h"

namespace platform {
namespace {

void require(bool possible, const QString& problem) {
    if (!possible) throw Error(errInvalidArgument, problem.toStdString());
}

// An open popup takes the keys before the window does. Where no child has the focus, the popup or
// window itself stands in.
QWidget* focused(QWidget* window) {
    QWidget* popup = QApplication::activePopupWidget();
    QWidget* top = popup ? popup : window;
    return top->focusWidget() ? top->focusWidget() : top;
}

}  // namespace

// Qt remarks on what a desktop without a screen lacks.
int Desktop::quietly(int count) {
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& message) {
        if (!message.startsWith("This plugin does not support") && !message.contains("XDG_RUNTIME_DIR"))
            fprintf(stderr, "%s\n", qPrintable(message));
    });
    // Handed back unchanged, so the call can wrap an argument that is evaluated before the
    // application exists.
    return count;
}

void Desktop::show(QWidget& window, QSize size) {
    shown = &window;
    window.resize(size);
    if (!window.isVisible()) window.show();  // Qt 6.8 opens a dialog once more that is open already
    window.activateWindow();
    // Widgets of an inactive window never report hasFocus(), on which type() and pick() rely.
    require(QTest::qWaitForWindowActive(&window), "The window did not become active.");
}

// processEvents() alone leaves objects alive that were given to deleteLater(), so their deletion
// is sent separately.
void Desktop::settle() const {
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

QWidget& Desktop::usable(const QString& control) const {
    settle();
    QWidget& widget = find(control);
    require(widget.isVisible() && widget.isEnabled(), control + " is hidden or disabled.");
    return widget;
}

void Desktop::clickAt(QWidget& widget, QPoint place, Qt::MouseButton button, Qt::KeyboardModifiers held) {
    QTest::mouseClick(&widget, button, held, place);
    settle();
}

// A double click arrives as press, release, double click, release. clickAt() supplies the first
// two.
void Desktop::doubleClickAt(QWidget& widget, QPoint place) {
    clickAt(widget, place);
    QTest::mouseDClick(&widget, Qt::LeftButton, {}, place);  // which is the second press alone
    QTest::mouseRelease(&widget, Qt::LeftButton, {}, place);
    settle();
}

void Desktop::drag(QWidget& widget, QPoint from, QPoint to) {
    QTest::mousePress(&widget, Qt::LeftButton, {}, from);
    // Names no button as the cause of the move but the left one as held, by which widgets tell a
    // drag from mere movement.
    QMouseEvent move(QEvent::MouseMove, to, widget.mapToGlobal(to), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(&widget, &move);
    QTest::mouseRelease(&widget, Qt::LeftButton, {}, to);
    settle();
}

void Desktop::click(const QString& control) {
    if (auto* action = shown->findChild<QAction*>(control)) {
        // Qt counts a hidden action as disabled too, so only a visible one is refused for it.
        require(action->isEnabled() || !action->isVisible(), control + " is disabled.");
        action->trigger();
        return settle();
    }
    QWidget& widget = usable(control);
    const bool isMark = widget.inherits("QCheckBox") || widget.inherits("QRadioButton");
    // A check box reacts on its mark and text only. If it is 200 wide and its text ends at 60, the
    // centre at 100 would miss.
    clickAt(widget, isMark ? QPoint(6, widget.height() / 2) : widget.rect().center());
}

void Desktop::clickTab(const QString& tabs, int number) {
    usable(tabs);
    const PageTabs& pages = find<PageTabs>(tabs);
    QTabBar& bar = pages.bar();
    // Turns a page number into an index of the bar by its distance from the current page. With
    // index 0 at page 1, page 3 is at 0 + 3 - 1 = 2.
    clickAt(bar, bar.tabRect(bar.currentIndex() + number - pages.current()).center());
}

void Desktop::pick(const QString& control, const QString& text, Qt::KeyboardModifiers held) {
    QWidget& widget = usable(control);
    auto* combo = qobject_cast<QComboBox*>(&widget);
    QAbstractItemView& view = combo ? *combo->view() : find<QAbstractItemView>(control);
    // Searches branches of a tree as well, and takes the first of equal texts.
    const QModelIndexList found = view.model()->match(view.model()->index(0, 0), Qt::DisplayRole, text, 1,
                                                      Qt::MatchExactly | Qt::MatchRecursive);
    require(!found.isEmpty(), control + " does not offer " + text);
    if (!combo) {
        view.scrollTo(found.front());
        return clickAt(*view.viewport(), view.visualRect(found.front()).center(), Qt::LeftButton, held);
    }
    combo->setFocus(Qt::OtherFocusReason);
    // Returns without an error, so that a test can check what the refusal left behind.
    if (!combo->hasFocus()) return;  // an entry was refused
    combo->showPopup();
    // Marks the entry in the open list only. The Return key then picks it, as a user would.
    view.setCurrentIndex(found.front());
    QTest::keyClick(&view, Qt::Key_Return);
    shown->activateWindow();
    settle();
}

void Desktop::clickCell(const QString& grid, int row, int column) {
    usable(grid);
    auto& view = find<QAbstractItemView>(grid);
    const QModelIndex cell = view.model()->index(row, column);
    require(cell.isValid(), grid + " has no such cell.");
    // A cell outside the visible part has no place in the viewport that a click could hit.
    view.scrollTo(cell);
    clickAt(*view.viewport(), view.visualRect(cell).center());
}

void Desktop::enterCell(const QString& grid, int row, int column, const QString& text) {
    auto& view = find<QAbstractItemView>(grid);
    // In a RowsView a click on the current cell already begins an entry, so a cell that is current
    // and has the focus is not clicked.
    if (!view.hasFocus() || view.currentIndex() != view.model()->index(row, column))
        clickCell(grid, row, column);
    // press() sends keys to an open popup first, so the list would get the F2 meant for the grid.
    if (QWidget* list = QApplication::activePopupWidget()) list->close();
    press(Qt::Key_F2);
    if (auto* combo = qobject_cast<QComboBox*>(focused(shown))) {
        // A combo box that is not editable ignores an unknown text in setCurrentText(), and the
        // old value would be entered unnoticed.
        require(combo->findText(text) >= 0, grid + " does not offer " + text);
        combo->setCurrentText(text);
    } else {
        press(Qt::Key_A, Qt::ControlModifier);
        // Typing replaces the selected text, but an empty text types nothing, so Backspace has to
        // delete it.
        text.isEmpty() ? press(Qt::Key_Backspace) : type(text);
    }
    press(Qt::Key_Return);
}

void Desktop::type(const QString& text) {
    // The focus is looked up for each key, as the one before may have moved it or opened an
    // editor. Characters must be in Latin-1, since toLatin1() turns others into 0.
    for (const QChar key : text) QTest::keyClick(focused(shown), key.toLatin1());
    settle();
}

void Desktop::type(const QString& control, const QString& text) {
    QWidget& widget = usable(control);
    widget.setFocus(Qt::TabFocusReason);
    // Another control may keep the focus, and the text would then go there.
    require(widget.hasFocus(), control + " does not get the focus.");
    press(Qt::Key_A, Qt::ControlModifier);
    text.isEmpty() ? press(Qt::Key_Backspace) : type(text);
}

// Tab leaves the control, which finishes the entry as well as moving on.
void Desktop::enter(const QString& control, const QString& text) {
    type(control, text);
    press(Qt::Key_Tab);
}

void Desktop::press(Qt::Key key, Qt::KeyboardModifiers held) {
    // Not through the widget with the focus, which the key may do away with.
    QWidget* popup = QApplication::activePopupWidget();
    QTest::keyClick((popup ? popup : shown)->windowHandle(), key, held);
    settle();
}

std::string Desktop::text(const QString& control) const {
    const QObject& object = find<QObject>(control);
    // An unknown property gives an invalid value, so the first name that the control has decides.
    for (const char* property : {"currentText", "plainText", "text"})
        if (object.property(property).isValid()) return object.property(property).toString().toStdString();
    throw Error(errInvalidArgument, control.toStdString() + " has no text.");
}

// A cell outside the grid reads as an empty text and raises no error.
std::string Desktop::cell(const QString& grid, int row, int column) const {
    return find<QAbstractItemView>(grid).model()->index(row, column).data().toString().toStdString();
}

// Climbs from the inner parts of a control, which have no name or one of Qt's own such as
// "qt_spinbox_lineedit", to the control that a test knows.
std::string Desktop::focus() const {
    const QWidget* widget = focused(shown);
    while (widget != shown && (widget->objectName().isEmpty() || widget->objectName().startsWith("qt_")))
        widget = widget->parentWidget();
    return widget->objectName().toStdString();
}

bool Desktop::isShown(const QString& control) const {
    // Asks each parent up to the window whether it was hidden itself. A page of a stack that is
    // merely behind another still counts as shown.
    for (const QWidget* widget = &find(control); widget != shown; widget = widget->parentWidget())
        if (widget->isHidden() && !qobject_cast<QStackedWidget*>(widget->parent())) return false;
    return true;
}

void Desktop::savePicture(const Path& png) const {
    // Lets pending changes of the layout take effect before the picture is taken.
    settle();
    require(shown->grab().save(QString::fromStdString(png.string())), "The picture could not be saved.");
}

}  // namespace platform
