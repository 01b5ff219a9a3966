// What the tables of a member's loads and of its web holes have in common: rows in the order they were added,
// one of them current, each with an id and a comment.
#pragma once
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "MemberRecords.h"
#include "platform/Error.h"
#include "platform/Value.h"

namespace selvara {

constexpr int currentRow = -1;  // stands for its number

// Rows count from 1. `ID` is the field that holds a row's id: that of its record in the project file, or a
// negative one until it has one. Rows with the id 0 are not the designer's own.
template <class Row, std::int32_t Row::*ID>
class RowTable {
public:
    const std::vector<Row>& rows() const { return table; }
    // Error 9 outside the table; an empty one answers an empty row.
    const Row& row(int number = currentRow) const;

    // The current row is 0 before the first one.
    void MoveFirst() { cursor = std::min(1, size()); }
    void MoveNext() { cursor = std::min(cursor + 1, size() + 1); }
    // Finds a row by its id, and Error 5 says that there is none; with the id 0 it goes by the number.
    void MoveAbsolute(std::int32_t id, int number = 0);
    bool IsEOF() const { return table.empty() || cursor > size(); }
    // For clients that move through the rows and come back.
    void SaveCurrentIndex() { savedCursor = cursor; }
    void RestoreCurrentIndex() { cursor = savedCursor; }

    void Remove(std::int32_t id) { RemoveRow(find(id)); }
    void RemoveRow(int number);            // neither is an error when there is no such row
    void takeRows(const RowTable& copy) {  // in the place of its own
        table = copy.table;
        keepCursorInside();
    }

    const std::string& Notes() const { return row().Notes; }
    void Notes(std::string value) { change().Notes = std::move(value); }
    void AllNotes(const std::vector<std::string>& values);  // for clients: in the order of the rows

    // The member that the rows belong to, 0 until it is known. The table takes no rows of another one.
    std::int32_t SpanID() const { return spanID; }
    void SpanID(std::int32_t value);

    std::int32_t CopyID() const { return copyID; }
    void CopyID(std::int32_t value) { copyID = value; }
    void BaseUnit(float inches) { baseUnit = inches; }

    int ColumnCount() const { return static_cast<int>(columns.size()); }  // of the row arrays

protected:
    explicit RowTable(std::vector<std::string> columns) : columns(std::move(columns)) {}

    int size() const { return static_cast<int>(table.size()); }
    int find(std::int32_t id) const;  // 0 when there is none
    Row& change();                    // the current row; Error 9 without one
    template <class Condition>
    void removeRows(Condition condition);

    // Makes the row with the id current, or adds one. The id 0 asks for a new one.
    int add(std::int32_t id);
    // Makes a row current whose place store() may take: by id, or with the id 0 by number. True also when
    // there is none to choose from.
    bool edit(std::int32_t id, int number);
    // Puts the row in the place of the current one, or adds it. Answers the number of an added row, else 0.
    int store(Row row, bool updateOnly);

    // The member's records in the project file, whose columns the table takes over.
    platform::Grid recordsOf(const MemberRecords& file, MemberRecordKind kind);

    std::vector<Row> table;
    std::vector<std::string> columns;
    int cursor = 0, savedCursor = 0;
    float baseUnit = 12;  // inches in a foot

private:
    bool hasOwnRows() const {
        return std::ranges::any_of(table, [](const Row& row) { return row.*ID != 0; });
    }
    std::int32_t newID() const;
    void keepCursorInside() { cursor = std::clamp(cursor, std::min(1, size()), size()); }

