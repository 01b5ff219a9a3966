// How numbers are read from texts, rounded, and written. The decimal mark is the point everywhere.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "Value.h"

namespace platform {

constexpr double inchesPerFoot = 12;

// Reads the number that a text begins with; 0 when there is none. Blanks, tabs and line feeds are skipped
// anywhere, and "&H" and "&O" open hexadecimal and octal digits.
double leadingNumber(Text text);

// The number that the whole text is: sign, digits, point, exponent, "," between thousands, blanks around.
// Like leadingNumber() it throws Error 6 when the number is too large for any use.
std::optional<double> wholeNumber(Text text);
bool isNumeric(Text text);
double strictNumber(Text text);  // Error 13 when the text is no number

// Nearest whole number, halves to the even neighbour; Error 6 when it is out of range or not a number.
std::int16_t toInt16(double number);
std::int32_t toInt32(double number);

// Nearest value with that many decimals (up to 15), halves to the even neighbour.
double roundEven(double number, int decimals = 0);
inline float roundEven(float number, int decimals = 0) {
    return static_cast<float>(roundEven(static_cast<double>(number), decimals));
}

// The double that a single stands for: 12.1, where a cast gives 12.1000003814697. Cast back, it is the same
// single. Singles go into a Value this way.
double widened(float number);

// The shortest usual form: at most 7 digits of a single and 15 of a double, no trailing zeros. Exponent form
// ("1.5E+20") from 1E+07 and 1E+15 on, and below 0.0001 when 7 or 15 decimals do not hold the digits. Like
// format() it throws Error 6 for what is no number, so that none gets printed.
std::string plain(float number);
std::string plain(double number);
inline std::string plain(std::int32_t number) {
    return std::to_string(number);
}

// Writes a number like `plain`, with one leading blank when it is not negative.
std::string signedText(float number);
std::string signedText(double number);

// Writes by a mask: "0" a digit always shown, "#" a digit shown when significant, "." the decimal mark,
// "," grouping, "%" the value times 100 and the sign. Rounds halves away from zero, on the 15 digits that
// the plain text shows (0.125 by "0.00" gives "0.13").
std::string format(double number, Text mask);

}  // namespace platform
