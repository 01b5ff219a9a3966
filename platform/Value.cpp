// Tolerant conversions between the kinds of values.
#include "Value.h"

#include <algorithm>
#include <limits>

#include "Dates.h"
#include "Error.h"
#include "Numbers.h"

namespace platform {
namespace {

// The way to every number and flag: the as<> functions for them first go through double and then
// narrow it. True is -1, and a text counts only as a whole, so "12 in" gives 0 and not 12.
struct ToNumber {
    double operator()(Null) const { return 0; }
    double operator()(bool flag) const { return flag ? -1 : 0; }
    double operator()(std::int32_t number) const { return number; }
    double operator()(double number) const { return number; }
    double operator()(Date date) const { return date.days; }
    double operator()(const std::string& text) const { return wholeNumber(text).value_or(0); }
};

struct ToText {
    std::string operator()(Null) const { return {}; }
    std::string operator()(bool flag) const { return flag ? "True" : "False"; }
    std::string operator()(std::int32_t number) const { return plain(number); }
    std::string operator()(double number) const { return plain(number); }
    std::string operator()(Date date) const {
        // Judged by the formatted time, so that a date shows no time when its hours, minutes and
        // seconds would all read zero.
        const bool midnight = format(date, "hhnnss") == "000000";
        return format(date, midnight ? "m/d/yyyy" : "m/d/yyyy h:nn:ss AMPM");
    }
    std::string operator()(const std::string& text) const { return text; }
};

}  // namespace

template <>
double as<double>(const Value& value) {
    return std::visit(ToNumber(), value);
}

template <>
float as<float>(const Value& value) {
    const double number = as<double>(value);
    // Written as a negated range so that a NaN, which fails every comparison, is refused too. 1E39
    // fits a double but not a float.
    if (!(number >= std::numeric_limits<float>::lowest() && number <= std::numeric_limits<float>::max()))
        throw Error(errOverflow, "Overflow");
    return static_cast<float>(number);
}

template <>
std::int16_t as<std::int16_t>(const Value& value) {
    return toInt16(as<double>(value));
}

template <>
std::int32_t as<std::int32_t>(const Value& value) {
    return toInt32(as<double>(value));
}

template <>
bool as<bool>(const Value& value) {
    // Any number but 0 is true. The text "True" is no number, so it gives false.
    return as<double>(value) != 0;
}

template <>
Date as<Date>(const Value& value) {
    // A text is tried as a date first. Failing that it counts as a number of days, so "45672" is a
    // day and "soon" is day 0.
    if (const auto* text = std::get_if<std::string>(&value)) {
        if (const std::optional<Date> date = parseDate(*text)) return *date;
    }
    return {as<double>(value)};
}

template <>
std::string as<std::string>(const Value& value) {
    const std::string text = textOf(value);
    // Digits are counted wherever they stand, zeros in front included. "007" has three and becomes
    // "7"; "12345678901234567" has 17, more than a double is sure to keep, and stays as it is.
    const auto digits = std::count_if(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
    const bool exact = digits <= 15;  // a longer number would lose its last digits
    return exact && isNumeric(text) ? plain(strictNumber(text)) : text;
}

std::string textOf(const Value& value) {
    return std::visit(ToText(), value);
}

}  // namespace platform