    std::int32_t spanID = 0, copyID = 0;
};

template <class Row, std::int32_t Row::*ID>
const Row& RowTable<Row, ID>::row(int number) const {
    static const Row empty;
    if (table.empty()) return empty;
    if (number == currentRow) number = cursor;
    if (number < 1 || number > size()) throw platform::Error(platform::errIndex, "There is no such row.");
    return table[number - 1];
}

template <class Row, std::int32_t Row::*ID>
Row& RowTable<Row, ID>::change() {
    if (cursor < 1 || cursor > size())
        throw platform::Error(platform::errIndex, "There is no row to change.");
    return table[cursor - 1];
}

template <class Row, std::int32_t Row::*ID>
int RowTable<Row, ID>::find(std::int32_t id) const {
    const auto found = std::ranges::find(table, id, ID);
    return id == 0 || found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}

template <class Row, std::int32_t Row::*ID>
std::int32_t RowTable<Row, ID>::newID() const {
    std::int32_t largest = 0;
    for (const Row& row : table) largest = std::max(largest, std::abs(row.*ID));
    return -(largest + 1);
}

template <class Row, std::int32_t Row::*ID>
void RowTable<Row, ID>::MoveAbsolute(std::int32_t id, int number) {
    if (!hasOwnRows()) {
        cursor = 0;
    } else if (id != 0) {
        const int found = find(id);
        if (found == 0) throw platform::Error(platform::errInvalidArgument, "There is no such row.");
        cursor = found;
    } else if (number != 0) {
        cursor = number;
    }
}

template <class Row, std::int32_t Row::*ID>
bool RowTable<Row, ID>::edit(std::int32_t id, int number) {
    const int found = id != 0 ? find(id) : number;
    if (hasOwnRows() && (found < 1 || found > size())) return false;
    MoveAbsolute(id, number);
    return true;
}

template <class Row, std::int32_t Row::*ID>
int RowTable<Row, ID>::add(std::int32_t id) {
    cursor = find(id);
    if (cursor != 0) return cursor;
    Row added;
    added.*ID = id != 0 ? id : newID();
    added.SpanID = spanID;
    table.push_back(std::move(added));
    return cursor = size();
}

template <class Row, std::int32_t Row::*ID>
int RowTable<Row, ID>::store(Row row, bool updateOnly) {
    // A grid may still hold the id that this member had before it was stored.
    const bool earlierID = row.SpanID < 0 && spanID > 0;
    if (spanID != 0 && row.SpanID != 0 && row.SpanID != spanID && !earlierID) return 0;
    if (spanID == 0) SpanID(row.SpanID);
    row.SpanID = spanID;
    if (row.*ID == 0)
        row.*ID = newID();  // also in the place of another row, which may come again under its id
    const int added = cursor == 0 || !updateOnly ? add(row.*ID) : 0;
    change() = std::move(row);
    return added;
}

template <class Row, std::int32_t Row::*ID>
void RowTable<Row, ID>::RemoveRow(int number) {
    if (number < 1 || number > size()) return;
    table.erase(table.begin() + number - 1);
    if (number < cursor) --cursor;  // the current row stays the same
    keepCursorInside();
}

template <class Row, std::int32_t Row::*ID>
template <class Condition>
void RowTable<Row, ID>::removeRows(Condition condition) {
    if (std::erase_if(table, [&](const Row& row) { return std::invoke(condition, row); }) > 0)
        keepCursorInside();
}

template <class Row, std::int32_t Row::*ID>
void RowTable<Row, ID>::AllNotes(const std::vector<std::string>& values) {
    for (std::size_t i = 0; i < std::min(table.size(), values.size()); ++i) table[i].Notes = values[i];
}

template <class Row, std::int32_t Row::*ID>
void RowTable<Row, ID>::SpanID(std::int32_t value) {
    spanID = value;
    for (Row& row : table) row.SpanID = value;
}

template <class Row, std::int32_t Row::*ID>
platform::Grid RowTable<Row, ID>::recordsOf(const MemberRecords& file, MemberRecordKind kind) {
    std::vector<std::string> names;
    for (int i = 0; i < file.ColumnCount(kind); ++i) names.push_back(file.ColumnName(kind, i));
    if (!names.empty()) columns = std::move(names);
    if (spanID == 0) SpanID(file.SpanID());
    return file.GetRows(kind);
}

}  // namespace selvara
