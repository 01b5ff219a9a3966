// Reading and changing the columns of a table.
#include <algorithm>

#include "ColumnTypes.h"
#include "Database.h"
#include "DatabaseFile.h"
#include "Error.h"
#include "Numbers.h"
#include "Texts.h"

namespace platform {
namespace {

bool isText(ColumnType type) {
    return type == ColumnType::text || type == ColumnType::memo;
}

bool isWordSign(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c < 0;
}

// The end of the word, quoted name, text, comment or single sign that begins here.
std::size_t tokenEnd(Text sql, std::size_t at) {
    const auto past = [&](Text closing, std::size_t from) {
        const std::size_t found = sql.find(closing, from);
        return found == Text::npos ? sql.size() : found + closing.size();
    };
    if (sql.substr(at, 2) == "--") return past("\n", at);
    if (sql.substr(at, 2) == "/*") return past("*/", at + 2);
    if (sql[at] == '[') return past("]", at);
    if (sql[at] == '\'' || sql[at] == '"' || sql[at] == '`') return past(sql.substr(at, 1), at + 1);
    std::size_t end = at;
    while (end < sql.size() && isWordSign(sql[end])) ++end;
    return std::max(end, at + 1);
}

bool endsType(Text token) {
    constexpr Text words[] = {",",      ")",     "CONSTRAINT", "PRIMARY", "NOT",        "NULL",
                              "UNIQUE", "CHECK", "DEFAULT",    "COLLATE", "REFERENCES", "GENERATED"};
    return std::any_of(std::begin(words), std::end(words), [&](Text word) { return sameText(word, token); });
}

// The statement that created a table, with another type for one column.
std::string withType(Text create, const Column& column) {
    int depth = 0;  // of brackets
    bool isName = false;
    std::size_t typeBegin = 0;
    for (std::size_t at = 0, end = 0; at < create.size(); at = end) {
        end = tokenEnd(create, at);
        const Text token = create.substr(at, end - at);
        if (trimmed(token).empty() || token == "\n" || token == "\t" || token.starts_with("--") ||
            token.starts_with("/*"))
            continue;
        if (typeBegin > 0 && depth == 1 && endsType(token))
            return std::string(create.substr(0, typeBegin)) + " " + declaration(column) + " " +
                   std::string(create.substr(at));
        if (isName && (sameText(token, column.name) || sameText(token, sqlName(column.name)) ||
                       sameText(token, "[" + column.name + "]")))
            typeBegin = end;
        if (token == "(") ++depth;
        if (token == ")") --depth;
        isName = depth == 1 && (token == "(" || token == ",");
    }
    throw Error(errNoSuchColumn, "The definition of \"" + column.name + "\" was not found.", "Database");
}

void addColumn(Database& database, Text table, const Column& column, const Value& preset) {
    const Rows literal = database.read({"SELECT quote(?)", {converted(preset, column.type)}});
    database.run({"ALTER TABLE " + sqlName(table) + " ADD COLUMN " + sqlName(column.name) + " " +
                  declaration(column) + (isText(column.type) ? " COLLATE NOCASE" : "") + " DEFAULT " +
                  textOf(literal[0])});
}

// The values of the column, in stored order, as the new type takes them.
Values valuesFor(const Database& database, const std::string& table, const Column& old, ColumnType type) {
    const std::string text = "SELECT " + sqlName(old.name) + " FROM " + sqlName(table) + " ORDER BY rowid";
    Values values = database.read({text}).rest()[0];
    for (Value& value : values) {
        if (old.type == ColumnType::single && isText(type) && !isNull(value)) value = plain(as<float>(value));
        value = converted(value, type);
    }
    return values;
}

// SQLite cannot change a column, so a table with the new definition takes the place of the old one.
void changeColumn(Database& database, const std::string& table, const Column& old, const Column& column) {
    const std::string changed = "changed " + table;
    const Value create = database.read({"SELECT sql FROM sqlite_schema WHERE name = ?", {table}})[0];
    const Grid indexes = database
                             .read({"SELECT sql FROM sqlite_schema WHERE tbl_name = ? AND type <> 'table' "
                                    "AND sql IS NOT NULL",
                                    {table}})
                             .rest();
    const Values values = valuesFor(database, table, old, column.type);

    const std::string definition = withType(textOf(create), column);
    database.run({"CREATE TABLE " + sqlName(changed) + definition.substr(definition.find('('))});
    database.run(
        {"INSERT INTO " + sqlName(changed) + " SELECT * FROM " + sqlName(table) + " ORDER BY rowid"});
    Rows rows = database.table(changed);
    for (const Value& value : values) {
        rows.edit();
        rows.set(column.name, value);
        rows.update();
        rows.next();
    }
    if (database.hasTable("sqlite_sequence")) {  // the numbers that counters gave out, also to deleted rows
        database.run({"DELETE FROM sqlite_sequence WHERE name = ?", {changed}});
        database.run({
            "INSERT INTO sqlite_sequence SELECT ?, seq FROM sqlite_sequence WHERE name = ?",
            {changed, table}
        });
    }
    database.run({"DROP TABLE " + sqlName(table)});
    database.run({"ALTER TABLE " + sqlName(changed) + " RENAME TO " + sqlName(table)});
    for (const Value& index : indexes[0]) database.run({textOf(index)});
}

}  // namespace

std::vector<Column> Database::columns(Text table) const {
    const std::string name(table);
    if (!read({"SELECT 1 FROM sqlite_schema WHERE name = ? COLLATE NOCASE", {name}}).any()) return {};
    return read({"SELECT * FROM " + sqlName(table) + " LIMIT 0"}).columns();
}

bool Database::hasColumn(Text table, Text column) const {
    const std::vector<Column> all = columns(table);
    return std::any_of(all.begin(), all.end(), [&](const Column& one) { return sameText(one.name, column); });
}

void Database::setColumn(Text table, const Column& column, const Value& preset) {
    together([&] {
        for (const Column& old : columns(table)) {
            if (!sameText(old.name, column.name)) continue;
            if (old.type == column.type && old.size == column.size) return;
            const Sql stored{"SELECT name FROM sqlite_schema WHERE name = ? COLLATE NOCASE",
                             {std::string(table)}};
            return changeColumn(*this, textOf(read(stored)[0]), old, column);
        }
        addColumn(*this, table, column, preset);
    });
}

}  // namespace platform
