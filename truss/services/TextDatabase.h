// The engine's texts by number, and its tables of list entries. Each is read from the file once.
#pragma once
#include <map>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "MessageRoutine.h"
#include "QueryDatabase.h"
#include "TextId.h"

namespace trelvapi {

// Screen texts, tool tips, reports and transfers all come from this column.
constexpr char ScreenLanguage[] = "English";

struct TableEntry {
    std::int32_t DIndex = 0;  // the entry's code
    bool Default = false;
    std::string Text;
};

class TextDatabase {
public:
    explicit TextDatabase(MessageRoutine& messages) : messages(messages) {}

    void open(const platform::Path& file);  // reads all texts, or throws
    void CloseTextDB();

    // The text of a message, with its kind. A missing one is reported, and reads as empty.
    MessageText sGetmessage(TextId id) const;
    MessageText lines(std::span<const TextId> ids) const;  // one for each

    // The words of a text alone, without its kind: for a title, caption, name or word.
    std::string caption(TextId id) const;

    // The number that a text holds, for a limit. An error names a text that is missing or no number.
    double number(TextId id) const;

    bool has(TextId id) const { return texts.contains(id.number); }

    // The entries of a table in their order; an error names a table that is missing. The code is the first
    // column where there is no "DIndex".
    const std::vector<TableEntry>& entries(platform::Text table) const;

    // The text of one entry. What is missing is reported, and reads as empty.
    std::string sGetTableText(platform::Text table, std::int32_t code);

    // The database itself, for the stored queries of the file.
    const QueryDatabase& TextDB() const { return database; }

private:
    struct Row {
        MessageText text;
        std::int32_t substitute = 0;  // a text that is filed whenever this one is looked up
    };

    const Row* findOrReport(TextId id) const;
    MessageText missingText(TextId id) const;
    void fileSubstitute(const Row& row) const;

    MessageRoutine& messages;
    QueryDatabase database;
    std::unordered_map<std::int32_t, Row> texts;
    mutable std::map<std::string, std::vector<TableEntry>, std::less<>> tables;  // those read so far
};

}  // namespace trelvapi
