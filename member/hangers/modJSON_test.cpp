/*
 * Runs JsonParse over a table of texts and compares the value and the message it gives for each.
 * Values are compared as text: shown writes a JsonValue in a short notation of its own, so an
 * expected result fits in a string. Two checks behind the table cover lastPosition, once after a
 * success and once after a failure.
 */
#include "modJSON.h"

#include <gtest/gtest.h>

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// Lists appear in round brackets with spaces between the items, and strings in single quotes:
// {"b":1,"a":[2]} becomes (1 (2)). Arrays and objects look alike, since both are a JsonList.
std::string shown(const JsonValue& value) {
    if (const auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
    if (const auto* number = std::get_if<double>(&value)) return platform::plain(*number);
    if (const auto* text = std::get_if<std::string>(&value)) return "'" + *text + "'";
    const auto* list = std::get_if<JsonList>(&value);
    // Index 0 is the alternative for no value, which must stay distinct from a null in the text.
    if (!list) return value.index() == 0 ? "" : "null";
    std::vector<std::string> items;
    for (const JsonValue& item : *list) items.push_back(shown(item));
    return "(" + platform::join(items, " ") + ")";
}

TEST(Json, ReadsValuesOrTellsWhereItStopped) {
    using enum JsonMode;
    struct Case {
        // A std::string, since one text holds a zero byte and has to be built with its length.
        std::string text;
        // An empty message stands for success, so a row that names none also checks that nothing
        // failed.
        const char *value, *message = "";
        JsonMode mode = lenient;
    };
    // clang-format off
    const Case cases[] = {
        {" /**/ // nothing",             ""},
        {"/* note */ [1] // end",        "(1)"},
        {"/* note */ [1]",               "",         "Unexpected '/' at position 1", strict},
        {"[1] /*/",                      "",         "Unterminated comment at position 5"},
        {"[1,2,]",                       "(1 2)"},
        {"[1,2,]",                       "",         "Unexpected ']' at position 6", strict},
        {R"({"a":1,})",                  "(1)"},
        {R"({"a":1,})",                  "",         "Missing key at position 8", strict},
        {"[[], {}]",                     "(() ())",  "", strict},
        {R"({"b":1,"a":[2]})",           "(1 (2))"},
        {R"({"a":1,"A":2})",             "",         "Duplicate key 'A' found at position 13"},
        {R"({"a" 1})",                   "",         "Expected ':' at position 6"},
        {R"([{"a":]])",                  "",         "Unexpected ']' at position 7"},
        {"[1 2]",                        "",         "Expected ',' or ']' at position 4"},
        {R"({"a":)",                     "",         "Expected ',' or '}' at position 6"},
        {R"({"a":1} x)",                 "(1)",      "Extra 'x' found at position 9"},
        {std::string("7\0x", 3),         "7"},
        {"[TRUE, nULL, False]",          "(true null false)"},
        {"tru",                          "",         "Unexpected 't' at position 1"},
        {"[0x1F, 12abc, 1.2.3, +5, -.5, 2E3]", "(31 12 1.2 5 -0.5 2000)"},
        {"[1e999]",                      "",         "Overflow at position 2"},
        {R"("\x41\u0042\n\"\/\u00e9")",  "'AB\n\"/é'"},
        {R"("\ud83d\ude00 \ud83d \ude00")", "'\U0001F600 \uFFFD \uFFFD'"},
        {R"("\q")",                      "",         "Invalid escape at position 3"},
        {R"("\u00)",                     "",         "Invalid escape at position 3"},
        {R"("half)",                     "'half'",   "Missing end of string at position 6"},
        {R"(["half)",                    "",         "Missing end of string at position 7"},
        {"[\"é\U0001F600\", é]",         "",         "Unexpected 'é' at position 9"},
        {std::string(500'000, '['),      "",         "Too many levels at position 65"},
    };
    // clang-format on
    for (const Case& c : cases) {
        // The longest text has half a million characters; the first 40 are enough to name a case.
        SCOPED_TRACE(c.text.substr(0, 40));
        const JsonResult read = JsonParse(c.text, c.mode);
        EXPECT_EQ(shown(read.value), c.value);
        EXPECT_EQ(read.message, c.message);
    }
    // The blanks behind the value do not count. In the second text the reading stops at the 2,
    // which is the fourth character.
    EXPECT_EQ(JsonParse("[1]  ").lastPosition, 3u);
    EXPECT_EQ(JsonParse("[1 2]").lastPosition, 4u);
}

}  // namespace
}  // namespace selvara
