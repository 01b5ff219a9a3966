// Every control that shows text: a list, a combo box, and with one entry a text box or a label.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "PendingMessageStore.h"

namespace quenmar {

// Indexes count from 0; Error 9 for one that the list lacks.
class cListBox {
public:
    explicit cListBox(PendingMessageStore* pending = nullptr) : pending(pending) {}
    static cListBox textBox(
        PendingMessageStore* pending = nullptr);  // with one empty entry, which is current

    std::int32_t Left = 0, Width = 0, BackColor = 0;
    bool Visible = false, Enabled = false;
    std::string ToolTipText;

    // The new entry takes the pending messages, if the list has a store of them; index -1 is the end. Without
    // a current entry, the first one becomes current.
    void AddItem(std::string_view text, int index = -1);
    // These two leave ListIndex as it is: select an entry after filling.
    void RemoveItem(int index);
    void Clear() { entries.clear(); }

    int ListCount() const { return static_cast<int>(entries.size()); }
    int FindItem(std::string_view text) const;  // counts from 1; 0 when no entry has exactly this text

    int ListIndex() const { return current; }  // -1 for none
    void ListIndex(int index) { current = index; }

    // The current entry. Writing changes its text, and selects no other.
    std::string Text() const { return List(current); }
    void Text(std::string_view text) { List(current, text); }
    std::string Caption() const { return Text(); }
    void Caption(std::string_view text) { Text(text); }

    std::string List(int index) const;  // a list without entries gives an empty text for any index
    void List(int index, std::string_view text) { entry(index).ItemString = text; }

    // The entry's code. Of a message line: the number of its text.
    std::int32_t ItemData(int index) const { return entry(index).ItemData; }
    void ItemData(int index, std::int32_t value) { entry(index).ItemData = value; }

    // Of a message line: its type, its place on the output, and -1 when it may be ignored. They hold 16 bits;
    // Error 6 for more.
    std::int32_t ItemID(int index) const { return entry(index).ItemID; }
    void ItemID(int index, std::int32_t value);
    std::int32_t ItemAttribute(int index) const { return entry(index).ItemAttribute; }
    void ItemAttribute(int index, std::int32_t value);
    std::int32_t ItemStatus(int index) const { return entry(index).ItemStatus; }
    void ItemStatus(int index, std::int32_t value);

private:
    struct cItem {
        std::string ItemString;
        std::int32_t ItemData = 0;
        std::int16_t ItemID = 0, ItemAttribute = 0, ItemStatus = 0;
    };

    cItem& entry(int index);
    const cItem& entry(int index) const;

    PendingMessageStore* pending;
    std::vector<cItem> entries;
    int current = -1;
};

}  // namespace quenmar
