// Lists of choices: filled from the tables of the text database, and read by the codes of their entries.
#pragma once
#include <optional>

#include "ErrorLines.h"
#include "QWVirtualForms/cListBox.h"
#include "Services.h"

namespace trelvapi {

constexpr std::int32_t noItem = -1;

// The code of the selected entry, or noItem.
std::int32_t ListItemData(const quenmar::cListBox& list);

// Selects the first entry with this code. Without one it answers False, and the selection stays.
bool selectItemData(quenmar::cListBox& list, std::int32_t code);

// Adds the line when another entry is selected than the one with this code.
void AddErrorLineIfChanged(TextDatabase& texts, std::int32_t expected, const quenmar::cListBox& list,
                           TextId line, ErrorLines& errors);

// Selects the entry with the code `selection`, else the first; a selection below 0 asks for the table's
// default. A table that is missing or empty is reported, and the list keeps its entries.
void FillListFromTable(Services& services, quenmar::cListBox& list, std::int32_t selection,
                       platform::Text table);

// Keeps field 1 or 2 of entries like "24 in|610 mm"; 0 keeps both. Any other entry is reported, and stays.
void KeepListField(Services& services, quenmar::cListBox& list, int field);

// The code of the table's default entry, or of the entry whose column `key` holds the number. Without one it
// is reported, and the answer is noItem.
std::int32_t DefaultListIndex(Services& services, platform::Text table);
std::int32_t DefaultListIndex(Services& services, platform::Text table, platform::Text key,
                              std::int32_t number);

// The first function answers the text of the entry with this code. The second, for clients alone, answers the
// code of the entry with this text. What is missing is reported.
constexpr char invalidEntry[] = "INVALID";
std::string LookupListValue(Services& services, platform::Text table, std::int32_t code);
std::optional<std::int32_t> ListIndexFromText(Services& services, platform::Text table, platform::Text text);

// Selects the entries of a list table whose field holds one of the values. A value below 0 is left out;
// without the first one, every entry is offered.
platform::Sql BuildListFilterSql(platform::Text table, platform::Text field, const std::vector<int>& values);

}  // namespace trelvapi
