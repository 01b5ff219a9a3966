// How the column types are declared, and how values convert to them.
#pragma once
#include <optional>

#include "Database.h"

namespace platform {

// The type of a column that a table declares with these words, "TEXT(20)"; none for words that no type has.
std::optional<Column> declaredColumn(Text name, Text declaration);

// The words that declare the column's type, "TEXT(20)".
std::string declaration(const Column& column);

// The value as a column of the type holds it, on the way in and out. A blank text is Null to a column that
// holds no text, and Null is False to a Yes/No column. Error 6 when the value is out of range, 13 when it is
// a text that doesn't fit; both name the column.
Value converted(Value value, const Column& column);

}  // namespace platform
