/*
 * Adds, deletes and reads single rows by table and column name, and fits texts to the columns that
 * hold them.
 */
#include "ProjectRows.h"

#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Rows;
using platform::Text;

std::int32_t addRow(platform::Database& database, Text table, const cJetODBC::ColumnValues& values) {
    // The condition 0 matches no row: the query brings the table's columns without reading what it
    // holds.
    Rows rows = database.edit({"SELECT * FROM " + platform::sqlName(table) + " WHERE 0"});
    rows.add();
    for (const auto& [column, value] : values) rows.set(column, value);
    rows.update();
    // Must follow the update directly, since another insert would change the last key.
    return database.lastKey();
}

void deleteEmptyProject(platform::Database& database, std::int32_t projectID) {
    // Test and deletion are one statement, so no member can be added between them.
    database.run(
        {"DELETE FROM Project WHERE ProjID = ?1 AND NOT EXISTS (SELECT 1 FROM Spans WHERE ProjID = ?1)",
         {projectID}});
}

std::string fitting(const platform::Database& database, Text table, Text column, Text text) {
    const int size = columnSize(database.columns(table), column);
    // A size of 0 means no known limit, and the text passes whole.
    return size > 0 ? platform::cut(text, size) : std::string(text);
}

int columnSize(const std::vector<platform::Column>& columns, Text column) {
    for (const platform::Column& each : columns) {
        if (platform::sameText(each.name, column)) return each.size;
    }
    return 0;
}

platform::Value valueOrNull(const Rows& rows, Text column) {
    try {
        return rows[column];
    } catch (const platform::Error& error) {
        // Anything else, such as a failing disk, must not pass for an empty column.
        if (error.number != platform::errNoCurrentRow && error.number != platform::errNoSuchColumn) throw;
        return platform::Null{};
    }
}

}  // namespace selvara
