// How dates are written and read. Month names are English everywhere.
#pragma once
#include <optional>
#include <string>

#include "Value.h"

namespace platform {

// Writes a date by a mask of d, dd, m, mm, mmm, mmmm, yy, yyyy, h, hh, n, nn, s, ss, AMPM and any other
// signs. After an hour, m and mm are minutes too.
std::string format(Date date, Text mask);

// Reads "3/31/2024", "2024-03-31", "31-MAR-2024" or "March 31, 2024", each with or without a time "5:06 PM"
// or "17:06:07", and a time alone. Years 00 to 29 are 2000 to 2029, 30 to 99 are 1930 to 1999.
std::optional<Date> parseDate(Text text);

}  // namespace platform
