/*
 * Reads query results and tables column by column and turns each doubtful value into an error that
 * names its source. The typed readers build on number(), which fetches through value(), and their
 * failures end in refuse(), where the message is put together.
 */
#include "DataRow.h"

#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

std::string sourceName(const QueryDatabase& database, Text name) {
    return "'" + std::string(name) + "' of " + database.file().path().filename().string();
}

}  // namespace

DataRow::DataRow(const QueryDatabase& database, Text query, const QueryParameters& parameters)
    : rows(database.read(query, parameters)), source(sourceName(database, query)) {}

DataRow DataRow::ofTable(const QueryDatabase& database, Text table) {
    return {database.readTable(table), sourceName(database, table)};
}

DataRow DataRow::required(const QueryDatabase& database, Text query, const QueryParameters& parameters) {
    DataRow row(database, query, parameters);
    if (row.any()) return row;
    std::vector<std::string> keys;
    for (const auto& [name, key] : parameters) {
        // A key "Enter Series ID" of 5 appears in the message as Series ID '5'.
        keys.push_back(replaceAll(name, "Enter ", "") + " '" + textOf(key) + "'");
    }
    throw Error(errNoCurrentRow, row.source + " has no row for " + join(keys, ", ") + ".");
}

double DataRow::number(Text column) const {
    const Value stored = value(column);
    // Null has to be caught before the conversion, so that an empty column is told apart from a
    // stored 0.
    if (isNull(stored)) refuse(errInvalidNull, column, "is empty");
    const auto* typed = std::get_if<std::string>(&stored);
    // Text is accepted if it reads as a number: "12.5" passes, "abc" raises Error 13.
    if (typed && !isNumeric(*typed)) refuse(errTypeMismatch, column, "holds no number");
    return as<double>(stored);
}

double DataRow::positive(Text column) const {
    const double stored = number(column);
    if (stored <= 0) refuse(errInvalidArgument, column, "is not above 0");
    return stored;
}

int DataRow::whole(Text column) const {
    return toInt32(number(column));
}

std::string DataRow::text(Text column) const {
    return textOf(value(column));
}

double DataRow::numberOrZero(Text column) const {
    // Only an empty column counts as 0; text that is no number is still refused.
    return isNull(value(column)) ? 0 : number(column);
}

Value DataRow::value(Text column) const {
    try {
        return rows[column];
    } catch (const Error& error) {
        // The error keeps its number, so callers that test for it still can, and gains the names
        // of column and source.
        refuse(error.number, column, std::string("cannot be read: ") + error.what());
    }
}

int DataRow::wholeWithin(Text column, int first, int last) const {
    const int code = whole(column);
    if (code < first || code > last) {
        refuse(errIndex, column, "holds " + plain(code) + ", not " + plain(first) + " to " + plain(last));
    }
    return code;
}

void DataRow::refuse(std::int32_t error, Text column, const std::string& fault) const {
    // A fault taken over from another error may already end in a full stop.
    const char* fullStop = fault.ends_with('.') ? "" : ".";
    throw Error(error, "The column '" + std::string(column) + "' in " + source + " " + fault + fullStop);
}

}  // namespace trelvapi
