/*
 * Reads every text of the file into a map when it is opened and answers lookups by number from
 * there, while list tables are read on first request and then kept. Lookups share findOrReport,
 * which turns an unknown number into a report; number throws instead. Before open and after
 * CloseTextDB the map is empty, so each number counts as missing.
 */
#include "TextDatabase.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

std::vector<TableEntry> readEntries(const QueryDatabase& database, Text table) {
    Rows rows = database.readTable(table);
    const auto has = [&](Text name) {
        return std::ranges::any_of(rows.columns(),
                                   [&](const Column& column) { return sameText(column.name, name); });
    };
    // Both columns are optional. Without "Default" no entry is marked as the default.
    const bool hasCodes = has("DIndex"), hasDefault = has("Default");
    std::vector<TableEntry> entries;
    for (; rows.any(); rows.next()) {
        entries.push_back({.DIndex = as<std::int32_t>(hasCodes ? rows["DIndex"] : rows[0]),
                           .Default = hasDefault && as<bool>(rows["Default"]),
                           .Text = textOf(rows[ScreenLanguage])});
    }
    return entries;
}

}  // namespace

void TextDatabase::open(const Path& file) {
    // Closing first means that an open that throws leaves no texts of the earlier file behind. The
    // new rows gather in locals and move into the members once all are read.
    CloseTextDB();
    QueryDatabase opened = QueryDatabase::openInstalled(file);
    std::unordered_map<std::int32_t, Row> read;
    opened.readTable("General_Strings",
                     {"ID", ScreenLanguage, "Zanth-BeamID", "Type", "Ignore", "Location", "API_Substitute"},
                     [&](const Values& row) {
                         const auto number = [&](int column) { return as<std::int32_t>(row[column]); };
                         // ErrorType takes "Zanth-BeamID" unless that is 0, and then "Type": 2 and
                         // 3 give 2, but 0 and 3 give 3.
                         const TextKind kind{.MessageID = number(0),
                                             .ErrorType = number(2) != 0 ? number(2) : number(3),
                                             .Ignore = as<bool>(row[4]),
                                             .Location = number(5)};
                         // A repeated ID overwrites the earlier row.
                         read[kind.MessageID] = {{textOf(row[1]), kind}, number(6)};
                     });
    database = std::move(opened);
    texts = std::move(read);
}

void TextDatabase::CloseTextDB() {
    database = {};
    texts.clear();
    tables.clear();
}

MessageText TextDatabase::sGetmessage(TextId id) const {
    const Row* row = findOrReport(id);
    if (!row) return {};
    if (row->substitute != 0) fileSubstitute(*row);
    return row->text;
}

MessageText TextDatabase::lines(std::span<const TextId> ids) const {
    MessageText all;
    // The break depends on what is gathered so far, so a missing first text leaves no blank line
    // at the top.
    for (const TextId id : ids) all += (all.empty() ? "" : lineBreak) + sGetmessage(id);
    return all;
}

std::string TextDatabase::caption(TextId id) const {
    const Row* row = findOrReport(id);
    return row ? row->text.words : std::string();
}

double TextDatabase::number(TextId id) const {
    // Asked first because caption would report the gap and go on with empty words.
    if (!has(id)) throw Error(errInvalidArgument, missingText(id).words);
    const std::string wording = caption(id);
    if (const auto value = wholeNumber(wording)) return *value;
    throw Error(errTypeMismatch, "Text " + plain(id.number) + " is no number: " + wording);
}

const std::vector<TableEntry>& TextDatabase::entries(Text table) const {
    const auto known = tables.find(table);
    if (known != tables.end()) return known->second;
    // A read that throws stores nothing, so the next call tries again. Adding a table does not
    // move the others in the map: references handed out stay valid until CloseTextDB.
    return tables.emplace(table, readEntries(database, table)).first->second;
}

std::string TextDatabase::sGetTableText(Text table, std::int32_t code) {
    try {
        const auto& all = entries(table);
        // Where a code occurs twice, the first entry wins.
        const auto found = std::ranges::find(all, code, &TableEntry::DIndex);
        if (found != all.end()) return found->Text;
        messages.ReportMessage(sGetmessage(textNotInTable) + " " + std::string(table) + " " + plain(code),
                               boxInformation);
    } catch (const Error& error) {
        messages.ReportMessage(error.what());
    }
    return {};
}

const TextDatabase::Row* TextDatabase::findOrReport(TextId id) const {
    if (const auto found = texts.find(id.number); found != texts.end()) return &found->second;
    messages.ReportMessage(missingText(id));
    return nullptr;
}

MessageText TextDatabase::missingText(TextId id) const {
    // Looks in the map directly. Through findOrReport, a file without textNotFound would make the
    // two call each other without end.
    return (has(textNotFound) ? texts.at(textNotFound.number).text : "Text not found:") + " " +
           plain(id.number);
}

// The substitute's own substitute is not followed.
void TextDatabase::fileSubstitute(const Row& row) const {
    // With sGetmessage here, two texts that name each other as substitutes would never finish.
    const Row* substitute = findOrReport(TextId{row.substitute});
    if (!substitute) return;
    messages.ReportMessage(
        substitute->text, boxOK,
        {.ignore = false, .messageID = row.substitute, .sourceID = row.text.kind->MessageID});
}

}  // namespace trelvapi
