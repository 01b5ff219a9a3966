#include "StrayKeys.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QListWidget>
#include <QMenuBar>
#include <QMouseEvent>
#include <QWindow>

namespace platform {
namespace {

bool isChoice(const QWidget& control) {
    const auto* button = qobject_cast<const QAbstractButton*>(&control);
    return qobject_cast<const QComboBox*>(&control) || qobject_cast<const QListWidget*>(&control) ||
           (button && button->isCheckable());
}

// The text of a combo box and its open list belong to it.
QWidget* choiceWith(QWidget* part) {
    while (part && !isChoice(*part)) part = part->parentWidget();
    return part;
}

bool picks(const QKeyEvent& key, const QWidget& choice) {
    const auto* combo = qobject_cast<const QComboBox*>(&choice);
    switch (key.key()) {
        case Qt::Key_Down:
            return !combo || !key.modifiers().testFlag(Qt::AltModifier);  // which opens the list
        case Qt::Key_Up:
        case Qt::Key_PageUp:
        case Qt::Key_PageDown:
            return true;
        case Qt::Key_Left:
        case Qt::Key_Right:
        case Qt::Key_Home:
        case Qt::Key_End:
            return !combo || !combo->isEditable();  // where they move the caret
        default:
            return !combo && QChar::isPrint(key.key());
    }
}

}  // namespace

StrayKeys::StrayKeys(QWidget& window) : QObject(&window), window(window) {
    qApp->installEventFilter(this);
}

bool StrayKeys::eventFilter(QObject* target, QEvent* event) {
    switch (event->type()) {
        case QEvent::MouseButtonPress:
        case QEvent::Wheel:
            // A click in a message leaves nothing behind, and one that reaches a widget has been noted
            // already.
            if (!target->isWindowType() || QApplication::activeModalWidget()) return false;
            wasMouseUsed = true;
            atMouse = choiceAt(static_cast<QSinglePointEvent&>(*event), static_cast<QWindow&>(*target));
            return false;
        case QEvent::Shortcut:  // an access key, as a command's shortcut goes to no widget
            if (!target->isWidgetType() || !isHere(static_cast<QWidget&>(*target))) return false;
            wasMouseUsed = false;
            leftBehind = nullptr;
            return false;
        case QEvent::KeyPress:
            return target->isWidgetType() &&
                   isStray(static_cast<QKeyEvent&>(*event), static_cast<QWidget&>(*target));
        default:
            return false;
    }
}

// A list that is open hears of the mouse beside it as well.
QWidget* StrayKeys::choiceAt(const QSinglePointEvent& mouse, const QWindow& target) const {
    const QWidget* const top = QWidget::find(target.winId());
    const QPoint place = mouse.position().toPoint();
    if (top && top->rect().contains(place)) return choiceWith(top->childAt(place));
    return choiceWith(window.childAt(window.mapFromGlobal(mouse.globalPosition().toPoint())));
}

// Menus, messages and dialogs give the focus back.
bool StrayKeys::isHere(QWidget& control) const {
    const bool isMenu = qobject_cast<QMenu*>(&control) || qobject_cast<QMenuBar*>(&control);
    const QWidget* const choice = choiceWith(&control);
    return !isMenu && (choice ? choice : &control)->window() == &window;
}

// A key that a control does not want goes on to what surrounds it, which is none of the user's doing.
bool StrayKeys::isStray(const QKeyEvent& key, QWidget& control) {
    const QWidget* const focused = QApplication::focusWidget();
    const bool isPassedOn = &control != focused && control.isAncestorOf(focused);
    if (isPassedOn || !isHere(control)) return false;
    QWidget* const choice = choiceWith(&control);
    const bool isBehind = wasMouseUsed ? choice != atMouse : choice == leftBehind;
    const bool isInOpenList = control.window() != &window;
    leftBehind = isBehind && !isInOpenList ? choice : nullptr;
    wasMouseUsed = false;
    return leftBehind && picks(key, *leftBehind);
}

}  // namespace platform
