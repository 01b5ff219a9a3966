// Tables in which every case has the same rows.
#pragma once
#include <span>

#include "truss/records/Table.h"

namespace trelvapi {

// The rows of one case, from 1.
template <class T>
class CaseRows {
public:
    explicit CaseRows(std::span<T> rows) : rows(rows) {}
    operator CaseRows<const T>() const { return CaseRows<const T>(rows); }

    int last() const { return static_cast<int>(rows.size()); }
    T& operator[](int row) const {
        if (row < 1 || row > last()) throwOutOfBounds(row, 1, last());
        return rows[static_cast<std::size_t>(row - 1)];
    }
    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }

private:
    std::span<T> rows;
};

// The cases count from 1. They stand in one piece of memory, as a search fills many such tables for each of
// its layouts.
template <class T>
class ByCase {
public:
    // All cases of a table get the same number of rows.
    void addCases(int count, int rowsOfEach, const T& value = {}) {
        caseCount += count;
        rowCount = rowsOfEach;
        values.resize(static_cast<std::size_t>(caseCount * rowCount), value);
    }

    int last() const { return caseCount; }
    CaseRows<T> operator[](int number) { return CaseRows<T>(rowsOf(values, number)); }
    CaseRows<const T> operator[](int number) const { return CaseRows<const T>(rowsOf(values, number)); }

    bool operator==(const ByCase&) const = default;

private:
    auto rowsOf(auto& all, int number) const {
        if (number < 1 || number > caseCount) throwOutOfBounds(number, 1, caseCount);
        return std::span(all).subspan(static_cast<std::size_t>((number - 1) * rowCount),
                                      static_cast<std::size_t>(rowCount));
    }

    int caseCount = 0;
    int rowCount = 0;
    std::vector<T> values;
};

}  // namespace trelvapi
