// The short codes of the translation tables and the lists that they stand for, and the availability list.
#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "PropertyData.h"
#include "platform/Value.h"

namespace selvara {

using KeyTable = std::vector<TranslationTables::KeyValue>;

// Position of the first entry with exactly this key; -1 when there is none.
int GetListIndex(const KeyTable& table, platform::Text key);

// The values of all codes of "W1+W2" as one list. Codes that the table lacks add nothing.
std::string ExpandCodeList(const KeyTable& table, platform::Text codes);

// The list separated by "|": split at each ";" or, in a text without one, at each blank.
std::string NormalizeSeparators(platform::Text text);

// A list separated by "|" as it stands in a query: 'a','b' when quoted, else a,b.
std::string QuoteList(platform::Text list, bool quoted);

// The largest number of the list (separated by "|", "," or blanks) and the current one.
float MaxListValue(float current, platform::Text list);

// What the optional availability list names: one entry for each key, numbered from 1 as they first occur.
// Keys count without regard to letter case and to blanks around them.
class AvailabilityLists {
public:
    int AddAvailabilityKey(platform::Text key);          // 0 for an empty key
    int AvailabilityKeyIndex(platform::Text key) const;  // 0 when it is not registered
    std::string& sizes(int number);                      // widths or depths, each followed by "|"

private:
    std::unordered_map<std::string, int> numbers;
    std::vector<std::string> lists;
};

}  // namespace selvara
