/*
 * Holds the entries of a list and stamps each new one with the message that is pending at that
 * moment. Text goes through the current index, which is a plain number and does not follow an
 * entry when others are inserted or removed.
 */
#include "cListBox.h"

#include <algorithm>

#include "ControlArray.h"
#include "platform/Numbers.h"

namespace quenmar {

using platform::toInt16;

cListBox cListBox::textBox(PendingMessageStore* pending) {
    cListBox box(pending);
    // Adding an entry takes pending records like any other, so the store should be empty when text
    // boxes are made.
    box.AddItem("");
    return box;
}

void cListBox::AddItem(std::string_view text, int index) {
    cItem item{.ItemString = std::string(text)};
    if (const auto message = pending ? pending->takeForEntry() : std::nullopt) {
        item.ItemData = message->MessageID;
        item.ItemID = toInt16(message->ErrorType);
        item.ItemAttribute = toInt16(message->Location);
        item.ItemStatus = message->Ignore ? -1 : 0;
    }
    // One more place than there are entries is allowed: with three entries, index 3 appends and 4
    // is an error.
    const std::size_t place = index == -1 ? entries.size() : placeOf(index, 0, entries.size() + 1);
    entries.insert(entries.begin() + place, std::move(item));
    // Only the first entry sets this. A later insert at 0 leaves the index alone, so the new entry
    // becomes the current one.
    if (current == -1) current = 0;
}

void cListBox::RemoveItem(int index) {
    entries.erase(entries.begin() + placeOf(index, 0, entries.size()));
}

int cListBox::FindItem(std::string_view text) const {
    const auto found = std::ranges::find(entries, text, &cItem::ItemString);
    return found == entries.end() ? 0 : static_cast<int>(found - entries.begin()) + 1;
}

std::string cListBox::List(int index) const {
    // A new list has -1 as its current index, so without this test reading its text would raise an
    // error.
    return entries.empty() ? std::string() : entry(index).ItemString;
}

void cListBox::ItemID(int index, std::int32_t value) {
    entry(index).ItemID = toInt16(value);
}

void cListBox::ItemAttribute(int index, std::int32_t value) {
    entry(index).ItemAttribute = toInt16(value);
}

void cListBox::ItemStatus(int index, std::int32_t value) {
    entry(index).ItemStatus = toInt16(value);
}

cListBox::cItem& cListBox::entry(int index) {
    return entries[placeOf(index, 0, entries.size())];
}

const cListBox::cItem& cListBox::entry(int index) const {
    return entries[placeOf(index, 0, entries.size())];
}

}  // namespace quenmar
