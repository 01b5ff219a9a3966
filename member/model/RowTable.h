// What the tables of a member's loads and of its web holes have in common: rows in the order they were added,
// one of them current, each with an id and a comment.
#pragma once
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <string>
#include <utility>
#include <vector>

#include "Error.h"
#include "MemberRecords.h"
#include "Value.h"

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
    // By id, for which Error 5 says that there is no such row; with the id 0 by number.
    void MoveAbsolute(std::int32_t id, int number = 0);
    bool IsEOF() const { return table.empty() || cursor > size(); }
    void SaveCurrentIndex() { savedCursor = cursor; }
    void RestoreCurrentIndex() { cursor = savedCursor; }

    void Remove(std::int32_t id);  // no error when there is none
    void RemoveRow(int number);

    const std::string& Notes() const { return row().Notes; }
    void Notes(std::string value) { change().Notes = std::move(value); }
    void AllNotes(const std::vector<std::string>& values);  // in the order of the rows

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
    // Makes a row current for Append. True also when there is none to choose from.
    bool edit(std::int32_t id, int number);
    // Stores the row in the place of the current one, or as a new one; 0 when it belongs to another member.
    int store(Row row, bool updateOnly);

    std::vector<Row> table;
    std::vector<std::string> columns;
    int cursor = 0, savedCursor = 0;
    std::int32_t spanID = 0, copyID = 0;
    float baseUnit = 12;  // inches in a foot
};

}  // namespace selvara
