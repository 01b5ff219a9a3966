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

TextKind kindOf(const Rows& row) {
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
        const TextKind kind = kindOf(rows);
        read[kind.MessageID] = {{textOf(rows[ScreenLanguage]), kind},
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

MessageText TextDatabase::sGetmessage(TextId id) const {
    const Row* row = findOrReport(id);
    if (!row) return {};
    if (row->substitute != 0) fileSubstitute(*row);
    return row->text;
}

MessageText TextDatabase::lines(std::span<const TextId> ids) const {
    MessageText all;
    for (const TextId id : ids) all += (all.empty() ? "" : lineBreak) + sGetmessage(id);
    return all;
}

std::string TextDatabase::caption(TextId id) const {
    const Row* row = findOrReport(id);
    return row ? row->text.words : std::string();
}

double TextDatabase::number(TextId id) const {
    if (!has(id)) throw Error(errInvalidArgument, missingText(id).words);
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
    messages.ReportMessage(missingText(id));
    return nullptr;
}

MessageText TextDatabase::missingText(TextId id) const {
    return (has(textNotFound) ? texts.at(textNotFound.number).text : "Text not found:") + " " +
           plain(id.number);
}

// The substitute's own substitute is not followed.
void TextDatabase::fileSubstitute(const Row& row) const {
    const Row* substitute = findOrReport(TextId{row.substitute});
    if (!substitute) return;
    messages.ReportMessage(
        substitute->text, boxOK,
        {.ignore = false, .messageID = row.substitute, .sourceID = row.text.kind->MessageID});
}

}  // namespace trelvapi
