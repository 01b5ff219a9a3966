/*
 * Checks reading, rounding and writing mostly by tables, one row for each input and the result it
 * must give. Results that are errors stand outside the tables, where errorOf() turns the thrown
 * Error into a number to compare. Two ways of rounding meet here: roundEven() works on the binary
 * value and sends halves to the even neighbour, format() works on decimal digits and sends them
 * away from zero.
 */
#include "Numbers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

TEST(Numbers, LeadingNumberReadsUpToTheFirstOtherSign) {
    struct Case {
        const char* text;
        double number;
    };
    // An exponent without digits is left unread, so "2E+" is 2. "0x10" ends at the "x" and "1,200"
    // at the comma, since this reader knows no grouping. A prefix without digits is 0.
    const Case cases[] = {
        // clang-format off
        {"",                 0      },
        {"SELECT ONE",       0      },
        {"-",                0      },
        {".",                0      },
        {"E5",               0      },
        {"inf",              0      },
        {"nan",              0      },
        {"95%",              95     },
        {"-4.5 lb",          -4.5   },
        {"+.5",              0.5    },
        {"+-5",              0      },
        {"5.",               5      },
        {"1.5.7",            1.5    },
        {"1,200",            1      },
        {" 1 6\t1\n5 198th", 1615198},
        {"- 5",              -5     },
        {"1.5E3x",           1500   },
        {"1e-2",             0.01   },
        {"2E",               2      },
        {"2E+",              2      },
        {"1E-999",           0      },
        {"0x10",             0      },
        {"&HfF",             255    },
        {"& O17",            15     },
        {"&H",               0      },
        {"&",                0      },
        // clang-format on
    };
    for (const Case& c : cases) EXPECT_EQ(leadingNumber(c.text), c.number) << c.text;
    // Too large is an error even here, where a text without a number is simply 0.
    EXPECT_EQ(errorOf([] { leadingNumber("1E999"); }), errOverflow);
}

TEST(Numbers, OnlyAWholeTextIsNumeric) {
    struct Case {
        const char* text;
        // Empty where the text as a whole is no number.
        std::optional<double> number;
    };
    // Blanks may stand around a number but not within it, and a comma must have three digits
    // behind it. "1E999 oak" is refused for its end before its size matters.
    const Case cases[] = {
        {"12", 12},
        {"  -12.50 ", -12.5},
        {"07.5", 7.5},
        {"+1E3", 1000},
        {"1,200.5", 1200.5},
        {"1,234,567", 1234567},
        {"", {}},
        {" ", {}},
        {"12 in", {}},
        {"1 2", {}},
        {"1E", {}},
        {"1E999 oak", {}},
        {"--1", {}},
        {"12,5", {}},
        {",200", {}},
        {"1.2,345", {}},
        {"&HFF", {}},
        {"nan", {}},
    };
    for (const Case& c : cases) {
        // Names the text in each failure below, as several checks share one row.
        SCOPED_TRACE(c.text);
        EXPECT_EQ(wholeNumber(c.text), c.number);
        EXPECT_EQ(isNumeric(c.text), c.number.has_value());
        if (!c.number) {
            EXPECT_EQ(errorOf([&] { strictNumber(c.text); }), errTypeMismatch);
        }
    }
    // A number in form, but too large: isNumeric() turns the overflow into false, while
    // strictNumber() lets it through and does not call it a type mismatch. That is why it has no
    // row above.
    EXPECT_FALSE(isNumeric("1E999"));
    EXPECT_EQ(errorOf([] { strictNumber("1E999"); }), errOverflow);
}

