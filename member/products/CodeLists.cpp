/*
 * Turns the short codes and loosely written lists of the translation tables into lists separated
 * by "|", and those into query text or a largest number. ExpandCodeList looks up each code with
 * GetListIndex and strips the outer bars of its values, so that joining them leaves no empty
 * entries at the seams. AvailabilityLists keeps a map from key to number beside a vector of size
 * lists, and the two must grow together.
 */
#include "CodeLists.h"

#include <algorithm>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// Removes at most one bar, at one end, and leaves an empty list alone. Only the view shrinks; the
// text behind it stays as it is.
void dropBar(platform::Text& list, bool atEnd) {
    if (list.empty() || (atEnd ? list.back() : list.front()) != '|') return;
    atEnd ? list.remove_suffix(1) : list.remove_prefix(1);
}

}  // namespace

int GetListIndex(const KeyTable& table, platform::Text key) {
    const auto found = std::ranges::find(table, key, &TranslationTables::KeyValue::Key);
    return found == table.end() ? -1 : static_cast<int>(found - table.begin());
}

std::string ExpandCodeList(const KeyTable& table, platform::Text codes) {
    std::vector<std::string> values;
    for (const std::string& code : platform::split(codes, "+")) {
        const int index = code.empty() ? -1 : GetListIndex(table, code);
        if (index < 0) continue;
        const std::string value = platform::trimmed(table[index].Value);
        // A view into `value`, so it must be copied into `values` before this pass of the loop
        // ends.
        platform::Text entries = value;
        dropBar(entries, true);
        dropBar(entries, false);
        if (!entries.empty()) values.emplace_back(entries);
    }
    return platform::join(values, "|");
}

std::string NormalizeSeparators(platform::Text text) {
    const bool hasSemicolon = text.find(';') != platform::Text::npos;
    std::vector<std::string> entries = platform::split(platform::trimmed(text), hasSemicolon ? ";" : " ");
    for (std::string& entry : entries) entry = platform::trimmed(entry);
    return platform::join(entries, "|");
}

std::string QuoteList(platform::Text list, bool quoted) {
    // Quotes inside the entries are doubled before the enclosing ones are added, which would
    // otherwise be doubled too. Thus a'b|c| becomes 'a''b','c'.
    const std::string escaped =
        platform::trimmed(quoted ? platform::replaceAll(list, "'", "''") : std::string(list));
    platform::Text entries = escaped;
    if (quoted) dropBar(entries, false);
    dropBar(entries, true);
    const std::string quote = quoted ? "'" : "";
    return quote + platform::replaceAll(entries, "|", quote + "," + quote) + quote;
}

float MaxListValue(float current, platform::Text list) {
    const auto has = [&](char separator) { return list.find(separator) != platform::Text::npos; };
    for (const std::string& entry : platform::split(list, has('|') ? "|" : has(',') ? "," : " ")) {
        // The leading 0 lets an empty entry, such as the one after a last bar, read as 0: "3|7|"
        // gives 7.
        const std::optional<double> number = platform::wholeNumber("0" + platform::trimmed(entry));
        if (!number) throw platform::Error(platform::errTypeMismatch, "\"" + entry + "\" is no number.");
        current = std::max(current, static_cast<float>(*number));
    }
    return current;
}

int AvailabilityLists::AddAvailabilityKey(platform::Text key) {
    const std::string name = platform::upper(platform::trimmed(key));
    if (name.empty()) return 0;
    // The number is one more than the lists so far, and a list is added only for a new key. That
    // keeps number n at position n - 1.
    const auto [entry, added] = numbers.try_emplace(name, static_cast<int>(lists.size()) + 1);
    if (added) lists.emplace_back();
    return entry->second;
}

int AvailabilityLists::AvailabilityKeyIndex(platform::Text key) const {
    const auto found = numbers.find(platform::upper(platform::trimmed(key)));
    return found == numbers.end() ? 0 : found->second;
}

// Number 0, the answer for an unknown key, makes at() throw. The reference may dangle once a new
// key is added, because the vector can move its strings.
std::string& AvailabilityLists::sizes(int number) {
    return lists.at(static_cast<std::size_t>(number) - 1);
}

}  // namespace selvara
