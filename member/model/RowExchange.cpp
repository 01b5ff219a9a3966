/*
 * Turns rows keyed by column name into a grid of columns and reads such a grid back record by
 * record. Both directions rest on the column name being the last cell of its column: rowArray puts
 * it there, and the reader finds columns by it and leaves it out of the record count. each() moves
 * the record that operator[] reads from, so values are to be read inside the step it runs.
 */
#include "RowExchange.h"

#include <algorithm>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Text;

platform::Grid rowArray(const std::vector<std::string>& columns, const std::vector<RowValues>& rows) {
    platform::Grid grid;
    if (rows.empty()) return grid;
    for (const std::string& column : columns) {
        platform::Values& cells = grid.emplace_back();
        for (const RowValues& row : rows) {
            // Searched with sameText rather than by the map's key, so that names match here by the
            // same rule as in RecordReader::find.
            const auto found = std::ranges::find_if(
                row, [&](const auto& cell) { return platform::sameText(cell.first, column); });
            cells.push_back(found == row.end() ? platform::Null{} : found->second);
        }
        cells.emplace_back(column);
    }
    return grid;
}

void RecordReader::each(Text what, const std::function<void()>& read) {
    // The first column decides the count: 3 cells are 2 records and the name. The other columns
    // must be as long, since operator[] doesn't check the record.
    const std::size_t records = rows.empty() || rows[0].empty() ? 0 : rows[0].size() - 1;
    for (record = 0; record < records; ++record) {
        try {
            read();
        } catch (const platform::Error& error) {
            // Records are named from 1, so a failure at record 1 reads "Load 2 cannot be read.
            // ..." The error number is kept, and the records behind it are not read.
            const std::string name = std::string(what) + " " + std::to_string(record + 1);
            throw platform::Error(error.number, name + " cannot be read. " + error.what());
        }
    }
}

const platform::Values* RecordReader::find(Text column) const {
    const auto found = std::ranges::find_if(rows, [&](const platform::Values& values) {
        return platform::sameText(platform::textOf(values.back()), column);
    });
    return found == rows.end() ? nullptr : &*found;
}

const platform::Value& RecordReader::operator[](Text column) const {
    const platform::Values* values = find(column);
    if (!values)
        throw platform::Error(platform::errInvalidArgument,
                              "There is no column \"" + std::string(column) + "\".");
    return (*values)[record];
}

void RecordReader::checkNotEmpty(Text column) const {
    if (platform::trimmed(text(column)).empty())
        throw platform::Error(platform::errInvalidNull, "It has no " + std::string(column) + ".");
}

// Only a text with something in it is parsed here. Null, numbers and blank texts pass unchanged to
// platform::as.
platform::Value RecordReader::numeric(const platform::Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    if (!text || platform::trimmed(*text).empty()) return value;
    return platform::strictNumber(*text);
}

}  // namespace selvara
