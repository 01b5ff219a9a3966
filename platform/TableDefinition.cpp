// Reading and changing the columns of a table.
#include <algorithm>

#include "ColumnTypes.h"
#include "Database.h"
#include "DatabaseFile.h"
#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

bool isText(ColumnType type) {
    return type == ColumnType::text || type == ColumnType::memo;
}

void addColumn(Database& database, Text table, const Column& column, const Value& preset) {
    const Rows literal = database.read({"SELECT quote(?)", {converted(preset, column)}});
    database.run({"ALTER TABLE " + sqlName(table) + " ADD COLUMN " + sqlName(column.name) + " " +
                  declaration(column) + (isText(column.type) ? " COLLATE NOCASE" : "") + " DEFAULT " +
                  textOf(literal[0])});
}

// The table's columns as a statement creates them, one of them with another type.
std::string definition(const Database& database, Text table, const Column& changed) {
    const std::vector<Column> columns = database.columns(table);
    const Sql sql{"SELECT type, pk, \"notnull\", dflt_value FROM pragma_table_info(?)", {std::string(table)}};
    std::vector<std::string> parts;
    for (Rows stored = database.read(sql); !stored.eof(); stored.next()) {
        const Column& old = columns[stored.position()];
        const bool isChanged = sameText(old.name, changed.name);
        std::string part =
            sqlName(old.name) + " " + (isChanged ? declaration(changed) : textOf(stored["type"]));
        if (as<bool>(stored["pk"])) part += " PRIMARY KEY";
        if (old.type == ColumnType::counter) part += " AUTOINCREMENT";
        if (as<bool>(stored["notnull"])) part += " NOT NULL";
        if (!isNull(stored["dflt_value"])) part += " DEFAULT (" + textOf(stored["dflt_value"]) + ")";
        if (isText(isChanged ? changed.type : old.type)) part += " COLLATE NOCASE";
        parts.push_back(part);
    }
    return join(parts, ", ");
}

// SQLite cannot change a column, so a table with the new definition takes the place of the old one.
void changeColumn(Database& database, Text anyCase, const Column& column) {
    const Grid schema =
        database
            .read({"SELECT tbl_name, sql FROM sqlite_schema WHERE tbl_name = ? COLLATE NOCASE "
                   "ORDER BY type <> 'table'",
                   {std::string(anyCase)}})
            .rest();
    const std::string table = textOf(schema[0][0]), changed = "changed " + table;
    database.run({"CREATE TABLE " + sqlName(changed) + " (" + definition(database, table, column) + ")"});
    if (database.hasTable("sqlite_sequence"))  // the counter goes on where it stood, also behind deleted rows
        database.run(
            {"INSERT OR ABORT INTO sqlite_sequence SELECT ?, seq FROM sqlite_sequence WHERE name = ?",
             {changed, table}});

    Rows rows = database.read({"SELECT * FROM " + sqlName(table) + " ORDER BY rowid"});
    const std::string places = join(std::vector<std::string>(rows.columns().size(), "?"), ", ");
    for (; !rows.eof(); rows.next()) {
        Sql insert{"INSERT OR ABORT INTO " + sqlName(changed) + " VALUES (" + places + ")"};
        for (const Column& old : rows.columns()) {
            const Value value = rows[old.name];
            insert.bound.push_back(sameText(old.name, column.name) ? converted(value, column) : value);
        }
        database.run(insert);
    }
    database.run({"DROP TABLE " + sqlName(table)});
    database.run({"ALTER TABLE " + sqlName(changed) + " RENAME TO " + sqlName(table)});
    for (std::size_t i = 1; i < schema[1].size(); ++i) database.run({textOf(schema[1][i])});  // its indexes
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
            return changeColumn(*this, table, column);
        }
        addColumn(*this, table, column, preset);
    });
}

}  // namespace platform
