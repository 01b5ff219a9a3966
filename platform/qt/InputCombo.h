// A combo box that reports picks, and typed text when its entry is finished.
#pragma once
#include <QComboBox>
#include <cstdint>
#include <string>
#include <vector>

#include "Entry.h"

namespace platform {

class InputCombo : public QComboBox, public TypedEntry {
public:
    enum Style { list, edit };  // only to choose from, or also to type into
    struct Item {
        std::int32_t data = 0;
        std::string text;
        bool operator==(const Item&) const = default;
    };

    explicit InputCombo(const QString& name, Style style = list);  // its objectName

    // Without this listener, the text of a picked item is reported like a typed one. Picking the item that is
    // shown reports nothing.
    void onPicked(std::function<void(const Item&)> listener) { picked = std::move(listener); }
    void onListOpened(std::function<void()> listener) { listOpened = std::move(listener); }

    // ---- Showing, which reports nothing: first the items, then the value

    void SetupCombo(const std::vector<Item>& items);  // an unchanged list is left alone
    void SetupCombo(const Grid& pickList);            // one column of texts, or item data and texts

    // For clients: these choose the first item that is equal, texts also as numbers, and answer its place.
    // Without one, a list chooses its first item, and a combo to type into shows the value as its text and
    // answers -1.
    int PresetCombo(Text value);
    int PresetComboItemData(std::int32_t value);
    void display(int place, Text otherwise = {});  // -1 chooses none, and shows that text where one can type

    const std::vector<Item>& items() const { return entries; }
    int chosen() const;  // -1 while the text is not that of an item

    void showPopup() override;

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    int preset(std::vector<Item>::const_iterator found, Text value);
    void pick(int place);
    bool searchesList(const QKeyEvent& key) const;
    void showValue() override;
    QString valueText() const override;

    std::vector<Item> entries;
    int valuePlace = -1;
    QString valueWithoutItem;
    std::function<void(const Item&)> picked;
    std::function<void()> listOpened;
};

}  // namespace platform
