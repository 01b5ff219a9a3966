// A list that a designer chooses from, with the entry that the record stands on.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Value.h"

namespace selvara {

struct cItem {
    std::string Value;            // as it is shown
    std::int32_t ItemData = 0;    // the code that it stands for
    std::string ItemString = {};  // of a product: series, product and grade joined by "|"

    bool operator==(const cItem&) const = default;
};

// The pick list has texts alone, or a code and a text for each row.
std::vector<cItem> entriesOf(const platform::Grid& pickList);
std::vector<std::string> textsOf(const std::vector<cItem>& entries);

struct Choices {
    std::vector<cItem> Entries;
    int Chosen = -1;        // from 0; below when the record's value is none of the entries
    std::string Text = {};  // that of the chosen entry, else the value itself where it may be typed

    bool operator==(const Choices&) const = default;
};

Choices chosenAt(std::vector<cItem> entries, int position);  // none for a position outside the list
Choices chosenByCode(std::vector<cItem> entries, std::int32_t code);
Choices chosenByText(std::vector<cItem> entries, std::string text);  // which is shown also without an entry

}  // namespace selvara