TEST(Numbers, WholeNumbersRoundHalvesToEvenAndRefuseWhatDoesNotFit) {
    struct Case {
        double number;
        int whole;
    };
    // Both functions run over these rows, so each result must fit 16 bits. -32768.5 still fits,
    // because its even neighbour is the lowest value.
    const Case cases[] = {
        // clang-format off
        {0.5,       0     },
        {1.5,       2     },
        {2.5,       2     },
        {-0.5,      0     },
        {-1.5,      -2    },
        {2.4999999, 2     },
        {32767.4,   32767 },
        {-32768.5,  -32768}
        // clang-format on
    };
    for (const Case& c : cases) {
        EXPECT_EQ(toInt16(c.number), c.whole) << c.number;
        EXPECT_EQ(toInt32(c.number), c.whole) << c.number;
    }
    // Just below the half, the highest value is still reached.
    EXPECT_EQ(toInt32(2147483647.49), 2147483647);
    const double nan = std::numeric_limits<double>::quiet_NaN(),
                 infinite = std::numeric_limits<double>::infinity();
    // 32767.5 goes to its even neighbour 32768, one too many; -32768.6 goes to -32769. NaN must be
    // refused as well, although it is neither above nor below the range.
    for (const double number : {32767.5, -32768.6, 1e300, infinite, nan})
        EXPECT_EQ(errorOf([&] { toInt16(number); }), errOverflow) << number;
    for (const double number : {2147483647.5, -2147483648.6, infinite, nan})
        EXPECT_EQ(errorOf([&] { toInt32(number); }), errOverflow) << number;
}

TEST(Numbers, RoundEvenSendsHalvesToTheEvenNeighbour) {
    struct Case {
        double number;
        int decimals;
        double rounded;
    };
    // 0.125, 0.375 and 2.5 are exact halves in binary. 2.675 and 1.005 are not, and their results
    // depend on the product with 100. 1e300 is too large to have decimals and comes back as it is.
    const Case cases[] = {
        // clang-format off
        {0.125,              2, 0.12             },
        {0.375,              2, 0.38             },
        {2.5,                0, 2                },
        {-2.5,               0, -2               },
        {2.675,              2, 2.68             },
        {1.005,              2, 1.0              },
        {12.25,              1, 12.2             },
        {16.00004,           4, 16               },
        {1e300,              4, 1e300            },
        {123456789012.34567, 4, 123456789012.3457},
        // clang-format on
    };
    // Compared exactly: the result must be the very double that the literal gives, not one close
    // to it.
    for (const Case& c : cases) EXPECT_EQ(roundEven(c.number, c.decimals), c.rounded) << c.number;
    // The overload for singles computes in double and casts back, which must give the same single
    // again.
    EXPECT_EQ(roundEven(0.1f, 4), 0.1f);  // stays a single
    EXPECT_EQ(errorOf([] { roundEven(1.0, -1); }), errInvalidArgument);
}

