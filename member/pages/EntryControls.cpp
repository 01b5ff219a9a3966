/*
 * Gives a length box its keys and its Enter in two steps, and links combos to lists of choices.
 */
#include "EntryControls.h"

#include <algorithm>

#include "Page.h"
#include "PageLayout.h"
#include "member/editing/KeyFilters.h"
#include "member/services/modArdeno.h"

namespace selvara {

using platform::InputCombo;

LengthBox::LengthBox(const QString& name, platform::Host& host) : EditBox(name) {
    alignRight(*this);
    filterKeys(beeping(host, GridFeetInchKeyFilter));
}

void LengthBox::enterPressed() {
    const QString separator = "- ";
    // cursorPosition() may be the end of a selection, so its start is what counts.
    const int caret = hasSelectedText() ? selectionStart() : cursorPosition();
    // In 12'- 6.0" the separator is at 3: a caret from 0 to 3 is in the feet, and Enter selects
    // the 4 characters from 5 on. A zero length, or one without a separator, is entered at once.
    const bool inFeet = caret <= text().indexOf(separator) && ParseLength(text().toStdString()) != 0;
    if (!inFeet) return EditBox::enterPressed();
    const auto inches = static_cast<int>(text().indexOf(separator) + separator.size());
    setSelection(inches, static_cast<int>(text().size()) - inches);
}

void showChoices(InputCombo& combo, const Choices& choices) {
    std::vector<InputCombo::Item> items;
    for (const cItem& entry : choices.Entries) items.push_back({entry.ItemData, entry.Value});
    combo.SetupCombo(items);
    combo.display(choices.Chosen, choices.Text);
}

void onEntryPicked(InputCombo& combo, std::function<void(int)> listener) {
    combo.onPicked([&combo, listener = std::move(listener)](const InputCombo::Item& item) {
        listener(static_cast<int>(std::ranges::find(combo.items(), item) - combo.items().begin()));
    });
}

}  // namespace selvara
