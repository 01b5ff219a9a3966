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
    openList(false);
}

// Marks the item that is shown. That is none for a text which is in no item: then leaving the list picks
// none.
void InputCombo::openList(bool byStep) {
    openedByStep = byStep;
    view()->setMinimumWidth(view()->sizeHintForColumn(0));  // the field may be narrower than its items
    view()->installEventFilter(this);
    view()->viewport()->installEventFilter(this);
    QComboBox::showPopup();
    view()->setCurrentIndex(model()->index(chosen(), modelColumn()));
}

// The first step in a closed list opens it. All further keys then do what they would do in a closed one, but
// for those that search: they pick what is marked, and go on to the control. In any open list Tab does so.
bool InputCombo::leavesList(const QKeyEvent& key) const {
    const bool isTab = key.key() == Qt::Key_Tab || key.key() == Qt::Key_Backtab;
    const bool isForList = key.text().isEmpty() || key.key() == Qt::Key_Escape ||
                           (searchesList(key) && !key.modifiers().testFlag(Qt::AltModifier));
    return isTab || (openedByStep && (movesCaret(key) || !isForList));
}

// The list has taken the selection from the text, which further keys must replace. A mouse that lies under a
// list which a key has opened marks nothing in it, unless a button is held.
bool InputCombo::eventFilter(QObject* part, QEvent* event) {
    if (event->type() == QEvent::MouseMove)
        return openedByStep && static_cast<QMouseEvent*>(event)->buttons() == Qt::NoButton;
    if (event->type() != QEvent::KeyPress) return QComboBox::eventFilter(part, event);
    const auto& key = static_cast<const QKeyEvent&>(*event);
    const int marked = view()->isVisible() ? view()->currentIndex().row() : -1;  // Enter has picked already
    const bool leaves = leavesList(key);
    if (leaves) hidePopup();
    if (isEditable() && !isEntryOpen()) lineEdit()->selectAll();
    if (!leaves) return false;
    if (marked >= 0) pick(marked);
    QApplication::sendEvent(this, event);
    return true;
}

bool InputCombo::movesCaret(const QKeyEvent& key) const {
    return isEditable() && (key.key() == Qt::Key_Home || key.key() == Qt::Key_End);
}

bool InputCombo::movesInList(const QKeyEvent& key) const {
    constexpr Qt::Key moving[] = {Qt::Key_Up,       Qt::Key_Down, Qt::Key_PageUp,
                                  Qt::Key_PageDown, Qt::Key_Home, Qt::Key_End};
    return std::ranges::find(moving, key.key()) != std::end(moving) && !movesCaret(key);
}

// Qt would pick the next item that begins with the key. In the open list the keys search, and only leaving it
// picks.
bool InputCombo::searchesList(const QKeyEvent& key) const {
    return !isEditable() && key.key() != Qt::Key_Space && !key.text().isEmpty() &&
           key.text().front().isPrint();
}

void InputCombo::keyPressEvent(QKeyEvent* event) {
    if (isEnter(*event)) {
        if (finishEntry() && window()->focusWidget() == this) focusNextChild();
    } else if (movesInList(*event) && event->modifiers().testFlag(Qt::AltModifier)) {
        showPopup();
    } else if (movesInList(*event)) {
        openList(true);
        if (chosen() >= 0) QApplication::sendEvent(view(), event);
        event->accept();  // also at the end of the list, which ignores it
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
