#include "TextDatabase.h"

#include <algorithm>

#include "Error.h"
#include "Numbers.h"
#include "TextNumbers.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

std::vector<TableEntry> readEntries(const QueryDatabase& database, Text table) {
    Rows rows = database.readTable(table);
    const bool hasCodes = database.file().hasColumn(table, "DIndex");
    const bool hasDefault = database.file().hasColumn(table, "Default");
    std::vector<TableEntry> entries;
    for (; rows.any(); rows.next()) {
        entries.push_back({.DIndex = as<std::int32_t>(hasCodes ? rows["DIndex"] : rows[0]),
                           .Default = hasDefault && as<bool>(rows["Default"]),
                           .Text = textOf(rows[ScreenLanguage])});
    }
    return entries;
}

quenmar::PendingMessage recordOf(const Rows& row) {
    const auto typeForClient = as<std::int32_t>(row["Zanth-BeamID"]);
    return {.MessageID = as<std::int32_t>(row["ID"]),
            .ErrorType = typeForClient != 0 ? typeForClient : as<std::int32_t>(row["Type"]),
            .Ignore = as<bool>(row["Ignore"]),
            .Location = as<std::int32_t>(row["Location"])};
}

}  // namespace

void TextDatabase::open(const Path& file) {
    CloseTextDB();
    QueryDatabase opened = QueryDatabase::openInstalled(file);
    std::unordered_map<std::int32_t, Row> read;
    for (Rows rows = opened.readTable("General_Strings"); rows.any(); rows.next()) {
        const quenmar::PendingMessage record = recordOf(rows);
        read[record.MessageID] = {textOf(rows[ScreenLanguage]), record,
                                  as<std::int32_t>(rows["API_Substitute"])};
    }
    database = std::move(opened);
    texts = std::move(read);
}

void TextDatabase::CloseTextDB() {
    database = {};
    texts.clear();
    tables.clear();
}

std::string TextDatabase::sGetmessage(TextId id) {
    const Row* row = findOrReport(id);
    if (!row) return {};
    if (row->substitute != 0) fileSubstitute(*row);
    pending.LastMessage(row->record);
    return row->wording;
}

std::string TextDatabase::caption(TextId id) const {
    const Row* row = findOrReport(id);
    return row ? row->wording : std::string();
}

double TextDatabase::number(TextId id) const {
    if (!has(id)) throw Error(errInvalidArgument, missingText(id));
    const std::string wording = caption(id);
    if (const auto value = wholeNumber(wording)) return *value;
    throw Error(errTypeMismatch, "Text " + plain(id.number) + " is no number: " + wording);
}

const std::vector<TableEntry>& TextDatabase::entries(Text table) const {
    const std::string name = lower(table);
    if (!tables.contains(name)) tables.emplace(name, readEntries(database, table));
    return tables.at(name);
}

std::string TextDatabase::sGetTableText(Text table, std::int32_t code) {
    try {
        const auto& all = entries(table);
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
    if (has(textNotFound)) pending.LastMessage(texts.at(textNotFound.number).record);
    messages.ReportMessage(missingText(id));
    return nullptr;
}

std::string TextDatabase::missingText(TextId id) const {
    return (has(textNotFound) ? caption(textNotFound) : "Text not found:") + " " + plain(id.number);
}

// The substitute's own substitute is not followed.
void TextDatabase::fileSubstitute(const Row& row) {
    const Row* substitute = findOrReport(TextId{row.substitute});
    if (!substitute) return;
    pending.LastMessage(substitute->record);
    messages.ReportMessage(substitute->wording, boxOK,
                           {.ignore = false, .messageID = row.substitute, .sourceID = row.record.MessageID});
}

}  // namespace trelvapi
