/*
 * Turns pick lists into entries and finds the one that a record stands on; the searches by code
 * and by text both end in chosenAt, which alone decides whether a position counts.
 */
#include "Choices.h"

#include <algorithm>

namespace selvara {

std::vector<cItem> entriesOf(const platform::Grid& pickList) {
    if (pickList.empty()) return {};
    // The grid is indexed by column first. A single column holds the texts, and the codes are then
    // all 0.
    const bool hasCodes = pickList.size() > 1;
    std::vector<cItem> entries;
    for (std::size_t row = 0; row < pickList[0].size(); ++row)
        entries.push_back({platform::textOf(pickList[hasCodes ? 1 : 0][row]),
                           hasCodes ? platform::as<std::int32_t>(pickList[0][row]) : 0});
    return entries;
}

std::vector<std::string> textsOf(const std::vector<cItem>& entries) {
    std::vector<std::string> texts;
    for (const cItem& entry : entries) texts.push_back(entry.Value);
    return texts;
}

Choices chosenAt(std::vector<cItem> entries, int position) {
    if (position < 0 || position >= std::ssize(entries)) return {std::move(entries)};
    // Copied before the entries are moved away, as the initializers below run from left to right.
    std::string text = entries[position].Value;
    return {std::move(entries), position, std::move(text)};
}

Choices chosenByCode(std::vector<cItem> entries, std::int32_t code) {
    // Without a match this is the size of the list, which chosenAt takes for none.
    const auto position = std::ranges::find(entries, code, &cItem::ItemData) - entries.begin();
    return chosenAt(std::move(entries), static_cast<int>(position));
}

Choices chosenByText(std::vector<cItem> entries, std::string text) {
    const auto position = std::ranges::find(entries, text, &cItem::Value) - entries.begin();
    Choices choices = chosenAt(std::move(entries), static_cast<int>(position));
    choices.Text = std::move(text);
    return choices;
}

}  // namespace selvara
