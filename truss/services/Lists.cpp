/*
 * Fills list boxes from tables of the text database and translates between an entry's place, its
 * text and its code. The code, kept as the item data of each entry, is what callers store and
 * compare, since places depend on the table's order. Lookups that find nothing report it and hand
 * back a neutral answer, so callers go on without an exception.
 */
#include "Lists.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;
using quenmar::cListBox;

namespace {

void fill(cListBox& list, const std::vector<TableEntry>& entries, std::int32_t selection) {
    list.Clear();
    // This stands as the selection when no default and no matching code turns up below.
    list.ListIndex(0);
    for (const TableEntry& entry : entries) {
        const int index = list.ListCount();
        list.AddItem(entry.Text);
        list.ItemData(index, entry.DIndex);
        // Of several default entries, the last one stays selected.
        if (entry.Default && selection < 0) list.ListIndex(index);
    }
    // The code can be looked for only now, when all entries are in the list.
    if (selection >= 0) selectItemData(list, selection);
}

void reportNoMatch(Services& services, Text table, Text key) {
    services.messages.ReportMessage("No matching " + std::string(table) + " record for  " + std::string(key));
}

std::int32_t reportNoMatch(Services& services, Text table, std::int32_t number) {
    reportNoMatch(services, table, plain(number));
    return noItem;
}

}  // namespace

std::int32_t ListItemData(const cListBox& list) {
    return list.ListIndex() < 0 ? noItem : list.ItemData(list.ListIndex());
}

bool selectItemData(cListBox& list, std::int32_t code) {
    for (int index = 0; index < list.ListCount(); ++index) {
        if (list.ItemData(index) != code) continue;
        list.ListIndex(index);
        return true;
    }
    return false;
}

void AddErrorLineIfChanged(TextDatabase& texts, std::int32_t expected, const cListBox& list, TextId line,
                           ErrorLines& errors) {
    // An empty selection counts as noItem, so it equals an expected -1 and adds no line.
    if (ListItemData(list) != expected) errors.add(texts.sGetmessage(line));
}

void FillListFromTable(Services& services, cListBox& list, std::int32_t selection, Text table) {
    try {
        // The entries are fetched before fill clears the list, so a table that cannot be read
        // leaves the old entries in place.
        const std::vector<TableEntry>& entries = services.texts.entries(table);
        if (!entries.empty()) return fill(list, entries, selection);
        services.messages.ReportMessage(services.texts.sGetmessage(textEmptyListTable) + std::string(table));
    } catch (const Error& error) {
        services.messages.ReportMessage(error.what());
    }
}

void KeepListField(Services& services, cListBox& list, int field) {
    for (int index = 0; index < list.ListCount(); ++index) {
        const std::vector<std::string> fields = split(list.List(index), "|");
        // "24 in|610 mm" splits into two fields, and field 2 leaves "610 mm". The check runs for
        // field 0 as well, so malformed entries are reported even when nothing is to be cut.
        if (fields.size() != 2) {
            services.messages.ReportMessage(services.texts.sGetmessage(textEntryWithoutFields));
        } else if (field == 1 || field == 2) {
            list.List(index, fields[field - 1]);
        }
    }
}

std::int32_t DefaultListIndex(Services& services, Text table) {
    const std::vector<TableEntry>& entries = services.texts.entries(table);
    const auto found = std::ranges::find(entries, true, &TableEntry::Default);
    // The report names number 0 here, as no number was asked for.
    return found != entries.end() ? found->DIndex : reportNoMatch(services, table, 0);
}

std::int32_t DefaultListIndex(Services& services, Text table, Text key, std::int32_t number) {
    // This reads the table itself instead of the entries, because the key may be a column that
    // TableEntry does not hold.
    Rows rows = services.texts.TextDB().readTable(table);
    if (!rows.find({{key, number}})) return reportNoMatch(services, table, number);
    // A record without a code answers noItem too, but unreported, since the record was found.
    return isNull(rows["DIndex"]) ? noItem : as<std::int32_t>(rows["DIndex"]);
}

std::string LookupListValue(Services& services, Text table, std::int32_t code) {
    for (const TableEntry& entry : services.texts.entries(table)) {
        if (entry.DIndex == code) return entry.Text;
    }
    reportNoMatch(services, table, code);
    return invalidEntry;
}

std::optional<std::int32_t> ListIndexFromText(Services& services, Text table, Text text) {
    for (const TableEntry& entry : services.texts.entries(table)) {
        if (sameText(entry.Text, text)) return entry.DIndex;
    }
    reportNoMatch(services, table, text);
    return {};
}

// For a field F, the values {1, 2} give "(DIndex > -1) AND (F = ? OR F = ?)", and {-1, 2} give
// "(DIndex > -1 OR F = ?)", where the bracket stays open and the first condition already admits
// every entry. Only values can be bound, so the names go through sqlName instead.
Sql BuildListFilterSql(Text table, Text field, const std::vector<int>& values) {
    Sql sql{"SELECT * FROM " + sqlName(table) + " WHERE (DIndex > -1"};
    for (std::size_t place = 0; place < values.size(); ++place) {
        if (values[place] < 0) continue;
        sql.text += (place == 0 ? ") AND (" : " OR ") + sqlName(field) + " = ?";
        sql.bound.push_back(values[place]);
    }
    sql.text += ") ORDER BY rowid";
    return sql;
}

}  // namespace trelvapi
