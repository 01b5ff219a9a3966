/*
 * Moves single values between record fields and row columns, and finds or adds the rows that hold
 * them. One call handles both directions: the `reads` flag decides whether a value goes from the
 * row into the field or from the field into the row. The free functions below work on rows through
 * queries and keep to the sequence of edit, set and update.
 */
#include "Columns.h"

#include <cmath>

#include "platform/Error.h"
#include "platform/Host.h"
#include "platform/Numbers.h"

namespace trelvapi {

using namespace platform;

namespace {

std::string named(Text column) {
    return "The column \"" + std::string(column) + "\" of the job file";
}

template <class T>
Value storedForm(const T& field) {
    return field;
}
template <>
Value storedForm(const float& field) {
    return widened(field);
}

template <class T>
T fieldForm(const Value& value) {
    return as<T>(value);
}
template <>
std::string fieldForm(const Value& value) {
    return textOf(value);  // as it was typed: the grid line "01" is not the line "1"
}

}  // namespace

template <class T>
void Columns::transfer(Text column, T& field) {
    // Only reading can fail here, since lacks() is False for a row that is being written.
    if (lacks(column)) throw Error(errInvalidNull, named(column) + " is empty.");
    if (reads) field = fieldForm<T>(row[column]);
    if constexpr (std::is_floating_point_v<T>) {
        // The check stands before store(), so an infinite value or a NaN never reaches the row in
        // either direction.
        if (!std::isfinite(field)) refuse(column, std::to_string(field));
    }
    store(column, storedForm(field));
}

template void Columns::transfer(Text, bool&);
template void Columns::transfer(Text, int&);
template void Columns::transfer(Text, float&);
template void Columns::transfer(Text, double&);
template void Columns::transfer(Text, std::string&);

void Columns::yesNo(Text column, bool& field) {
    int answer = field ? answerYes : answerNo;
    transfer(column, answer);
    // Any stored number but answerYes reads as False. When writing, the field comes back
    // unchanged.
    field = answer == answerYes;
}

void Columns::store(Text column, const Value& value) {
    if (!reads) row.set(column, value);
}

void Columns::refuse(Text column, const std::string& value) {
    throw Error(errOverflow, named(column) + " cannot hold " + value + ".");
}

Rows editOrAdd(QueryDatabase& database, Text query, const QueryParameters& parameters,
               const QueryParameters& keys) {
    Rows row = database.edit(query, parameters);
    if (!row.any()) {
        row.add();
        for (const auto& [column, key] : keys) row.set(column, key);
        row.update();
        // The new row is fetched again through the query, so the caller gets the query's own
        // columns whether the row is old or new.
        row = database.edit(query, parameters);
    }
    row.edit();
    return row;
}

void change(Rows& row, Text column, const Value& value) {
    row.edit();
    row.set(column, value);
    row.update();
}

void changeOrAdd(QueryDatabase& database, Text query, const QueryParameters& parameters,
                 const QueryParameters& keys, Text column, const Value& value) {
    // Adding the row and setting its value are one transaction, so a failure between them leaves
    // no row with keys alone.
    database.file().together([&] {
        Rows row = editOrAdd(database, query, parameters, keys);
        change(row, column, value);
    });
}

std::string storedText(const QueryDatabase& database, Text query, const QueryParameters& parameters,
                       Text column) {
    const Rows row = database.read(query, parameters);
    return row.any() ? textOf(row[column]) : "";
}

std::vector<std::string> columnTexts(Rows rows, Text column) {
    std::vector<std::string> texts;
    for (; rows.any(); rows.next()) texts.push_back(textOf(rows[column]));
    return texts;
}

QueryParameters ofMember(int member) {
    return {{"Enter MemberTypeIDIndex", member}};
}

NewRows::NewRows(JobFile& job, Text table, int member)
    : rows(job.JobDB.file().edit({"SELECT *, rowid FROM " + sqlName(table) + " LIMIT 0"})), member(member) {}

}  // namespace trelvapi
