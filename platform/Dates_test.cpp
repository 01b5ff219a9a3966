/*
 * Checks the writing and reading of dates against tables of cases. A date is a count of days from
 * 30 December 1899 with the time as its fraction, so the cases build dates by arithmetic. The
 * reading test turns its results back into text with format(), and so relies on the masks tested
 * first.
 */
#include "Dates.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

// A day is 1, so 45672 + 17 * hour is 17:00 on day 45672.
constexpr double hour = 1 / 24.0;

TEST(Dates, Masks) {
    const Date date{45672 + 17 * hour + 6 * hour / 60 + 7 * hour / 3600};  // 15 January 2025, 17:06:07
    struct Case {
        Date date;
        const char *mask, *text;
    };
    // MM after HH gives the minutes 06, not the month 01. Day 60.99999999 lacks less than a
    // millisecond to day 61, so rounding must carry into the date too.
    const Case cases[] = {
        {date, "mm/dd/yy", "01/15/25"},
        {date, "mm/dd/yyyy", "01/15/2025"},
        {date, "yyyy-mm-dd hh:nn:ss", "2025-01-15 17:06:07"},
        {date, "DD-MMM-YYYY HH:MM:SS AMPM", "15-Jan-2025 05:06:07 PM"},
        {date, "mmmm d, yyyy", "January 15, 2025"},
        {date, "h:nn", "17:06"},
        {{0}, "yyyy-mm-dd h:nn ampm", "1899-12-30 12:00 AM"},
        {{60.99999999}, "yyyy-mm-dd hh:nn:ss", "1900-03-01 00:00:00"},  // no second 60
        {{-1}, "yyyy-mm-dd", "1899-12-29"},
    };
    for (const Case& c : cases) EXPECT_EQ(format(c.date, c.mask), c.text) << c.mask;
}

TEST(Dates, RefusesADayOutsideTheCalendar) {
    EXPECT_EQ(errorOf([] { format(Date{1e9}, "yyyy"); }), errOverflow);
    // NaN compares false with any bound, so a plain check for too small or too large would let it
    // pass.
    EXPECT_EQ(errorOf([] { format(Date{std::nan("")}, "yyyy"); }), errOverflow);
}

TEST(Dates, ReadsTheUsualForms) {
    struct Case {
        const char *text, *date;  // no date: not one
    };
    const Case cases[] = {
        {"1/15/2025", "2025-01-15 00:00:00"},
        {"01/15/25", "2025-01-15 00:00:00"},
        {"12/31/99", "1999-12-31 00:00:00"},
        {"2025-01-15 17:06:07", "2025-01-15 17:06:07"},
        {"15-JAN-2025 05:06:07 PM", "2025-01-15 17:06:07"},
        {" January 15, 2025 12:30 am ", "2025-01-15 00:30:00"},
        {"17:45", "1899-12-30 17:45:00"},
        {"2/29/2024", "2024-02-29 00:00:00"},
        {"2/29/2023", nullptr},
        {"13/1/2025", nullptr},
        {"1/15/2025 25:00", nullptr},
        {"1/15/2025 13:00 PM", nullptr},
        {"1/15/2025 x", nullptr},
        {"45672", nullptr},
        {"7.5", nullptr},
        {"", nullptr},
        {"not a date", nullptr},
        {"99999999999/1/1", nullptr},
    };
    for (const Case& c : cases) {
        const std::optional<Date> date = parseDate(c.text);
        // Stops at a mismatch, so that c.date is never null in the comparison below.
        ASSERT_EQ(date.has_value(), c.date != nullptr) << c.text;
        if (date) {
            EXPECT_EQ(format(*date, "yyyy-mm-dd hh:nn:ss"), c.date) << c.text;
        }
    }
}

}  // namespace
}  // namespace platform
