// The rows of an installed table, read strictly: what is missing never counts as 0.
#pragma once
#include <string>

#include "truss/services/QueryDatabase.h"

namespace trelvapi {

// The result of a query, standing on one of its rows. Every error names the query and the column.
class DataRow {
public:
    DataRow(const QueryDatabase& database, platform::Text query, const QueryParameters& parameters = {});
    static DataRow ofTable(const QueryDatabase& database, platform::Text table);

    // Runs a query that must have a row: Error 3021 names it and what it was asked for.
    static DataRow required(const QueryDatabase& database, platform::Text query,
                            const QueryParameters& parameters);

    bool any() const { return rows.any(); }
    void next() { rows.next(); }

    // These functions read a column. Error 94 for an empty one, 13 for one that holds no number.
    double number(platform::Text column) const;
    double positive(platform::Text column) const;  // also Error 5 for 0 or less
    int whole(platform::Text column) const;
    bool flag(platform::Text column) const { return number(column) != 0; }
    std::string text(platform::Text column) const;

    // Reads one of the few columns that may be empty.
    double numberOrZero(platform::Text column) const;

    // Reads a code from `first` to `last`; Error 9 for any other.
    template <class Code>
    Code code(platform::Text column, Code first, Code last) const {
        return static_cast<Code>(wholeWithin(column, static_cast<int>(first), static_cast<int>(last)));
    }

private:
    DataRow(platform::Rows rows, std::string source) : rows(std::move(rows)), source(std::move(source)) {}

    platform::Value value(platform::Text column) const;
    int wholeWithin(platform::Text column, int first, int last) const;
    [[noreturn]] void refuse(std::int32_t error, platform::Text column, const std::string& fault) const;

    platform::Rows rows;
    std::string source;  // "'qryWebData' of PROPERTY_QW.MDB"
};

}  // namespace trelvapi
