/*
 * Fills a combo from a list of choices and reports a pick as its place in the combo's items.
 */
#include "ChoiceControls.h"

#include <algorithm>

namespace selvara {

using platform::InputCombo;

void showChoices(InputCombo& combo, const Choices& choices) {
    std::vector<InputCombo::Item> items;
    for (const cItem& entry : choices.Entries) items.push_back({entry.ItemData, entry.Value});
    combo.SetupCombo(items);
    combo.display(choices.Chosen, choices.Text);
}

void onEntryPicked(InputCombo& combo, std::function<void(int)> listener) {
    combo.onPicked([&combo, listener = std::move(listener)](const InputCombo::Item& item) {
        // The place is sought by equality, so of two equal items the first one's place is
        // reported.
        listener(static_cast<int>(std::ranges::find(combo.items(), item) - combo.items().begin()));
    });
}

}  // namespace selvara
