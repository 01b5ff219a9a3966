/*
 * Tests the text functions with tables of cases and single examples, many with characters of
 * several bytes, since widths, cuts and patterns must count characters. Failing cases print their
 * texts, so that a row can be found.
 */
#include "Texts.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(Texts, PatternsFitTheWholeText) {
    struct Case {
        const char *text, *pattern;
        bool fits;
    };
    // The rows with stars make the matcher go back: in "abab" two of the three "ab" are found and
    // the third has nothing left. The rows with brackets cover ranges, exclusion, a hyphen at the
    // end and a list that is never closed.
    const Case cases[] = {
        {"", "", true},
        {"", "*", true},
        {"", "?", false},
        {"floor joist", "*joist", true},
        {"floor joists", "*joist", false},
        {"Floor", "floor", false},
        {"aXbXc", "a*X?", true},  // the first X is not the last
        {"abab", "*ab*ab*ab", false},
        {"T12.job", "T##.*", true},
        {"T1a.job", "T##.*", false},
        {"B7", "[ABC]#", true},
        {"D7", "[A-C]#", false},
        {"D7", "[!A-C]#", true},
        {"a-b", "a[x-]b", true},
        {"4*5", "4[*]5", true},
        {"4x5", "4[*]5", false},
        {"a[b", "a[b", true},  // never closed: a sign like others
        {"45°", "45?", true},  // one character, two bytes
        {"45™", "45[°™]", true},
        {"45\xB0", "45?", true},  // no UTF-8: a character as well
    };
    for (const Case& c : cases)
        EXPECT_EQ(matches(c.text, c.pattern), c.fits) << c.text << " by " << c.pattern;
}

TEST(Texts, FieldsComeApartAndTogether) {
    struct Case {
        const char *text, *separator;
        std::vector<std::string> fields;
    };
    const Case cases[] = {
        {"a,,b", ",", {"a", "", "b"}},  {"", ",", {""}},    {",", ",", {"", ""}},
        {"a, b,c", ", ", {"a", "b,c"}}, {"ab", "", {"ab"}},
    };
    // Each row is read both ways: joining the fields with the same separator must restore the
    // text, also where fields are empty.
    for (const Case& c : cases) {
        EXPECT_EQ(split(c.text, c.separator), c.fields) << c.text;
        EXPECT_EQ(join(c.fields, c.separator), c.text);
    }
    // The new text contains the old one, so a replacement that searched its own result would not
    // end.
    EXPECT_EQ(replaceAll("aXbXX", "X", "X-"), "aX-bX-X-");
    EXPECT_EQ(replaceAll("abc", "", "-"), "abc");
}

TEST(Texts, SearchWithoutRegardToCase) {
    EXPECT_TRUE(sameText("LoadID", "loadid"));
    EXPECT_FALSE(sameText("Load", "LoadID"));
    EXPECT_EQ(findText("Main Floor, floor", "FLOOR"), 5u);
    // The start lies behind the first find, yet the result still counts from the beginning of the
    // text.
    EXPECT_EQ(findText("Main Floor, floor", "FLOOR", 6), 12u);
    EXPECT_EQ(findText("Main", "Floor"), Text::npos);
    EXPECT_EQ(findText("Main", "Main", 9), Text::npos);
    EXPECT_EQ(trimmed("  a b "), "a b");
    EXPECT_EQ(trimmed("   "), "");
    EXPECT_EQ(cut("5°C", 2), "5°");
    EXPECT_EQ(cut("5°", 3), "5°");
}

TEST(Texts, MasksPlaceATextInAColumn) {
    EXPECT_EQ(format("7", "@@@="), "  7=");
    EXPECT_EQ(format("7", "!@@@ "), "7   ");
    // Three characters in four bytes: counted as bytes, they would fill the four places and lose
    // the blank.
    EXPECT_EQ(format("45°", "!@@@@|"), "45° |");
    EXPECT_EQ(format("1234", "@@@="), "1234=");  // nothing is cut off
}

TEST(Texts, OldFilesHoldCodePage1252) {
    EXPECT_EQ(fromCodePage1252("\x95 Joist\x99 45\xB0"), "• Joist™ 45°");
    EXPECT_EQ(toCodePage1252("• Joist™ 45°"), "\x95 Joist\x99 45\xB0");
    // A character outside the page becomes one "?", however many bytes it has; the second one here
    // has four.
    EXPECT_EQ(toCodePage1252("≤ 𝄞"), "? ?");
    std::string all;
    for (int byte = 1; byte < 256; ++byte) all += static_cast<char>(byte);
    // Includes the bytes that the page leaves without a character; they too must survive the way
    // there and back.
    EXPECT_EQ(toCodePage1252(fromCodePage1252(all)), all);
}

}  // namespace
}  // namespace platform
