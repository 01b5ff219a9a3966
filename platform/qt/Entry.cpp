#include "Entry.h"

#include <QApplication>
#include <QKeyEvent>
#include <QPointer>
#include <QScopedValueRollback>
#include <QTimer>
#include <algorithm>
#include <utility>

namespace platform {
namespace {

// The mouse press that is moving the focus. Behind a refusal it never reaches the control that it was meant
// for, nor one that the entry has removed. Behind a message it does, and so does the release, which the
// message has got.
class LateClick : public QObject {
public:
    LateClick(QObject* owner, bool accepted) : QObject(owner), accepted(accepted) {
        qApp->installEventFilter(this);
        QTimer::singleShot(0, this, [this] { deleteLater(); });
    }

    bool eventFilter(QObject* target, QEvent* event) override {
        if (event->type() != QEvent::MouseButtonPress || !target->isWidgetType()) return false;
        qApp->removeEventFilter(this);
        event->accept();
        if (!accepted || !static_cast<QWidget*>(target)->isVisible()) return true;
        const auto& press = static_cast<const QMouseEvent&>(*event);
        QCoreApplication::postEvent(
            target, new QMouseEvent(QEvent::MouseButtonRelease, press.position(), press.globalPosition(),
                                    press.button(), Qt::NoButton, press.modifiers()));
        return false;
    }

private:
    const bool accepted;
};

bool isPrintable(const QKeyEvent& key) {
    return !key.text().isEmpty() && key.text().front().isPrint() && key.modifiers() != Qt::ControlModifier;
}

// The user comes back to the control from there.
bool isDetour(Qt::FocusReason reason) {
    return reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason ||
           reason == Qt::MenuBarFocusReason;
}

}  // namespace

bool finishEntries(const QWidget& part) {
    // Finishing one shows the window anew, which may make and delete widgets.
    QList<QPointer<QWidget>> controls;
    for (QWidget* widget : part.window()->findChildren<QWidget*>())
        if (widget->focusPolicy() != Qt::NoFocus && dynamic_cast<Entry*>(widget)) controls.append(widget);
    return std::ranges::all_of(
        controls, [](QWidget* control) { return !control || dynamic_cast<Entry*>(control)->finishEntry(); });
}

void dropEntries(const QWidget& part) {
    for (QWidget* widget : part.window()->findChildren<QWidget*>())
        if (auto* entry = dynamic_cast<Entry*>(widget)) entry->dropEntry();
}

bool finishOnLeaving(Entry& entry, QWidget& control, Qt::FocusReason reason) {
    bool toldSomething = false;  // in a message, whose event loop ends the timer
    QObject meanwhile;
    QTimer::singleShot(0, &meanwhile, [&] { toldSomething = true; });
    const bool accepted = entry.finishEntry();
    if (reason == Qt::MouseFocusReason && (!accepted || toldSomething)) new LateClick(&control, accepted);
    return accepted;
}

bool isEnter(const QKeyEvent& key) {
    return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
}

bool passes(const KeyFilter& filter, const QKeyEvent& key, const QLineEdit& line) {
    if (!filter || !isPrintable(key)) return true;
    return filter(key.text().toUtf8().front(), line.text().toStdString(), line.selectedText() == line.text());
}

FirstClick::FirstClick(QLineEdit& line) : QObject(&line), line(line) {
    line.installEventFilter(this);
    connect(&line, &QLineEdit::textEdited, this, [this] { expected = false; });
}

bool FirstClick::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::MouseMove) return keepsAll(static_cast<QMouseEvent*>(event)->pos());
    if (event->type() == QEvent::MouseButtonRelease) selected = false;  // then the mouse goes where it likes
    const bool isDouble = event->type() == QEvent::MouseButtonDblClick;
    if (!isDouble && event->type() != QEvent::MouseButtonPress) return false;
    const auto& click = static_cast<const QMouseEvent&>(*event);
    if (click.button() != Qt::LeftButton) return false;
    static_cast<QObject&>(line).event(event);
    const bool isTriple = line.selectedText() == line.text();
    selected = std::exchange(expected, false) || isDouble || isTriple;
    pressed = click.pos();
    if (selected) line.selectAll();
    return true;
}

// A hand that trembles as it clicks has not selected a part of the text.
bool FirstClick::keepsAll(QPoint place) {
    if (!selected || (place - pressed).manhattanLength() < QApplication::startDragDistance()) return selected;
    selected = false;
    line.setCursorPosition(line.cursorPositionAt(pressed));
    return false;
}

void TypedEntry::watchTyping(QLineEdit& typedInto) {
    line = &typedInto;
    firstClick = new FirstClick(*line);
    QObject::connect(line, &QLineEdit::textEdited, line, [this] { typed(); });
}

void TypedEntry::typed() {
    open = true;
    if (limit == 0 || line->text().size() <= std::max<qsizetype>(limit, valueText().size())) return;
    const int caret = line->cursorPosition();  // too much was pasted
    line->setText(line->text().left(limit));
    line->setCursorPosition(caret);
}

bool TypedEntry::finishEntry() {
    if (!open || finishing) return true;
    const QScopedValueRollback once(finishing, true);  // a message takes the focus once more
    if (line->text() == valueText() || report(line->text().toStdString())) {
        dropEntry();
        return true;
    }
    highlight();
    control.setFocus();
    return false;
}

void TypedEntry::dropEntry() {
    open = false;
    expectClick();
    showAgain();
}

void TypedEntry::showAgain() {
    if (open) return;
    const QString before = line ? line->text() : QString();
    showValue();
    const bool hasFocus = control.window()->focusWidget() == &control;  // also behind a message
    if (line && line->text() != before && hasFocus) highlight();
}

void TypedEntry::highlight() {
    line->selectAll();
    expectClick();
}

void TypedEntry::expectClick() {
    if (firstClick && selectsOnClick) firstClick->expect();
}

bool TypedEntry::swallows(const QKeyEvent& key) {
    if (!line) return false;
    if (key.key() == Qt::Key_Escape && open) {
        dropEntry();
        highlight();
        return true;
    }
    const bool isFull = limit > 0 && line->text().size() >= limit && !line->hasSelectedText();
    return (isFull && isPrintable(key)) || !passes(keys, key, *line);
}

// What is typed takes the place of the value. Qt selects it for Tab, but not when a message has come between.
// Nor does it tell of a focus that went elsewhere while the window was inactive.
void TypedEntry::focusCame(Qt::FocusReason reason) {
    const bool isBack = std::exchange(visited, true) && isDetour(reason);
    if (!isBack && line) highlight();
    if (focusChanged) focusChanged(true);
}

void TypedEntry::focusWent(Qt::FocusReason reason) {
    if (isDetour(reason)) return;
    visited = false;
    if (finishing) return;
    if (!control.isVisible() || !control.isEnabled()) dropEntry();  // nobody could correct it any more

    if (!finishOnLeaving(*this, control, reason)) return;
    if (line) line->setCursorPosition(0);  // a long text shows its beginning
    if (focusChanged) focusChanged(false);
}

}  // namespace platform
