#include "InputCombo.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QKeyEvent>
#include <algorithm>

#include "QtText.h"

namespace platform {
namespace {

bool isSameValue(const QString& a, const QString& b) {
    bool aIsNumber = false, bIsNumber = false;
    return a == b || (a.toFloat(&aIsNumber) == b.toFloat(&bIsNumber) && aIsNumber && bIsNumber);
}

// In an open list, Enter, Tab and a click beside it pick what keys have marked, wherever the mouse goes then.
// Without such a mark, Tab and the click only leave the list.
class TabPicks : public QObject {
public:
    explicit TabPicks(QComboBox& combo)
        : QObject(&combo), combo(combo), list(*combo.view()), frame(*list.window()) {
        for (QWidget* part : std::initializer_list<QWidget*>{&frame, &list, list.viewport()})
            part->installEventFilter(this);
        markChosen();
    }

    bool eventFilter(QObject* part, QEvent* event) override {
        if (part == &frame && event->type() == QEvent::Hide) deleteLater();
        if (part == &frame && event->type() == QEvent::MouseButtonPress) leave();
        if (event->type() == QEvent::MouseMove) return ignores(static_cast<QMouseEvent&>(*event));
        return event->type() == QEvent::KeyPress && handles(static_cast<QKeyEvent&>(*event));
    }

private:
    // Qt marks what lies under the mouse, or the first item of a list without a value.
    void markChosen() { list.setCurrentIndex(list.model()->index(combo.currentIndex(), 0)); }

    bool hasMark() const { return isKeyUsed && list.currentIndex().row() != combo.currentIndex(); }

    bool ignores(const QMouseEvent& move) {
        if (hasMark()) return move.buttons() == Qt::NoButton;
        isKeyUsed = false;
        return false;
    }

    bool handles(QKeyEvent& key) {
        constexpr Qt::Key moving[] = {Qt::Key_Up,       Qt::Key_Down, Qt::Key_PageUp,
                                      Qt::Key_PageDown, Qt::Key_Home, Qt::Key_End};
        const bool moves = std::ranges::find(moving, key.key()) != std::end(moving);
        if (!hasMark()) {
            isKeyUsed = moves || QChar::isPrint(key.key());
            if (isKeyUsed) markChosen();
        }
        if (key.key() != Qt::Key_Tab && key.key() != Qt::Key_Backtab) return false;
        leave();
        QApplication::sendEvent(&combo, &key);
        return true;
    }

    void leave() {
        const int marked = hasMark() ? list.currentIndex().row() : -1;
        combo.hidePopup();
        if (marked >= 0) emit combo.activated(marked);
    }

    QComboBox& combo;
    QAbstractItemView& list;
    QWidget& frame;
    bool isKeyUsed = false;  // later than the mouse
};

}  // namespace

InputCombo::InputCombo(const QString& name, Style style) : TypedEntry(static_cast<QWidget&>(*this)) {
    setObjectName(name);
    setFocusPolicy(Qt::StrongFocus);
    setMaxVisibleItems(20);
    connect(this, &QComboBox::activated, this, [this](int place) { pick(place); });
    if (style == list) return;

    // Qt would complete "36" to 360, add what is typed to the list, and count an item's text as a pick.
    setEditable(true);
    setCompleter(nullptr);
    setInsertPolicy(NoInsert);
    disconnect(lineEdit(), &QLineEdit::editingFinished, this, nullptr);
    watchTyping(*lineEdit());
}

void InputCombo::SetupCombo(const std::vector<Item>& items) {
    if (items == entries) return;
    entries = items;
    const QString typed = currentText();
    clear();
    for (const Item& item : entries) addItem(qtText(item.text), item.data);
    if (isEntryOpen()) setEditText(typed);
    display(-1);
}

void InputCombo::SetupCombo(const Grid& pickList) {
    std::vector<Item> items;
    const bool hasData = pickList.size() > 1;
    for (std::size_t row = 0; !pickList.empty() && row < pickList[0].size(); ++row)
        items.push_back({hasData ? as<std::int32_t>(pickList[0][row]) : 0, textOf(pickList[hasData][row])});
    SetupCombo(items);
}

int InputCombo::PresetCombo(Text value) {
    const auto isIt = [wanted = qtText(value)](const Item& item) {
        return isSameValue(qtText(item.text), wanted);
    };
    return preset(std::ranges::find_if(entries, isIt), value);
}

int InputCombo::PresetComboItemData(std::int32_t value) {
    return preset(std::ranges::find(entries, value, &Item::data), std::to_string(value));
}

int InputCombo::preset(std::vector<Item>::const_iterator found, Text value) {
    const int withoutMatch = isEditable() || entries.empty() ? -1 : 0;
    display(found == entries.end() ? withoutMatch : static_cast<int>(found - entries.begin()), value);
    return valuePlace;
}

void InputCombo::display(int place, Text otherwise) {
    valuePlace = place;
    valueWithoutItem = qtText(otherwise);
    showAgain();
}

QString InputCombo::valueText() const {
    return valuePlace < 0 ? valueWithoutItem : itemText(valuePlace);
}

void InputCombo::showValue() {
    if (currentIndex() != valuePlace) setCurrentIndex(valuePlace);
    if (isEditable() && currentText() != valueText()) setEditText(valueText());
}

int InputCombo::chosen() const {
    return currentText() == itemText(currentIndex()) ? currentIndex() : -1;
}

void InputCombo::pick(int place) {
    const bool isNew = place != valuePlace;
    const Item item = entries.at(place);  // the listener may change the list
    dropEntry();
    if (!isNew) return;
    if (picked) {
        picked(item);
    } else {
        report(item.text);
    }
}

void InputCombo::showPopup() {
    if (listOpened) listOpened();
    view()->setMinimumWidth(view()->sizeHintForColumn(0));  // the field may be narrower than its items
    QComboBox::showPopup();
    if (!isEditable()) new TabPicks(*this);
}

// Qt would pick the next item that begins with the key. Text that was meant for another control must change
// no member; in the open list the keys only mark.
bool InputCombo::searchesList(const QKeyEvent& key) const {
    return !isEditable() && key.key() != Qt::Key_Space && !key.text().isEmpty() &&
           key.text().front().isPrint();
}

void InputCombo::keyPressEvent(QKeyEvent* event) {
    if (isEnter(*event)) {
        if (finishEntry() && window()->focusWidget() == this) focusNextChild();
    } else if (!swallows(*event) && !searchesList(*event)) {
        QComboBox::keyPressEvent(event);
    }
}

void InputCombo::focusInEvent(QFocusEvent* event) {
    QComboBox::focusInEvent(event);
    focusCame(event->reason());
}

void InputCombo::focusOutEvent(QFocusEvent* event) {
    QComboBox::focusOutEvent(event);
    if (QApplication::focusWidget() != view()) focusWent(event->reason());
}

// Scrolling a page must not change a member.
void InputCombo::wheelEvent(QWheelEvent* event) {
    event->ignore();
}

}  // namespace platform
