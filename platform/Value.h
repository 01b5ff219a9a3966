// A value as the database, the settings and the tables of the system hold it.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

using Text = std::string_view;
class Path;  // of a file or a folder; whoever makes or uses one includes Files.h

struct Null {
    bool operator==(const Null&) const = default;
};

struct Date {
    double days = 0;  // since 30 December 1899; the fraction is the time of day
    auto operator<=>(const Date&) const = default;
};

// Single precision and 16-bit columns convert on the way in and out.
using Value = std::variant<Null, bool, std::int32_t, double, Date, std::string>;
using Values = std::vector<Value>;
using Grid = std::vector<Values>;  // [column][row], both from 0

// The tolerant conversion. Asked for as a number or a flag, Null, blank and non-numeric text give 0 or False;
// whole numbers round halves to even; Error 6 when the target cannot hold the value. Asked for as text, Null
// is empty, a number is its plain text, and a numeric text is normalised ("07.5" gives "7.5"). Asked for as
// date, a number counts days. T is bool, int16_t, int32_t, float, double, Date or std::string.
template <class T>
T as(const Value& value);

// Like as<std::string>, but a text stays as it was typed.
std::string textOf(const Value& value);

inline bool isNull(const Value& value) {
    return std::holds_alternative<Null>(value);
}

}  // namespace platform
