// The way between the fields of a record and the columns of a row. A record's columns are listed once, in a
// function that takes Columns; the same list then reads a row or writes one.
#pragma once
#include <optional>
#include <string>

#include "JobFile.h"
#include "truss/records/Enums.h"

namespace trelvapi {

constexpr int noValue = -999;  // as a job file writes it

class Columns {
public:
    // The columns of either kind stand for the current row. A row that is written is being edited or added.
    static Columns toRead(platform::Rows row) { return {std::move(row), true}; }
    static Columns toWrite(platform::Rows row) { return {std::move(row), false}; }

    // Reads or writes one field. An error names a column that is missing, that is empty (94), or whose value
    // cannot be used (6, 13).
    void operator()(platform::Text column, bool& field) { transfer(column, field); }
    void operator()(platform::Text column, int& field) { transfer(column, field); }
    void operator()(platform::Text column, float& field) { transfer(column, field); }
    void operator()(platform::Text column, double& field) { transfer(column, field); }
    void operator()(platform::Text column, std::string& field) { transfer(column, field); }

    // A flag that is stored as 6 for yes and 7 for no.
    void yesNo(platform::Text column, bool& field);

    // A choice by its number, which must be one of those from `first` to `last`.
    template <class Enum>
    void choice(platform::Text column, Enum& field, Enum first, Enum last) {
        int number = numberOf(field);
        (*this)(column, number);
        if (number < numberOf(first) || number > numberOf(last)) refuse(column, std::to_string(number));
        field = static_cast<Enum>(number);
    }

    // A number that is read only between these bounds: beyond them a truss would look stronger than it is.
    template <class T>
    void within(platform::Text column, T& field, double least, double most) {
        (*this)(column, field);
        if (reads && (field < least || field > most)) refuse(column, platform::textOf(row[column]));
    }

    // A number or a choice, with the number `none` in the place of a missing one.
    template <class T>
    void optional(platform::Text column, std::optional<T>& field, int none = noValue) {
        int number = field ? static_cast<int>(*field) : none;
        (*this)(column, number);
        field = number == none ? std::nullopt : std::optional(static_cast<T>(number));
    }

    // Writes a column that is never read back.
    void store(platform::Text column, const platform::Value& value);

    bool reading() const { return reads; }
    // Whether reading finds nothing there, as in a column that was added to an older file.
    bool lacks(platform::Text column) const { return reads && platform::isNull(row[column]); }

private:
    Columns(platform::Rows row, bool reads) : row(std::move(row)), reads(reads) {}

    template <class T>
    void transfer(platform::Text column, T& field);
    [[noreturn]] static void refuse(platform::Text column, const std::string& value);

    platform::Rows row;
    bool reads;
};

// The query's row, being edited. When the query has none, one with these keys is added first.
platform::Rows editOrAdd(QueryDatabase& database, platform::Text query, const QueryParameters& parameters,
                         const QueryParameters& keys);

// Stores one value of the current row.
void change(platform::Rows& row, platform::Text column, const platform::Value& value);

// Stores one value in the query's row, which editOrAdd() finds.
void changeOrAdd(QueryDatabase& database, platform::Text query, const QueryParameters& parameters,
                 const QueryParameters& keys, platform::Text column, const platform::Value& value);

// A text of the query's row; empty without a row or a value.
std::string storedText(const QueryDatabase& database, platform::Text query, const QueryParameters& parameters,
                       platform::Text column);

// One column of all these rows.
std::vector<std::string> columnTexts(platform::Rows rows, platform::Text column);

// The parameter of the queries for one truss.
QueryParameters ofMember(int member);

// Adds rows of one truss to one table.
class NewRows {
public:
    NewRows(JobFile& job, platform::Text table, int member);

    template <class Fill>
    void add(Fill fill) {
        rows.add();
        rows.set("MemberTypeIDIndex", member);
        Columns columns = Columns::toWrite(rows);
        fill(columns);
        rows.update();
    }

private:
    platform::Rows rows;
    int member;
};

}  // namespace trelvapi
