// What the controls that a user types into have in common. Typed text is an open entry until it is finished:
// by Enter, by leaving the control, or before a command. Escape takes it back.
#pragma once
#include <QLineEdit>
#include <functional>

#include "platform/Value.h"

namespace platform {

class Entry {
public:
    // Reports what was typed, if anything. False when that is refused.
    virtual bool finishEntry() = 0;
    virtual void dropEntry() {}  // reports nothing

protected:
    ~Entry() = default;
};

// Finishes whatever entry is open in this widget's window. A command goes on only after True.
bool finishEntries(const QWidget& part);
void dropEntries(const QWidget& part);

// Whether a printable key may go into the text. A filter that wants a beep sounds it.
using KeyFilter = std::function<bool(char key, Text text, bool allSelected)>;

// Takes a finished entry, and answers False to refuse it.
using EntryListener = std::function<bool(Text typed)>;

// The first click into a text that is new to the user selects all of it, so that what is typed takes its
// place. Any other click sets the caret.
class FirstClick : public QObject {
public:
    explicit FirstClick(QLineEdit& line);

    void expect() { expected = true; }  // whatever text there is now is new

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool keepsAll(QPoint place);

    QLineEdit& line;
    QPoint pressed;
    bool expected = false;
    bool selected = false;  // the whole text, by the press that may still last
};

// A control with one line of text. It shows the value that it was last told to show, except while an entry
// is open: so a corrected entry gives way to the corrected value. A refused one stays, with the focus.
class TypedEntry : public Entry {
public:
    void onEntered(EntryListener listener) { entered = std::move(listener); }
    void onFocus(std::function<void(bool hasIt)> listener) { focusChanged = std::move(listener); }
    void filterKeys(KeyFilter filter) { keys = std::move(filter); }
    void limitTyping(int characters) { limit = characters; }  // a longer text can still be shown

    bool finishEntry() override;
    void dropEntry() override;
    bool isEntryOpen() const { return open; }

    // The first click since the focus came, or since an entry was taken, refused or taken back.
    bool selectsOnClick = true;

protected:
    explicit TypedEntry(QWidget& control) : control(control) {}
    ~TypedEntry() = default;

    virtual void showValue() = 0;
    virtual QString valueText() const = 0;

    void watchTyping(QLineEdit& typedInto);
    void showAgain();  // unless an entry is open
    bool report(Text typed) const { return !entered || entered(typed); }
    bool swallows(const QKeyEvent& key);
    void focusCame(Qt::FocusReason reason);
    void focusWent(Qt::FocusReason reason);

private:
    void typed();
    void highlight();
    void expectClick();

    QWidget& control;
    QLineEdit* line = nullptr;
    FirstClick* firstClick = nullptr;
    EntryListener entered;
    std::function<void(bool)> focusChanged;
    KeyFilter keys;
    int limit = 0;  // none
    bool open = false, finishing = false, visited = false;
};

// These serve the controls themselves. The click that takes the focus away is void after a refusal, and
// counts after a message.
bool finishOnLeaving(Entry& entry, QWidget& control, Qt::FocusReason reason);
bool isEnter(const QKeyEvent& key);
bool passes(const KeyFilter& filter, const QKeyEvent& key, const QLineEdit& line);

}  // namespace platform
