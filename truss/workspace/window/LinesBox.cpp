/*
 * Edits several lines of text as one entry and hands them on when the entry is finished. The
 * document's modified flag ties the methods together: typing sets it, finishEntry() clears it and
 * reports, and while it is set display() leaves the text alone. Leaving the box finishes the
 * entry.
 */
#include "LinesBox.h"

#include "platform/qt/QtText.h"
#include "truss/jobfiles/StoredField.h"
#include "truss/workspace/CtrlText.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int mostCharacters = 400;  // only pasting gets that far

}  // namespace

LinesBox::LinesBox(Services& services, const QString& name,
                   std::function<void(const UserInformationLines&)> entered)
    : services(services), entered(std::move(entered)) {
    setObjectName(name);
    setTabChangesFocus(true);
    setLineWrapMode(NoWrap);
    const LineLimits limits;
    setMinimumSize(fontMetrics().horizontalAdvance('x') * (limits.maxChars + 4),
                   fontMetrics().lineSpacing() * (limits.maxLines + 2));
}

void LinesBox::display(const UserInformationLines& lines) {
    std::vector<std::string> shown(lines.entries.begin(), lines.entries.end());
    while (!shown.empty() && shown.back().empty()) shown.pop_back();
    const QString text = qtText(join(shown, "\n"));
    // setPlainText() would lose the caret and the selection, so equal text is not set again.
    if (!document()->isModified() && text != toPlainText()) setPlainText(text);
}

bool LinesBox::finishEntry() {
    if (!document()->isModified()) return true;
    // Cleared before reporting, so that a display() called during the report may replace the text,
    // and a second call reports nothing.
    document()->setModified(false);
    const std::string text = toPlainText().left(mostCharacters).toStdString();
    entered(TextBoxToLines(services, replaceAll(text, fieldSeparator, " ")));  // one may have been pasted
    return true;
}

bool LinesBox::passes(const QKeyEvent& key) {
    // Keys without printable text, such as the arrows and Backspace, pass unchecked.
    if (!isEnter(key) && (key.text().isEmpty() || !key.text().front().isPrint())) return true;
    const QTextCursor caret = textCursor();
    const std::string text = toPlainText().toStdString();
    return CheckTextKey(services,
                        {text, caret.selectionStart(), caret.selectionEnd() - caret.selectionStart()},
                        isEnter(key) ? '\r' : key.text().toUtf8().front());
}

void LinesBox::keyPressEvent(QKeyEvent* event) {
    // Shortcuts with Ctrl alone, pasting among them, skip the check.
    if (event->modifiers() == Qt::ControlModifier || passes(*event)) QPlainTextEdit::keyPressEvent(event);
}

void LinesBox::focusInEvent(QFocusEvent* event) {
    QPlainTextEdit::focusInEvent(event);
    if (!document()->isModified()) selectAll();
}

void LinesBox::focusOutEvent(QFocusEvent* event) {
    QPlainTextEdit::focusOutEvent(event);
    // Switching to another window or opening a popup menu leaves the entry open.
    if (event->reason() != Qt::ActiveWindowFocusReason && event->reason() != Qt::PopupFocusReason)
        finishEntry();
}

}  // namespace trelvapi
