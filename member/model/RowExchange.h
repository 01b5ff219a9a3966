// Rows as they are exchanged with grids and with the project file: [column][row], with the column names as
// one more row at the end.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/Value.h"

namespace selvara {

// The values of one row by column name.
using RowValues = std::map<std::string, platform::Value, std::less<>>;

// The array is empty without rows. A column that the rows don't know stays Null.
platform::Grid rowArray(const std::vector<std::string>& columns, const std::vector<RowValues>& rows);

// Reads the records of a row array by column name.
class RecordReader {
public:
    explicit RecordReader(const platform::Grid& rows) : rows(rows) {}

    // Runs the step for every record. Its error then names the record, after `what`: "Load".
    void each(platform::Text what, const std::function<void()>& read);

    // The value of a column in the record that is being read; Error 5 without such a column.
    const platform::Value& operator[](platform::Text column) const;
    std::string text(platform::Text column) const { return platform::textOf((*this)[column]); }
    // The number in a column: null and blank count as 0, and a text that is no number is Error 13.
    template <class T>
    T number(platform::Text column) const {
        return platform::as<T>(numeric((*this)[column]));
    }
    // A value that is needed must not be empty either, which is Error 94.
    template <class T>
    T number(platform::Text column, bool isNeeded) const {
        if (isNeeded) checkNotEmpty(column);
        return number<T>(column);
    }
    bool has(platform::Text column) const { return find(column) != nullptr; }

private:
    const platform::Values* find(platform::Text column) const;
    void checkNotEmpty(platform::Text column) const;
    static platform::Value numeric(const platform::Value& value);

    const platform::Grid& rows;
    std::size_t record = 0;
};

}  // namespace selvara
