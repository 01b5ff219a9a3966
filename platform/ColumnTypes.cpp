/*
 * Translates between the words of a table definition and ColumnType, and brings values into the
 * form that a column holds. One table of words serves both directions; text columns with a size
 * and counters are handled beside it, because a single word does not describe them. The public
 * converted() first lets values through that already fit, then converts the others by type and
 * adds the column's name to any Error.
 */
#include "ColumnTypes.h"

#include "Dates.h"
#include "Error.h"
#include "Numbers.h"
#include "Texts.h"

namespace platform {
namespace {

// The order matters where a type has two words: LONG stands before INTEGER, so an int32 column is
// declared as LONG, though both are understood.
struct Declared {
    Text word;
    ColumnType type;
};

// The first word of a type is the one that is written.
constexpr Declared declarations[] = {
    // clang-format off
    {"BIT",      ColumnType::yesNo },
    {"SHORT",    ColumnType::int16 },
    {"LONG",     ColumnType::int32 },
    {"INTEGER",  ColumnType::int32 },
    {"SINGLE",   ColumnType::single},
    {"DOUBLE",   ColumnType::real  },
    {"DATETIME", ColumnType::date  },
    {"TEXT",     ColumnType::memo  },
    // clang-format on
};

double numberIn(const Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    return text ? strictNumber(*text) : as<double>(value);
}

Date dateIn(const Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    if (!text) return as<Date>(value);
    if (const std::optional<Date> date = parseDate(*text)) return *date;
    throw Error(errTypeMismatch, "\"" + *text + "\" is no date.", "Database");
}

// Spaces alone count as blank, so "  " becomes Null in a number or date column instead of a type
// mismatch.
bool isBlank(const Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    return isNull(value) || (text && trimmed(*text).empty());
}

// Whether the value is already as the type holds it.
bool fits(const Value& value, ColumnType type) {
    switch (type) {
        case ColumnType::text:
        case ColumnType::memo:
            return std::holds_alternative<std::string>(value) || isNull(value);
        case ColumnType::int32:
        case ColumnType::counter:
            return std::holds_alternative<std::int32_t>(value) || isNull(value);
        case ColumnType::real:
            return std::holds_alternative<double>(value) || isNull(value);
        // The other types go through the conversion every time. An int16 column's value is kept as
        // an int32, so its kind alone does not tell whether 40000 is in range.
        default:
            return false;
    }
}

Value converted(const Value& value, ColumnType type) {
    // Comes before the test for blanks, because a text column keeps an empty or blank text as it
    // is.
    if (type == ColumnType::text || type == ColumnType::memo) return textOf(value);
    if (isBlank(value)) return type == ColumnType::yesNo ? Value(false) : Value(Null{});
    switch (type) {
        case ColumnType::yesNo:
            // Any number but 0 is True, so the text "2" is True and "0" is False.
            return numberIn(value) != 0;
        case ColumnType::int16:
            return std::int32_t{toInt16(numberIn(value))};
        case ColumnType::int32:
        case ColumnType::counter:
            return toInt32(numberIn(value));
        case ColumnType::single:
            return widened(as<float>(numberIn(value)));
        case ColumnType::date:
            return dateIn(value);
        default:
            return numberIn(value);
    }
}

}  // namespace

std::optional<Column> declaredColumn(Text name, Text declaration) {
    // "TEXT(20)" is cut at the bracket: the word TEXT finds memo, and the bracket turns that into
    // a text column of size 20. Plain "TEXT" stays memo, and "LONG(4)" is int32 with the 4
    // ignored. No entry has the type counter, so that is never the answer.
    const std::size_t bracket = declaration.find('(');
    for (const Declared& declared : declarations) {
        if (!sameText(trimmed(declaration.substr(0, bracket)), declared.word)) continue;
        if (bracket == Text::npos || declared.type != ColumnType::memo)
            return Column{std::string(name), declared.type};
        const int size = static_cast<int>(leadingNumber(declaration.substr(bracket + 1)));
        return Column{std::string(name), ColumnType::text, size};
    }
    return {};
}

std::string declaration(const Column& column) {
    if (column.type == ColumnType::counter) return "INTEGER PRIMARY KEY AUTOINCREMENT";
    if (column.type == ColumnType::text) return "TEXT(" + std::to_string(column.size) + ")";
    for (const Declared& declared : declarations) {
        if (declared.type == column.type) return std::string(declared.word);
    }
    // Every ColumnType is covered above, so only a number outside the enum gets here.
    throw Error(errInvalidArgument, "Unknown column type.", "Database");
}

Value converted(Value value, const Column& column) {
    if (fits(value, column.type)) return value;
    try {
        // Calls the conversion by type, not itself: the second argument chooses between the two.
        // The error keeps its number, so callers can still tell 6 from 13.
        return converted(value, column.type);
    } catch (const Error& error) {
        throw Error(error.number, "\"" + column.name + "\": " + error.what(), "Database");
    }
}

}  // namespace platform
