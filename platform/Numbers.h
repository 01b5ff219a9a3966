// How numbers are read from texts, rounded, and written. The decimal mark is the point everywhere.
#pragma once
#include <cstdint>
#include <string>

#include "Value.h"

namespace platform {

// Reads the number that a text begins with; 0 when there is none. Blanks, tabs and line feeds are skipped
// anywhere, and "&H" and "&O" open hexadecimal and octal digits.
double leadingNumber(Text text);

// The whole text is a number: sign, digits, point, exponent, blanks around.
bool isNumeric(Text text);

// The number that the whole text is; Error 13 when it is none.
double strictNumber(Text text);

// Nearest whole number, halves to the even neighbour; Error 6 when it is out of range or not a number.
std::int16_t toInt16(double number);
std::int32_t toInt32(double number);

// Nearest value with that many decimals, halves to the even neighbour.
double roundEven(double number, int decimals = 0);

// The shortest usual form: at most 7 digits of a single and 15 of a double, no trailing zeros, exponent
// form for the very large and the very small.
std::string plain(float number);
std::string plain(double number);
inline std::string plain(std::int32_t number) { return std::to_string(number); }

// As plain, with one leading blank when the number is not negative.
std::string signedText(float number);
std::string signedText(double number);

// Writes by a mask: "0" a digit always shown, "#" a digit shown when significant, "." the decimal mark,
// "," grouping, "%" the value times 100 and the sign. Rounds halves away from zero, on the 15 digits that
// the plain text shows (0.125 by "0.00" gives "0.13").
std::string format(double number, Text mask);

// Writes a date by a mask of d, dd, m, mm, mmm, yy, yyyy, h, hh, n, nn, s, ss, AMPM and any other signs.
std::string format(Date date, Text mask);

}  // namespace platform
