/*
 * Joins a line edit to the entry logic of TypedEntry: display() stores the value and showAgain()
 * puts it into the box unless an entry is open, while keys and focus changes are passed on to that
 * logic.
 */
#include "EditBox.h"

#include <QKeyEvent>

#include "QtText.h"

namespace platform {

EditBox::EditBox(const QString& name) : TypedEntry(static_cast<QWidget&>(*this)) {
    setObjectName(name);
    watchTyping(*this);
}

void EditBox::display(Text shown) {
    value = qtText(shown);
    showAgain();
}

void EditBox::showValue() {
    if (text() == value) return;  // with its caret and selection
    setText(value);
    setCursorPosition(0);
}

void EditBox::enterPressed() {
    // The listener may have moved the focus meanwhile, and then it stays there.
    if (finishEntry() && window()->focusWidget() == this) focusNextChild();
}

void EditBox::keyPressEvent(QKeyEvent* event) {
    if (isEnter(*event)) {
        enterPressed();
    } else if (!swallows(*event)) {
        QLineEdit::keyPressEvent(event);
    }
}

void EditBox::focusInEvent(QFocusEvent* event) {
    QLineEdit::focusInEvent(event);
    focusCame(event->reason());
}

void EditBox::focusOutEvent(QFocusEvent* event) {
    QLineEdit::focusOutEvent(event);
    focusWent(event->reason());
}

}  // namespace platform