TEST(Numbers, PlainTextOfSinglesAndDoubles) {
    struct Case {
        double number;
        // The texts at 7 and at 15 digits.
        const char *single, *real;
    };
    // Each number is written twice, the first time after a cast to a single, which can change it:
    // 9999999.6 becomes 10000000 and so takes the exponent form. 0.1 + 0.2 is slightly more than
    // 0.3, which 15 digits do not show. Zero has no sign, even when it is negative.
    const Case cases[] = {
        {0, "0", "0"},
        {-0.0, "0", "0"},
        {0.5, "0.5", "0.5"},
        {-17.8125, "-17.8125", "-17.8125"},
        {40, "40", "40"},
        {0.1, "0.1", "0.1"},
        {0.1 + 0.2, "0.3", "0.3"},
        {2.0 / 3, "0.6666667", "0.666666666666667"},
        {1.0 / 30, "0.03333334", "0.0333333333333333"},
        {9999999, "9999999", "9999999"},
        {9999999.6, "1E+07", "9999999.6"},
        {1e7, "1E+07", "10000000"},
        {-1.5e20, "-1.5E+20", "-1.5E+20"},
        {999999999999999, "1E+15", "999999999999999"},
        {1e15, "1E+15", "1E+15"},
        {0.0001234567, "0.0001234567", "0.0001234567"},
        {0.00001, "0.00001", "0.00001"},
        {0.00001234, "1.234E-05", "0.00001234"},
        {1e-20, "1E-20", "1E-20"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(plain(static_cast<float>(c.number)), c.single);
        EXPECT_EQ(plain(c.number), c.real);
    }
    // Outside the table, since a single cannot hold it.
    EXPECT_EQ(plain(-1.5e300), "-1.5E+300");
    EXPECT_EQ(signedText(9.5f), " 9.5");
    EXPECT_EQ(signedText(0.0), " 0");
    EXPECT_EQ(signedText(-9.5), "-9.5");
    EXPECT_EQ(errorOf([] { plain(std::nanf("")); }), errOverflow);
}

TEST(Numbers, AWidenedSingleKeepsItsTextAndItsValue) {
    // Among them 2^24, where singles begin to skip whole numbers, one below the normal range, and
    // one near the largest.
    for (const float number : {0.0f, 12.1f, -0.3333333f, 16777216.0f, 1e-40f, 3.4e38f}) {
        EXPECT_EQ(static_cast<float>(widened(number)), number);
    }
    // A mere cast would differ from the double 12.1 and fail here.
    EXPECT_EQ(widened(12.1f), 12.1);
    EXPECT_EQ(errorOf([] { widened(std::nanf("")); }), errOverflow);
}

TEST(Numbers, Masks) {
    struct Case {
        double number;
        const char *mask, *text;
    };
    // 1.005 gives 1.01 here, where roundEven() gives 1. 9.995 and 999.5 carry into a new digit
    // before the point, and -0.04 loses its sign as it becomes 0.0. A mask without "0" shows no
    // digit for zero, so "#######" gives an empty text, but a point in the mask stays even with
    // nothing around it.
    const Case cases[] = {
        // Halves go away from zero, judged on the decimal text.
        {0.125, "0.00", "0.13"},
        {-0.125, "0.00", "-0.13"},
        {2.675, "0.00", "2.68"},
        {1.005, "0.00", "1.01"},
        {9.995, "0.00", "10.00"},
        {0.05, "0.0", "0.1"},
        {0.04, "0.0", "0.0"},
        {-0.04, "0.0", "0.0"},
        {0.0004, "0.00", "0.00"},
        {999.5, "##0", "1000"},
        // Every mask in use.
        {1.25, "0.0", "1.3"},
        {2, "0.000", "2.000"},
        {0.00005, "0.0000", "0.0001"},
        {5.04, "00.0", "05.0"},
        {2.5, "0.0##", "2.5"},
        {2.0625, "0.0##", "2.063"},
        {0.5, "0.00%", "50.00%"},
        {0.285, "0%", "29%"},
        {0, "##0", "0"},
        {12.345, "##0.0", "12.3"},
        {1234.5, "##0.00", "1234.50"},
        {0.5, "##0.000", "0.500"},
        {0.5, "##0.0##", "0.5"},
        {1.07, "##0%", "107%"},
        {0, "##0%", "0%"},
        {7, "#0", "7"},
        {7, "#0.", "7."},
        {7, "#0.0000", "7.0000"},
        {0.5, "###.##", ".5"},
        {0.5, "###0.0###", "0.5"},
        {0.5, "###0.00", "0.50"},
        {1e6, "####0", "1000000"},
        {12, "######0.000", "12.000"},
        {12, "########0", "12"},
        {40, "#####.###", "40."},
        {0.5, "########.##", ".5"},
        {0, "########.##", "."},
        {0, "#######", ""},
        {16, "#######", "16"},
        {0.00001, ".##############", ".00001"},
        {4, "####.0##", "4.0"},
        {0.3333, "####.0##", ".333"},
        {1234567.8, "#,##0.0", "1,234,567.8"},
        {123, "#,##0", "123"},
        {0.85, " 0.0%", " 85.0%"},
        {3, "00= ", "03= "},
        {1e20, "0", "100000000000000000000"},
    };
    // A failure names both number and mask, since either may stand in several rows.
    for (const Case& c : cases) EXPECT_EQ(format(c.number, c.mask), c.text) << c.number << " by " << c.mask;
    EXPECT_EQ(errorOf([] { format(std::nan(""), "0.0"); }), errOverflow);
}

}  // namespace
}  // namespace platform
