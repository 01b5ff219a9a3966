/*
 * Tests the conversions between kinds of values: what counts as no number, what is refused as too
 * large, and what a text keeps. The s behind a literal makes it a std::string; without it the
 * variant would not be given a text object directly.
 */
#include "Value.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

using namespace std::string_literals;

TEST(Value, ToleratesWhatIsNoNumber) {
    struct Case {
        Value value;
        double number;
        int whole;
        const char* text;
    };
    // One value with its four readings. 2.5 gives 2 but 3.50 gives 4, as halves go to the even
    // neighbour, and -0.5 gives 0 yet is true as a flag. Text that is no number stays as it is,
    // blanks included, while " 12 " loses them.
    const Case cases[] = {
        // clang-format off
        {Null(),      0,     0,     ""         },
        {""s,         0,     0,     ""         },
        {"  "s,       0,     0,     "  "       },
        {"abc"s,      0,     0,     "abc"      },
        {"12 in"s,    0,     0,     "12 in"    },
        {" 12 "s,     12,    12,    "12"       },
        {"2.5"s,      2.5,   2,     "2.5"      },
        {"3.50"s,     3.5,   4,     "3.5"      },
        {"007"s,      7,     7,     "7"        },
        {true,        -1,    -1,    "True"     },
        {false,       0,     0,     "False"    },
        {42,          42,    42,    "42"       },
        {-0.5,        -0.5,  0,     "-0.5"     },
        {Date{45672}, 45672, 45672, "1/15/2025"},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(as<double>(c.value), c.number);
        EXPECT_EQ(as<float>(c.value), static_cast<float>(c.number));
        EXPECT_EQ(as<std::int32_t>(c.value), c.whole);
        EXPECT_EQ(as<bool>(c.value), c.number != 0);
        EXPECT_EQ(as<std::string>(c.value), c.text);
    }
    EXPECT_FALSE(as<bool>("True"s));  // only a number makes it true
}

// Each value is just too large for its own target: 40000 for 16 bits, 3e9 for 32. 1E999 is beyond
// even a double and must raise the error instead of becoming infinite or 0.
TEST(Value, RefusesWhatTheTargetCannotHold) {
    EXPECT_EQ(errorOf([] { as<std::int16_t>("40000"s); }), errOverflow);
    EXPECT_EQ(errorOf([] { as<std::int32_t>(3e9); }), errOverflow);
    EXPECT_EQ(errorOf([] { as<float>("1E39"s); }), errOverflow);
    EXPECT_EQ(errorOf([] { as<double>("1E999"s); }), errOverflow);
}

TEST(Value, TextsKeepWhatANumberWouldLose) {
    EXPECT_EQ(textOf("007"s), "007");
    EXPECT_EQ(as<std::string>("12345678901234567"s), "12345678901234567");
    // Asked for as text, the number that is too large raises no error and keeps its spelling.
    EXPECT_EQ(as<std::string>("1E999"s), "1E999");
}

// The same day is read from a date text and from its number. What is neither gives day 0 without
// an error.
TEST(Value, ReadsDatesFromTextsAndDayNumbers) {
    EXPECT_EQ(as<Date>("1/15/2025"s), Date{45672});
    EXPECT_EQ(as<Date>("45672"s), Date{45672});
    EXPECT_EQ(as<Date>("soon"s), Date{0});
    EXPECT_EQ(as<Date>(Null()), Date{0});
    // Three quarters of a day are 18 hours; without a fraction the time would be left out.
    EXPECT_EQ(textOf(Date{45672.75}), "1/15/2025 6:00:00 PM");
}

}  // namespace
}  // namespace platform
